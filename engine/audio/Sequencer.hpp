#pragma once

#include "engine/audio/Synthesizer.hpp"

#include <functional>

namespace Quillmere {

/// Plays songs on a synthesizer. A song sounds the same to the bit whatever the size of the buffers.
class Sequencer {
public:
    explicit Sequencer(Synthesizer& synthesizer) : _synthesizer(synthesizer) {}

    std::function<void(MidiMessage&)> hook; // sees each message before the synthesizer, and may change it

    /// From the beginning, in place of what was played.
    void Play(std::shared_ptr<const MidiFile> song, bool loop);
    /// Silent after a few milliseconds.
    void Stop();
    /// True before the first song. One that loops never ends.
    bool Ended() const { return _ended; }
    /// Goes on after the end, so that notes die away.
    void Render(std::span<float> left, std::span<float> right);

private:
    void SendUntil(double seconds);
    void Fade(std::span<float> left, std::span<float> right);

    Synthesizer& _synthesizer;
    std::shared_ptr<const MidiFile> _song;
    bool _loop = false;
    bool _ended = true;
    std::size_t _next = 0;    // event
    std::int64_t _frames = 0; // since the song or its latest turn began
    std::size_t _fading = 0;  // frames until it is silent, after a stop
};

} // namespace Quillmere
