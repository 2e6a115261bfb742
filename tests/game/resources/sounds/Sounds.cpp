/*
 * Checks the way of a sound from its stored record to WAV or MIDI data, and from an archive to a
 * named resource. TrackOf drives the track parser alone, Extract reads one whole record, and the
 * provider tests write archives into a test folder and look sounds up by number. Much of it
 * concerns damage: a part, a sound or a table of names that can't be read should cost no more than
 * itself, and the log says what was left out.
 */
#include "sample/writer/Sounds.hpp"
#include "engine/audio/MidiFile.hpp"
#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "game/records/sounds/ChapterSongMap.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/resources/sounds/AudioExtractor.hpp"
#include "game/resources/sounds/AudioParser.hpp"
#include "game/resources/sounds/AudioResourceProvider.hpp"
#include "tests/support/Bytes.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

/// The track chunk of the MIDI file that an old track becomes, and the rest before its end mark.
Data TrackOf(std::initializer_list<int> oldTrack)
{
    // A MIDI file opens with a header chunk of 14 bytes, and its track chunk has 8 bytes of tag
    // and length before the events. The end mark cut off below is the three bytes FF 2F 00. The
    // delay before it stays, which is why expected tracks close with a rest, often 0.
    constexpr int heads = 14 + 8;
    Stream stream(Bytes(oldTrack));
    BinaryReader reader(stream);
    const AudioParser::MidiTrack track = AudioParser::ParseMidiTrack(reader);
    const Data file = AudioParser::CombineMidiTracks(std::span(&track, 1));
    return {file.begin() + heads, file.end() - 3};
}

AudioResource Extract(const Data& record, std::string_view id = "1")
{
    Stream stream = Stream::Over(record);
    return AudioExtractor::Extract(id, stream);
}

Sample::Sound SoundWith(int number, Sample::SoundVersion version)
{
    return {.number = number, .name = "tap", .versions = {std::move(version)}};
}

} // namespace

TEST(AudioParser, TurnsOldTracksIntoMidi)
{
    // Old delays add up, with 0xF8 standing for 240 and more to come: 240 + 240 + 16 is 496, or 3
    // * 128 + 112, which MIDI writes as 0x83 0x70. Likewise 0xF7 is 247, written 0x81 0x77. The
    // time of dropped events moves to the next one kept, so 9 and 7 become 16.
    const struct {
        const char* what;
        std::initializer_list<int> oldTrack, track;
    } cases[] = {
        {"a status counts until the next", {0, 0x90, 60, 64, 16, 62, 64, 0, 0xFC}, {0, 0x90, 60, 64, 16, 62, 64, 0}},
        {"long delays", {0xF8, 0xF8, 16, 0xC1, 7, 0xF7, 8}, {0x83, 0x70, 0xC1, 7, 0x81, 0x77, 8, 0}},
        {"the record's end ends a track", {0, 0xE0, 1, 2, 0, 0xB3, 4, 5}, {0, 0xE0, 1, 2, 0, 0xB3, 4, 5, 0}},
        {"a song begins again after its last rest", {0, 0x90, 60, 64, 64, 0xFC}, {0, 0x90, 60, 64, 64}},
        {"notes may end, and be pressed harder", {9, 0x80, 60, 0, 64, 0xD0, 99}, {9, 0x80, 60, 0, 64, 0xD0, 99, 0}},
        {"what belongs to no song takes its time", {9, 0xF1, 7, 0x90, 61, 62}, {16, 0x90, 61, 62, 0}},
        {"a message to the card takes no time, and its bytes are no delays",
         {3, 0x90, 60, 64, 0, 0xF0, 0x41, 0x7F, 0, 0x41, 0xF7, 9, 61, 62, 0, 0xFC},
         {3, 0x90, 60, 64, 9, 61, 62, 0}},
        {"nothing", {0, 0xFC, 0, 0x90}, {0}},
    };
    for (const auto& c : cases)
        EXPECT_EQ(TrackOf(c.oldTrack), Bytes(c.track)) << c.what;

    // A record may end between two events, but not within a delay or, as below, before a note's
    // second byte.
    EXPECT_THROW(TrackOf({0xF8, 0xF8}), Errors::EndOfStream);
    EXPECT_THROW(TrackOf({0, 0x90, 60}), Errors::EndOfStream);
}

