#pragma once

#include "engine/audio/Synthesizer.hpp"

#include <functional>

namespace Quillmere {

/// Plays songs on a synthesizer. A song sounds the same to the bit whatever the size of the buffers.
class Sequencer {
public:
    explicit Sequencer(Synthesizer& synthesizer) : _synthesizer(synthesizer) {}

    std::function<void(MidiMessage&)> hook; // sees each message before the synthesizer, and may change it

    /// From the beginning. What was played fades out first, in a few milliseconds; without a song it is cut off.
    void Play(std::shared_ptr<const MidiFile> song, bool loop);
    /// Silent after a few milliseconds.
    void Stop();
    /// True before the first song. A song that loops never ends.
    bool Ended() const { return _ended && !(_fading > 0 && _following); }
    /// Goes on after the end of the song, so that notes die away.
    void Render(std::span<float> left, std::span<float> right);

private:
    void FadeOut();
    void Begin();
    void SendUntil(double seconds);
    void Fade(std::span<float> left, std::span<float> right);

    Synthesizer& _synthesizer;
    std::shared_ptr<const MidiFile> _song;
    std::shared_ptr<const MidiFile> _following; // begins when the fade has ended
    bool _loop = false;
    bool _ended = true;
    std::size_t _next = 0;    // event
    std::int64_t _frames = 0; // since the song or its latest turn began
    std::size_t _fading = 0;  // frames until the song is silent
};

} // namespace Quillmere
