#pragma once

namespace Quillmere {

class Fighters;
struct Combatant;
struct FightState;

/// Stores what a fight leaves behind. Health, skills and items are in the session already.
class FightAftermath {
public:
    FightAftermath(FightState& state, Fighters& fighters) : _state(state), _fighters(fighters) {}

    /// Stores the state of the enemies, the bodies in the zone, and the time of the fight.
    void Store();
    /// Revives fallen members, and ends the fight's spells on the party.
    void ReleaseMembers();

private:
    void StoreBodies();
    void EndSpellsOn(const Combatant& member);

    FightState& _state;
    Fighters& _fighters;
};

} // namespace Quillmere