TEST(AudioExtractor, GivesEachSoundCardItsVersion)
{
    const Sample::SoundTrack low{.channel = 1, .events = {{.status = 0x90, .data = {40, 64}}}};
    const Sample::SoundTrack high{.channel = 2, .events = {{.delay = 32, .status = 0x91, .data = {80, 64}}}};
    const Sample::Sound song{
        .number = 1001,
        .loops = true,
        .versions = {{.card = 0, .sample = Sample::SoundSample{.rate = 11025, .samples = Data(100)}},
                     {.card = 7, .tracks = {low, high}},
                     {.card = 9}},
    };
    const AudioResource sound = Extract(Sample::EncodeSound(song), "1001");
    EXPECT_EQ(sound.Id, "1001");
    EXPECT_EQ(sound.AudioType, AudioType::Music);
    EXPECT_TRUE(sound.IsLooping);
    ASSERT_EQ(sound.Variants.size(), 3U);

    const AudioDataResource& sampled = sound.Variants.at(0);
    EXPECT_EQ(sampled.Format(), AudioFormat::Wav);
    EXPECT_EQ(sampled.MidiData, std::nullopt);
    // A WAV head of 44 bytes and 100 samples of one byte. The size stored at byte 4 leaves out the
    // first 8 bytes, hence 136.
    EXPECT_EQ(sampled.WavData->size(), 144U);
    EXPECT_EQ(sampled.WavData->at(4), std::byte{136});

    const AudioDataResource& played = sound.Variants.at(7);
    EXPECT_EQ(played.Format(), AudioFormat::Midi);
    EXPECT_EQ(played.ChannelFlags, (std::map<std::uint8_t, std::uint8_t>{{1, 0}, {2, 0}}));
    const auto midi = MidiFile::Parse(*played.MidiData);
    ASSERT_EQ(midi->events.size(), 2U);
    EXPECT_EQ(midi->events[1].message, (MidiMessage{0x91, 80, 64}));
    // The delay of 32 ticks lasts half a second, so 64 ticks make one second.
    EXPECT_DOUBLE_EQ(midi->events[1].seconds, 0.5);

    // A card that is listed without parts keeps its place in the map, with an empty resource.
    EXPECT_EQ(sound.Variants.at(9), AudioDataResource());
    EXPECT_EQ(FromJson<AudioResource>(ToJson(sound)), sound);
}

TEST(AudioExtractor, ReadsTheHeadOfASound)
{
    const auto head = [](std::string_view tag, int number, int flags, int magic) {
        return ByteWriter().Text(tag, 4).U32(0).U16(number).U8(0).U8(flags).Zeros(5).U8(magic).U8(0).U8(0xFF).Take();
    };
    // The flags 0xFD set each bit but the one worth 2, and still nothing except the Id differs
    // from a fresh resource. That ties looping to this single bit.
    const AudioResource sound = Extract(head("DAT:", 1000, 0xFD, 0x84));
    EXPECT_EQ(sound, (AudioResource{.Id = "1"})); // 1000 is no song yet
    EXPECT_THROW(Extract(head("DAT:", 1, 0, 0x85)), Errors::InvalidData);
    EXPECT_THROW(Extract(head("DOT:", 1, 0, 0x84)), Errors::InvalidData);
}

/// One part for the PC speaker leads nowhere, and the next is cut short.
TEST(AudioExtractor, APartThatCantBeReadCostsNoOther)
{
    // Places count from the first card list, after the 19 bytes of the head. The two lists take 8
    // and 15 bytes, so the good track starts at 23; it is 8 bytes long, which puts the cut one at
    // 31. 200 lies beyond the record.
    constexpr int speaker = 18, good = 23, nowhere = 200, cut = 31;
    ByteWriter record;
    record.Text("DAT:", 4).U32(0).U16(1).Zeros(7).U8(0x84).U8(0);
    record.U8(0).U16(0).U16(good).U16(0).U8(0xFF);
    record.U8(speaker).U16(0).U16(nowhere).U16(0).U16(0).U16(cut).U16(0).U8(0xFF).U8(0xFF);
    record.Bytes(Bytes({1, 0, 0, 0x91, 60, 64, 9, 0xFC, 2, 0, 0, 0x92, 60}));
    const AudioResource sound = Extract(record.Result());
    EXPECT_TRUE(sound.Variants.at(0).MidiData);
    EXPECT_EQ(sound.Variants.at(speaker), AudioDataResource());
}

TEST(AudioExtractor, RefusesListsThatNameOneTrackTooOften)
{
    // One track of 5000 notes takes about 15,000 bytes, and 9000 parts name it. A record of some
    // 69,000 bytes would thus unfold to about 135 million, so it has to be refused as a whole. The
    // track's place, 9000 * 6 + 3 = 54,003, still fits 16 bits.
    constexpr int times = 9000, trackLength = 5000;
    ByteWriter record;
    record.Text("DAT:", 4).U32(0).U16(1).Zeros(7).U8(0x84).U8(0).U8(7);
    for (int i = 0; i < times; i++)
        record.U16(0).U16(times * 6 + 3).U16(0);
    record.U8(0xFF).U8(0xFF).U16(0).U8(0).U8(0x90);
    for (int i = 0; i < trackLength; i++)
        record.U8(60).U8(64).U8(0);
    record.U8(0xFC);
    EXPECT_THROW(Extract(record.Result()), Errors::InvalidData);
}

