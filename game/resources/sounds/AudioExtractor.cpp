/*
 * Decodes a sound that holds one version for each of several sound cards. After a short header
 * comes a list of cards, each followed by a list of its parts; the parts lie elsewhere and are
 * reached by offset. ReadVersion therefore jumps to each part and returns to the lists afterwards,
 * where Extract goes on with the next card. Tracks of a version are joined into one MIDI file,
 * while a digitised sample becomes a WAVE file.
 */
#include "game/resources/sounds/AudioExtractor.hpp"

#include "game/audio/rules/MusicPlayback.hpp"
#include "game/resources/BinaryReaderExtensions.hpp"
#include "game/resources/ExtractorTrace.hpp"
#include "game/resources/LeaveOut.hpp"
#include "game/resources/UnfoldedSize.hpp"
#include "game/resources/sounds/AudioParser.hpp"

namespace Quillmere {

namespace {

/// The offsets of a version's tracks and samples.
std::vector<std::uint16_t> ReadParts(BinaryReader& reader)
{
    std::vector<std::uint16_t> places;
    // An entry has six bytes, but the end mark is a single byte with nothing behind it.
    while (reader.U8() != AudioChannel::EndOfList) {
        reader.U8();
        places.push_back(reader.U16());
        reader.U16();
    }
    return places;
}

void ReadVersion(AudioResource& sound, std::uint8_t card, BinaryReader& reader, std::int64_t base, UnfoldedSize& size)
{
    // If a card is listed twice, its later version replaces the earlier one.
    AudioDataResource& version = sound.Variants[card] = {};
    std::vector<AudioParser::MidiTrack> tracks;
    const std::vector<std::uint16_t> places = ReadParts(reader);
    // This is where the next card number stands. The loop below moves the reader away from it.
    const std::int64_t next = reader.Source().Position();
    for (const std::uint16_t place : places) {
        reader.Source().Seek(base + place);
        ReadOrLeaveOut("Sound " + sound.Id, fmt::format("a part for sound card {}", card), [&] {
            const std::uint8_t channel = reader.U8();
            const std::uint8_t flags = reader.U8();
            if (channel == AudioChannel::DigitisedSample)
                version.WavData = AudioParser::ParseWave(reader);
            else
                tracks.push_back(AudioParser::ParseMidiTrack(reader));
            // Set after parsing, so a part that fails to parse leaves no flags behind.
            version.ChannelFlags[channel] = flags;
        });
        // Counts the bytes that the part took: with base 19 and place 50 it starts at 69, and if
        // the reader stops at 189, it took 120. Entries may share a place and are read again each
        // time, so all versions add to the same sum.
        size.Add(static_cast<std::size_t>(reader.Source().Position() - base - place));
    }
    // A version with nothing but a sample gets no MIDI data.
    if (!tracks.empty())
        version.MidiData = AudioParser::CombineMidiTracks(tracks);
    reader.Source().Seek(next);
}

} // namespace

AudioResource AudioExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    constexpr int loops = 2;
    constexpr int expectedMagic = 0x84;
    BinaryReader reader(resourceStream);
    if (const std::string tag = ReadTag(reader); tag != "DAT")
        throw Errors::InvalidData(
            fmt::format("Expected DAT tag, got '{}' at position {:08X}", tag, resourceStream.Position()));
    reader.U32();
    const int soundId = reader.U16();
    const int unknown = reader.U8();
    const int flags = reader.U8();
    Trace("SoundId: {} field_C: {:02X} field_12_flag: {:02X}", soundId, unknown, flags);
    reader.Skip(5);
    if (const int magic = reader.U8(); magic != expectedMagic)
        throw Errors::InvalidData(fmt::format("Expected magic byte 0x84, got {:02X}", magic));
    reader.U8();

    AudioResource sound{
        .Id = std::string(id),
        .AudioType = MusicPlayback::IsMusic(soundId) ? AudioType::Music : AudioType::SoundEffect,
        .IsLooping = (flags & loops) != 0,
    };
    // Offsets of parts count from the first card number, so this has to be taken before the loop
    // reads it.
    const std::int64_t base = resourceStream.Position();
    UnfoldedSize size;
    for (std::uint8_t card = reader.U8(); card != AudioChannel::EndOfList; card = reader.U8())
        ReadVersion(sound, card, reader, base, size);
    return sound;
}

template const TypeInfo& TypeOf<AudioResource>();

} // namespace Quillmere
