#pragma once

#include "engine/base/BinaryReader.hpp"

#include <array>

/// Turns the tracks and samples of old sounds into files that every player knows.
namespace Quillmere::AudioParser {

// The messages that old tracks hold. The lower half of a status is the channel.
inline constexpr int NoteOn = 0x90;
inline constexpr int ControlChange = 0xB0;
inline constexpr int ProgramChange = 0xC0;
inline constexpr int PitchBend = 0xE0;

struct MidiEvent {
    int DeltaTime = 0; // ticks since the event before it
    std::uint8_t Status = 0;
    std::array<std::uint8_t, 2> Data{}; // a change of programme has only the first

    bool operator==(const MidiEvent&) const = default;
};
using MidiTrack = std::vector<MidiEvent>;

/// Reads up to the track's end mark, or to the end of the stream.
MidiTrack ParseMidiTrack(BinaryReader&);
/// A MIDI file of these tracks. 32 ticks are a quarter note, and nothing sets a tempo: 64 a second.
Data CombineMidiTracks(std::span<const MidiTrack>);
/// Reads a sample and gives a WAVE file.
Data ParseWave(BinaryReader&);

} // namespace Quillmere::AudioParser
