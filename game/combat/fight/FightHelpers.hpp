#pragma once

#include "game/combat/rules/Combatant.hpp"

namespace Quillmere {

struct FightState;

/// Lets creatures and decoys join the party's side in the middle of a fight.
class FightHelpers {
public:
    explicit FightHelpers(FightState& state) : _state(state) {}

    /// Adds a creature, which acts by itself from the next round on. Null when the creature is unknown, or when the
    /// party's side is full; then a dialogue says so. CombatPlacement::AcceptsSummon must accept the cell.
    Combatant* Call(int creature, BoardCell cell);
    /// Adds a decoy that looks like `of`, and only draws attacks. Null when the party's side is full, or when too many
    /// spells are in effect.
    Combatant* PlaceDecoy(const Combatant& of, int rounds, BoardCell cell);

private:
    bool HasRoom() const;
    Combatant* Join(const CombatantPtr& helper, BoardCell cell);

    FightState& _state;
};

} // namespace Quillmere
