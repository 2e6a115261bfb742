#pragma once

#include "engine/audio/AudioSource.hpp"

#include <array>
#include <memory>
#include <vector>

namespace Quillmere {

struct Clip {
    std::vector<float> samples; // interleaved
    int channels = 1;
    int rate = 0;

    double Seconds() const { return rate > 0 ? static_cast<double>(samples.size() / channels) / rate : 0; }
};

/// Plays clips, up to 32 at a time; one more is not heard. Clips of another sample rate are interpolated.
class ClipPlayer final : public AudioSource {
public:
    explicit ClipPlayer(int outputRate) : _rate(outputRate) {}

    /// With `loops`, the clip goes on until it is stopped.
    void Play(std::shared_ptr<const Clip> clip, bool loops = false);
    void Stop(const Clip& clip);
    void Fill(std::span<float> interleaved, int channels) override;

private:
    /// While `sounds` is true, only the audio thread changes the voice, `isStopped` excepted; else only the main
    /// thread.
    struct Voice {
        std::atomic<bool> sounds = false, isStopped = false;
        std::shared_ptr<const Clip> clip;
        double place = 0;        // frame of the clip that is heard next
        int fading = FadeFrames; // frames that it still sounds after its end
        bool loops = false;
    };

    void Mix(Voice& voice, std::span<float> interleaved, int channels) const;

    int _rate;
    std::array<Voice, 32> _voices;
};

} // namespace Quillmere
