/*
 * Pins down the wording of the combat HUD: what a forecast says about action, damage, cost and
 * walk, which of two commands the shared stone stands for, and how names in a log line are
 * coloured. The functions under test take plain values, so no fight is set up; tables pair an
 * input with the text or answer it must give.
 */
#include "game/combat/controls/hud/CombatHudText.hpp"
#include "game/records/fights/EnhancedCombatLayout.hpp"
#include "game/text/UiTemplates.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(CombatHudText, WordsForecasts)
{
    using enum ForecastAction;
    // Four cells make three steps, since the first one is where the fighter already stands. A path
    // of one cell, as in the second case, is therefore no walk at all.
    const std::vector<BoardCell> three{{0, 0}, {0, 1}, {0, 2}, {0, 3}};
    // Damage is a range, "2–6", which shrinks to one number when both ends are equal and to "101+"
    // when the upper end is NoLimit; DamageAbout gives "about 12" instead. A Stamina cost hides
    // the Health cost beside it: 4 and 2 read "4 Stamina", and 2 Health is named only when it
    // stands alone. The short cost of something free is empty, so that Join can leave it out.
    const struct {
        const char* what;
        CombatForecast forecast;
        std::string verb, damage, cost, shortCost, walk;
    } cases[] = {
        {"walks first",
         {.Action = Thrust, .Path = three, .DamageLow = 2, .DamageHigh = 6},
         "Walks 3, then thrusts",
         "2–6",
         "free",
         "",
         "3 squares"},
        {"stands there already",
         {.Action = Thrust, .Path = {{0, 0}}, .DamageLow = 3, .DamageHigh = 3},
         "Thrust",
         "3",
         "free",
         "",
         "none"},
        {"a swing costs",
         {.Action = Swing, .DamageLow = 101, .DamageHigh = CombatForecast::NoLimit, .StaminaCost = 4, .HealthCost = 2},
         "Swing",
         "101+",
         "4 Stamina",
         "−4 Stamina",
         "none"},
        {"out of breath",
         {.Action = Swing, .DamageAbout = 12, .HealthCost = 2},
         "Swing",
         "about 12",
         "2 Health",
         "−2 Health",
         "none"},
        {"a rest helps", {.Action = Rest, .RestGain = 3}, "Rest", "0", "+3", "+3", "none"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(CombatHudText::Verb(c.forecast), c.verb);
        EXPECT_EQ(CombatHudText::Damage(c.forecast), c.damage);
        EXPECT_EQ(CombatHudText::Cost(c.forecast), c.cost);
        EXPECT_EQ(CombatHudText::ShortCost(c.forecast), c.shortCost);
        EXPECT_EQ(CombatHudText::Walk(c.forecast), c.walk);
    }
    // Empty parts are dropped together with their separator, or the text would begin with a stray
    // dot.
    EXPECT_EQ(CombatHudText::Join({"", "Move", "", "2 squares"}), "Move · 2 squares");
    EXPECT_EQ(CombatHudText::Reason({.ReasonKey = std::string(UiTemplates::EnhancedForecastOutOfReach)}),
              "out of reach");
}

/// One stone shoots or casts.
TEST(CombatHudText, KnowsWhatTheSharedStoneDoes)
{
    using enum CombatCommand;
    // The three differ in their reasons alone, and it is the reason that decides between stones
    // that are both off.
    const ActionAvailability off{.Enabled = false, .ReasonKey = "no crossbow"},
        foeBeside{.Enabled = false, .ReasonKey = std::string(UiTemplates::EnhancedAvailFoeAdjacent)},
        noCaster{.Enabled = false, .ReasonKey = std::string(UiTemplates::EnhancedAvailNotACaster)};
    // Shooting wins if it is possible, or if merely a foe close by prevents it. With shooting off
    // for another reason the stone casts, even when casting is off too, unless the fighter is no
    // caster at all. Missing entries count as shooting.
    const struct {
        const char* what;
        CombatHudText::Availabilities stones;
        bool shoots;
    } cases[] = {
        {"nobody said anything", {}, true},
        {"can shoot", {{Shoot, {}}, {Cast, {}}}, true},
        {"only a foe keeps one from it", {{Shoot, foeBeside}, {Cast, off}}, true},
        {"can only cast", {{Shoot, off}, {Cast, {}}}, false},
        {"can do neither", {{Shoot, off}, {Cast, off}}, false},
        {"has shot all, and knows no magic", {{Shoot, off}, {Cast, noCaster}}, true},
    };
    for (const auto& c : cases)
        EXPECT_EQ(CombatHudText::SharedSlotShoots(c.stones), c.shoots) << c.what;
}

TEST(CombatHudText, ColoursNamesInTheLogAndReadsNoTags)
{
    // Writes a coloured run as [red:text], with the red part scaled to 0 to 255, which is enough
    // to tell the members' colours apart: 31 is the first one's and 176 the second one's.
    const auto written = [](const std::string& line, std::vector<std::string> names) {
        std::vector<PartyCoinModel> party;
        for (std::string& name : names)
            party.push_back({.Name = std::move(name)});
        std::string text;
        for (const Ui::TextRun& run : CombatHudText::LogLine(line, party, {}))
            text += run.color ? fmt::format("[{:.0f}:{}]", run.color->r * 255, run.text) : run.text;
        return text;
    };
    // Names match as whole words, so "Ann" leaves "Anna" alone.
    EXPECT_EQ(written("Ann hits Anna, Ann", {"Ann"}), "[31:Ann] hits Anna, [31:Ann]");
    // The longer name wins where both would fit, although the shorter one comes first in the
    // party.
    EXPECT_EQ(written("Ann Lee helps Ann", {"Ann", "Ann Lee"}), "[176:Ann Lee] helps [31:Ann]");
    // An empty name matches nothing but keeps its place, so the next member still has the second
    // colour. Markup stays ordinary text, in a name as well as in the line.
    EXPECT_EQ(written("<b>Bo</b> <color=#000000>rests", {"", "<b>Bo</b>"}), "[176:<b>Bo</b>] <color=#000000>rests");
    // The last letter of "Åsa" is not taken for the member called "a"; the lone "a" is.
    EXPECT_EQ(written("Åsa: a miss", {"Åsa", "a", "color"}), "[31:Åsa]: [176:a] miss");
    EXPECT_EQ(written("H falls", {"A", "B", "C", "D", "E", "F", "G", "H"}), "H falls") << "there are seven colours";
    EXPECT_EQ(written("", {"A"}), "");
}

} // namespace
