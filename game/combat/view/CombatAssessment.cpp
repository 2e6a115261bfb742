/*
 * Rolls which attributes of an enemy an inspector finds out, and lays them out as pairs of label
 * and value. Both steps use the same table: Reveal goes through it in order, and Lines looks up
 * each finding's label and format in it. Lines doesn't check that lookup, so it must get only
 * attributes that are in the table, as those from Reveal are.
 */
#include "game/combat/view/CombatAssessment.hpp"

#include "engine/base/Numbers.hpp"
#include "game/combat/view/CombatPanelLayout.hpp"
#include "game/text/UiStrings.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere {

namespace {

using enum ActorAttribute;

// The order counts: it is the order of the rolls and of the lines, and the later rows lose out
// when the findings are full.
constexpr struct {
    ActorAttribute attribute;
    std::string_view label; // the word in "base:uistring:combat.assess_health_label"
    bool isPercent;
} Rows[] = {
    {Health, "health", false},       {Stamina, "stamina", false},         {Speed, "speed", false},
    {Strength, "strength", false},   {AccuracyCrossbow, "missile", true}, {AccuracyMelee, "melee", true},
    {AccuracyCasting, "cast", true}, {Defense, "defense", true},
};

constexpr std::size_t RowsPerColumn = 3;
constexpr std::size_t MostFindings = 2 * RowsPerColumn;

} // namespace

auto CombatAssessment::Reveal(int assessment, bool targetShoots, bool targetCasts,
                              const std::function<int(ActorAttribute)>& valueOf, const Dice& rnd)
    -> std::vector<Finding>
{
    std::vector<Finding> findings;
    // Sweeps are repeated only while nothing is found, so all findings come from one sweep. The
    // limit ends the loop when no roll succeeds, and the result is then empty.
    for (int sweep = 0; sweep < 1000 && findings.empty(); sweep++) {
        for (const auto& row : Rows) {
            // The tests for shooting and casting come first, so a skipped attribute uses no roll.
            // A roll equal to `assessment` succeeds: with 30, a roll of 30 finds the attribute and
            // 31 doesn't.
            if ((row.attribute == AccuracyCrossbow && !targetShoots) ||
                (row.attribute == AccuracyCasting && !targetCasts) || assessment < rnd(100))
                continue;
            // The seventh success ends the sweep. Its roll has been made by then, but its value
            // isn't asked for.
            if (findings.size() == MostFindings)
                break;
            findings.push_back({row.attribute, valueOf(row.attribute)});
        }
    }
    return findings;
}

std::vector<HudPanelLine> CombatAssessment::Lines(const std::vector<Finding>& findings)
{
    constexpr int gap = 10;
    std::vector<HudPanelLine> lines;
    for (std::size_t i = 0; i < findings.size(); i++) {
        const auto& [attribute, value] = findings[i];
        const auto& row = *std::ranges::find(Rows, attribute, [](const auto& r) { return r.attribute; });
        // Fills the first column from the top, then the second. The finding with index 4 is in
        // column 1, row 1: x is (70 + 100) * 5 = 850 and y is (68 + 10) * 6 = 468.
        const int x = (70 + 100 * static_cast<int>(i / RowsPerColumn)) * 5;
        const int y = (68 + 10 * static_cast<int>(i % RowsPerColumn)) * 6;
        const int toValue = RoundEven(CombatPanelLayout::Current().AssessmentValueOffsetX.Value);
        // `Room` makes a long label shrink before it reaches the value, with `gap` pixels left
        // between them.
        lines.push_back({.Text = UiStrings::Get(fmt::format("base:uistring:combat.assess_{}_label", row.label)),
                         .X = x,
                         .Y = y,
                         .Room = toValue - gap});
        lines.push_back({row.isPercent ? UiTemplates::Percent(value) : std::to_string(value), x + toValue, y});
    }
    return lines;
}

std::string CombatAssessment::TrimTrailingBlankLines(std::string_view text)
{
    const std::size_t last = text.find_last_not_of(" \t\r\n\v\f");
    return std::string(last == std::string_view::npos ? "" : text.substr(0, text.find('\n', last)));
}

} // namespace Quillmere
