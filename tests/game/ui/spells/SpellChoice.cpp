/*
 * Checks how a caster, a school, a spell and its power are picked, using a few made-up spells. The
 * fixture fills a session and a CastFiles that all choices made here share, so a test can change
 * either and then look at a new SpellChoice. Begin makes a choice to act upon, while Offered boils
 * a fresh one down to a string of spell numbers.
 */
#include "game/ui/spells/SpellChoice.hpp"

#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/PartySpells.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

// These are character numbers, not places in the party. The party below is 0, 2, 3, so slot 1
// holds Sorrel and slot 2 holds Anise.
constexpr int Tansy = 0, Sorrel = 2, Anise = 3;

class SpellChoices : public testing::Test {
protected:
    SpellChoices()
    {
        BeginSampleGame(*session);
        session->Party.SetActiveParty(3, std::vector<std::uint8_t>{Tansy, Sorrel, Anise});
        files->Ring = std::make_shared<CastRing>(CastRing{.Positions = std::vector<RingPosition>(30)});
        // Five glyphs from character 1 on cover 1 to 5, so Offer's default sign 1 has a picture
        // and 77 has none.
        files->Signs = std::make_shared<FontResource>(
            FontResource{.FirstCharacter = 1, .Glyphs = std::vector<FontGlyph>(5, {.Width = 10})});
        Offer({{4, 3, 20}, {5, 10, 10}, {6, 5, 15}}, {4, 5, 6});
    }

    struct Cost {
        int Spell, Least, Most;
    };
    // Replaces the spell list and school 0 and leaves the other schools alone. The costs say which
    // spells exist, the signs which of them stand in the school and in what order.
    void Offer(const std::vector<Cost>& costs, const std::vector<int>& signs, int glyph = 1)
    {
        auto list = std::make_shared<SpellList>();
        for (const auto& [spell, least, most] : costs)
            list->Spells[spell] = {.MinimumCost = least, .MaximumCost = most, .ObjectId = -1, .Duration = 7};
        files->Spells = list;
        auto school = std::make_shared<SpellSymbolLayout>();
        for (const int spell : signs)
            school->Nodes.push_back({.SpellId = spell, .FontGlyph = glyph});
        files->Schools[0] = school;
    }
    SpellChoice Begin(std::optional<CastVisit> fight = {}) { return {session, files, std::move(fight)}; }
    // Asks for slot 2 as in a fight. A space follows each number, so spells 6 and 4 give "6 4 ".
    std::string Offered() const
    {
        std::string spells;
        for (const SpellSymbolNode& node : SpellChoice(session, files, CastVisit{.PartySlot = 2}).Offered())
            spells += fmt::format("{} ", node.SpellId);
        return spells;
    }

    std::shared_ptr<GameSession> session = std::make_shared<GameSession>();
    std::shared_ptr<CastFiles> files = std::make_shared<CastFiles>();
};

} // namespace

TEST_F(SpellChoices, CasterAndSchoolAreRemembered)
{
    // Slot 0 is passed over because Tansy can't cast, and -1 and 9 lie outside the party of three,
    // so all of these end at slot 1. A school of -1 or 9 becomes 5.
    const struct {
        int slot, school, expectedSlot, expectedSchool;
    } cases[] = {{-1, -1, 1, 5}, {0, 3, 1, 3}, {2, 4, 2, 4}, {9, 9, 1, 5}};
    GameSession& game = *session;
    for (const auto& c : cases) {
        game.Spells.CastMenuCasterSlot = c.slot;
        game.Spells.CastMenuSchool = c.school;
        const SpellChoice choice = Begin();
        EXPECT_EQ(std::pair(choice.Slot(), choice.School()), std::pair(c.expectedSlot, c.expectedSchool));
    }
    SpellChoice choice = Begin();
    EXPECT_FALSE(choice.ChooseCaster(0)) << "Tansy knows no magic";
    EXPECT_TRUE(choice.ChooseCaster(2));
    EXPECT_TRUE(choice.ChooseSchool(1));
    EXPECT_FALSE(choice.ChooseSchool(1));
    EXPECT_EQ(std::pair(game.Spells.CastMenuCasterSlot, game.Spells.CastMenuSchool), std::pair(2, 1));

    // In a fight the school is kept in the visit's shared number, so the session still holds 2 and
    // 1 afterwards.
    const CastVisit fight{.PartySlot = 1, .School = std::make_shared<int>(4)};
    SpellChoice inFight = Begin(fight);
    EXPECT_EQ(std::pair(inFight.Caster(), inFight.School()), std::pair(Sorrel, 4));
    inFight.ChooseCaster(2);
    inFight.ChooseSchool(0);
    EXPECT_EQ(inFight.Caster(), Sorrel) << "it is her turn";
    EXPECT_EQ(*fight.School, 0);
    EXPECT_EQ(std::pair(game.Spells.CastMenuCasterSlot, game.Spells.CastMenuSchool), std::pair(2, 1));
}

