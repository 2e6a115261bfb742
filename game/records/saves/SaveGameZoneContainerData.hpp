#pragma once

#include "game/records/saves/SaveGameContainerData.hpp"

namespace Quillmere {

/// The containers of one zone.
struct SaveGameZoneContainerEntryData {
    std::int16_t ZoneNumber = 0;
    std::int32_t TempGamFileOffset = 0; // as the zone's entry has it
    std::vector<SaveGameContainerData> Containers;

    bool operator==(const SaveGameZoneContainerEntryData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameZoneContainerEntryData, (), (ZoneNumber, TempGamFileOffset, Containers))

struct SaveGameZoneContainerStateData {
    std::vector<SaveGameZoneContainerEntryData> Zones; // those that have containers

    bool operator==(const SaveGameZoneContainerStateData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameZoneContainerStateData, (), (Zones))

} // namespace Quillmere
