#pragma once

namespace Quillmere {

struct Combatant;
struct FightState;

/// Plays the sounds and sparks of attacks. They are stored in Combatant::Staging until the player sees the attack.
class FightCues {
public:
    explicit FightCues(FightState& state) : _state(state) {}

    /// To be called when a fighter is seen to strike, shoot or cast.
    void PlaySwing(Combatant& who);
    /// To be called when a blow, a missile or a spell is seen to reach a fighter.
    void PlayLanding(Combatant& who);

    // All fighters at once, when the fight isn't drawn
    void PlaySwings();
    void PlayLandings();

private:
    FightState& _state;
};

} // namespace Quillmere
