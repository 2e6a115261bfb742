#pragma once

#include "engine/base/Random.hpp"
#include "game/audio/IAmbientSoundDriver.hpp"
#include "game/audio/IMenuSoundService.hpp"

#include <set>

namespace Quillmere {

class GameSession;

/// Rolls for the sounds of the land, some sixty times a second.
class AmbientSoundDriver final : public IAmbientSoundDriver {
public:
    static constexpr int MaxCatchUpTicks = 4; // a longer frame loses the rest

    AmbientSoundDriver(std::shared_ptr<GameSession> session, std::shared_ptr<IMenuSoundService> sounds, Dice dice)
        : _session(std::move(session)), _sounds(std::move(sounds)), _dice(std::move(dice))
    {
    }

    void EnterZone(bool isUnderground) override;
    void LeaveZone() override;
    int Tick(double seconds) override;
    void StopPlaying() override;

private:
    struct Sound {
        int Number;
        int Intensity; // costs a roll, though all sounds are played alike
    };
    std::optional<Sound> Roll() const;
    int PickAboveground() const;

    const std::shared_ptr<GameSession> _session;
    const std::shared_ptr<IMenuSoundService> _sounds;
    const Dice _dice;
    std::optional<bool> _isUnderground; // none without a zone
    bool _isDay = false;                // as the party entered the zone
    double _time = 0;                   // less than a tick
    std::set<int> _played;
};

} // namespace Quillmere
