/*
 * Checks how marked skills grow faster, and how improvements are flagged, announced and named.
 * Flags are read and written through functions handed in, so a map can take the place of the
 * game's own. A key is a base plus 17 per member plus the ability, with 6230 as the base for
 * emphasis and 6350 for improvements.
 */
#include "game/rules/party/ActorLabels.hpp"
#include "game/rules/party/ChangedAttributes.hpp"
#include "game/rules/party/SkillImprovedNotice.hpp"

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

    // A bonus of 26 is shared among the marked skills and cut to whole numbers: 26 for one, 13 for
    // two, 8 for three. A skill without a mark gets 0, as does a missing reader.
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
    // Actions 128 to 139 are twelve rows for abilities 4 to 15; one step outside on either side
    // gives -1.
    EXPECT_EQ(SkillEmphasis::RowForAction(127), -1);
    EXPECT_EQ(SkillEmphasis::AttributeForRow(SkillEmphasis::RowForAction(128)), 4);
    EXPECT_EQ(SkillEmphasis::AttributeForRow(SkillEmphasis::RowForAction(139)), 15);
    EXPECT_EQ(SkillEmphasis::RowForAction(140), -1);
}

TEST(SkillImprovedNotice, SaysHowManyLearntHowMuch)
{
    constexpr int speed = 2, barding = 11, scouting = 14;
    // The dialog depends on how many members learnt and how many skills. The member named is the
    // last in party order, so 1 and not 4, and of one member's two skills the higher number is
    // named. Abilities 0 and 1 don't count, nor does member 3, who is not in the party. Barding
    // alone gets 2100016 instead of 2100018.
    const struct {
        const char* what;
        std::vector<std::pair<int, int>> changed; // member, ability
        std::optional<SkillImprovedNotice::Notice> notice;
    } cases[] = {
        {"nothing", {}, std::nullopt},
        {"health only", {{4, 0}, {4, 1}}, std::nullopt},
        {"somebody else", {{3, scouting}}, std::nullopt},
        {"one skill", {{4, scouting}}, {{2100018, 4, scouting}}},
        {"two skills", {{4, barding}, {4, scouting}}, {{2100019, 4, scouting}}},
        {"music", {{4, barding}}, {{2100016, 4, barding}}},
        {"two who learnt one", {{4, scouting}, {1, scouting}}, {{2100016, 1, scouting}}},
        {"two who learnt two", {{4, scouting}, {1, speed}}, {{2100017, 1, speed}}},
    };
    const std::uint8_t party[] = {4, 0, 1};
    for (const auto& c : cases) {
        const auto read = [&](int key) {
            // Takes the key apart again: 6350 + 4 * 17 + 14 = 6432 gives back member 4 and ability
            // 14.
            return std::ranges::count(c.changed, std::pair((key - 6350) / 17, (key - 6350) % 17));
        };
        EXPECT_EQ(SkillImprovedNotice::For(party, read), c.notice) << c.what;
    }
}

TEST(ActorLabels, NameAbilitiesAndConditions)
{
    EXPECT_EQ(ActorLabels::AttributeName(13), "Lockpick");
    EXPECT_EQ(ActorLabels::ConditionName(ActorCondition::NearDeath), "Near-death");
    for (int i = 0; i < 16; i++)
        EXPECT_NE(ActorLabels::AttributeName(i), "") << i;
    for (int i = 0; i < 7; i++)
        EXPECT_NE(ActorLabels::ConditionName(i), "") << i;
    for (const int nobody : {-1, 16}) {
        EXPECT_EQ(ActorLabels::AttributeName(nobody), "");
        EXPECT_EQ(ActorLabels::ConditionName(nobody), "");
    }
}

TEST(ChangedAttributes, MarksWhatIsWorthALook)
{
    std::map<int, int> flags;
    const auto write = [&](int key, int value) { flags[key] = value; };
    const StatEngine::StatChange improved{.SignalsImprovement = true};
    // Actors count from 1 here, so 0 is nobody and writes nothing, and actor 2 has the flag 6350 +
    // 1 * 17 + 9 = 6376. A change that doesn't signal an improvement leaves no mark, and an empty
    // writer is accepted.
    ChangedAttributes::Mark(write, 0, ActorAttribute::ArmorCraft, improved);
    ChangedAttributes::Mark(write, 2, ActorAttribute::ArmorCraft, {.Changed = true});
    ChangedAttributes::Mark({}, 2, ActorAttribute::ArmorCraft, improved);
    EXPECT_TRUE(flags.empty());
    ChangedAttributes::Mark(write, 2, ActorAttribute::ArmorCraft, improved);
    EXPECT_EQ(flags, (std::map<int, int>{{6376, 1}}));
}

} // namespace
