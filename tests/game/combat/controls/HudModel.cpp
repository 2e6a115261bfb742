#include "game/combat/controls/hud/CombatHudModelBuilder.hpp"
#include "game/combat/view/BoardMarks.hpp"
#include "game/options/GameOptions.hpp"
#include "tests/game/combat/fight/FightScene.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

struct HudModel : testing::Test, FightScene {
    CombatHudModel Build(const CombatHudModelBuilder::Moment& moment = {}, const BoardMarks& marks = {})
    {
        return CombatHudModelBuilder::Build(*Fight, marks, moment);
    }
};

TEST_F(HudModel, TellsOfAMembersTurn)
{
    GameOptions::SetEnhanced(true);
    Open();
    Give(Member(0));
    Member(1).Clear(CombatantFlags::Ready);
    Fight->State.Knowledge.Record(EnemyIndex(0), ActorAttribute::Defense, 40);
    Fight->State.Knowledge.Record(EnemyIndex(0), ActorAttribute::Speed, 5);
    Fight->State.Knowledge.AddSeen(EnemyIndex(0), 14);
    Enemy(1).Set(CombatantFlags::Dead);
    for (int line = 1; line <= 5; line++)
        Fight->State.Log.Add(std::to_string(line));

    const CombatHudModel model =
        Build({.CardHero = Member(1).PartySlot, .LogLines = 2, .LogUpTo = 3}, {.ThrustTargets = {EnemyIndex(1)}});
    EXPECT_EQ(model.ActorSlot, Member(0).PartySlot);
    EXPECT_FALSE(model.TheirTurn);
    EXPECT_EQ(model.Hero->Name, Fight->Fighters.NameOf(Member(0)));
    EXPECT_EQ(model.Sentence, model.Hero->Name + "'s turn");
    EXPECT_GT(model.Hero->HealthMax, 0);
    ASSERT_TRUE(model.Hero->Weapon);
    EXPECT_TRUE(model.Hero->Weapon->Stats.starts_with("Thrust Str")) << model.Hero->Weapon->Stats;
    EXPECT_EQ(model.CardHero->Name, Fight->Fighters.NameOf(Member(1)));
    EXPECT_EQ(model.Party[0].State, RingVariant::Active);
    EXPECT_EQ(model.Party[1].State, RingVariant::Acted);
    EXPECT_EQ(model.LogLines, (std::vector<std::string>{"2", "3"})) << "the player hasn't seen the others yet";
    EXPECT_FALSE(model.Stones.empty());

    ASSERT_EQ(model.Foes.size(), 2u);
    const FoeRowModel& first = model.Foes[0];
    EXPECT_EQ(first.Letter, 'A');
    EXPECT_EQ(first.Seen, 14);
    EXPECT_TRUE(first.Inspected && first.Far);
    ASSERT_EQ(first.Rows.size(), 8u);
    EXPECT_EQ(first.Rows[0], (FoeStatRow{"Health", "HP", "?", false}));
    EXPECT_EQ(first.Rows[4], (FoeStatRow{"Speed", "SPD", "5", true}));
    EXPECT_EQ(first.Rows[7], (FoeStatRow{"Defense", "DEF", "40%", true}));
    EXPECT_TRUE(model.Foes[1].Down);
    EXPECT_FALSE(model.Foes[1].Far) << "nobody reaches for the dead";
    Member(0).Clear(CombatantFlags::Ready);
    EXPECT_FALSE(Build().Foes[0].Far) << "nor for anybody once he has acted";
}

TEST_F(HudModel, TellsLittleOfAFoesTurn)
{
    Open();
    Give(Enemy(1));
    const CombatHudModel model = Build();
    EXPECT_TRUE(model.TheirTurn);
    EXPECT_EQ(model.ActorSlot, 0);
    EXPECT_TRUE(model.Stones.empty());
    EXPECT_TRUE(model.Foes[1].Acting);
    EXPECT_FALSE(model.Foes[0].Far);
    EXPECT_EQ(*model.Hero, (HeroCardModel{.Name = Fight->Fighters.FullNameOf(Enemy(1)), .IsFoe = true, .Letter = 'B'}));

    Fight->State.Encounter.Current = nullptr;
    EXPECT_FALSE(Build().Hero);
    EXPECT_EQ(Build().Sentence, "");
}

} // namespace Quillmere
