/*
 * Wraps FluidSynth so that many synthesizers can share one bank held in memory.
 * `SoundFont::Loaded` has a synthesizer of its own that loads and owns the bank; each
 * `Synthesizer` borrows it and gives it back before it goes. The library's own locking is switched
 * off, so calls on a playing synthesizer hold the bank's `gate`. Synthesizers with the same bank
 * therefore render one after another.
 */
#include "engine/audio/Synthesizer.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Log.hpp"

#include <cstdio>
#include <dlfcn.h>
#include <fluidsynth.h>
#include <mutex>

namespace Quillmere {

namespace {

constexpr float Gain = 0.45f; // so that loud songs aren't cut off

thread_local bool rendersSound = false;          // a thread that renders sound writes no log
thread_local std::string* faultOfBank = nullptr; // takes the library's first complaint while it loads one

// Called for each synthesizer that is made: the number of threads is set every time, for the
// calling thread, but the log functions only once for the process.
void SetUpLibrary()
{
    // Otherwise the library starts a thread for each core when it loads a bank. Each thread has its own setting.
    static const auto setThreads = reinterpret_cast<void (*)(int)>(dlsym(RTLD_DEFAULT, "omp_set_num_threads"));
    // Null when no OpenMP runtime is loaded in the process.
    if (setThreads)
        setThreads(1);
    static const bool done = [] {
        for (const int level : {FLUID_PANIC, FLUID_ERR, FLUID_WARN, FLUID_INFO, FLUID_DBG}) {
            fluid_set_log_function(
                level,
                [](int kind, const char* message, void*) {
                    // A lower level is a worse fault. While a bank loads, errors go into the
                    // string of the loading thread, and just the first is kept; later the
                    // exception quotes it.
                    if (faultOfBank && kind <= FLUID_ERR) {
                        if (faultOfBank->empty())
                            *faultOfBank = message;
                    } else if (!rendersSound && kind <= FLUID_WARN) {
                        Log("Synthesizer").Write(kind <= FLUID_ERR ? LogLevel::Warning : LogLevel::Debug, message);
                    }
                },
                nullptr);
        }
        return true;
    }();
    (void)done;
}

/// Lets the library read a bank from memory. It opens files by name, so the name holds the address.
struct FileInMemory {
    std::span<const std::byte> data;
    fluid_long_long_t place = 0;

    // The vector must stay alive and in place while the bank loads, since `Open` turns the name
    // back into its address.
    static std::string NameOf(const std::vector<std::byte>& bytes)
    {
        return fmt::format("memory:{}", fmt::ptr(&bytes));
    }

    static void* Open(const char* name)
    {
        void* address = nullptr;
        if (std::sscanf(name, "memory:%p", &address) != 1)
            return nullptr;
        // The library holds the handle from here on, and `Close` frees it.
        return std::make_unique<FileInMemory>(FileInMemory{*static_cast<const std::vector<std::byte>*>(address)})
            .release();
    }
    static int Read(void* to, fluid_long_long_t count, void* handle)
    {
        auto& file = *static_cast<FileInMemory*>(handle);
        // Compared with what is left instead of adding to `place`, which a huge count could
        // overflow. A read succeeds whole or moves nothing.
        if (count < 0 || count > static_cast<fluid_long_long_t>(file.data.size()) - file.place)
            return FLUID_FAILED;
        std::memcpy(to, file.data.data() + file.place, static_cast<std::size_t>(count));
        file.place += count;
        return FLUID_OK;
    }
    static int Seek(void* handle, fluid_long_long_t offset, int from)
    {
        auto& file = *static_cast<FileInMemory*>(handle);
        const auto size = static_cast<fluid_long_long_t>(file.data.size());
        // Any other origin counts from the start. The end itself is a valid place, though nothing
        // can be read there.
        const fluid_long_long_t place = offset + (from == SEEK_CUR ? file.place : from == SEEK_END ? size : 0);
        if (place < 0 || place > size)
            return FLUID_FAILED;
        file.place = place;
        return FLUID_OK;
    }
    static fluid_long_long_t Tell(void* handle) { return static_cast<FileInMemory*>(handle)->place; }
    static int Close(void* handle)
    {
        std::unique_ptr<FileInMemory>(static_cast<FileInMemory*>(handle)).reset();
        return FLUID_OK;
    }
};

struct Delete {
    void operator()(fluid_settings_t* settings) const { delete_fluid_settings(settings); }
    void operator()(fluid_synth_t* synth) const { delete_fluid_synth(synth); }
};

} // namespace

// The synthesizer uses the settings, so they are declared first and thus deleted last.
struct Synthesizer::Voices {
    std::unique_ptr<fluid_settings_t, Delete> settings;
    std::unique_ptr<fluid_synth_t, Delete> synth;

