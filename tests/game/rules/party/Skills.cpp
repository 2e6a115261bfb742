#include "game/rules/party/CharacterSheet.hpp"
#include "game/rules/party/SkillEmphasis.hpp"

#include <gtest/gtest.h>
#include <map>

using namespace Quillmere;

namespace {

TEST(SkillEmphasis, TheFewerSkillsTheFasterEachGrows)
{
    constexpr int mira = 3;
    std::map<int, int> flags;
    const ReadGlobal read = [&](int key) { return flags[key]; };
    const auto bonus = [&](ActorAttribute skill) { return SkillEmphasis::BonusFor(read, mira, skill, true); };

    EXPECT_EQ(bonus(ActorAttribute::Scouting), 0);
    flags[6230 + 3 * 17 + 14] = 1;
    EXPECT_EQ(bonus(ActorAttribute::Scouting), 26);
    flags[SkillEmphasis::FlagFor(mira, 15)] = 1;
    EXPECT_EQ(bonus(ActorAttribute::Scouting), 13);
    EXPECT_EQ(bonus(ActorAttribute::Stealth), 13);
    flags[SkillEmphasis::FlagFor(mira, 4)] = 1;
    EXPECT_EQ(bonus(ActorAttribute::Scouting), 8);
    EXPECT_EQ(bonus(ActorAttribute::Barding), 0);
    EXPECT_EQ(SkillEmphasis::BonusFor(read, mira, ActorAttribute::Scouting, false), 0);
    EXPECT_EQ(SkillEmphasis::BonusFor({}, mira, ActorAttribute::Scouting, true), 0);
}

TEST(SkillEmphasis, RowsOfTheSheetAreActions)
{
    EXPECT_EQ(SkillEmphasis::RowForAction(127), -1);
    EXPECT_EQ(SkillEmphasis::AttributeForRow(SkillEmphasis::RowForAction(128)), 4);
    EXPECT_EQ(SkillEmphasis::AttributeForRow(SkillEmphasis::RowForAction(139)), 15);
    EXPECT_EQ(SkillEmphasis::RowForAction(140), -1);
}

TEST(CharacterSheetRow, MarksWhatIsWorthALook)
{
    std::map<int, int> flags;
    const auto write = [&](int key, int value) { flags[key] = value; };
    const StatEngine::StatChange improved{.SignalsImprovement = true};
    CharacterSheetRow::MarkChanged(write, 0, ActorAttribute::ArmorCraft, improved);
    CharacterSheetRow::MarkChanged(write, 2, ActorAttribute::ArmorCraft, {.Changed = true});
    CharacterSheetRow::MarkChanged({}, 2, ActorAttribute::ArmorCraft, improved);
    EXPECT_TRUE(flags.empty());
    CharacterSheetRow::MarkChanged(write, 2, ActorAttribute::ArmorCraft, improved);
    EXPECT_EQ(flags, (std::map<int, int>{{6376, 1}}));
}

TEST(CharacterSheetRow, StandsInTwoColumnsOfSix)
{
    using namespace CharacterSheetRow;
    EXPECT_EQ(RowY(4), 522);
    EXPECT_EQ(RowY(10), 522);
    EXPECT_EQ(RowY(15), 1002);
    EXPECT_EQ(ColumnX(9), 150);
    EXPECT_EQ(ColumnX(10), 735);
    EXPECT_EQ(BarFillClip(5, 40), (Extent{535, 735}));
    EXPECT_EQ(BarFillClip(12, 40), (Extent{800, 1000}));
    EXPECT_EQ(BarFillClip(12, -5), (Extent{800, 800}));
}

TEST(CharacterSheetRow, SaysHowGoodACharacterIs)
{
    EXPECT_EQ(CharacterSheetRow::ValueText(0, 50), "N/A");
    EXPECT_EQ(CharacterSheetRow::ValueText(40, 7), "  7%");
    EXPECT_EQ(CharacterSheetRow::ValueText(40, 130), "100%");
    EXPECT_EQ(CharacterSheetLayout::ConditionText("Sick", 20), "Sick (20%)");
}

TEST(PortraitRing, ItsArcsNeverMeet)
{
    using PortraitRing::Shares;
    EXPECT_EQ(PortraitRing::Fractions(60, 80, 100), (Shares{0.6, 0.4}));
    EXPECT_EQ(PortraitRing::Fractions(120, 10, 100), (Shares{1, 0}));
    EXPECT_EQ(PortraitRing::Fractions(20, 30, 100), (Shares{0.2, 0.3}));
    EXPECT_EQ(PortraitRing::Fractions(20, 30, 0), (Shares{0, 0}));
}

} // namespace
