/*
 * Looks up travel settings by the player's preferences or by the type of a thing. Sizes and levels
 * out of range are clamped to the nearest entry, whereas an unknown type or a missing location
 * gives a range of 0, which IsInteractable takes as no.
 */
#include "game/records/rules/TravelTables.hpp"

#include <algorithm>

namespace Quillmere {

namespace {

int PresetOf(const std::array<int, MovementData::PresetCount>& presets, int size)
{
    // A size of 7 gives the last preset, and -1 the first.
    return presets[std::clamp(size, 0, MovementData::PresetCount - 1)];
}

} // namespace

int MovementData::StepDistanceFor(StepSize size) const
{
    return PresetOf(StepDistances, static_cast<int>(size));
}

int MovementData::TurnAngleFor(TurnSize size) const
{
    return PresetOf(TurnAngles, static_cast<int>(size));
}

int MovementData::SecondsPerStepFor(StepSize size) const
{
    return PresetOf(SecondsPerStep, static_cast<int>(size));
}

auto FilterData::DrawDistancesFor(DetailLevel detailLevel) const -> const std::array<int, EntityTypeCount>*
{
    if (DetailLevels.empty())
        return nullptr;
    const int last = static_cast<int>(DetailLevels.size()) - 1;
    // The position in the list decides, not the Level field. The pointer leads into DetailLevels
    // and is only good while that vector stays unchanged.
    return &DetailLevels[std::clamp(static_cast<int>(detailLevel), 0, last)].DrawDistances;
}

int DetectData::GetRange(int type, bool underground) const
{
    const std::size_t place = underground ? 1 : 0;
    if (place >= Locations.size() || type < 0 || type >= EntityTypeCount)
        return 0;
    return Locations[place].DetectRanges[type];
}

template const TypeInfo& TypeOf<DetectData>();
template const TypeInfo& TypeOf<FilterData>();
template const TypeInfo& TypeOf<MovementData>();

} // namespace Quillmere
