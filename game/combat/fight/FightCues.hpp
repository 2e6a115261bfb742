#pragma once

namespace Quillmere {

struct Combatant;
struct FightState;

/// The sounds and sparks that wait with the fighters until one sees what they belong to.
class FightCues {
public:
    explicit FightCues(FightState& state) : _state(state) {}

    /// Somebody is seen to strike, shoot or cast.
    void PlaySwing(Combatant& who);
    /// What was on its way to somebody has come down.
    void PlayLanding(Combatant& who);

    // Of everybody at once, when nobody sees the fight
    void PlaySwings();
    void PlayLandings();

private:
    FightState& _state;
};

} // namespace Quillmere
