/*
 * Counts whole ticks out of the frame times and rolls for a sound at each. EnterZone must come
 * first, since Tick does nothing without a zone. Tick cues what Roll chose and remembers its
 * number in _played, from which StopPlaying stops it.
 */
#include "game/audio/AmbientSoundDriver.hpp"

#include "game/audio/rules/AmbientSound.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/records/GameTick.hpp"
#include "game/records/state/GlobalKeys.hpp"

namespace Quillmere {

void AmbientSoundDriver::EnterZone(bool isUnderground)
{
    _isUnderground = isUnderground;
    _time = 0;
}

void AmbientSoundDriver::LeaveZone()
{
    _isUnderground.reset(); // sounds that still play end by themselves
    _played.clear();
}

int AmbientSoundDriver::Tick(double seconds)
{
    constexpr int none = -1;
    if (!_isUnderground || !(seconds > 0))
        return none;
    _time += seconds;
    // The cap is one above MaxCatchUpTicks so that an excess still shows, and it keeps a huge time
    // from overflowing the int. Time for 7.5 ticks gives 5, which becomes 4 with the rest dropped;
    // 2.5 gives 2 and leaves half a tick.
    int ticks = static_cast<int>(std::min(_time / GameTick::SecondsPerTick, MaxCatchUpTicks + 1.0));
    if (ticks > MaxCatchUpTicks) {
        ticks = MaxCatchUpTicks;
        _time = 0;
    } else {
        _time -= ticks * GameTick::SecondsPerTick;
    }
    // The first sound ends the call, and ticks left after it are lost.
    for (; ticks > 0; ticks--) {
        if (const auto sound = Roll()) {
            _played.insert(sound->Number);
            _sounds->CueSoftly(sound->Number, sound->Loudness);
            return sound->Number;
        }
    }
    return none;
}

auto AmbientSoundDriver::Roll() const -> std::optional<Sound>
{
    const bool isUnderground = *_isUnderground;
    if (AmbientSound::IsSilent(isUnderground, _session->Progress.Chapter, _session->Place.CurrentZone) ||
        !AmbientSound::Fires(_dice(AmbientSound::OneIn(isUnderground))))
        return {};
    const int number = isUnderground ? AmbientSound::Drips : PickAboveground();
    const auto [lowest, highest] = AmbientSound::IntensityRange(isUnderground);
    // Both ends count: 40 to 60 are 21 values.
    const int intensity = lowest + _dice(highest - lowest + 1);
    return Sound{number, static_cast<float>(intensity) / AmbientSound::FullIntensity};
}

int AmbientSoundDriver::PickAboveground() const
{
    const bool isDay = _session->Story.GetGlobalValue(GlobalKeys::IsDay).value_or(0) != 0;
    // Rolled into variables first, because C++ doesn't fix the order in which arguments are
    // evaluated.
    const int percent = _dice(100);
    const int pair = _dice(2);
    const int range = _dice(3) + AmbientSound::Birds;
    return AmbientSound::PickAboveground(_session->Place.CurrentZone, isDay, percent, pair, range);
}

void AmbientSoundDriver::StopPlaying()
{
    for (const int sound : std::exchange(_played, {}))
        _sounds->StopCue(sound);
}

} // namespace Quillmere
