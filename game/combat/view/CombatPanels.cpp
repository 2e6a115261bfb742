/*
 * Turns the numbers of a fight into lines of text for the parchment, placed in pixels of 1600 x
 * 1200. Each Content function fills a Panel and returns it as its base class CombatPanelContent,
 * so callers get lines and rules, and nothing is drawn here. Columns come from the shared
 * CombatPanelLayout, which ties these functions to the main thread, while rows are counted in
 * units of the old screen and multiplied by 6.
 */
#include "game/combat/view/CombatPanels.hpp"

#include "engine/base/Numbers.hpp"
#include "game/combat/view/CombatMenuSlots.hpp"
#include "game/combat/view/CombatPanelLayout.hpp"
#include "game/records/spells/Spells.hpp"
#include "game/text/UiStrings.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere {

namespace {

using enum HudPanelAlign;

// In units of the old screen, each 5 pixels wide and 6 high: the centre is at 130 * 5 = 650
// pixels, the top line at 132 * 6 = 792.
constexpr int CentreX = 130;
constexpr int TopY = 132;
constexpr int LineStep = 10;
// This and Gap are pixels already, so nothing multiplies them.
constexpr int InnerWidth = 500; // of the parchment
constexpr int Gap = 10;

std::string Text(std::string_view name)
{
    return UiStrings::Get(fmt::format("base:uistring:combat.{}", name));
}

/// Writes at places of the old screen, and at columns of the layout.
class Panel : public CombatPanelContent {
public:
    const CombatPanelLayout& layout = CombatPanelLayout::Current();

    void Centred(std::string text, int y)
    {
        Lines.push_back({std::move(text), CentreX * 5, y * 6, Centre, InnerWidth});
    }
    // Scales just the row, since a layout column is in pixels already.
    void At(LayoutLength column, int y, std::string text, HudPanelAlign align = Left, int room = 0)
    {
        Lines.push_back({std::move(text), RoundEven(column.Value), y * 6, align, room});
    }
    void Row(LayoutLength labelColumn, LayoutLength valueColumn, int y, std::string label, std::string value)
    {
        // The label may reach up to the value less the gap: with the usual stats columns 665 - 390
        // - 10 = 265 pixels.
        At(labelColumn, y, std::move(label), Left, RoundEven(valueColumn.Value - labelColumn.Value) - Gap);
        At(valueColumn, y, std::move(value));
    }
};

/// The two rows that a shot and a spell have in common.
void AddTarget(Panel& panel, int y, std::string_view kind, int hitChance, int damage)
{
    const auto row = [&panel](int top, std::string label, std::string value) {
        panel.Row(panel.layout.TargetLabelX, panel.layout.TargetValueX, top, std::move(label), std::move(value));
    };
    // The kind completes the key, so "ranged" looks up accuracy_label_ranged.
    row(y, Text(fmt::format("accuracy_label_{}", kind)), UiTemplates::Percent(hitChance));
    row(y + LineStep, Text(fmt::format("damage_label_{}", kind)), std::to_string(damage));
}

} // namespace

CombatPanelContent ActorStatsPanel::Content(const std::string& name, const std::array<int, Rows.size()>& values)
{
    // Must keep the order of Rows, as a value finds its label by index alone.
    constexpr std::string_view labels[] = {"health", "stamina", "speed", "strength"};
    Panel panel;
    panel.Centred(name, TopY);
    int y = 144;
    for (std::size_t i = 0; i < values.size(); i++, y += LineStep) {
        panel.Row(panel.layout.StatsLabelX, panel.layout.StatsValueX, y,
                  Text(fmt::format("creature_{}_label", labels[i])), std::to_string(values[i]));
    }
    return panel;
}

auto MeleeStatsPanel::Attack::Of(int strength, int weaponDamage, int accuracyMelee, int weaponAccuracy) -> Attack
{
    // Strength 20 with a weapon of -25 gives a damage of 1, not -5.
    return {std::max(strength + weaponDamage, 1), std::max(accuracyMelee + weaponAccuracy, 2)};
}

