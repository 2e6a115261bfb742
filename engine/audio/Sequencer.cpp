/*
 * Feeds a song's messages to the synthesizer while rendering, and fades between songs. `Render`
 * cuts the buffer at block boundaries and sends messages only where a block begins. `Play` and
 * `Stop` merely start a fade when something sounds; `Fade` calls `Begin` for the waiting song once
 * silence is reached.
 */
#include "engine/audio/Sequencer.hpp"

#include "engine/audio/AudioSource.hpp"

namespace Quillmere {

void Sequencer::Play(std::shared_ptr<const MidiFile> song, bool loop, float loudness)
{
    const bool sounds = !_ended || _fading > 0;
    _following = std::move(song);
    _loudness = loudness;
    // A song no longer than a block would begin again with every block.
    _loop = loop && _following && _following->seconds * _synthesizer.Rate() > Synthesizer::BlockFrames;
    if (_following && sounds)
        FadeOut();
    else
        Begin();
}

void Sequencer::Stop()
{
    _following = nullptr;
    FadeOut();
}

void Sequencer::FadeOut()
{
    // A fade that already runs goes on, so the volume doesn't jump back up.
    if (_fading == 0)
        _fading = FadeFrames;
    _ended = true;
}

void Sequencer::Begin()
{
    _synthesizer.Reset();
    _synthesizer.SetLoudness(_loudness);
    _song.swap(_following); // the old one is freed by a later call, not while sound is rendered
    _ended = !_song;
    _next = 0;
    _frames = 0;
    _fading = 0;
}

void Sequencer::Fade(std::span<float> left, std::span<float> right)
{
    // When the fade ends inside a block, `_fading` stays 0 for its remaining frames. They are
    // silent, and the new song starts with the next block.
    for (std::size_t i = 0; i < left.size(); i++) {
        const float volume = static_cast<float>(_fading) / FadeFrames;
        left[i] *= volume;
        right[i] *= volume;
        if (_fading > 0 && --_fading == 0)
            Begin();
    }
}

void Sequencer::SendUntil(double seconds)
{
    const auto& events = _song->events;
    for (; _next < events.size() && events[_next].seconds <= seconds; _next++) {
        // A copy, since the hook may change it and the song is shared.
        MidiMessage message = events[_next].message;
        if (hook)
            hook(message);
        _synthesizer.Send(message);
    }
}

void Sequencer::Render(std::span<float> left, std::span<float> right)
{
    for (std::size_t at = 0; at < left.size();) {
        const int leftInBlock = _synthesizer.LeftInBlock();
        const std::size_t blockEnd = at + (leftInBlock > 0 ? leftInBlock : Synthesizer::BlockFrames);
        const std::size_t count = std::min(left.size(), blockEnd) - at;
        if (leftInBlock == 0 && !_ended) {
            const double now = static_cast<double>(_frames) / _synthesizer.Rate();
            SendUntil(now);
            if (now >= _song->seconds && _next == _song->events.size()) {
                _synthesizer.ReleaseAll();
                if (_loop) {
                    _synthesizer.ResetControls(); // many songs fade out at their end
                    _next = 0;
                    _frames = 0;
                    // The new round begins in this very block; otherwise its first messages would
                    // come a block late.
                    SendUntil(0);
                } else {
                    _ended = true;
                }
            }
            _frames += Synthesizer::BlockFrames;
        }
        _synthesizer.Render(left.subspan(at, count), right.subspan(at, count));
        if (_fading > 0)
            Fade(left.subspan(at, count), right.subspan(at, count));
        at += count;
    }
}

} // namespace Quillmere
