#pragma once

#include "engine/audio/Synthesizer.hpp"

#include <functional>

namespace Quillmere {

/// Plays songs on a synthesizer. A song sounds the same to the bit whatever the size of the buffers.
class Sequencer {
public:
    explicit Sequencer(Synthesizer& synthesizer) : _synthesizer(synthesizer) {}

    std::function<void(MidiMessage&)> hook; // sees each message before the synthesizer, and may change it

    /// Starts a song. The one before it fades out first, in a few milliseconds. A null song cuts off what is heard.
    void Play(std::shared_ptr<const MidiFile> song, bool loop, float loudness = 1);
    /// Ends the song, which fades out in a few milliseconds.
    void Stop();
    /// True before the first song. A song that loops never ends.
    bool Ended() const { return _ended && !(_fading > 0 && _following); }
    /// Returns the next samples. Call it after the end of a song, too, so that the last notes die away.
    void Render(std::span<float> left, std::span<float> right);

private:
    void FadeOut();
    void Begin();
    void SendUntil(double seconds);
    void Fade(std::span<float> left, std::span<float> right);

    Synthesizer& _synthesizer;
    std::shared_ptr<const MidiFile> _song;
    std::shared_ptr<const MidiFile> _following;
    bool _loop = false;
    float _loudness = 1; // of the song that begins next
    bool _ended = true;
    std::size_t _next = 0;
    std::int64_t _frames = 0; // samples since the song began, or began again in a loop
    int _fading = 0;          // frames until the song is silent
};

} // namespace Quillmere
