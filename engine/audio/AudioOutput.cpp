#include "engine/audio/AudioOutput.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"

#include <SDL.h>
#include <condition_variable>
#include <mutex>
#include <thread>

namespace Quillmere {

/// The sources and their sum. Its lock is held while a buffer is rendered.
class AudioOutput::Mixer {
public:
    Mixer(int rate, int channels) : rate(rate), channels(channels), _one(FramesABuffer * channels) {}

    void Add(std::shared_ptr<AudioSource> source)
    {
        const std::lock_guard lock(_gate);
        _sources.push_back(std::move(source));
    }

    void Remove(const AudioSource& source)
    {
        std::shared_ptr<AudioSource> gone; // freed here, not under the lock
        const std::lock_guard lock(_gate);
        const auto found = std::ranges::find(_sources, &source, [](const auto& other) { return other.get(); });
        if (found != _sources.end()) {
            gone = std::move(*found);
            _sources.erase(found);
        }
    }

    /// Fills whole frames, at most a buffer's worth.
    void Render(std::span<float> mixed)
    {
        const std::lock_guard lock(_gate);
        std::ranges::fill(mixed, 0.f);
        const std::span one = std::span(_one).first(mixed.size());
        for (const auto& source : _sources) {
            source->Fill(one, channels);
            const float volume = source->volume.load(std::memory_order_relaxed);
            for (std::size_t i = 0; i < mixed.size(); i++)
                mixed[i] += one[i] * volume;
        }
        for (float& sample : mixed)
            sample = std::clamp(sample, -1.f, 1.f);
    }

    const int rate;
    const int channels;

private:
    std::mutex _gate;
    std::vector<std::shared_ptr<AudioSource>> _sources;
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
        for (std::size_t at = 0; at < samples.size();) {
            const std::size_t count = std::min(samples.size() - at, std::size_t{FramesABuffer} * Channels());
            _mixer->Render(std::span(samples).subspan(at, count));
            at += count;
        }
        _done = std::max(_done, target);
        return samples;
    }

private:
    double _time = 0;
    std::int64_t _done = 0; // frames
};

class Device final : public AudioOutput {
public:
    Device(SDL_AudioDeviceID device, std::unique_ptr<Mixer> mixer, std::shared_ptr<std::atomic<Mixer*>> heard)
        : AudioOutput(std::move(mixer)), _device(device), _heard(std::move(heard))
    {
        _heard->store(_mixer.get());
        SDL_PauseAudioDevice(_device, 0);
    }
    ~Device() override
    {
        SDL_CloseAudioDevice(_device); // waits for the buffer under way
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    static std::unique_ptr<AudioOutput> Open()
    {
        if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0)
            return nullptr;
        auto heard = std::make_shared<std::atomic<Mixer*>>(nullptr);
        SDL_AudioSpec wanted = {};
        SDL_AudioSpec given = {};
        wanted.freq = 48000;
        wanted.format = AUDIO_F32SYS;
        wanted.channels = 2;
        wanted.samples = FramesABuffer;
        wanted.userdata = heard.get();
        wanted.callback = [](void* user, Uint8* bytes, int length) {
            const std::span samples(reinterpret_cast<float*>(bytes), static_cast<std::size_t>(length) / sizeof(float));
            if (Mixer* const mixer = static_cast<std::atomic<Mixer*>*>(user)->load())
                RenderAll(*mixer, samples);
        };
        const SDL_AudioDeviceID device = SDL_OpenAudioDevice(
            nullptr, 0, &wanted, &given, SDL_AUDIO_ALLOW_FREQUENCY_CHANGE | SDL_AUDIO_ALLOW_CHANNELS_CHANGE);
        if (device == 0) {
            SDL_QuitSubSystem(SDL_INIT_AUDIO);
            return nullptr;
        }
        return std::make_unique<Device>(device, std::make_unique<Mixer>(given.freq, given.channels), std::move(heard));
    }

private:
    static void RenderAll(Mixer& mixer, std::span<float> samples)
    {
        const std::size_t most = std::size_t{FramesABuffer} * mixer.channels;
        for (; !samples.empty(); samples = samples.subspan(std::min(samples.size(), most)))
            mixer.Render(samples.first(std::min(samples.size(), most)));
    }

    SDL_AudioDeviceID _device;
    std::shared_ptr<std::atomic<Mixer*>> _heard; // null until the device's rate is known
};

/// Renders at the pace of a device, and nobody hears it.
class SilentClock final : public AudioOutput {
public:
    SilentClock() : AudioOutput(std::make_unique<Mixer>(44100, 2)), _thread([this](std::stop_token end) { Run(end); })
    {
    }

private:
    void Run(const std::stop_token& end)
    {
        const std::chrono::duration<double> pace(static_cast<double>(FramesABuffer) / Rate());
        std::vector<float> samples(FramesABuffer * static_cast<std::size_t>(Channels()));
        std::mutex gate;
        std::condition_variable_any woken;
        auto next = std::chrono::steady_clock::now();
        while (!end.stop_requested()) {
            _mixer->Render(samples);
            next += std::chrono::duration_cast<std::chrono::steady_clock::duration>(pace);
            std::unique_lock lock(gate);
            woken.wait_until(lock, end, next, [] { return false; });
        }
    }

    std::jthread _thread;
};

} // namespace

std::unique_ptr<AudioOutput> AudioOutput::Open()
{
    if (auto device = Device::Open())
        return device;
    Log("").Write(LogLevel::Warning, fmt::format("No sound device: {}", SDL_GetError()));
    return std::make_unique<SilentClock>();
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
