#pragma once

#include "game/combat/rules/board/CombatGrid.hpp"

/// Why a fighter can't shoot or cast just now. The first reason counts.
namespace Quillmere::CombatCapability {

enum class ShootRefusal { None, Terrain, NoCrossbow, NoQuarrels, FoeAdjacent, NoSkill };
BOOST_DESCRIBE_ENUM(ShootRefusal, None, Terrain, NoCrossbow, NoQuarrels, FoeAdjacent, NoSkill)
enum class CastRefusal { None, Terrain, NoHealth, NotACaster, FoeAdjacent };
BOOST_DESCRIBE_ENUM(CastRefusal, None, Terrain, NoHealth, NotACaster, FoeAdjacent)

inline constexpr int NobodyNear = 100; // the distance to the nearest opponent when there is none

constexpr bool RangeIsClear(int nearestOpponent)
{
    return nearestOpponent > 1;
}

struct Shooter {
    CombatTerrain Terrain{}; // below the feet
    int NearestOpponent = NobodyNear;
    int Quarrels = 0; // of any kind
    bool HasCrossbow = false;
    int Creature = -1; // some need neither
    int CrossbowSkill = 0;
};
ShootRefusal WhyNotShoot(const Shooter& shooter);

CastRefusal WhyNotCast(CombatTerrain terrain, int nearestOpponent, int castingSkill, int health);

} // namespace Quillmere::CombatCapability
