#pragma once

#include "engine/base/Random.hpp"
#include "game/audio/IAmbientSoundDriver.hpp"
#include "game/audio/IMenuSoundService.hpp"

#include <set>

namespace Quillmere {

class GameSession;

/// Rolls dice some sixty times a second to decide whether a sound of the land is heard.
class AmbientSoundDriver final : public IAmbientSoundDriver {
public:
    static constexpr int MaxCatchUpTicks = 4; // after a longer frame, the remaining ticks are skipped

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
        float Loudness;
    };
    std::optional<Sound> Roll() const;
    int PickAboveground() const;

    const std::shared_ptr<GameSession> _session;
    const std::shared_ptr<IMenuSoundService> _sounds;
    const Dice _dice;
    std::optional<bool> _isUnderground; // none while the party is in no zone
    double _time = 0;                   // seconds since the last tick
    std::set<int> _played;
};

} // namespace Quillmere
