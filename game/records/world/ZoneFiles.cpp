#include "game/records/world/ZoneFiles.hpp"

#include "engine/base/Numbers.hpp"

namespace Quillmere {

auto ZoneFog::Range(const ZoneDefinition& zone) -> Band
{
    constexpr int undergroundBucket = 1600;
    const std::uint32_t near = zone.SpriteFogNearDistance;
    const bool bySteps = zone.IsUnderground() || zone.SpriteFogDivisor < 1;
    const std::uint32_t far = bySteps
                                  ? Wrap<std::uint32_t>(TruncDiv<int>(zone.RmpResourceCount, 2) * undergroundBucket)
                                  : WrapAdd(near, Wrap<std::uint32_t>(zone.RmpResourceCount * zone.SpriteFogDivisor));
    return {near, std::max(far, near + 1)};
}

std::array<std::uint8_t, ZoneAppearance::PenCount> ZoneAppearance::ToPenTable() const
{
    std::array<std::uint8_t, PenCount> table;
    for (int pen = 0; pen < PenCount; pen++)
        table[pen] = static_cast<std::uint8_t>(pen);
    for (const PenRemap& remap : Remaps) {
        if (remap.Pen >= 0 && remap.Pen < PenCount)
            table[remap.Pen] = Wrap<std::uint8_t>(remap.DrawnAs);
    }
    return table;
}

template const TypeInfo& TypeOf<WorldTile>();
template const TypeInfo& TypeOf<ZoneAppearance>();
template const TypeInfo& TypeOf<ZoneBounds>();
template const TypeInfo& TypeOf<ZoneDefinition>();
template const TypeInfo& TypeOf<ZoneMap>();
template const TypeInfo& TypeOf<ZoneRef>();
template const TypeInfo& TypeOf<ZoneShape>();

} // namespace Quillmere
