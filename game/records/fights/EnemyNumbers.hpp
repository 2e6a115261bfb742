#pragma once

/// An enemy has three numbers. All are small and easily confused, so each has a type.
namespace Quillmere {

enum class EnemyIndex : int {};  // place in the fight, for the enemy's letter and forecasts
enum class ActorSlot : int {};   // place in the save, for abilities and spells
enum class RosterPlace : int {}; // place in the encounter's list, for the enemy's pack and body

} // namespace Quillmere
