#pragma once

#include "engine/audio/MidiFile.hpp"

namespace Quillmere {

/// A bank of instruments. Any number of synthesizers can share it, also on different threads.
class SoundFont {
public:
    /// Throws InvalidData when the bank is damaged.
    static std::shared_ptr<const SoundFont> Parse(const std::vector<std::byte>&);
    /// The file with the General MIDI instruments that the game is played with.
    static Path GeneralBank();

    ~SoundFont();

private:
    friend class Synthesizer;
    struct Loaded;
    explicit SoundFont(std::unique_ptr<Loaded> loaded);

    const std::unique_ptr<Loaded> _loaded;
};

/// Turns MIDI messages into sound.
class Synthesizer {
public:
    static constexpr int BlockFrames = 64; // messages are heard from the next block on

    /// `voices` is how many can sound together; a note needs one or two. When all are in use, the quietest gives way.
    /// All are made here, which takes memory and time.
    Synthesizer(std::shared_ptr<const SoundFont> font, int rate, int voices = 256);
    Synthesizer(const Synthesizer&) = delete;
    ~Synthesizer();

    int Rate() const { return _rate; }
    void Send(MidiMessage message);
    void SetLoudness(float share); // from 0 to 1, the usual one
    void ReleaseAll();
    /// Gives all channels the volume, pitch and the like that they have at first, while notes die away.
    void ResetControls();
    /// Ends all sound at once and resets all channels.
    void Reset();
    void Render(std::span<float> left, std::span<float> right);
    /// Frames until the next block begins; 0 when it does now.
    int LeftInBlock() const { return _leftInBlock; }

private:
    friend class SoundFont;
    struct Voices;

    std::shared_ptr<const SoundFont> _font;
    std::unique_ptr<Voices> _voices;
    int _rate;
    int _leftInBlock = 0;
};

} // namespace Quillmere
