/*
 * Writes the files that a new game and its chapters start from. Chapters builds the state at the
 * start of each chapter, and Songs the list of their songs; both read the same "chapter" blocks
 * but different lines of them. The options, the settings file and the view of combat don't come
 * from the sources but are set here.
 */
#include "engine/base/ByteWriter.hpp"
#include "game/records/WorldUp.hpp"
#include "sample/world/Place.hpp"
#include "sample/writer/GameFiles.hpp"
#include "sample/writer/Start.hpp"

using namespace Quillmere;
using namespace Quillmere::Sample;

// How chapters begin, and the options of a new game.

namespace {

/// A chapter that has no block begins as the one before it.
std::vector<ChapterStartData> Chapters(const Sources& sources)
{
    constexpr int count = 9;
    std::vector<ChapterStartData> chapters;
    for (int number = 1; number <= count; number++) {
        // Starting from a copy also fills in lines that a block leaves out: gold given for chapter
        // 2 holds for chapter 3 until a block names another amount. The copy brings the old number
        // along, so the number is set afterwards.
        ChapterStartData chapter = chapters.empty() ? ChapterStartData{} : chapters.back();
        chapter.ChapterNumber = number;
        if (const Block* block = sources.Find("chapter", std::to_string(number))) {
            // "songs" is let through because Songs reads it from the same block. Other unknown
            // names throw, so a misspelt line doesn't go unnoticed.
            for (const Field& line : block->fields) {
                if (line.name == "at")
                    chapter.StartLocation =
                        Place::Parse(line.Word(0), line.place).WithHeading(HeadingTo(line.Word(1), line.place));
                else if (line.name == "time")
                    chapter.GameTimeIn2Seconds = line.Number(0);
                else if (line.name == "gold")
                    chapter.Gold = line.Number(0);
                else if (line.name != "songs")
                    throw line.Unknown();
            }
        }
        chapters.push_back(chapter);
    }
    return chapters;
}

ChapterSongMap Songs(const Sources& sources, std::size_t chapters)
{
    constexpr std::int16_t none = ChapterSongMap::NoChange;
    // Chapters without a "songs" line keep this value. Unlike the start data, songs aren't carried
    // over from the chapter before.
    ChapterSongMap songs{.Entries = std::vector<ChapterSongEntry>(chapters, {none, none})};
    for (const Block* block : sources.Of("chapter")) {
        for (const Field& line : block->fields) {
            // Blocks count from 1 and entries from 0, so chapter 9 fills entry 8. A block for
            // chapter 0 or 10 makes at() throw instead of writing outside the list.
            if (line.name == "songs")
                songs.Entries.at(static_cast<std::size_t>(block->Number() - 1)) = {
                    static_cast<std::int16_t>(line.Number(0)), static_cast<std::int16_t>(line.Number(1))};
        }
    }
    return songs;
}

} // namespace

MAKES(Chapters, "chapter")
{
    const auto chapters = Chapters(sources);
    for (const ChapterStartData& chapter : chapters)
        files.Archive(fmt::format("CHAP{}.DAT", chapter.ChapterNumber), Encode(chapter));
    // The list gets as many entries as there are chapters, so the chapters have to be made first.
    files.Archive("CHAPSONG.DAT", Encode(Songs(sources, chapters.size())));
    // The file is written twice, because some sold copies have it in another folder. The long word unlocks the cheats.
    constexpr std::string_view config = "nonrotatingmap = 0\r\nknockknock = thesoupisbehindthethirdbarrel\r\n";
    for (const char* path : {"RESOURCE.CFG", "__support/save/RESOURCE.CFG"})
        files.Loose(path, ByteWriter().Text(config, config.size()).Take());
    files.Archive("DEFAULT.DAT", Encode(Preferences{.TextSpeed = TextSpeed::Medium}));
    // Camera heights and pitches are given in the original units and converted by WorldUp, while
    // the other numbers are stored as they stand. Underground the camera has its own height and
    // pitch, 900 instead of 1100 and -2400 instead of -2200.
    files.Archive("START.DAT", Encode(StartData{
                                   .CombatCameraHeightAboveGround = WorldUp::FromOriginal(1100),
                                   .CombatCameraHeightUnderground = WorldUp::FromOriginal(900),
                                   .CombatCameraPitchAboveGround = WorldUp::PitchFromOriginal(-2200),
                                   .CombatCameraPitchUnderground = WorldUp::PitchFromOriginal(-2400),
                                   .CombatGridCellSize = 300,
                                   .ViewportX = 65,
                                   .ViewportY = 66,
                                   .ViewportWidth = 1470,
                                   .ViewportHeight = 606,
                                   .ProjectionShift = 8,
                               }));
}
