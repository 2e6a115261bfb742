#pragma once

#include "engine/audio/AudioSource.hpp"

#include <memory>
#include <vector>

namespace Quillmere {

/// Mixes all sources and plays them.
class AudioOutput {
public:
    static constexpr int FramesABuffer = 1024;

    /// Plays on the system's sound device. While there is none, the sources play on unheard.
    static std::unique_ptr<AudioOutput> Open();
    /// An output for tests and tools, which plays only when `Advance` is called.
    static std::unique_ptr<AudioOutput> ByHand(int rate, int channels);

    virtual ~AudioOutput();

    int Rate() const;
    int Channels() const;

    /// Add and Remove wait while a buffer is being mixed. A removed source is no longer called.
    void Add(std::shared_ptr<AudioSource> source);
    void Remove(const AudioSource& source);

    /// Plays for so many seconds and gives the samples, interleaved. Only for an output made by `ByHand`.
    std::vector<float> Advance(double seconds);

protected:
    class Mixer;
    explicit AudioOutput(std::unique_ptr<Mixer> mixer);

    const std::unique_ptr<Mixer> _mixer;
};

} // namespace Quillmere
