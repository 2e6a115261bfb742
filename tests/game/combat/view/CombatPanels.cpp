/*
 * Checks what the combat panels say and where. Static functions turn plain numbers into lines of
 * text with a place and an alignment, and the tests compare these as strings or lay them out as
 * real labels to look for overlaps. The columns come from the shared layout and the words from the
 * shared catalog, so the same numbers can give other lines when either is changed. The assessment
 * of an enemy adds dice, which are scripted here so that each roll is known.
 */
#include "game/combat/view/CombatPanels.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/combat/view/CombatAssessment.hpp"
#include "game/combat/view/CombatPanelLayout.hpp"
#include "game/text/LanguagePack.hpp"
#include "game/text/UiStrings.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "game/world/fights/HudLineLabel.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/ScriptedDice.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using Strings = std::vector<std::string>;

namespace {

/// "Damage 650,894 Centre"
Strings Shown(const std::vector<HudPanelLine>& lines)
{
    Strings shown;
    for (const HudPanelLine& line : lines)
        shown.push_back(fmt::format("{} {},{} {}", line.Text, line.X, line.Y, ToText(line.Align)));
    return shown;
}

TEST(CombatPanels, StandOnTheParchment)
{
    // Rows are 60 apart, and the numbers of a target start below the names: one name at 852 puts
    // them at 924, two put them at 984. A target also takes the place of the line about the
    // remaining quarrels. An accuracy of 0 is shown as 2%, since a shot keeps that much of a
    // chance.
    const struct {
        const char* what;
        CombatPanelContent content;
        Strings lines;
    } cases[] = {
        {"somebody",
         ActorStatsPanel::Content("Mab", {31, 9, 4, 12}),
         {"Mab 650,792 Centre", "Health: 390,864 Left", "31 665,864 Left", "Stamina: 390,924 Left", "9 665,924 Left",
          "Speed: 390,984 Left", "4 665,984 Left", "Strength: 390,1044 Left", "12 665,1044 Left"}},
        {"a thrust",
         MeleeStatsPanel::Content({14, 62}, {}),
         {"Thrust 415,804 Left", "Damage 650,894 Centre", "14 415,894 Left", "Accuracy 650,954 Centre",
          "62% 415,954 Left", "(Left) 415,1026 Left"}},
        {"a swing, too",
         MeleeStatsPanel::Content({14, 62}, MeleeStatsPanel::Attack{23, 40}),
         {"Thrust 415,804 Left", "Damage 650,894 Centre", "14 415,894 Left", "Accuracy 650,954 Centre",
          "62% 415,954 Left", "(Left) 415,1026 Left", "Swing 890,804 Right", "23 865,894 Centre", "40% 825,954 Centre",
          "(Right) 890,1026 Right"}},
        {"quarrels",
         ShootTargetPanel::Content({"Poisoned", "Quarrels"}, 7, {}),
         {"Choose a target 650,792 Centre", "Poisoned 650,852 Centre", "Quarrels 650,912 Centre",
          "7 quarrels remaining 415,984 Left"}},
        {"a shot",
         ShootTargetPanel::Content({"Poisoned", "Quarrels"}, 7, ShootTargetPanel::Target{0, 19}),
         {"Choose a target 650,792 Centre", "Poisoned 650,852 Centre", "Quarrels 650,912 Centre",
          "Accuracy: 390,984 Left", "2% 765,984 Left", "Damage: 390,1044 Left", "19 765,1044 Left"}},
        {"a spell",
         SpellTargetPanel::Content("Emberlash", SpellTargetPanel::Target{55, 30}),
         {"Choose a target 650,792 Centre", "Emberlash 650,852 Centre", "Accuracy: 390,924 Left", "55% 765,924 Left",
          "Damage: 390,984 Left", "30 765,984 Left"}},
        {"no spell", SpellTargetPanel::Content("", {}), {"Choose a target 650,792 Centre"}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(Shown(c.content.Lines), c.lines);
    }
    EXPECT_EQ(MeleeStatsPanel::Content({}, {}).Rules,
              (std::vector<HudPanelRule>{{415, 864, 470, 2}, {415, 870, 470, 3}}));
}

TEST(CombatPanels, TranslatedWordsStayOffTheNumbers)
{
    // The language is handed over with the game's setup, before the fonts are installed and the
    // catalog is replaced, so that words and letters belong to the same language.
    HeadlessGame game([](Services&) { OrvResourceSettings::SetLanguage(LanguagePack::Pseudo()->Locale()); });
    game.services.Get<GameFonts>().Install();
    UiStrings::SetCatalog(
        std::make_shared<UiStringCatalog>(UiStringCatalog::Embedded()->TranslatedBy(*LanguagePack::Pseudo())));
    // Names are left out or given as a digit, because they aren't translated and would fail the
    // check for a bracket below.
    const std::vector<HudPanelLine> panels[] = {
        ActorStatsPanel::Content("1", {2, 3, 4, 5}).Lines,
        MeleeStatsPanel::Content({14, 62}, MeleeStatsPanel::Attack{23, 40}).Lines,
        ShootTargetPanel::Content({}, 7, {}).Lines,
        ShootTargetPanel::Content({}, 7, ShootTargetPanel::Target{0, 19}).Lines,
        SpellTargetPanel::Content("", SpellTargetPanel::Target{55, 30}).Lines,
        CombatAssessment::Lines({{ActorAttribute::Health, 1}, {ActorAttribute::AccuracyCasting, 2}}),
    };
    for (const auto& panel : panels) {
        const Ui::ElementPtr page = game.panel.Open("page", 0);
        for (const HudPanelLine& line : panel) {
            EXPECT_TRUE(line.Text[0] == '[' || std::isdigit(line.Text[0])) << line.Text << " is plain";
            const Vec2 place{static_cast<float>(line.X), static_cast<float>(line.Y)};
            page->Add(HudLineLabel(line, place, game.services.Get<GameFontText>()));
        }
        // The labels need frames to be laid out before their bounds can be compared.
        game.Frames(2);
        for (const auto& left : page->Children()) {
            for (const auto& right : page->Children()) {
                const Rect a = left->Bound(), b = right->Bound();
                // Labels share a row when their middles are less than 20 apart. The strict
                // comparison of the left edges keeps a label from being measured against itself;
                // one unit of overlap is allowed for rounding.
                if (a.x < b.x && std::abs(a.Centre().y - b.Centre().y) < 20)
                    EXPECT_LE(a.Right(), b.x + 1) << left->Text() << " reaches into " << right->Text();
            }
        }
        page->Remove();
    }
}

TEST(CombatPanels, FollowTheLayout)
{
    CombatPanelLayout::Current().MeleeThrustX.Value = 415.5f;
    EXPECT_EQ(MeleeStatsPanel::Content({}, {}).Lines[0].X, 416);
    CombatPanelLayout::Current().MeleeThrustX.Value = 414.5f;
    EXPECT_EQ(MeleeStatsPanel::Content({}, {}).Lines[0].X, 414) << "a half goes to the even neighbour";
}

TEST(CombatPanels, TheirNumbers)
{
    // Damage is at least 1 and accuracy at least 2. Above that the parts are added: 12 + 11 = 23
    // and 40 + 20 = 60.
    EXPECT_EQ(MeleeStatsPanel::Attack::Of(0, 0, 1, 0), (MeleeStatsPanel::Attack{1, 2}));
    EXPECT_EQ(MeleeStatsPanel::Attack::Of(12, 11, 40, 20), (MeleeStatsPanel::Attack{23, 60}));
    EXPECT_TRUE(SpellTargetPanel::ShowsTargetStats(true, 0, 4));
    EXPECT_FALSE(SpellTargetPanel::ShowsTargetStats(true, 0, 44));
    EXPECT_FALSE(SpellTargetPanel::ShowsTargetStats(true, 2, 4));

    // Three of kind 5 are carried and nothing else. What can't be previewed falls back to 0, the
    // second argument here, although none of that kind is carried either.
    const auto carried = [](int kind) { return kind == 5 ? 3 : 0; };
    EXPECT_EQ(ShootTargetPanel::PreviewedKind(8, 0, carried), 5);
    EXPECT_EQ(ShootTargetPanel::PreviewedKind(3, 0, carried), 0) << "that kind has run out";
    EXPECT_EQ(ShootTargetPanel::PreviewedKind(-1, 0, carried), 0);
}

TEST(CombatAssessment, TrimsWhatIsEmptyAtTheEnd)
{
    // Lines of spaces and tabs count as blank, but the two spaces behind the last words stay, as
    // do the blank lines before them.
    EXPECT_EQ(CombatAssessment::TrimTrailingBlankLines("\nA newt. \n\nIt bites.  \n \t\n\n"),
              "\nA newt. \n\nIt bites.  ");
    EXPECT_EQ(CombatAssessment::TrimTrailingBlankLines(" \n"), "");
}

TEST(CombatAssessment, FindsOutWhatItCan)
{
    const auto find = [](int assessment, bool shoots, bool casts, std::vector<int> rolls) {
        ScriptedDice dice(std::move(rolls));
        std::string found;
        for (const auto& [attribute, value] : CombatAssessment::Reveal(
                 assessment, shoots, casts, [](ActorAttribute a) { return static_cast<int>(a) * 10; }, dice)) {
            EXPECT_EQ(value, static_cast<int>(attribute) * 10);
            found += ToText(attribute) + ' ';
        }
        return found;
    };
    // A roll up to the assessment finds the attribute: 51 misses Health, 50 finds Stamina, the
    // last 0 finds Defense. A caster has one roll more, so the seven misses of the next case make
    // up a whole round, and another one follows because nothing was found.
    EXPECT_EQ(find(50, false, false, {51, 50, 99, 99, 99, 0}), "Stamina Defense ");
    EXPECT_EQ(find(50, false, true, {51, 52, 99, 99, 99, 60, 99, 51, 52, 99, 99, 99, 50, 99}), "AccuracyCasting ")
        << "in the second round";
    EXPECT_EQ(find(99, true, true, {0, 0, 0, 0, 0, 0, 0}),
              "Health Stamina Speed Strength AccuracyCrossbow AccuracyMelee ")
        << "there is no room for the seventh";
    // 6000 rolls are a thousand rounds of six. The search has to end without a finding, or a
    // hopeless assessment would hang the game.
    EXPECT_EQ(find(10, false, false, std::vector<int>(6000, 11)), "");

    std::vector<CombatAssessment::Finding> findings(4, {ActorAttribute::Health, 12});
    findings.push_back({ActorAttribute::Defense, 45});
    // Each finding takes two lines, label and value, so the third starts at index 4 and the fifth
    // at 8. The fifth already stands in the right column, and Defense is written as a percentage.
    const Strings shown = Shown(CombatAssessment::Lines(findings));
    EXPECT_EQ(shown[4], "Health: 350,528 Left");
    EXPECT_EQ(shown[5], "12 600,528 Left");
    EXPECT_EQ(shown[8], "Defense: 850,468 Left");
    EXPECT_EQ(shown[9], "45% 1100,468 Left");
}

} // namespace
