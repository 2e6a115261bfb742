/*
 * Tests how written notes become tracks of timed events. The tracks are turned back into short
 * texts of pitches and ticks, so that a case reads as notation on one side and its sound on the
 * other.
 */
#include "sample/sound/Notation.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace Quillmere::Sample;

namespace {

/// Each note as "pitch at tick", where it begins.
std::string NotesOf(const SoundTrack& track)
{
    std::string notes;
    int tick = 0;
    for (const SoundEvent& event : track.events) {
        // A delay counts from the event before, so skipped events have to be added too.
        tick += event.delay;
        // A second byte of 0 ends a note in MIDI, so it isn't a beginning.
        if (event.data.size() == 2 && event.data[1] > 0)
            notes += fmt::format("{}{}@{}", notes.empty() ? "" : " ", event.data[0], tick);
    }
    return notes;
}

Field Part(std::string name, std::string notes)
{
    return {.name = std::move(name), .text = std::move(notes), .place = "songs.txt:1"};
}

} // namespace

TEST(Notation, WritesTracks)
{
    // A quarter is 32 ticks, and a note without a length takes the last one given: in the first
    // case the second g is an eighth too and begins at 64 + 16 = 80.
    const std::pair<const char*, const char*> cases[] = {
        {"c4 e g8 g a4", "60@0 64@32 67@64 67@80 69@96"},
        {"c#4. bb'8 | b,2", "61@0 82@48 59@64"},
        {"-4 c -8 d16 e", "60@32 62@80 64@88"},
    };
    for (const auto& [notes, expected] : cases)
        EXPECT_EQ(NotesOf(TracksOf(std::vector{Part("lute", notes)})[0]), expected) << notes;

    const auto tracks = TracksOf(std::vector{Part("lute", "c2 | d"), Part("bass", "c2"), Part("drum", "k4 s")});
    EXPECT_EQ(NotesOf(tracks[1]), "36@0 36@64"); // a short part begins again
    EXPECT_EQ(NotesOf(tracks[2]), "36@0 38@32 36@64 38@96");
    EXPECT_EQ(tracks[2].channel, 9);
}

TEST(Notation, FindsWrongNotes)
{
    for (const char* notes : {"h4", "c3", "c4x", "c4 d | e4", ""})
        EXPECT_THROW(TracksOf(std::vector{Part("lute", notes)}), Errors::InvalidData) << notes;
    // 128 ticks against 96: the shorter part doesn't fit a whole number of times.
    EXPECT_THROW(TracksOf(std::vector{Part("lute", "c1"), Part("bass", "c2.")}), Errors::InvalidData);
    EXPECT_FALSE(IsInstrument("loops"));
}
