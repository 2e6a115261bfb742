#include "game/audio/AmbientSoundDriver.hpp"

#include "game/audio/rules/AmbientSound.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/records/GameTick.hpp"

namespace Quillmere {

void AmbientSoundDriver::EnterZone(bool isUnderground)
{
    _isUnderground = isUnderground;
    _time = 0;
}

void AmbientSoundDriver::LeaveZone()
{
    _isUnderground.reset(); // what sounds dies away by itself
    _played.clear();
}

void AmbientSoundDriver::Tick(double seconds)
{
    if (!_isUnderground || !(seconds > 0))
        return;
    _time += seconds;
    int ticks = static_cast<int>(std::min(_time / GameTick::SecondsPerTick, MaxCatchUpTicks + 1.0));
    if (ticks > MaxCatchUpTicks) {
        ticks = MaxCatchUpTicks;
        _time = 0;
    } else {
        _time -= ticks * GameTick::SecondsPerTick;
    }
    for (; ticks > 0; ticks--) {
        if (const auto sound = Roll()) {
            _played.insert(*sound);
            _sounds->Cue(*sound);
            return;
        }
    }
}

std::optional<int> AmbientSoundDriver::Roll() const
{
    const bool isUnderground = *_isUnderground;
    const int zone = _session->Place.CurrentZone;
    if (AmbientSound::IsSilent(isUnderground, _session->Progress.Chapter, zone) ||
        !AmbientSound::Fires(_dice(AmbientSound::OneIn(isUnderground))))
        return {};
    if (isUnderground)
        return AmbientSound::UndergroundSfx;
    const int percent = _dice(100);
    const int pair = _dice(2);
    const int range = _dice(3) + AmbientSound::PostFlagFirstSfx;
    const bool isDay = _session->Story.GetGlobalValue(AmbientSound::MoodFlag).value_or(0) != 0;
    return AmbientSound::PickAboveground(zone, isDay, percent, pair, range);
}

void AmbientSoundDriver::StopPlaying()
{
    for (const int sound : std::exchange(_played, {}))
        _sounds->StopCue(sound);
}

} // namespace Quillmere
