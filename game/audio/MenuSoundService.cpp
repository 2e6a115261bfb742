/*
 * Turns sound numbers into resources and has the playback manager play them, once or several times
 * in a row. Cues and stops raise their signal first, then load the resource. The cues share
 * PlayAsync, which finds out by polling when a sound is over and the next repeat may start.
 */
#include "game/audio/MenuSoundService.hpp"

#include "engine/tasks/Wait.hpp"

namespace Quillmere {

void MenuSoundService::Cue(int sound, int extraRepeats)
{
    CueRequested.Raise(sound);
    Forget(PlayAsync(sound, extraRepeats, false), _logger);
}

void MenuSoundService::CueSoftly(int sound, float loudness)
{
    CueRequested.Raise(sound);
    Forget(PlayAsync(sound, 0, false, loudness), _logger);
}

Task<> MenuSoundService::CueAndWaitAsync(int sound, int extraRepeats)
{
    CueRequested.Raise(sound);
    return PlayAsync(sound, extraRepeats, true);
}

void MenuSoundService::StopCue(int sound)
{
    CueStopped.Raise(sound);
    if (const auto resource = Load(sound))
        _playback->StopSound(resource->Id);
}

void MenuSoundService::Warmup()
{
    Load(PoundSoundId);
}

std::shared_ptr<const AudioResource> MenuSoundService::Load(int sound) const
{
    const auto resource = _resources->Load<const AudioResource>(std::to_string(sound));
    if (!resource)
        _logger.LogWarning("MenuSoundService: failed to load sound {SoundId}: {Message}", sound,
                           "it isn't there, or can't be read");
    return resource;
}

Task<> MenuSoundService::PlayAsync(int sound, int extraRepeats, bool waitForTheLast, float loudness) const
{
    const auto resource = Load(sound);
    if (!resource)
        co_return;
    _playback->PlaySfx(resource, loudness);
    // extraRepeats counts what follows the first play: 2 gives three plays in all.
    for (int i = 0; i < extraRepeats; i++) {
        if (!co_await WaitForQuietAsync(resource))
            co_return;
        _playback->PlaySfx(resource, loudness);
    }
    // A loop is waited for even when the caller doesn't wait, because WaitForQuietAsync is what
    // stops it after the time limit.
    if (waitForTheLast || resource->IsLooping)
        co_await WaitForQuietAsync(resource);
}

Task<bool> MenuSoundService::WaitForQuietAsync(std::shared_ptr<const AudioResource> sound) const
{
    constexpr double step = 0.05;
    // Half a step of margin absorbs rounding in the sum of steps: 4 seconds at 0.05 give 80
    // checks, not 81.
    for (double waited = 0; waited < RepeatTimeoutSeconds - step / 2; waited += step) {
        if (!_playback->IsSfxPlaying(sound->Id))
            co_return true;
        co_await Delay(step);
    }
    if (sound->IsLooping)
        _playback->StopSound(sound->Id);
    else
        _logger.LogWarning(
            "MenuSoundService: sound {SoundId} never reported finishing; dropping its remaining repeats.", sound->Id);
    co_return false;
}

} // namespace Quillmere
