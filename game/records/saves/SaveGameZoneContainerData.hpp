/*
 * Holds the containers of one zone as a record that compares by value. Code that looks into
 * SaveGameZoneContainerStateData::Zones needs the full definition given here, not just the
 * declaration.
 */
#pragma once

#include "game/records/saves/SaveGameContainerData.hpp"
#include "game/records/saves/SaveGameZoneContainerStateData.hpp"

namespace Quillmere {

struct SaveGameZoneContainerEntryData {
    std::int16_t ZoneNumber = 0;
    std::int32_t TempGamFileOffset = 0; // see SaveGameExtractor::NormalizeZoneContainerOffset
    std::vector<SaveGameContainerData> Containers;

    bool operator==(const SaveGameZoneContainerEntryData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameZoneContainerEntryData, (), (ZoneNumber, TempGamFileOffset, Containers))

} // namespace Quillmere
