/*
 * Parses the tracks and samples of old sounds and writes them as standard MIDI and WAVE files.
 * ParseMidiTrack makes a list of events in which even messages without use keep their delta time;
 * CombineMidiTracks drops those messages but adds their time to the next event, so that the tracks
 * stay in step. Delta times are capped at the same limit in reading and writing, since
 * WriteVariableLength has room for 28 bits.
 */
#include "game/resources/sounds/AudioParser.hpp"

#include "engine/base/ByteWriter.hpp"
#include "game/resources/BinaryReaderExtensions.hpp"

namespace Quillmere {

namespace {

using namespace AudioParser;

/// The longest delta time that a MIDI file can hold.
constexpr std::int64_t LongestDelta = (1 << 28) - 1;

// Each 0xF8 adds 240 ticks, and the first other byte ends the number: F8 F8 10 makes 240 + 240 +
// 16 = 496. The sum has 64 bits, so a long row of 0xF8 can't overflow before the cap.
int ReadDeltaTime(BinaryReader& reader)
{
    constexpr int more = 0xF8;
    constexpr int ticksOfMore = 240;
    std::int64_t delta = 0;
    int last = reader.U8();
    for (; last == more; last = reader.U8())
        delta += ticksOfMore;
    return static_cast<int>(std::min(delta + last, LongestDelta));
}

/// How many bytes follow the status. 0 for the end mark, and for what no track should have.
int DataLength(std::uint8_t status)
{
    constexpr int programChange = 0xC, channelPressure = 0xD, system = 0xF;
    const int kind = status >> 4; // the other half is the channel
    if (kind < 8 || kind == system)
        return 0;
    return kind == programChange || kind == channelPressure ? 1 : 2;
}

// Numbers in a MIDI file have their high byte first.
void WriteU16(ByteWriter& out, std::size_t value)
{
    out.U8(value >> 8 & 0xFF).U8(value & 0xFF);
}

void WriteU32(ByteWriter& out, std::size_t value)
{
    WriteU16(out, value >> 16);
    WriteU16(out, value);
}

/// Seven bits a byte. All but the last have the top bit.
void WriteVariableLength(ByteWriter& out, int value)
{
    // The test looks at all bits from shift upwards, so a group of zeros in the middle is still
    // written: 16384 becomes 81 80 00, and 496 becomes 83 70.
    for (int shift = 21; shift > 0; shift -= 7) {
        if (value >> shift)
            out.U8((value >> shift & 0x7F) | 0x80);
    }
    out.U8(value & 0x7F);
}

void WriteTrackChunk(ByteWriter& out, const MidiTrack& track)
{
    // The chunk's size stands before its events, so they are collected apart first.
    ByteWriter events;
    int status = 0;
    std::int64_t delay = 0;
    for (const MidiEvent& event : track) {
        delay = std::min(delay + event.DeltaTime, LongestDelta);
        const int length = DataLength(event.Status);
        if (length == 0)
            continue;
        // The delay restarts only when an event is written. After a dropped message with delta 10,
        // an event with delta 5 gets 15.
        WriteVariableLength(events, static_cast<int>(std::exchange(delay, 0)));
        // A status equal to the last one written is left out, as MIDI files allow. The first event
        // always writes its own, because 0 is no status that has data.
        if (std::exchange(status, event.Status) != event.Status)
            events.U8(event.Status);
        for (int i = 0; i < length; i++)
            events.U8(event.Data[i]);
    }
    WriteVariableLength(events, static_cast<int>(delay)); // a song rests before it begins again
    // The end of track event, which a MIDI file requires.
    events.U8(0xFF).U8(0x2F).U8(0);
    out.Text("MTrk", 4);
    WriteU32(out, events.Size());
    out.Bytes(events.Result());
}

} // namespace

AudioParser::MidiTrack AudioParser::ParseMidiTrack(BinaryReader& reader)
{
    constexpr std::uint8_t trackEnd = 0xFC, cardMessage = 0xF0, cardMessageEnd = 0xF7;
    MidiTrack track;
    std::uint8_t status = 0;
    while (!reader.AtEnd()) {
        const int delta = ReadDeltaTime(reader);
        if (PeekByte(reader) == cardMessage) {
            // Its content is skipped, but the event stays for its delta time. The running status
            // isn't touched, so data after the message still belongs to the status before it.
            track.push_back({.DeltaTime = delta, .Status = cardMessage});
            while (!reader.AtEnd() && reader.U8() != cardMessageEnd)
                continue;
            continue;
        }
        // A byte below 0x80 is data already, and the last status holds: 00 90 3C 40 10 3C 00 gives
        // two events with status 0x90, the second after 16 ticks.
        if (PeekByte(reader) >= 0x80)
            status = reader.U8();
        MidiEvent& event = track.emplace_back(MidiEvent{.DeltaTime = delta, .Status = status});
        // The end mark is in the list by now, so its delta time counts as the rest at the end.
        if (status == trackEnd)
            break;
        for (int i = 0; i < DataLength(status); i++)
            event.Data[i] = reader.U8();
    }
    return track;
}

Data AudioParser::CombineMidiTracks(std::span<const MidiTrack> tracks)
{
    constexpr int tracksTogether = 1;
    constexpr int ticksAQuarter = 32;
    ByteWriter out;
    out.Text("MThd", 4);
    // The length of the header: three numbers of two bytes each.
    WriteU32(out, 6);
    WriteU16(out, tracksTogether);
    WriteU16(out, tracks.size());
    WriteU16(out, ticksAQuarter);
    for (const MidiTrack& track : tracks)
        WriteTrackChunk(out, track);
    return out.Take();
}

Data AudioParser::ParseWave(BinaryReader& reader)
{
    // What stands between the size field and the samples: 4 bytes for WAVE, 24 for the format
    // chunk and 8 for the head of the data chunk. 1000 samples give a size of 1036.
    constexpr int headerBehindSize = 36;
    const int rate = reader.U16();
    const std::uint32_t length = reader.U32();
    reader.U16();
    const Data samples = reader.Bytes(length);

    ByteWriter out;
    out.Text("RIFF", 4).U32(length + headerBehindSize).Text("WAVE", 4);
    // The rate appears twice because a sample is one byte, which makes bytes per second equal to
    // samples per second.
    out.Text("fmt ", 4).U32(16).U16(1).U16(1).U32(rate).U32(rate).U16(1).U16(8); // PCM, one channel, 8 bits
    out.Text("data", 4).U32(length).Bytes(samples);
    return out.Take();
}

} // namespace Quillmere
