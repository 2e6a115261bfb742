/*
 * Fixes the number of each kind of entity and registers the names with Boost.Describe, so that
 * code can turn values into names and back. The values are written out because they have gaps: 11,
 * 32 and 40 have no name. A number read from data can therefore lie below WorldEntityTypeCount and
 * still match no enumerator.
 */
#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>

namespace Quillmere {

/// The kinds of things in the world. The numbers are the old tables' own.
enum class WorldEntityType : std::uint8_t {
    Ground = 0,
    Road = 1,
    Bridge = 2,
    Water = 3,
    Landscape = 4,
    Decoration = 5,
    Container = 6,
    GroundPatch = 7,
    Fence = 8,
    RiftMachine = 9,
    Building = 10,
    Grave = 12,
    WayMarker = 13,
    MineCorridor = 14,
    Pit = 15,
    Corpse = 16,
    Dirt = 17,
    Corn = 18,
    Ashes = 19,
    Tunnel = 20,
    Grove = 21,
    Fern = 22,
    Door = 23,
    Crystals = 24,
    RockPile = 25,
    Bush = 26,
    BushPoison = 27,
    BushHealing = 28,
    StoneSlab = 29,
    TreeStump = 30,
    Well = 31,
    SiegeEngine = 33,
    ScareCrow = 34,
    DeadAnimal = 35,
    Catapult = 36,
    Pillar = 37,
    LandscapeAlt = 38,
    TunnelExit = 39,
    Bag = 41,
    Ladder = 42,
};
// Repeats the enumerators by hand. One that is added above but not here still compiles, yet
// reflection does not know it.
BOOST_DESCRIBE_ENUM(WorldEntityType, Ground, Road, Bridge, Water, Landscape, Decoration, Container, GroundPatch, Fence,
                    RiftMachine, Building, Grave, WayMarker, MineCorridor, Pit, Corpse, Dirt, Corn, Ashes, Tunnel,
                    Grove, Fern, Door, Crystals, RockPile, Bush, BushPoison, BushHealing, StoneSlab, TreeStump, Well,
                    SiegeEngine, ScareCrow, DeadAnimal, Catapult, Pillar, LandscapeAlt, TunnelExit, Bag, Ladder)

/// How many kinds the old tables have room for.
inline constexpr int WorldEntityTypeCount = 43;

} // namespace Quillmere
