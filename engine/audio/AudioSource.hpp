#pragma once

#include <atomic>
#include <span>

namespace Quillmere {

/// Something to hear. `Fill` runs on the audio thread: it must not allocate memory, free any, or write a log.
class AudioSource {
public:
    virtual ~AudioSource() = default;

    /// Writes the whole buffer, frame by frame.
    virtual void Fill(std::span<float> interleaved, int channels) = 0;

    std::atomic<float> volume{1}; // applied to what `Fill` gives
};

/// A sound that is cut off would click. It fades within so many frames instead.
inline constexpr int FadeFrames = 256;

/// Writes one frame. A single channel gets the mean of left and right; channels after the first two stay silent.
inline void WriteFrame(float* frame, int channels, float left, float right)
{
    if (channels == 1) {
        frame[0] = (left + right) * 0.5f;
        return;
    }
    frame[0] = left;
    frame[1] = right;
    for (int i = 2; i < channels; i++)
        frame[i] = 0;
}

} // namespace Quillmere
