#pragma once

#include "engine/audio/AudioOutput.hpp"
#include "engine/audio/Sequencer.hpp"

#include <mutex>

namespace Quillmere {

/// Plays one song or effect at a time. The audio thread renders under a lock that is never held for long: files are
/// read outside it.
class MidiSynthPlayer final : public AudioSource {
public:
    MidiSynthPlayer(int rate, int voices)
        : _rate(rate), _voices(voices), _left(AudioOutput::FramesABuffer), _right(_left)
    {
    }

    std::string Name, MidiName; // for the log: the player's, and that of what it plays

    /// Throws InvalidData, and changes nothing then. Without a sound bank the player stays silent.
    void Load(std::span<const std::byte> midiFile);
    /// From the beginning.
    void Play(bool loop);
    /// Lets the notes die away.
    void Stop();
    /// Stops without an echo, after a fade.
    void Silence();
    bool IsPlaying() const;
    /// Whether the last echo has died away, too.
    bool IsSilent() const;

    void Fill(std::span<float> interleaved, int channels) override;

private:
    const int _rate, _voices;
    mutable std::mutex _gate; // for all below but the buffers
    std::unique_ptr<Synthesizer> _synthesizer;
    std::unique_ptr<Sequencer> _sequencer;
    std::shared_ptr<const MidiFile> _song;
    bool _playing = false;
    bool _rests = true; // the last echo has died away, so nothing is rendered

    std::vector<float> _left, _right; // the audio thread's own
};

} // namespace Quillmere
