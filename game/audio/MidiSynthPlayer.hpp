#pragma once

#include "engine/audio/AudioOutput.hpp"
#include "engine/audio/Sequencer.hpp"

#include <mutex>

namespace Quillmere {

/// Plays one song or effect at a time.
class MidiSynthPlayer final : public AudioSource {
public:
    MidiSynthPlayer(int rate, int voices)
        : _rate(rate), _voices(voices), _left(AudioOutput::FramesABuffer), _right(_left)
    {
    }

    std::string Name, MidiName; // for the log

    /// Throws InvalidData for a damaged file, and keeps the song it has. Without a sound bank, nothing is heard.
    void Load(std::span<const std::byte> midiFile);
    /// Plays the loaded file from its beginning.
    void Play(bool loop, float loudness = 1);
    /// Lets the notes die away.
    void Stop();
    /// Stops without an echo. Meant for a song that has been faded out.
    void Silence();
    bool IsPlaying() const;
    /// Whether even the last echo has died away.
    bool IsSilent() const;

    void Fill(std::span<float> interleaved, int channels) override;

private:
    const int _rate, _voices;
    /// Protects all fields below except the buffers. Hold it only briefly: the audio thread waits for it.
    mutable std::mutex _gate;
    std::unique_ptr<Synthesizer> _synthesizer;
    std::unique_ptr<Sequencer> _sequencer;
    std::shared_ptr<const MidiFile> _song;
    bool _playing = false;
    bool _rests = true;

    std::vector<float> _left, _right; // used only by the audio thread
};

} // namespace Quillmere
