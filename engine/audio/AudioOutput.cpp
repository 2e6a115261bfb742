#include "engine/audio/AudioOutput.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"

#include <SDL.h>
#include <condition_variable>
#include <mutex>
#include <thread>

namespace Quillmere {

/// Adds up all sources. The lock is held while a buffer is rendered.
class AudioOutput::Mixer {
public:
    Mixer(int rate, int channels) : rate(rate), channels(channels), _one(FramesABuffer * channels) {}

    void Add(std::shared_ptr<AudioSource> source)
    {
        const std::lock_guard lock(_gate);
        _sources.push_back({std::move(source)});
    }

    void Remove(const AudioSource& source)
    {
        std::shared_ptr<AudioSource> gone; // freed here, not under the lock
        const std::lock_guard lock(_gate);
        const auto found = std::ranges::find(_sources, &source, [](const Heard& other) { return other.source.get(); });
        if (found != _sources.end()) {
            gone = std::move(found->source);
            _sources.erase(found);
        }
    }

    void Render(std::span<float> mixed)
    {
        for (; !mixed.empty(); mixed = mixed.subspan(std::min(mixed.size(), _one.size())))
            RenderBuffer(mixed.first(std::min(mixed.size(), _one.size())));
    }

    const int rate;
    const int channels;

private:
    struct Heard {
        std::shared_ptr<AudioSource> source;
        std::optional<float> volume = {}; // volume at the end of the last buffer
    };

    void RenderBuffer(std::span<float> mixed)
    {
        const std::lock_guard lock(_gate);
        std::ranges::fill(mixed, 0.f);
        const std::span one = std::span(_one).first(mixed.size());
        const std::size_t frames = mixed.size() / static_cast<std::size_t>(channels);
        for (Heard& heard : _sources) {
            heard.source->Fill(one, channels);
            const float volume = heard.source->volume.load(std::memory_order_relaxed);
            const float before = std::exchange(heard.volume, volume).value_or(volume);
            const float step = (volume - before) / static_cast<float>(frames); // a sudden change would click
            for (std::size_t i = 0; i < mixed.size(); i++)
                mixed[i] += one[i] * (before + step * static_cast<float>(i / static_cast<std::size_t>(channels)));
        }
        for (float& sample : mixed)
            sample = Limited(sample);
    }

    /// Loud sounds together bend towards 1 instead of being cut off there.
    static float Limited(float sample)
    {
        constexpr float untouched = 0.8f, rest = 1 - untouched;
        const float over = std::max(0.f, std::abs(sample) - untouched);
        return over > 0 ? std::copysign(untouched + rest * over / (over + rest), sample) : sample;
    }

    std::mutex _gate;
    std::vector<Heard> _sources;
    std::vector<float> _one;
};

AudioOutput::AudioOutput(std::unique_ptr<Mixer> mixer) : _mixer(std::move(mixer)) {}
AudioOutput::~AudioOutput() = default;

int AudioOutput::Rate() const
{
    return _mixer->rate;
}
int AudioOutput::Channels() const
{
    return _mixer->channels;
}
void AudioOutput::Add(std::shared_ptr<AudioSource> source)
{
    _mixer->Add(std::move(source));
}
void AudioOutput::Remove(const AudioSource& source)
{
    _mixer->Remove(source);
}

namespace {

class OutputByHand final : public AudioOutput {
public:
    OutputByHand(int rate, int channels) : AudioOutput(std::make_unique<Mixer>(rate, channels)) {}

