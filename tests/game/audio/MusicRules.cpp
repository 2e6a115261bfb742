/*
 * Puts the rules for music and ambient sounds to the test through tables of inputs and expected
 * numbers. The rules take their dice rolls as arguments, so no sound is played and no random
 * source is needed. Among the track numbers -1 stands for silence and -999 for no request, which
 * leaves the current song alone.
 */
#include "game/audio/SoundBenchRender.hpp"
#include "game/audio/rules/AmbientSound.hpp"
#include "game/audio/rules/MusicPlayback.hpp"
#include "game/audio/rules/MusicSelection.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(MusicPlayback, ChangesOnlyWhenSomethingElseIsAskedFor)
{
    using enum MusicPlayback::MusicAction;
    // The two special requests differ: -999 lets 1005 play on, while -1 stops it. Without a driver
    // neither a new song nor silence leads to an action.
    const struct {
        int requested, current;
        bool hasDriver;
        MusicPlayback::MusicAction action;
    } cases[] = {
        {1005, 1005, true, None}, {-999, 1005, true, None},   {-1, 1005, true, Stop},    {-1, -1, true, None},
        {1005, -1, true, Switch}, {1004, 1005, true, Switch}, {1004, 1005, false, None}, {-1, 1005, false, None},
    };
    for (const auto& c : cases) {
        // The change reports the song that was current, not the one asked for.
        const MusicPlayback::MusicChange expected{c.action, c.current};
        EXPECT_EQ(MusicPlayback::Resolve(c.requested, c.current, c.hasDriver), expected)
            << c.requested << " while " << c.current << " plays";
    }
}

TEST(MusicPlayback, FadesInAStraightLine)
{
    // The fraction stays at 1 before the fade begins and at 0 long after it has ended.
    const std::pair<double, double> cases[] = {
        {-1, 1}, {0, 1}, {MusicPlayback::FadeSeconds / 2, 0.5}, {MusicPlayback::FadeSeconds, 0}, {9, 0}};
    for (const auto& [seconds, volume] : cases)
        EXPECT_DOUBLE_EQ(MusicPlayback::FadeVolumeFractionAt(seconds), volume) << seconds;
}

TEST(MusicSelection, GivesEachPlaceItsSong)
{
    // The rows show which rule goes first: kind 2 beats zone 6, and zone 6 beats chapter 8.
    const struct {
        const char* where;
        int locationKind, zone, chapter;
        int track;
    } cases[] = {
        {"underground it is always the same", 2, 6, 8, 1004},
        {"one zone has its own", 0, 6, 8, 1022},
        {"and so has one chapter", 1, 2, 8, 1029},
        {"else there is silence", 1, 2, 7, -1},
    };
    for (const auto& c : cases)
        EXPECT_EQ(MusicSelection::ForZone(c.locationKind, c.zone, c.chapter), c.track) << c.where;
}

TEST(MusicSelection, DrawsSongsOfFights)
{
    // Rolls 0 and 1 have songs of their own; the others tried here, even -1, fall to 1043.
    const std::pair<int, int> cases[] = {{0, 1034}, {1, 1005}, {2, 1043}, {3, 1043}, {-1, 1043}};
    for (const auto& [roll, track] : cases)
        EXPECT_EQ(MusicSelection::ForCombat(roll, true), track) << roll;
    EXPECT_EQ(MusicSelection::ForCombat(0, false), -1);
}

TEST(MusicSelection, PlaysTheLuteAsWellAsOneCan)
{
    // Alone the song changes at 46, 66 and 81, in a tavern at 45, 65 and 85. A skill of 45 thus
    // still gives 1008 alone but 1040 in a tavern.
    const struct {
        int skill, alone, inTavern;
    } cases[] = {
        {44, 1008, 1008}, {45, 1008, 1040}, {46, 1040, 1040}, {64, 1040, 1040}, {65, 1040, 1039},
        {66, 1039, 1039}, {80, 1039, 1039}, {81, 1007, 1039}, {84, 1007, 1039}, {85, 1007, 1007},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(MusicSelection::ForLutePractice(c.skill), c.alone) << c.skill;
        EXPECT_EQ(MusicSelection::ForTavernPerformance(c.skill), c.inTavern) << c.skill;
    }
}

TEST(MusicSelection, ReadsChaptersWithTheirSongs)
{
    // Chapters and parts count from 1: chapter 2, part 2 is the second number of the second entry,
    // 1061. A place outside the map, 0 included, gives -999.
    const ChapterSongMap songs{.Entries = {{1104, -999}, {1105, 1061}}};
    const struct {
        int chapter, part, track;
    } cases[] = {{1, 1, 1104}, {1, 2, -999}, {2, 2, 1061}, {0, 1, -999}, {3, 1, -999}, {2, 0, -999}, {2, 3, -999}};
    for (const auto& c : cases)
        EXPECT_EQ(MusicSelection::ForChapterBook(&songs, c.chapter, c.part), c.track) << c.chapter << ", " << c.part;
    EXPECT_EQ(MusicSelection::ForChapterBook(nullptr, 1, 1), -999);

    EXPECT_EQ(MusicSelection::ForBookPage(469), 1061);
    EXPECT_EQ(MusicSelection::ForBookPage(476), 1041);
    EXPECT_EQ(MusicSelection::ForBookPage(470), -999);
}

TEST(AmbientSound, IsSilentInFewPlaces)
{
    // Chapter 8 and zone 6 each bring silence on their own, but underground even both together
    // don't.
    const struct {
        bool isUnderground;
        int chapter, zone;
        bool isSilent;
    } cases[] = {{false, 8, 1, true}, {false, 1, 6, true}, {false, 1, 1, false}, {true, 8, 6, false}};
    for (const auto& c : cases)
        EXPECT_EQ(AmbientSound::IsSilent(c.isUnderground, c.chapter, c.zone), c.isSilent) << c.chapter << c.zone;
}

TEST(AmbientSound, ChoosesByZoneAndHour)
{
    // All three rolls are passed in, though not each of them counts in a given place. In zone 2
    // the percent roll decides first: by night 5 still gives the rare sound and 6 doesn't, by day
    // the limit is 50.
    const struct {
        const char* what;
        int zone;
        bool isDay;
        int percentRoll, pairRoll, rangeRoll;
        int sound;
    } cases[] = {
        {"an owl now and then", 2, false, 5, 1, 54, 90},   {"mostly crickets", 2, false, 6, 1, 54, 51},
        {"frogs in their zone", 2, true, 50, 1, 52, 133},  {"which has wind and a hawk, too", 2, true, 51, 1, 52, 54},
        {"any of three elsewhere", 1, true, 0, 1, 52, 52},
    };
    for (const auto& c : cases)
        EXPECT_EQ(AmbientSound::PickAboveground(c.zone, c.isDay, c.percentRoll, c.pairRoll, c.rangeRoll), c.sound)
            << c.what;
}

TEST(SoundBenchRender, NamesOldSoundCards)
{
    // A number without a name comes out as two hexadecimal digits.
    EXPECT_EQ(SoundBenchRender::DriverName(12), "MT-32");
    EXPECT_EQ(SoundBenchRender::DriverName(5), "0x05");
}
