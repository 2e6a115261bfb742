#pragma once

namespace Quillmere {

struct Combatant;
struct FightState;

/// The sounds and sparks that wait with the fighters until one sees what they belong to.
class FightCues {
public:
    explicit FightCues(FightState& state) : _state(state) {}

    /// A fighter is seen to strike, shoot or cast.
    void PlaySwing(Combatant& who);
    /// What was on its way to a fighter has reached him.
    void PlayLanding(Combatant& who);

    // Of all fighters at once, while the fight isn't drawn
    void PlaySwings();
    void PlayLandings();

private:
    FightState& _state;
};

} // namespace Quillmere
