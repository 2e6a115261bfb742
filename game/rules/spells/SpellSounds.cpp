/*
 * Turns a spell or its targeting type into sound numbers through fixed tables, and keeps nothing
 * between calls. An empty result means that there is no sound for the case. Casts on the road and
 * effects in a fight have separate tables, and the sound of the caster's gesture is chosen apart
 * from both.
 */
#include "game/rules/spells/SpellSounds.hpp"

#include "game/rules/spells/FieldSpells.hpp"
#include "game/rules/spells/SpellStrength.hpp"

namespace Quillmere {

std::optional<int> SpellCastSound::ForCast(int spellId)
{
    switch (spellId) {
    case FieldSpells::Wyrmlight:
    case SpellIds::WickShine:
    case SpellIds::Gloamveil:
        return 58;
    case FieldSpells::ScentOfDrennic:
    case FieldSpells::EyesOfOredun:
        return 12;
    case FieldSpells::TheVeiled:
    case FieldSpells::PearlSeal:
        return 13;
    case FieldSpells::CipherSight:
    case FieldSpells::MirrorsDeceive:
        return 81;
    default:
        return std::nullopt;
    }
}

std::optional<int> SpellCastSound::ForCombatSpell(int spellId, bool targetIsSusceptible)
{
    switch (spellId) {
    case SpellIds::DuskHalo:
        return 1;
    case SpellIds::GloomSight:
    case SpellIds::WardensRefuge:
    case SpellIds::WyrmHide:
    case SpellIds::Ironblaze:
        return 58;
    case SpellIds::VigourLeech:
        return 63;
    case SpellIds::WintersLament:
        // The one spell here whose sound depends on its target: 77 if it is susceptible, nothing
        // if not.
        return targetIsSusceptible ? std::optional(77) : std::nullopt;
    case SpellIds::CrookedTide:
        return 77;
    case SpellIds::TempestOfWrath:
        return 78;
    case SpellIds::HarrowGale:
        return 79;
    case SpellIds::Shadowpilfer:
    case SpellIds::Beckoning:
        return 81;
    default:
        return std::nullopt;
    }
}

bool SpellCastSound::IsSilent(int spellId)
{
    return spellId == SpellIds::Malhunt;
}

bool SpellCastSound::IsEstablished(int spellId)
{
    // Asks for a susceptible target, since WintersLament would otherwise count as unknown.
    return IsSilent(spellId) || ForCast(spellId) || ForCombatSpell(spellId, true);
}

std::optional<int> SpellCastSound::PerTarget(int spellId)
{
    return spellId == SpellIds::TempestOfWrath ? std::optional(29) : std::nullopt;
}

std::optional<int> SpellCastSound::ForCombatCast(int targetingType, bool costWasNegated)
{
    if (costWasNegated || targetingType == Spell::TileEffectKind || targetingType == Spell::SummonKind)
        return std::nullopt;
    // Types 0, 2, 3, 7 and 8 train the skill and get 18; the others that come this far get 19.
    return SpellEffectApplication::AwardsCastingSkill(targetingType) ? RangedWindupCue : MeleeSwingCue;
}

int SpellEffectArmSound::FlashGapTicks(const Dice& rnd)
{
    // Empty dice can't be called, so without them there is no gap.
    return rnd ? rnd(40) : 0;
}

} // namespace Quillmere
