/*
 * Works out what a new chapter changes: its starting time, the kind of setup for belongings, and
 * the party's gold. ArmFor only names the setup and moves nothing itself. RecordStartOf or Load
 * fills the gold table, so a sum must be recorded in one chapter before PurseAfterRestore can give
 * it back in the next.
 */
#include "game/rules/ChapterTransition.hpp"

#include "engine/base/Numbers.hpp"
#include "game/records/saves/SaveBlock.hpp"
#include "game/records/state/GameTime.hpp"

namespace Quillmere {

std::int64_t ChapterTransition::NextChapterStart(std::int64_t gameTimeIn2Seconds)
{
    // Adds a full day before rounding down, so that midnight itself moves on too: a time of
    // exactly one day gives two days.
    return (gameTimeIn2Seconds + GameTime::UnitsPerDay) / GameTime::UnitsPerDay * GameTime::UnitsPerDay;
}

int ChapterTransition::GoldAfter(int carriedGold, int fileGold)
{
    return WrapAdd(carriedGold, fileGold);
}

ChapterSetupArm ChapterTransition::ArmFor(int chapterNumber)
{
    using enum ChapterSetupArm;
    switch (chapterNumber) {
    case 2:
        return HarwinInventoryToZone15;
    case 4:
        return TamlinAndBelgarInventoryToZone12;
    case 5:
        return ZoneZeroContainerIntoHarwinsPack;
    case 6:
        return TwoZoneZeroContainersToZone15;
    case 7:
    case 8:
        return ReadFromTempGam;
    default:
        return Default;
    }
}

int ChapterFinishingGold::IndexOf(int chapter)
{
    return chapter >= 1 && chapter <= EntryCount ? chapter - 1 : -1;
}

bool ChapterFinishingGold::RestoresGold(int chapter)
{
    return chapter >= 5 && chapter <= 8;
}

void ChapterFinishingGold::Load(std::span<const std::byte> body, int offset)
{
    _gold = {};
    SaveBlock::Load(_gold, body, offset);
}

bool ChapterFinishingGold::Save(std::span<std::byte> body, int offset) const
{
    return SaveBlock::Save(_gold, body, offset);
}

void ChapterFinishingGold::RecordStartOf(int chapter, int partyGold)
{
    // Chapter 1 has a valid index but isn't recorded, so its entry keeps the loaded or zero value.
    if (const int index = IndexOf(chapter); index >= 0 && ChapterTransition::RecordsFinishingGold(chapter))
        _gold[index] = partyGold;
}

int ChapterFinishingGold::AtStartOf(int chapter) const
{
    const int index = IndexOf(chapter);
    return index >= 0 ? _gold[index] : 0;
}

int ChapterFinishingGold::PurseAfterRestore(int chapter, int purse) const
{
    // Chapter 5 gets the entry of chapter 4, at index 3, and the purse is ignored.
    return RestoresGold(chapter) ? AtStartOf(chapter - 1) : purse;
}

} // namespace Quillmere
