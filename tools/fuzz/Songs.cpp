/*
 * Feeds arbitrary bytes to the MIDI parser and accepts only its invalid data error.
 */
#include "engine/audio/MidiFile.hpp"
#include "engine/base/Errors.hpp"
#include "tools/fuzz/Fuzz.hpp"

using namespace Quillmere;

static Data OneTrack()
{
    // The length is given because the text contains zeros: 14 bytes of header, 8 of track header
    // and 16 of events make 38.
    constexpr std::string_view song("MThd\0\0\0\6\0\1\0\1\0\x20"
                                    "MTrk\0\0\0\x10\0\xC0\7\4\x90\x3C\x5A\x08\x3C\0\0\xFF\x2F\0\0\0",
                                    38);
    const auto bytes = std::as_bytes(std::span(song));
    return {bytes.begin(), bytes.end()};
}

FUZZ(Song, "song", {OneTrack()})
{
    try {
        MidiFile::Parse(data);
    } catch (const Errors::InvalidData&) { // the only error that the game's players catch
    }
}
