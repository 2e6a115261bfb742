#pragma once

#include "engine/audio/AudioSource.hpp"

#include <memory>
#include <vector>

namespace Quillmere {

/// Where all sources are heard together. Time passes here whether or not there is a device, so whatever waits for the
/// end of a sound goes on.
class AudioOutput {
public:
    static constexpr int FramesABuffer = 1024;

    /// The system's device. While there is none, a silent clock.
    static std::unique_ptr<AudioOutput> Open();
    /// Moves on only when it is told to.
    static std::unique_ptr<AudioOutput> ByHand(int rate, int channels);

    virtual ~AudioOutput();

    int Rate() const;
    int Channels() const;

    /// Waits for the buffer under way. So does `Remove`, after which the source is no longer called.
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
