#pragma once

#include "game/combat/rules/Combatant.hpp"

namespace Quillmere {

struct FightState;

/// Lets creatures and decoys join the party's side in the middle of a fight.
class FightHelpers {
public:
    explicit FightHelpers(FightState& state) : _state(state) {}

    bool HasRoom() const;
    /// Calls a creature, which acts by itself from the next round on. Null when its kind is unknown, or when the fight
    /// is full, which the player is told. The cell is one that CombatPlacement::AcceptsSummon takes.
    Combatant* Call(int creature, BoardCell cell);
    /// Places a decoy, which looks like a fighter and is only there to be hit. Null when there is no room for it, or
    /// for its spell.
    Combatant* PlaceDecoy(const Combatant& of, int rounds, BoardCell cell);

private:
    Combatant* Join(const CombatantPtr& helper, BoardCell cell);

    FightState& _state;
};

} // namespace Quillmere