TEST_F(SpellChoices, OnlyWhatCanBeCastIsOffered)
{
    // The order follows the signs, not the costs. With 4 ring places the spell that starts at 3 is
    // kept and the one that starts at 6 is dropped, while a spell fixed at 10 is offered even
    // without a ring.
    const struct {
        const char* what;
        std::vector<Cost> costs;
        std::vector<int> signs;
        std::size_t places;
        const char* offered;
    } cases[] = {
        {"all", {{4, 3, 20}, {6, 10, 10}}, {6, 4}, 30, "6 4 "},
        {"signs of no spell", {{4, 3, 20}}, {-1, 4, 99}, 30, "4 "},
        {"two signs for one", {{4, 3, 20}}, {4, 4}, 30, "4 "},
        {"a least cost above the highest", {{4, 21, 20}}, {4}, 30, ""},
        {"more than the caster has", {{4, 200, 250}}, {4}, 30, ""},
        {"nothing to give", {{4, 0, 0}, {6, -5, -5}}, {4, 6}, 30, ""},
        {"a ring with few places", {{4, 3, 20}, {5, 6, 8}, {6, 10, 10}}, {4, 5, 6}, 4, "4 6 "},
        {"no ring", {{4, 3, 20}, {6, 10, 10}}, {4, 6}, 0, "6 "},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Offer(c.costs, c.signs);
        files->Ring = std::make_shared<CastRing>(CastRing{.Positions = std::vector<RingPosition>(c.places)});
        EXPECT_EQ(Offered(), c.offered);
    }
    Offer({{4, 3, 20}}, {4}, 77);
    EXPECT_EQ(Offered(), "") << "without a sign";
    files->Schools[0] = nullptr;
    EXPECT_EQ(Offered(), "");
    // The school is put back first, so that the missing font alone empties the list.
    Offer({{4, 3, 20}}, {4});
    files->Signs = nullptr;
    EXPECT_EQ(Offered(), "");
}

TEST_F(SpellChoices, FightsAndTheWayHaveTheirOwnSpells)
{
    // Both spells have the same cost and a sign, so only the fight tells them apart.
    Offer({{0, 3, 20}, {4, 3, 20}}, {0, 4});
    EXPECT_EQ(Offered(), "4 ");
    SpellChoice onTheWay = Begin();
    onTheWay.ChooseSchool(0);
    ASSERT_EQ(onTheWay.Offered().size(), 1u);
    EXPECT_EQ(onTheWay.Offered().front().SpellId, 0);
}

TEST_F(SpellChoices, PowerEndsWithTheCastersStrength)
{
    SpellChoice choice = Begin(CastVisit{.PartySlot = 2});
    EXPECT_FALSE(choice.ChooseSpell(7)) << "it isn't there";
    ASSERT_TRUE(choice.ChooseSpell(4));
    EXPECT_EQ(choice.Powers(), (PowerRange{3, 20}));
    const CastChoice given = choice.With(12);
    EXPECT_EQ(std::tuple(given.SpellId, given.Power, given.Duration), std::tuple(4, 12, 7));

    ActorStats& stats = *session->Party.StatsOf(Anise);
    // The loss is counted in 256ths of a point and leaves a pool of 9. One point must remain, so
    // the highest power falls from 20 to 8.
    StatEngine::ModifyHealthPool(stats[ActorAttribute::Health], stats[ActorAttribute::Stamina],
                                 -256 * (session->Party.EffectivePool(Anise) - 9), 100);
    ASSERT_TRUE(choice.ChooseSpell(4));
    EXPECT_EQ(choice.Powers(), (PowerRange{3, 8})) << "a point is left";
}

} // namespace Quillmere
