/*
 * Translates a spell's AnimationEffectType into what is shown, once or lingering. Types that a
 * function doesn't list give a default visual, and type 4 has an entry in both.
 */
#include "game/combat/view/SpellVisuals.hpp"

namespace Quillmere {

SpellVisual SpellVisuals::OneShot(int spellId, const Spell& spell, int magnitude)
{
    using enum SpellVisualKind;
    // Comes before the switch, so this spell rebounds whatever its effect type is.
    if (spellId == SpellIds::VigourLeech)
        return {.Kind = Rebound};

    // A magnitude of 40 gives 40 / 4 + 10 = 20.
    const int spread = (magnitude >> 2) + 10;
    // SpellTints takes 1 for red and 3 for white.
    const int tint = spellId == SpellIds::Emberlash ? 1 : 3;
    switch (spell.AnimationEffectType) {
    case 2:
        return {.Kind = PaletteFlash, .Colour = spell.EffectSubject};
    case 3: {
        // With a spread of 20, GravewalkersDoom gets 30. Emberlash has 35 at any magnitude.
        const int own = spellId == SpellIds::Emberlash          ? 35
                        : spellId == SpellIds::GravewalkersDoom ? spread + 10
                                                                : spread;
        return {.Kind = SparkBurst, .Colour = spell.EffectSubject, .Spread = own, .Tint = tint};
    }
    case 4:
        return {.Kind = StormFlash};
    case 9:
        return {.Kind = FluxVortex, .Colour = spell.EffectSubject};
    case 12:
        return {.Kind = Whirlwind};
    case 13:
        return {.Kind = ParticleBlast, .Colour = spell.EffectSubject};
    case 16:
        return {.Kind = Sink};
    case 19:
        return {.Kind = SparkBurst, .Colour = CinderrainColour, .Spread = spread, .Tint = tint};
    default:
        return {};
    }
}

LingeringVisual SpellVisuals::Lingering(const Spell& spell)
{
    using enum LingeringVisualKind;
    switch (spell.AnimationEffectType) {
    case 4:
        return {.Kind = Lightning};
    case 5:
        return {.Kind = WireBox};
    case 6:
        return {.Kind = Sparkle, .Colour = spell.EffectSubject};
    case 15:
        return {.Kind = Halo, .Colour = spell.EffectSubject};
    default:
        return {};
    }
}

} // namespace Quillmere