    Voices(int rate, int most)
    {
        SetUpLibrary();
        settings.reset(new_fluid_settings());
        fluid_settings_setnum(settings.get(), "synth.sample-rate", rate);
        fluid_settings_setint(settings.get(), "synth.polyphony", most);
        fluid_settings_setint(settings.get(), "synth.threadsafe-api", 0); // the bank has a lock
        fluid_settings_setint(settings.get(), "synth.lock-memory", 0);
        fluid_settings_setnum(settings.get(), "synth.gain", Gain);
        synth.reset(new_fluid_synth(settings.get()));
        if (!synth)
            throw Errors::InvalidOperation(fmt::format("No synthesizer for {} samples a second.", rate));
    }
};

// `owner` is made before the constructor's body runs, so the log functions that catch a fault are
// in place when loading starts.
struct SoundFont::Loaded {
    explicit Loaded(const std::vector<std::byte>& bytes)
    {
        fluid_sfloader_t* const loader = new_fluid_defsfloader(owner.settings.get());
        fluid_sfloader_set_callbacks(loader, FileInMemory::Open, FileInMemory::Read, FileInMemory::Seek,
                                     FileInMemory::Tell, FileInMemory::Close);
        fluid_synth_add_sfloader(owner.synth.get(), loader); // belongs to the synthesizer now
        std::string fault;
        faultOfBank = &fault;
        const int loaded = fluid_synth_sfload(owner.synth.get(), FileInMemory::NameOf(bytes).c_str(), 1);
        // The pointer must be cleared before `fault` goes out of scope.
        faultOfBank = nullptr;
        if (loaded == FLUID_FAILED)
            throw Errors::InvalidData(fmt::format("The sound bank can't be read: {}", fault));
    }

    fluid_sfont_t* Bank() const { return fluid_synth_get_sfont(owner.synth.get(), 0); }

