#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <span>

namespace Quillmere {

/// What the beginning of a chapter does to the party's belongings.
enum class ChapterSetupArm {
    Default,
    HarwinInventoryToZone15,
    TamlinAndBelgarInventoryToZone12,
    ZoneZeroContainerIntoHarwinsPack,
    TwoZoneZeroContainersToZone15,
    ReadFromTempGam,
};

namespace ChapterTransition {

inline constexpr int LastChapter = 9;
inline constexpr int AdvanceRequest = 1;
// The keys of flags that are cleared with each new chapter
inline constexpr int ClearedGlobalsFirst = 400;
inline constexpr int ClearedGlobalsEnd = 5200;

/// The game time of the next midnight, in ticks of two seconds.
std::int64_t NextChapterStart(std::int64_t gameTimeIn2Seconds);
int GoldAfter(int carriedGold, int fileGold);
constexpr bool Advances(int exitRequest)
{
    return exitRequest == AdvanceRequest;
}
constexpr int NextChapter(int currentChapter)
{
    return currentChapter + 1;
}
constexpr bool EndsTheGame(int currentChapter)
{
    return currentChapter >= LastChapter;
}
constexpr bool IsCleared(int globalKey)
{
    return globalKey >= ClearedGlobalsFirst && globalKey < ClearedGlobalsEnd;
}
/// Whether the party's money is noted when the chapter begins.
constexpr bool RecordsFinishingGold(int chapterNumber)
{
    return chapterNumber > 1;
}
/// The chapter's place in the table that ChapterFinishingGold saves, in bytes. Unused.
constexpr int FinishingGoldOffset(int chapterNumber)
{
    return 4 * (chapterNumber - 1);
}
ChapterSetupArm ArmFor(int chapterNumber);

} // namespace ChapterTransition

/// The party's money at the start of each chapter. Some chapters give the party an earlier sum back.
class ChapterFinishingGold {
public:
    static constexpr int EntryCount = 9;
    static constexpr int SaveSize = 4 * EntryCount;

    /// -1 for an unknown chapter.
    static int IndexOf(int chapter);
    /// Whether the party begins this chapter with the money that it had at the start of the chapter before.
    static bool RestoresGold(int chapter);

    /// `body` is the content of a save. One that is too short gives zeros.
    void Load(std::span<const std::byte> body, int offset);
    /// False, and nothing is written, when `body` is too short.
    bool Save(std::span<std::byte> body, int offset) const;

    void RecordStartOf(int chapter, int partyGold);
    int AtStartOf(int chapter) const;
    /// The party's money in the new chapter: `purse`, or the sum that it gets back.
    int PurseAfterRestore(int chapter, int purse) const;

private:
    std::array<std::int32_t, EntryCount> _gold{};
};

} // namespace Quillmere
