#pragma once

#include "engine/base/Records.hpp"

namespace Quillmere {

struct SaveGameZoneContainerEntryData;

/// All containers of a save. To look at them include SaveGameZoneContainerData.hpp.
struct SaveGameZoneContainerStateData {
    std::vector<SaveGameZoneContainerEntryData> Zones; // only zones that have containers

    SaveGameZoneContainerStateData();
    SaveGameZoneContainerStateData(const SaveGameZoneContainerStateData&);
    SaveGameZoneContainerStateData(SaveGameZoneContainerStateData&&) noexcept;
    SaveGameZoneContainerStateData& operator=(const SaveGameZoneContainerStateData&);
    SaveGameZoneContainerStateData& operator=(SaveGameZoneContainerStateData&&) noexcept;
    ~SaveGameZoneContainerStateData();

    bool operator==(const SaveGameZoneContainerStateData&) const;
};
BOOST_DESCRIBE_STRUCT(SaveGameZoneContainerStateData, (), (Zones))

} // namespace Quillmere
