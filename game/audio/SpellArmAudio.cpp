/*
 * Cues the sounds of two spell effects in step with the old game's timer ticks. PlayAsync picks
 * the sequence by the effect's kind; for other kinds it ends at once without a sound. The
 * coroutines hold the service by shared pointer, so it lives on through their waits.
 */
#include "game/audio/SpellArmAudio.hpp"

#include "engine/tasks/Wait.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/records/GameTick.hpp"
#include "game/rules/spells/SpellSounds.hpp"

namespace Quillmere {

using namespace SpellEffectArmSound;

static Task<> ParticleBlastAsync(std::shared_ptr<IMenuSoundService> sounds)
{
    sounds->Cue(BlastCue);
    sounds->Cue(ThunderCue);
    co_await Delay(GameTick::IrqSeconds);
    // Thunder is stopped first so that the second cue starts it afresh.
    sounds->StopCue(ThunderCue);
    sounds->Cue(ThunderCue);
}

static Task<> StormAsync(std::shared_ptr<IMenuSoundService> sounds, Dice dice)
{
    sounds->Cue(StaticCue);
    for (int flash = 0; flash < StormFlashCount; flash++) {
        sounds->Cue(ThunderCue);
        co_await Delay(FlashGapTicks(dice) * GameTick::IrqSeconds);
    }
    // The static lasts through the gap after the last flash as well.
    sounds->StopCue(StaticCue);
}

Task<> SpellArmAudio::PlayAsync(std::shared_ptr<IMenuSoundService> sounds, int animationEffectType, Dice dice)
{
    if (animationEffectType == ParticleBlastKind)
        co_await ParticleBlastAsync(sounds);
    else if (animationEffectType == StormFlashKind)
        co_await StormAsync(sounds, dice);
}

} // namespace Quillmere