    Synthesizer::Voices owner{44100, 1}; // never heard: it loads the bank, which the others share
    std::mutex gate; // held while a synthesizer plays: the library counts the users of a sample without a lock
};

SoundFont::SoundFont(std::unique_ptr<Loaded> loaded) : _loaded(std::move(loaded)) {}
SoundFont::~SoundFont() = default;

std::shared_ptr<const SoundFont> SoundFont::Parse(const std::vector<std::byte>& bytes)
{
    // `make_shared` can't reach the private constructor.
    return std::shared_ptr<const SoundFont>(new SoundFont(std::make_unique<Loaded>(bytes)));
}

Path SoundFont::GeneralBank()
{
    return QUILLMERE_SOUND_BANK;
}

// `_font` keeps the bank and its lock alive for as long as this synthesizer borrows them.
Synthesizer::Synthesizer(std::shared_ptr<const SoundFont> font, int rate, int voices)
    : _font(std::move(font)), _voices(std::make_unique<Voices>(rate, voices)), _rate(rate)
{
    const std::lock_guard lock(_font->_loaded->gate);
    fluid_synth_add_sfont(_voices->synth.get(), _font->_loaded->Bank());
}

Synthesizer::~Synthesizer()
{
    const std::lock_guard lock(_font->_loaded->gate);
    fluid_synth_remove_sfont(_voices->synth.get(), _font->_loaded->Bank()); // otherwise the bank would be deleted, too
    // Deleted here while the lock is held; as a plain member it would go only after the lock is
    // released, though its voices may still count as users of the shared samples.
    _voices.reset();
}

void Synthesizer::Send(MidiMessage message)
{
    const std::lock_guard lock(_font->_loaded->gate);
    fluid_synth_t* const synth = _voices->synth.get();
    const int channel = message.status & 0x0F;
    // Keeps the library's complaints out of the log during the call. The old value is put back at
    // the end.
    const bool alreadyRenders = std::exchange(rendersSound, true);
    switch (message.status & 0xF0) {
    case 0x80:
        fluid_synth_noteoff(synth, channel, message.a);
        break;
    case 0x90: // a note without velocity ends the one that sounds
        fluid_synth_noteon(synth, channel, message.a, message.b);
        break;
    case 0xA0:
        fluid_synth_key_pressure(synth, channel, message.a, message.b);
        break;
    case 0xB0:
        fluid_synth_cc(synth, channel, message.a, message.b);
        break;
    case 0xC0:
        fluid_synth_program_change(synth, channel, message.a);
        break;
    case 0xD0:
        fluid_synth_channel_pressure(synth, channel, message.a);
        break;
    case 0xE0:
        // Two parts of seven bits, the low one first: a = 0 and b = 64 give 8192, the middle,
        // which is no bend.
        fluid_synth_pitch_bend(synth, channel, message.b << 7 | message.a);
        break;
    // Other kinds, such as system messages, are dropped.
    default:
        break;
    }
    rendersSound = alreadyRenders;
}

void Synthesizer::SetLoudness(float share)
{
    const std::lock_guard lock(_font->_loaded->gate);
    // Scales the base gain rather than replacing it: a share of 0.5 sets 0.225.
    fluid_synth_set_gain(_voices->synth.get(), Gain * share);
}

void Synthesizer::ReleaseAll()
{
    const std::lock_guard lock(_font->_loaded->gate);
    for (int channel = 0; channel < 16; channel++) { // releases the pedals, which hold notes
        fluid_synth_cc(_voices->synth.get(), channel, 64, 0);
        fluid_synth_cc(_voices->synth.get(), channel, 66, 0);
    }
    // -1 means all channels. The notes go into their release and die away, unlike in `Reset`.
    fluid_synth_all_notes_off(_voices->synth.get(), -1);
}

void Synthesizer::ResetControls()
{
    // Since 121 leaves them alone, volume (7) and side (10) are set here, to 100 and to the
    // middle.
    constexpr std::pair<int, int> controls[] = {{121, 0}, {7, 100}, {10, 64}}; // 121 keeps volume and side
    const std::lock_guard lock(_font->_loaded->gate);
    for (int channel = 0; channel < 16; channel++) {
        for (const auto& [control, value] : controls)
            fluid_synth_cc(_voices->synth.get(), channel, control, value);
    }
}

void Synthesizer::Reset()
{
    const std::lock_guard lock(_font->_loaded->gate);
    fluid_synth_t* const synth = _voices->synth.get();
    // 64 frames contain the start of a block wherever rendering stands, so what was asked for
    // takes effect. They also leave the position within the block unchanged, which is why
    // `_leftInBlock` stays right.
    const auto renderIntoNothing = [&] {
        std::array<float, BlockFrames> left, right;
        fluid_synth_write_float(synth, BlockFrames, left.data(), 0, 1, right.data(), 0, 1);
    };
    fluid_synth_all_sounds_off(synth, -1); // acts with the next block; a reset alone lets notes die away
    renderIntoNothing();
    fluid_synth_system_reset(synth);
    renderIntoNothing();
}

void Synthesizer::Render(std::span<float> left, std::span<float> right)
{
    const std::lock_guard lock(_font->_loaded->gate);
    const bool alreadyRenders = std::exchange(rendersSound, true);
    const int frames = static_cast<int>(std::min(left.size(), right.size()));
    fluid_synth_write_float(_voices->synth.get(), frames, left.data(), 0, 1, right.data(), 0, 1);
    // With 28 frames left in the block, rendering 40 gives (28 + 64 - 40) % 64 = 52: it finishes
    // that block and takes 12 of the next. Adding a block first keeps the sum from going negative.
    _leftInBlock = (_leftInBlock + BlockFrames - frames % BlockFrames) % BlockFrames;
    rendersSound = alreadyRenders;
}

} // namespace Quillmere