CombatPanelContent MeleeStatsPanel::Content(Attack thrust, const std::optional<Attack>& swing)
{
    constexpr int headingY = 134, damageY = 149, accuracyY = 159, buttonY = 171;
    // The room for texts, in pixels, unlike the rows above.
    constexpr int besideSwing = 230, amidValues = 220, percent = 120;
    Panel panel;
    const CombatPanelLayout& layout = panel.layout;
    panel.At(layout.MeleeThrustX, headingY, Text("weapon_table_thrust"), Left, besideSwing);
    panel.At(layout.MeleeRowLabelCentreX, damageY, Text("weapon_table_damage"), Centre, amidValues);
    panel.At(layout.MeleeThrustX, damageY, std::to_string(thrust.Damage));
    panel.At(layout.MeleeRowLabelCentreX, accuracyY, Text("weapon_table_accuracy"), Centre, amidValues);
    panel.At(layout.MeleeThrustX, accuracyY, UiTemplates::Percent(thrust.Accuracy), Left, percent);
    panel.At(layout.MeleeThrustX, buttonY, Text("weapon_table_left"), Left, besideSwing);
    // Without a swing the right side stays empty, while the labels in the middle still serve the
    // thrust.
    if (swing) {
        panel.At(layout.MeleeSwingRightX, headingY, Text("weapon_table_swing"), Right, besideSwing);
        panel.At(layout.MeleeSwingDamageCentreX, damageY, std::to_string(swing->Damage), Centre);
        panel.At(layout.MeleeSwingAccuracyCentreX, accuracyY, UiTemplates::Percent(swing->Accuracy), Centre, percent);
        panel.At(layout.MeleeSwingRightX, buttonY, Text("weapon_table_right"), Right, besideSwing);
    }
    // Pens 2 and 3 also set the rows: (134 + 8 + 2) * 6 = 864 and, one old unit lower, 870. Both
    // rules are 470 pixels long.
    for (const int pen : {2, 3}) // a light line on a dark one
        panel.Rules.push_back({RoundEven(layout.MeleeThrustX.Value), (headingY + 8 + pen) * 6, 94 * 5, pen});
    return panel;
}

CombatPanelContent ShootTargetPanel::Content(const std::vector<std::string>& quarrelName, int quarrelsRemaining,
                                             const std::optional<Target>& target)
{
    Panel panel;
    panel.Centred(Text("choose_target_ranged"), TopY);
    int y = TopY + LineStep;
    for (const std::string& line : quarrelName) {
        panel.Centred(line, y);
        y += LineStep;
    }
    // After a name of one line the rows below start at 154, after two lines at 164.
    y += 2;
    if (target) {
        // The same floor of 2 percent as in Attack::Of. A spell's chance is shown as it comes.
        AddTarget(panel, y, "ranged", std::max(target->HitChance, 2), target->Damage);
    } else {
        // A copy, so that the indent doesn't move the column of the shared layout.
        LayoutLength column = panel.layout.TargetLabelX;
        column.Value += 25;
        panel.At(column, y, UiTemplates::Format(UiTemplates::QuarrelsRemaining, {{"count", quarrelsRemaining}}), Left,
                 InnerWidth);
    }
    return panel;
}

int ShootTargetPanel::PreviewedKind(int hoveredActionId, int selectedKind,
                                    const std::function<int(int kind)>& countOfKind)
{
    const auto hovered = CombatMenuSlots::QuarrelKindFor(hoveredActionId);
    // The count is asked for only when the pointer is on a button of a quarrel kind.
    return hovered && countOfKind(*hovered) != 0 ? *hovered : selectedKind;
}

bool SpellTargetPanel::ShowsTargetStats(bool isLivingEnemy, int targetingType, int spellId)
{
    return isLivingEnemy && targetingType == 0 && spellId != SpellIds::Malhunt; // Malhunt goes on to others
}

CombatPanelContent SpellTargetPanel::Content(const std::string& spellName, const std::optional<Target>& target)
{
    Panel panel;
    panel.Centred(Text("choose_target_melee"), TopY);
    // The rows start at 144, or at 154 below a spell's name.
    int y = TopY + 12;
    if (!spellName.empty()) {
        panel.Centred(spellName, TopY + LineStep);
        y += LineStep;
    }
    if (target)
        AddTarget(panel, y, "melee", target->HitChance, target->Damage);
    return panel;
}

} // namespace Quillmere
