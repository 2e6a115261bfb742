/*
 * Renders one MIDI file at a time into the audio thread's buffers, while Load, Play and Stop
 * change its state under _gate. Play does nothing until a Load has brought a song and found a
 * sound bank. _playing tells whether a song was started and not stopped, _rests whether Fill may
 * skip the sequencer; between the two lies the echo.
 */
#include "game/audio/MidiSynthPlayer.hpp"

#include "game/audio/SoundBank.hpp"

namespace Quillmere {

void MidiSynthPlayer::Load(std::span<const std::byte> midiFile)
{
    auto song = MidiFile::Parse(midiFile);
    // Built on the first Load that finds a sound bank. This happens outside the lock, as Fill
    // leaves the sequencer alone while _rests is true.
    if (!_synthesizer) {
        if (const auto font = SoundBank::FontOrNull()) {
            _synthesizer = std::make_unique<Synthesizer>(font, _rate, _voices);
            _sequencer = std::make_unique<Sequencer>(*_synthesizer);
        }
    }
    const std::lock_guard lock(_gate);
    _song.swap(song); // the old one is freed after the lock
}

void MidiSynthPlayer::Play(bool loop, float loudness)
{
    const std::lock_guard lock(_gate);
    if (!_song || !_sequencer)
        return;
    _sequencer->Play(_song, loop, loudness);
    _playing = true;
    _rests = false;
}

void MidiSynthPlayer::Stop()
{
    const std::lock_guard lock(_gate);
    if (_sequencer && _playing)
        _sequencer->Stop();
    _playing = false;
}

void MidiSynthPlayer::Silence()
{
    const std::lock_guard lock(_gate);
    if (_sequencer && !_rests)
        _sequencer->Play(nullptr, false);
    _playing = false;
    _rests = true;
}

bool MidiSynthPlayer::IsPlaying() const
{
    const std::lock_guard lock(_gate);
    // _playing is set only after Play has found a sequencer, so the pointer isn't null here.
    return _playing && !_sequencer->Ended();
}

bool MidiSynthPlayer::IsSilent() const
{
    const std::lock_guard lock(_gate);
    return _rests;
}

void MidiSynthPlayer::Fill(std::span<float> interleaved, int channels)
{
    constexpr float inaudible = 1e-5f;
    const std::size_t frames = interleaved.size() / static_cast<std::size_t>(channels);
    {
        const std::lock_guard lock(_gate);
        if (_rests) {
            std::ranges::fill(interleaved, 0.f);
            return;
        }
        // The number of frames must not exceed FramesABuffer, the size of both buffers.
        const std::span left = std::span(_left).first(frames), right = std::span(_right).first(frames);
        _sequencer->Render(left, right);
        const auto isQuiet = [](float sample) { return std::abs(sample) < inaudible; };
        // Quiet alone isn't enough, since a running song may have pauses.
        _rests = _sequencer->Ended() && std::ranges::all_of(left, isQuiet) && std::ranges::all_of(right, isQuiet);
    }
    for (std::size_t i = 0; i < frames; i++)
        WriteFrame(&interleaved[i * static_cast<std::size_t>(channels)], channels, _left[i], _right[i]);
}

} // namespace Quillmere
