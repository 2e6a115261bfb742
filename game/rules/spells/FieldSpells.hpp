#pragma once

#include "engine/base/Geometry.hpp"

/// Spells for the time between fights: lights, lasting effects, and locators, which show things nearby on a map.
namespace Quillmere::FieldSpells {

inline constexpr int Wyrmlight = 0;
inline constexpr int ScentOfDrennic = 8;
inline constexpr int EyesOfOredun = 11;
inline constexpr int TheVeiled = 17;
inline constexpr int PearlSeal = 18;
inline constexpr int CipherSight = 34; // makes riddles legible
inline constexpr int MirrorsDeceive = 35;

inline constexpr int TicksPerDurationUnit = 30;
inline constexpr int FirstTimedDialog = 199;

enum class LocatorTarget { None, Valuables, Food, Magic };

/// Where a locator and the spyglass show their map, in pixels of 1600 x 1200.
inline constexpr Rect LocatorViewport{670, 96, 835, 534};
inline constexpr Rect SpyglassViewport{65, 66, 1470, 726};

bool IsFieldSpell(int spellId);
bool RefusedInZone(int spellId, bool underground);

// Spells that last

/// The number of a spell's timer, and of its sign on the screen. -1 for spells that don't last.
int EventIdOf(int spellId);
int DialogFor(int spellId);
/// The number of a light's second timer. -1 for other spells.
int LightTimerKeyOf(int spellId);
bool DrivesWorldLighting(int spellId);
bool PowerExtendsDuration(int spellId);
constexpr int DurationTicks(int duration, int cost, bool powerExtendsIt)
{
    return duration * (powerExtendsIt ? cost : 1) * TicksPerDurationUnit;
}

// Locators. The caster pays before the roll, so a failure costs as much

LocatorTarget TargetOf(int spellId);
bool IsLocatorRoll(int spellId);
int LocatorChancePercent(int spellId, int cost);
bool LocatorSucceeds(int spellId, int rollUnder100, int cost);
int LocatorFailureDialogFor(int spellId);

} // namespace Quillmere::FieldSpells
