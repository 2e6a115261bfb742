#pragma once

/// The actions that a creature's model in COMBAT.TBL has pictures for.
namespace Quillmere::CombatAnimSlot {

inline constexpr int Swing = 3;
inline constexpr int Thrust = 4;
inline constexpr int Crossbow = 7;
inline constexpr int Windup = 8; // the gesture before a spell
inline constexpr int CastSwing = 9;

/// Which of the creature's sets of pictures an action is drawn from.
constexpr int BitmapOf(int slot)
{
    return slot < Swing ? 0 : slot < Crossbow ? 1 : 2;
}

} // namespace Quillmere::CombatAnimSlot
