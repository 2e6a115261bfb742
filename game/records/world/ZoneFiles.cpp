/*
 * Answers questions about a zone's loaded records: how far its fog reaches, which tiles it owns,
 * which pens it swaps and which creatures roam it. The functions only read the records and keep no
 * state. In the roster, TypesIn builds on For, and Offers on TypesIn, so a null zone or an unknown
 * chapter ends as an empty answer.
 */
#include "game/records/world/ZoneFiles.hpp"

#include "engine/base/Numbers.hpp"

namespace Quillmere {

auto ZoneFog::Range(const ZoneDefinition& zone) -> Band
{
    constexpr int undergroundBucket = 1600;
    const std::uint32_t near = zone.SpriteFogNearDistance;
    const bool bySteps = zone.IsUnderground() || zone.SpriteFogDivisor < 1;
    // By steps, the far distance is absolute: 10 steps give 5 * 1600 = 8000, whatever `near` is.
    // Otherwise the fog's length is added to `near`.
    const std::uint32_t far = bySteps
                                  ? Wrap<std::uint32_t>(TruncDiv<int>(zone.RmpResourceCount, 2) * undergroundBucket)
                                  : WrapAdd(near, Wrap<std::uint32_t>(zone.RmpResourceCount * zone.SpriteFogDivisor));
    // A far distance at or below `near` is replaced: with 9000 and 8000, the band is 9000 to 9001,
    // not an empty or reversed one.
    return {near, std::max(far, near + 1)};
}

bool ZoneMap::IsTileInZone(int x, int y) const
{
    // A negative coordinate becomes a huge unsigned number, so the upper limits below reject it
    // too.
    const auto column = static_cast<std::size_t>(x), row = static_cast<std::size_t>(y);
    return column < Tiles.size() && row < Tiles[column].size() && Tiles[column][row];
}

std::array<std::uint8_t, ZoneAppearance::PenCount> ZoneAppearance::ToPenTable() const
{
    std::array<std::uint8_t, PenCount> table;
    // Each pen first stands for itself; the remaps then overwrite single entries. If a pen is
    // listed twice, the later remap wins.
    for (int pen = 0; pen < PenCount; pen++)
        table[pen] = static_cast<std::uint8_t>(pen);
    for (const PenRemap& remap : Remaps) {
        if (remap.Pen >= 0 && remap.Pen < PenCount)
            table[remap.Pen] = Wrap<std::uint8_t>(remap.DrawnAs);
    }
    return table;
}

int ZoneAppearance::RemappedPenCount() const
{
    // Counts entries, not distinct pens: a pen listed twice counts twice.
    return static_cast<int>(
        std::ranges::count_if(Remaps, [](const PenRemap& remap) { return remap.Pen != remap.DrawnAs; }));
}

const ChapterMonsters* ZoneMonsterRoster::For(const ZoneShape* zone, int chapter)
{
    if (!zone || chapter < 1 || static_cast<std::size_t>(chapter) > zone->Chapters.size())
        return nullptr;
    // Points into the zone's own vector, so the result is valid only as long as that vector is
    // unchanged.
    return &zone->Chapters[static_cast<std::size_t>(chapter) - 1];
}

std::vector<int> ZoneMonsterRoster::TypesIn(const ZoneShape* zone, int chapter)
{
    const ChapterMonsters* const monsters = For(zone, chapter);
    if (!monsters)
        return {};
    std::vector<int> types{monsters->Slot1, monsters->Slot2, monsters->Slot3, monsters->Slot4};
    // Removes the empty slots but keeps order and duplicates: 7, -1, 7, 3 becomes 7, 7, 3.
    std::erase(types, -1);
    return types;
}

bool ZoneMonsterRoster::Offers(const ZoneShape* zone, int chapter, int creature)
{
    return std::ranges::count(TypesIn(zone, chapter), creature) > 0; // false for -1
}

template const TypeInfo& TypeOf<WorldTile>();
template const TypeInfo& TypeOf<ZoneAppearance>();
template const TypeInfo& TypeOf<ZoneBounds>();
template const TypeInfo& TypeOf<ZoneDefinition>();
template const TypeInfo& TypeOf<ZoneMap>();
template const TypeInfo& TypeOf<ZoneRef>();
template const TypeInfo& TypeOf<ZoneShape>();

} // namespace Quillmere
