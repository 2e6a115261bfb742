#pragma once

#include "game/records/FullMapIcon.hpp"
#include "game/records/world/WorldPlacement.hpp"

namespace Quillmere {

/// Where the party is. Changing this moves nothing in a world that is already built.
struct SessionPlace {
    std::uint8_t PreviousZone = 0; // as saves keep it
    std::uint8_t EnteredZone = 0;  // the zone whose monsters and bodies the game remembers; 0: none
    std::uint8_t CurrentZone = 0;
    bool CurrentZoneUnderground = false; // set by the world
    std::int32_t PositionX = 0;          // in world units
    std::int32_t PositionY = 0;
    std::int32_t PositionZ = 0;
    std::int16_t Rotation = 0;     // 65536 is a full turn
    bool IsAutoTravelling = false; // the party follows the road by itself
    int SubTileStepCount = 0;      // steps since the party entered this tile
    int TileBoundaryCrossed = 1;
    std::int16_t LastSeenStepSpeed = 0;
    std::int16_t LastSeenGridStride = 0;
    std::int64_t MapCameraZ = 0;    // the height from which the map was last seen
    int MapCameraZone = -1;         // the zone of MapCameraZ; -1: none
    FullMapIcon MapMarker;          // the party's place and picture on the full map
    std::int16_t MapIcon = 0;       // the party's picture in the loaded save's header
    std::int16_t HeaderWorldX = -1; // the party's place in that header, in pixels of 320 x 200; -1: none
    std::int16_t HeaderWorldY = -1;

    int WorldX() const { return WorldPlacement::TileOf(PositionX); }
    int WorldY() const { return WorldPlacement::TileOf(PositionY); }
};

} // namespace Quillmere
