#pragma once

#include "engine/base/BinaryReader.hpp"

#include <array>

/// Converts old sounds to MIDI and WAVE files.
namespace Quillmere::AudioParser {

/// A message of a track, or its end mark, which has no data.
struct MidiEvent {
    int DeltaTime = 0; // ticks since the previous event
    std::uint8_t Status = 0;
    std::array<std::uint8_t, 2> Data{}; // some use only the first

    bool operator==(const MidiEvent&) const = default;
};
using MidiTrack = std::vector<MidiEvent>;

/// Reads up to the track's end mark, or to the end of the stream.
MidiTrack ParseMidiTrack(BinaryReader&);
/// A MIDI file with these tracks. A quarter note has 32 ticks; without a tempo, that makes 64 ticks a second.
Data CombineMidiTracks(std::span<const MidiTrack>);
Data ParseWave(BinaryReader&);

} // namespace Quillmere::AudioParser
