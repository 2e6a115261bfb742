/*
 * Mixes up to 32 clips into the audio thread's buffer and hands voices between two threads without
 * a lock. The main thread fills in a silent voice and raises `sounds` last; from then on `Fill`
 * and `Mix` own it until they lower `sounds` after the fade. `Stop` only sets a flag, so the audio
 * thread does the fading.
 */
#include "engine/audio/ClipPlayer.hpp"

namespace Quillmere {

void ClipPlayer::Play(std::shared_ptr<const Clip> clip, bool loops)
{
    for (Voice& voice : _voices) { // clips that have ended are freed here, since the audio thread frees nothing
        if (!voice.sounds.load(std::memory_order_acquire))
            voice.clip = nullptr;
    }
    // A clip without one whole frame would make `length - 1` wrap around in `Mix`.
    if (!clip || clip->rate <= 0 || clip->channels <= 0 ||
        clip->samples.size() < static_cast<std::size_t>(clip->channels))
        return;
    const auto free = std::ranges::find(_voices, nullptr, &Voice::clip);
    if (free == _voices.end())
        return;
    free->clip = std::move(clip);
    free->place = 0;
    free->fading = FadeFrames;
    free->loops = loops;
    free->isStopped = false;
    // Must come last: the release makes the fields above visible to the acquire in `Fill`.
    free->sounds.store(true, std::memory_order_release);
}

void ClipPlayer::Stop(const Clip& clip)
{
    for (Voice& voice : _voices) {
        if (voice.clip.get() == &clip)
            voice.isStopped = true;
    }
}

void ClipPlayer::Fill(std::span<float> interleaved, int channels)
{
    std::ranges::fill(interleaved, 0.f);
    for (Voice& voice : _voices) {
        if (voice.sounds.load(std::memory_order_acquire))
            Mix(voice, interleaved, channels);
    }
}

void ClipPlayer::Mix(Voice& voice, std::span<float> interleaved, int channels) const
{
    const Clip& clip = *voice.clip;
    const std::size_t length = clip.samples.size() / static_cast<std::size_t>(clip.channels);
    const double step = static_cast<double>(clip.rate) / _rate;
    std::array<float, 32> frame;
    for (std::size_t at = 0; at < interleaved.size(); at += static_cast<std::size_t>(channels)) {
        if (voice.loops && voice.place >= static_cast<double>(length))
            voice.place = 0;
        const bool hasEnded = voice.isStopped || voice.place >= static_cast<double>(length);
        // Counts only once the voice has ended, and goes on across buffers: the first such frame
        // sounds at 255/256, and the 256th gives the voice back.
        if (hasEnded && --voice.fading <= 0) {
            voice.sounds.store(false, std::memory_order_release);
            return;
        }
        const float volume = static_cast<float>(voice.fading) / FadeFrames;
        // Past the end both indices stay on the last frame, so the fade holds that sample, however
        // large `part` grows.
        const std::size_t here = std::min(static_cast<std::size_t>(voice.place), length - 1);
        const std::size_t next = std::min(here + 1, length - 1);
        const auto part = static_cast<float>(voice.place - static_cast<double>(here));
        const auto sample = [&](int channel) {
            const float a = clip.samples[here * clip.channels + channel];
            return a + (clip.samples[next * clip.channels + channel] - a) * part;
        };
        WriteFrame(frame.data(), channels, sample(0), sample(clip.channels > 1 ? 1 : 0));
        for (int i = 0; i < std::min(channels, 2); i++)
            interleaved[at + i] += frame[i] * volume;
        voice.place += step;
    }
}

} // namespace Quillmere
