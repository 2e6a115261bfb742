#pragma once

#include "engine/base/Records.hpp"
#include "game/records/IResource.hpp"

#include <algorithm>
#include <span>
#include <string>
#include <vector>

namespace Quillmere {

/// GRID.DAT: the colour of the board's outline in each zone, as a number in the palette.
struct GridData {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr int ZoneCount = 12;

    std::vector<int> ZoneBorderPens; // the first is zone 1
    std::string Id;

    bool operator==(const GridData&) const = default;
};
BOOST_DESCRIBE_STRUCT(GridData, (), (ZoneBorderPens, Id))
extern template const TypeInfo& TypeOf<GridData>();

/// START.DAT: the camera of fights, and the part of the screen that shows the world, in pixels of 1600 x 1200.
struct StartData {
    static constexpr ResourceType Type = ResourceType::DAT;

    int CombatCameraHeightAboveGround = 0;
    int CombatCameraHeightUnderground = 0;
    int CombatCameraPitchAboveGround = 0; // 65536 is a full turn
    int CombatCameraPitchUnderground = 0;
    int CombatGridCellSize = 0;
    int ViewportX = 0;
    int ViewportY = 0;
    int ViewportWidth = 0;
    int ViewportHeight = 0;
    int ProjectionShift = 0;
    int FocalLength = 0;
    std::string Id;

    bool operator==(const StartData&) const = default;
};
BOOST_DESCRIBE_STRUCT(StartData, (),
                      (CombatCameraHeightAboveGround, CombatCameraHeightUnderground, CombatCameraPitchAboveGround,
                       CombatCameraPitchUnderground, CombatGridCellSize, ViewportX, ViewportY, ViewportWidth,
                       ViewportHeight, ProjectionShift, FocalLength, Id))
extern template const TypeInfo& TypeOf<StartData>();

/// A thing on a trap's board. Types below 0 are cannons, the party's starting places and the like.
struct TrapElement {
    int Type = 0;
    int GridX = 0;
    int GridY = 0;

    bool operator==(const TrapElement&) const = default;
};
BOOST_DESCRIBE_STRUCT(TrapElement, (), (Type, GridX, GridY))

struct TrapEncounter {
    int Index = 0;
    std::string Key;  // "base:traps:7"
    int RawCount = 0; // as stored
    std::vector<TrapElement> Elements;

    bool operator==(const TrapEncounter&) const = default;
};
BOOST_DESCRIBE_STRUCT(TrapEncounter, (), (Index, Key, RawCount, Elements))

/// TRAPS.DAT: what stands on the board of each trap.
struct TrapData {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr int EncounterCount = 768;
    static constexpr int SlotsPerEncounter = 15;

    std::vector<TrapEncounter> Encounters;
    std::string Id;

    std::span<const TrapElement> ElementsFor(int encounter) const
    {
        const auto found = std::ranges::find(Encounters, encounter, &TrapEncounter::Index);
        return found == Encounters.end() ? std::span<const TrapElement>() : found->Elements;
    }

    bool operator==(const TrapData&) const = default;
};
BOOST_DESCRIBE_STRUCT(TrapData, (), (Encounters, Id))
extern template const TypeInfo& TypeOf<TrapData>();

} // namespace Quillmere
