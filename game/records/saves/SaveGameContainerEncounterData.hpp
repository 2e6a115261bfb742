#pragma once

#include "engine/base/Records.hpp"

namespace Quillmere {

/// What opening a container sets off.
struct SaveGameContainerEncounterData {
    std::uint16_t GlobalDataKey1 = 0;
    std::uint16_t GlobalDataKey2 = 0;
    std::uint8_t GdsNumber = 0;
    std::uint8_t GdsLetter = 0;
    std::uint8_t HasHotspot = 0;
    std::uint8_t HotspotX = 0;
    std::uint8_t HotspotY = 0;

    bool HasHotspotSet() const { return HasHotspot != 0; }
    /// The scene's file: "GDS2A.DAT". None without a scene.
    std::optional<std::string> GdsFilename() const;

    bool operator==(const SaveGameContainerEncounterData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameContainerEncounterData, (),
                      (GlobalDataKey1, GlobalDataKey2, GdsNumber, GdsLetter, HasHotspot, HotspotX, HotspotY))

} // namespace Quillmere
