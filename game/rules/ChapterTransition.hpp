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
// Flags that last for a chapter
inline constexpr int ClearedGlobalsFirst = 400;
inline constexpr int ClearedGlobalsEnd = 5200;

/// The game time of the next midnight, in ticks of two seconds.
std::int64_t NextChapterStart(std::int64_t gameTimeIn2Seconds);
/// The purse, in groats, with what the chapter's file adds.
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
/// The first chapter has no purse to note.
constexpr bool RecordsFinishingGold(int chapterNumber)
{
    return chapterNumber > 1;
}
/// In the table that ChapterFinishingGold saves, in bytes.
constexpr int FinishingGoldOffset(int chapterNumber)
{
    return 4 * (chapterNumber - 1);
}
ChapterSetupArm ArmFor(int chapterNumber);

} // namespace ChapterTransition

/// The party's purse as it was when each chapter began. Some chapters give that money back.
class ChapterFinishingGold {
public:
    static constexpr int EntryCount = 9;
    static constexpr int SaveSize = 4 * EntryCount;

    /// -1 for a chapter that there isn't.
    static int IndexOf(int chapter);
    /// Whether the chapter gives the purse back that the one before it began with.
    static bool RestoresGold(int chapter);

    /// A body that is too short gives zeros.
    void Load(std::span<const std::byte> body, int offset);
    /// False, and nothing is written, when the body is too short.
    bool Save(std::span<std::byte> body, int offset) const;

    /// Notes the purse at the start of a chapter.
    void RecordStartOf(int chapter, int partyGold);
    int AtStartOf(int chapter) const;
    /// The purse with what the given chapter gives back, in groats.
    int PurseAfterRestore(int chapter, int purse) const;

private:
    std::array<std::int32_t, EntryCount> _gold{};
};

} // namespace Quillmere
