/*
 * Turns a spell's description and a few numbers into the text lines of the casting screen, with
 * formats from the string table and no state of its own.
 */
#include "game/ui/spells/SpellInfoPanel.hpp"

#include "game/records/spells/Spells.hpp"
#include "game/rules/spells/FieldSpells.hpp"
#include "game/rules/spells/SpellStrength.hpp"
#include "game/text/CFormat.hpp"
#include "game/text/UiStrings.hpp"

namespace Quillmere::SpellInfoPanel {

bool DamageLineIsReplaced(int magnitude)
{
    return magnitude != 0 && magnitude != SpellEffectMagnitude::TempestOfWrathMagnitude;
}

bool ShowsHealthStamina(int spellNumber)
{
    return FieldSpells::IsFieldSpell(spellNumber);
}

std::string CostLine(int cost)
{
    return CFormat::Apply(UiStrings::Get("base:uistring:combat.spell_cost_format"), {cost});
}

std::string DamageLine(int damage)
{
    return CFormat::Apply(UiStrings::Get("base:uistring:combat.spell_damage_format"), {damage});
}

std::vector<std::string> BodyLines(const SpellDescription& spell, int power, int damage)
{
    // The result has six entries in a fixed order, and a missing text stays in as an empty string,
    // which SpellPageView::ShowSpell skips. With power 5 and damage 0 the first line is built from
    // the 5, while the second is the description's own damage text.
    return {power != 0 ? CostLine(power) : spell.Cost,
            DamageLineIsReplaced(damage) ? DamageLine(damage) : spell.Damage,
            spell.Duration,
            spell.LineOfSight,
            spell.Effect,
            spell.EffectLine2};
}

std::string HealthStaminaLine(int current, int max)
{
    return CFormat::Apply(UiStrings::Get("base:uistring:combat.health_stamina_format"), {current, max});
}

} // namespace Quillmere::SpellInfoPanel
