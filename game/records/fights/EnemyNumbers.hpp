#pragma once

/// The numbers of an enemy. All are small and often the same, so each has a type.
namespace Quillmere {

enum class EnemyIndex : int {};  // in the fight: the letter, what the party knows of it, forecasts
enum class ActorSlot : int {};   // in the save: abilities, spells, how it stands in fights
enum class RosterPlace : int {}; // in the encounter's list: the pack, the body that it leaves

} // namespace Quillmere
