#pragma once

namespace Quillmere {

struct FightState;

/// The sounds and sparks that wait with the fighters until one sees what they belong to.
class FightCues {
public:
    explicit FightCues(FightState& state) : _state(state) {}

    /// Somebody is seen to strike, shoot or cast.
    void PlaySwings();
    /// What was on its way has come down.
    void PlayLandings();

private:
    FightState& _state;
};

} // namespace Quillmere
