#pragma once

#include "engine/audio/MidiFile.hpp"

namespace Quillmere {

/// The instruments of synthesizers. One bank serves all, and has a lock: they may play on different threads.
class SoundFont {
public:
    /// Throws InvalidData.
    static std::shared_ptr<const SoundFont> Parse(const std::vector<std::byte>&);
    /// Where the General MIDI bank lies that this program was built for.
    static Path GeneralBank();

    ~SoundFont();

private:
    friend class Synthesizer;
    struct Loaded;
    explicit SoundFont(std::unique_ptr<Loaded> loaded);

    const std::unique_ptr<Loaded> _loaded;
};

/// Turns messages into sound.
class Synthesizer {
public:
    static constexpr int BlockFrames = 64; // what is sent acts where the next block begins

    /// Each voice takes memory and time at once; a note has one or two. When all are in use, the quietest gives way.
    Synthesizer(std::shared_ptr<const SoundFont> font, int rate, int voices = 256);
    Synthesizer(const Synthesizer&) = delete;
    ~Synthesizer();

    int Rate() const { return _rate; }
    void Send(MidiMessage message);
    /// Lets all notes die away.
    void ReleaseAll();
    /// Silent at once, all channels as they were at the start.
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
