#pragma once

namespace Quillmere {

class Fighters;
struct Combatant;
struct FightState;

/// Stores what a fight leaves behind. Health, skills and goods have changed in the session already.
class FightAftermath {
public:
    FightAftermath(FightState& state, Fighters& fighters) : _state(state), _fighters(fighters) {}

    /// Stores how the enemies fared, where they stood, the bodies in the zone, and the hour.
    void Store();
    /// Fallen members come to, and the fight's spells end.
    void ReleaseMembers();

private:
    void StoreBodies();
    void EndSpellsOn(const Combatant& member);

    FightState& _state;
    Fighters& _fighters;
};

} // namespace Quillmere
