#pragma once

#include "game/combat/rules/board/CombatGrid.hpp"

#include <optional>

namespace Quillmere {

class CombatEncounter;
struct Combatant;

/// The fighters whom a spell reaches besides its target, and where it throws them.
namespace SpellShapes {

/// Whether a spell can't harm this fighter.
using ResistTest = std::function<bool(const Combatant&)>;

struct Harm {
    Combatant* Victim = nullptr;
    int Damage = 0; // 0: the spell passes through him, and does nothing

    bool operator==(const Harm&) const = default;
};

/// Emberlash also harms fighters near the target, friends included. The target itself isn't in the list.
std::vector<Harm> EmberlashSplash(const CombatEncounter& fight, const Combatant& target, int magnitude,
                                  const ResistTest& resists);
/// Malhunt hops from the target over others on its side. `caster` is null when a wall has thrown the spell back.
std::vector<Harm> MalhuntHops(const CombatEncounter& fight, const Combatant* caster, Combatant& target, int power,
                              const ResistTest& resists);

/// The cell to which HarrowGale blows a fighter.
BoardCell BlownTo(const CombatGrid& grid, BoardCell caster, BoardCell victim, int power);

/// The first wall in a spell's way, which throws it back.
std::optional<BoardCell> ReflectorBetween(const CombatGrid& grid, BoardCell from, BoardCell to);

} // namespace SpellShapes

} // namespace Quillmere
