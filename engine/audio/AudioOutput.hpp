#pragma once

#include "engine/audio/AudioSource.hpp"

#include <memory>
#include <vector>

namespace Quillmere {

/// Where all sources are heard together. Time passes here with and without a device, so a flow that waits for the end
/// of a sound goes on.
class AudioOutput {
public:
    static constexpr int FramesABuffer = 1024;

    /// The system's device. While there is none, a silent clock.
    static std::unique_ptr<AudioOutput> Open();
    /// Its time moves only in `Advance`.
    static std::unique_ptr<AudioOutput> ByHand(int rate, int channels);

    virtual ~AudioOutput();

    int Rate() const;
    int Channels() const;

    /// Add and Remove wait for the buffer under way. A removed source is no longer called.
    void Add(std::shared_ptr<AudioSource> source);
    void Remove(const AudioSource& source);

    /// The next samples, interleaved. Only for an output by hand.
    std::vector<float> Advance(double seconds);

protected:
    class Mixer;
    explicit AudioOutput(std::unique_ptr<Mixer> mixer);

    const std::unique_ptr<Mixer> _mixer;
};

} // namespace Quillmere
