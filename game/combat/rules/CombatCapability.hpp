#pragma once

#include "game/combat/rules/board/CombatGrid.hpp"

#include <span>

/// Why a fighter can't shoot or cast now.
namespace Quillmere::CombatCapability {

enum class ShootRefusal { None, Terrain, NoCrossbow, NoQuarrels, FoeAdjacent, NoSkill };
BOOST_DESCRIBE_ENUM(ShootRefusal, None, Terrain, NoCrossbow, NoQuarrels, FoeAdjacent, NoSkill)
enum class CastRefusal { None, Terrain, ChapterGate, NotACaster, NoHealth, FoeAdjacent };
BOOST_DESCRIBE_ENUM(CastRefusal, None, Terrain, ChapterGate, NotACaster, NoHealth, FoeAdjacent)

inline constexpr int NobodyNear = 100; // the distance to the nearest opponent when there is none

constexpr bool RangeIsClear(int nearestOpponent)
{
    return nearestOpponent > 1;
}

struct Shooter {
    CombatTerrain Terrain{}; // the ground where he stands
    int NearestOpponent = NobodyNear;
    int Quarrels = 0; // all kinds together
    bool HasCrossbow = false;
    int Creature = -1; // some creatures shoot without crossbow and quarrels
    int CrossbowSkill = 0;
};
ShootRefusal WhyNotShoot(const Shooter& shooter);

/// A member only has to clear the lowest: he needs more than 0 points of health. MonsterCasting asks for single ones.
inline constexpr std::array HealthThresholds{10, 10, 10, 0, 0, 0, 0, 0, 0};
bool ClearsAnyThreshold(int health, std::span<const int> thresholds);

struct Caster {
    CombatTerrain Terrain{}; // the ground where he stands
    int NearestOpponent = NobodyNear;
    int CastingSkill = 0;
    int Health = 0;
    bool LacksStaff = false; // he lacks the crystal staff in the chapter where magic needs it
};
CastRefusal WhyNotCast(const Caster& caster, std::span<const int> thresholds = HealthThresholds);

} // namespace Quillmere::CombatCapability
