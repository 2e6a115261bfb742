#pragma once

#include "engine/base/BinaryReader.hpp"

#include <array>

/// Converts old sounds to MIDI and WAVE files.
namespace Quillmere::AudioParser {

// The MIDI messages in old tracks. The lower four bits of a status are the channel.
inline constexpr int NoteOn = 0x90;
inline constexpr int ControlChange = 0xB0;
inline constexpr int ProgramChange = 0xC0;
inline constexpr int PitchBend = 0xE0;

struct MidiEvent {
    int DeltaTime = 0; // ticks since the previous event
    std::uint8_t Status = 0;
    std::array<std::uint8_t, 2> Data{}; // ProgramChange uses only the first

    bool operator==(const MidiEvent&) const = default;
};
using MidiTrack = std::vector<MidiEvent>;

/// Reads up to the track's end mark, or to the end of the stream.
MidiTrack ParseMidiTrack(BinaryReader&);
/// A MIDI file with these tracks. A quarter note has 32 ticks; without a tempo, that makes 64 ticks a second.
Data CombineMidiTracks(std::span<const MidiTrack>);
Data ParseWave(BinaryReader&);

} // namespace Quillmere::AudioParser