TEST(AudioResourceProvider, FindsSoundsAndTheirNames)
{
    const Sample::SoundVersion beyondTheFirstWindow{.card = 7,
                                                    .sample = Sample::SoundSample{.rate = 8000, .samples = Data(5000)}};
    Data archive = Sample::EncodeSoundArchive(std::vector{SoundWith(7, {}), SoundWith(8, beyondTheFirstWindow)});
    const auto provide = [](const Data& data) {
        const TestFolder folder;
        // The name is in small letters here and in capitals in the next test; both are found.
        WriteFile(folder / "zaz.ir", data);
        const AudioResourceProvider sounds(folder);
        EXPECT_TRUE(sounds.CanProvideResource("7"));
        // An id has to be written as the provider lists it: "007" is not taken for 7.
        EXPECT_FALSE(sounds.CanProvideResource("007"));
        EXPECT_THROW(sounds.GetResourceStream("007"), Errors::NotFound);
        EXPECT_THROW(sounds.GetDictionary(IResourceProvider::Kind::General), Errors::Argument);
        return sounds.GetResource<AudioResource>("7")->Name;
    };
    const Data empty = Bytes({'T', 'A', 'G', ':', 0, 0, 0, 0, 0, 0});
    archive.insert(archive.end(), empty.begin(), empty.end());
    EXPECT_EQ(provide(archive), "tap") << "the first table counts";
    archive.resize(archive.size() + 4200); // the names stand further from the end
    EXPECT_EQ(provide(archive), "tap");
    const Data decoy = Bytes("TAG:....\xFF\xFF");
    archive.insert(archive.end(), decoy.begin(), decoy.end());
    EXPECT_EQ(provide(archive), "tap");

    EXPECT_EQ(provide(Sample::EncodeSoundArchive(std::vector{SoundWith(7, {})})), "") << "too short for names";
    // A folder that doesn't exist gives an empty dictionary and no error.
    EXPECT_TRUE(AudioResourceProvider("/nowhere").GetDictionary().empty());
}

TEST(AudioResourceProvider, GoesWithoutWhatItCantRead)
{
    constexpr std::ptrdiff_t placeOfFirst = 23;
    const Data nameless = Sample::EncodeSoundArchive(std::vector{SoundWith(7, {}), SoundWith(8, {})}); // too small
    Data whole = nameless;
    // The added zeros change no sound, but at 5000 bytes the names are found and the log stays
    // empty, unlike with the shorter archive they came from.
    whole.resize(5000);
    Data unused = whole; // the number has no sound
    // Four bytes of 0xFF make the place of sound 7 negative, so that sound is dropped and sound 8
    // stays.
    std::fill_n(unused.begin() + placeOfFirst, 4, std::byte{0xFF});
    const struct {
        Data archive;
        std::size_t sounds;
        std::string_view line;
    } cases[] = {
        {whole, 2, ""},
        {nameless, 2, "Information Copy: ZAZ.IR is read without the names of sounds: There is no table of them."},
        {unused, 1, "Information Copy: ZAZ.IR is read without sound 7: A place before the start of the data."},
        {Bytes("SND:....IMF:"), 0,
         "Information Copy: ZAZ.IR is read without all sounds: Expected INF tag, got IMF at position 0000000C"},
        {Bytes("x"), 0,
         "Information Copy: ZAZ.IR is read without all sounds: Expected SND tag, got x at position 00000001"},
    };
    for (const auto& c : cases) {
        const TestFolder folder;
        WriteFile(folder / "ZAZ.IR", c.archive);
        // Has to exist before the provider reads the archive, or the lines to compare would be
        // missed.
        const LogLines log;
        EXPECT_EQ(AudioResourceProvider(folder).GetDictionary().size(), c.sounds);
        EXPECT_EQ(log.Text(), c.line);
    }
}

TEST(AudioResourceProvider, JoinsTheOtherFiles)
{
    const auto files = ResourceProviderFactory::CreateResourceProvider(SampleGame());
    EXPECT_EQ(files->GetResource<AudioResource>("1015")->Name, "menu");
    // Asking for an existing id as another type of resource is an error, not an empty result.
    EXPECT_THROW(files->GetResource<ChapterSongMap>("1015"), Errors::InvalidOperation);
}
