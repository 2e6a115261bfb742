#pragma once

#include <vector>

namespace Quillmere {

struct Combatant;
struct FightState;

/// Plays the sounds and sparks of attacks. They wait in Combatant::Staging until the player sees what causes them:
/// nothing else in this folder plays a sound.
class FightCues {
public:
    explicit FightCues(FightState& state) : _state(state) {}

    /// To be called when a fighter or a cannon is seen to do what these sounds belong to.
    void Play(const std::vector<int>& sounds);
    /// To be called when a blow, a missile or a spell is seen to reach a fighter.
    void PlayLanding(Combatant& who);
    /// The same without sparks, when a spell's effect begins on him.
    void PlayImpact(Combatant& who);

    // All fighters at once, when the fight isn't drawn
    void PlaySwings();
    void PlayLandings();

private:
    FightState& _state;
};

} // namespace Quillmere
