/*
 * Three spell effects made of tints and flashes of the whole world. PaletteFlash and StormFlash
 * both end in the shared Flash, and the storm first plays a series of thunderclaps over a
 * crackling sound. KnockbackSweep only runs through tints on the target.
 */
#include "engine/base/Random.hpp"
#include "engine/tasks/Finally.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/combat/staging/effects/LingeringSpellVfx.hpp"
#include "game/combat/staging/effects/SpellFlows.hpp"
#include "game/combat/staging/effects/WorldFlash.hpp"
#include "game/combat/view/SpellTints.hpp"
#include "game/combat/view/SpellVisuals.hpp"
#include "game/rules/spells/SpellSounds.hpp"

namespace Quillmere {

/// The world jumps towards a colour and fades back.
static Task<> Flash(SpellFlows::Effect on, Rgba color)
{
    constexpr float most = 63;
    on->Tint(on->To, SpellTints::Red, 2);
    co_await on->Frames(1);
    WorldFlash::Show(color, 33 / most);
    co_await on->Ticks(40);
    // After the peak of 33/63, about 0.52, the strength falls from 32 to 0 in 17 frames. The loop
    // includes 0, so no colour remains.
    for (float share = 32; share >= 0; share -= 2) {
        WorldFlash::Show(color, share / most);
        co_await on->Frames(1);
    }
}

Task<> SpellFlows::PaletteFlash(Effect on)
{
    return Flash(on, on->Pen(on->Visual.Colour));
}

Task<> SpellFlows::StormFlash(Effect on)
{
    using namespace SpellEffectArmSound;
    const auto sounds = on->Use->Sounds;
    LingeringSpellVfx::Add(*on->Root, on->Use, on->To, {.Kind = LingeringVisualKind::Lightning});
    sounds->Cue(StaticCue);
    co_await Finally(
        [&]() -> Task<> {
            for (int flash = 0; flash < StormFlashCount; flash++) {
                on->Tint(on->To, SpellTints::White, 2);
                co_await on->Frames(1);
                sounds->Cue(ThunderCue);
                // The gap is drawn anew for each flash, so the thunder is irregular.
                co_await on->Ticks(FlashGapTicks(EngineRandom().AsDice()));
            }
        },
        [&] { sounds->StopCue(StaticCue); });
    // Comes after the cleanup above, so the crackling has stopped before the last flash.
    co_await Flash(on, on->Pen(SpellVisuals::StormFlashColour));
}

Task<> SpellFlows::KnockbackSweep(Effect on)
{
    co_await on->Seconds(SpellEffect::AfterLanding);
    // `Spread` serves as the number of the last tint here: 3 shows tints 1, 2 and 3 for a frame
    // each, and 0 shows none.
    for (int tint = 1; tint <= on->Visual.Spread; tint++) {
        on->Tint(on->To, on->Use->TintFor(tint), 1);
        co_await on->Frames(1);
    }
}

} // namespace Quillmere