    std::vector<float> Next(double seconds)
    {
        _time += seconds;
        const auto target = Floor<std::int64_t>(_time * Rate() + 1e-6);
        std::vector<float> samples(static_cast<std::size_t>(std::max<std::int64_t>(target - _done, 0)) * Channels());
        _mixer->Render(samples);
        _done = std::max(_done, target);
        return samples;
    }

private:
    double _time = 0;
    std::int64_t _done = 0; // frames that were rendered
};

/// Plays on the system's sound device. Without one the sources are rendered at the same pace, unheard. A thread looks
/// for a device, since opening one takes some time, and looking in vain even more.
class SystemOutput final : public AudioOutput {
public:
    SystemOutput() : AudioOutput(std::make_unique<Mixer>(48000, 2)) {}

private:
    void KeepDevice(const std::stop_token& end)
    {
        std::jthread clock; // plays unheard while there is no device
        while (!end.stop_requested()) {
            const SDL_AudioDeviceID device = OpenDevice(clock.joinable());
            if (device == 0) {
                if (!clock.joinable()) {
                    Log("").Write(LogLevel::Warning, fmt::format("No sound device: {}", SDL_GetError()));
                    clock = std::jthread([this](const std::stop_token& found) { RunWithoutDevice(found); });
                }
                WaitUntil(Clock::now() + std::chrono::seconds(5), end);
                continue;
            }
            clock = {};
            SDL_PauseAudioDevice(device, 0);
            while (!end.stop_requested() && SDL_GetAudioDeviceStatus(device) != SDL_AUDIO_STOPPED)
                WaitUntil(Clock::now() + std::chrono::seconds(1), end);
            SDL_CloseAudioDevice(device); // waits for the buffer under way
            SDL_AudioQuit();
        }
    }

    /// Returns 0 when there is no device. One that isn't in the system's list may open all the same; but trying again
    /// and again would fill the terminal with a library's complaints.
    SDL_AudioDeviceID OpenDevice(bool isListed)
    {
        if (SDL_AudioInit(nullptr) != 0) // SDL_InitSubSystem is for the main thread only
            return 0;
        SDL_AudioSpec wanted = {};
        wanted.freq = Rate();
        wanted.format = AUDIO_F32SYS;
        wanted.channels = static_cast<Uint8>(Channels());
        wanted.samples = FramesABuffer;
        wanted.userdata = _mixer.get();
        wanted.callback = [](void* mixer, Uint8* bytes, int length) {
            static_cast<Mixer*>(mixer)->Render(
                {reinterpret_cast<float*>(bytes), static_cast<std::size_t>(length) / sizeof(float)});
        };
        const bool isThere = !isListed || SDL_GetNumAudioDevices(0) > 0;
        const SDL_AudioDeviceID device = isThere ? SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0) : 0;
        if (device == 0)
            SDL_AudioQuit();
        return device;
    }

    void RunWithoutDevice(const std::stop_token& end)
    {
        const std::chrono::duration<double> pace(static_cast<double>(FramesABuffer) / Rate());
        std::vector<float> samples(FramesABuffer * static_cast<std::size_t>(Channels()));
        auto next = Clock::now();
        while (!end.stop_requested()) {
            _mixer->Render(samples);
            next += std::chrono::duration_cast<Clock::duration>(pace);
            WaitUntil(next, end);
        }
    }

    using Clock = std::chrono::steady_clock;

    static void WaitUntil(Clock::time_point time, const std::stop_token& end)
    {
        std::mutex gate;
        std::condition_variable_any woken;
        std::unique_lock lock(gate);
        woken.wait_until(lock, end, time, [] { return false; });
    }

    std::jthread _keeper{[this](const std::stop_token& end) {
        try {
            KeepDevice(end);
        } catch (const std::system_error&) { // no memory for another thread: this one takes over
            RunWithoutDevice(end);
        }
        SDL_TLSCleanup(); // frees what SDL keeps for a thread that it hasn't made
    }};
};

} // namespace

std::unique_ptr<AudioOutput> AudioOutput::Open()
{
    return std::make_unique<SystemOutput>();
}

std::unique_ptr<AudioOutput> AudioOutput::ByHand(int rate, int channels)
{
    return std::make_unique<OutputByHand>(rate, channels);
}

std::vector<float> AudioOutput::Advance(double seconds)
{
    auto* const byHand = dynamic_cast<OutputByHand*>(this);
    if (!byHand)
        throw Errors::InvalidOperation("This output moves on by itself.");
    return byHand->Next(seconds);
}

} // namespace Quillmere
