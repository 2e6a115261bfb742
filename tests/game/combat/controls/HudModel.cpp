/*
 * Stages a small fight and checks the model that the combat HUD is drawn from: whose turn it is,
 * the hero's card, the foes' rows, the log and the action stones. The tests open the scene first,
 * hand the turn to somebody with Give, change flags and numbers on the fighters directly, and then
 * build a model. A model is a snapshot of the fight, so whatever changes afterwards needs another
 * Build to be seen.
 */
#include "game/combat/controls/hud/CombatHudModelBuilder.hpp"
#include "game/combat/controls/hud/CombatHudText.hpp"
#include "game/combat/view/BoardMarks.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/options/GameOptions.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/text/UiTemplates.hpp"
#include "tests/game/combat/fight/FightScene.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

struct HudModel : testing::Test, FightScene {
    // Reads the fight as it stands, so Open has to come first. Both arguments default to empty,
    // and a test names just the moment or the marks it is about.
    CombatHudModel Build(const CombatHudModelBuilder::Moment& moment = {}, const BoardMarks& marks = {})
    {
        return CombatHudModelBuilder::Build(*Fight, marks, moment);
    }
};

TEST_F(HudModel, TellsOfAMembersTurn)
{
    GameOptions::Enhanced.Set(true);
    Open();
    Give(Member(0));
    Member(1).Clear(CombatantFlags::Ready);
    // Only these two abilities of foe 0 become known. That is why his rows 0 and 7 carry values
    // below, while Speed in row 4 stays "?".
    for (const ActorAttribute ability : {ActorAttribute::Health, ActorAttribute::Defense})
        Fight->State.Knowledge.Learn(EnemyIndex(0), ability);
    Stat(Enemy(0), ActorAttribute::Defense).Base = 40;
    Enemy(0).Health = 11;
    Enemy(0).DamageSeen = 14;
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
    // Member 1 had his Ready flag cleared above, and that is what makes his ring show that he has
    // acted.
    EXPECT_EQ(model.Party[1].State, RingVariant::Acted);
    EXPECT_EQ(model.LogLines, (std::vector<std::string>{"2", "3"})) << "the player hasn't seen the others yet";
    EXPECT_FALSE(model.Stones.empty());

    ASSERT_EQ(model.Foes.size(), 2u);
    const FoeRowModel& first = model.Foes[0];
    EXPECT_EQ(first.Letter, 'A');
    EXPECT_EQ(first.Seen, 14);
    // Foe 0 is not among the thrust targets, which hold foe 1 alone, so he counts as far.
    EXPECT_TRUE(first.Inspected && first.Far);
    ASSERT_EQ(first.Rows.size(), 8u);
    EXPECT_EQ(first.Rows[0], (FoeStatRow{"Health", "HP", "11", true})) << "as it is now";
    EXPECT_EQ(first.Rows[4], (FoeStatRow{"Speed", "SPD", "?", false}));
    EXPECT_EQ(first.Rows[7].Value, UiTemplates::Percent(Fight->Panels.AbilityOf(Enemy(0), ActorAttribute::Defense)));
    EXPECT_TRUE(model.Foes[1].Down);
    EXPECT_FALSE(model.Foes[1].Far) << "nobody reaches for the dead";
    Member(0).Clear(CombatantFlags::Ready);
    // This build has no marks, so foe 0 is no thrust target here either. He still isn't far,
    // because the acting member is no longer ready.
    EXPECT_FALSE(Build().Foes[0].Far) << "nor for anybody once he has acted";
}

TEST_F(HudModel, KnowsHowWornAWeaponIs)
{
    Open();
    Give(Member(0));
    const auto& items = Fight->Fighters.PackOf(Member(0))->Items;
    const auto sword = std::ranges::find_if(items, [](const auto& item) { return item->Has(ItemFlags::Equipped); });
    std::set<std::string> lines;
    for (const int condition : {100, 40}) {
        (*sword)->Variable = static_cast<std::uint8_t>(condition);
        lines.insert(Build().Hero->Weapon->Stats);
    }
    // The set merges equal texts: if the condition didn't show in Stats, 100 and 40 would leave
    // one line instead of two.
    EXPECT_EQ(lines.size(), 2u) << *lines.begin();
}

TEST_F(HudModel, ShowsWhatIsBroken)
{
    Open();
    // Breaks every item of the type in the pack, worn or not, so that no whole one is left to be
    // used in its place.
    const auto breakGear = [&](Combatant& who, ObjectType type) {
        const RuntimeContainerPtr pack = Fight->Fighters.PackOf(who);
        for (const auto& item : pack->Items) {
            if (Session->Containers.ObjectInfo()->KindOf(item->ObjectId).ObjectType == type)
                item->Set(ItemFlags::Broken);
        }
    };
    Give(Member(0));
    breakGear(Member(0), ObjectType::Sword);
    ASSERT_TRUE(Build().Hero->Weapon);
    EXPECT_EQ(Build().Hero->Weapon->ConditionPercent, 0);

    // Builds anew on each call, so it answers for whoever has the turn at that time: first a
    // member without a crossbow, then one whose crossbow is broken.
    const auto whyNotShoot = [&] { return Build().Stones.at(CombatCommand::Shoot).ReasonKey; };
    EXPECT_EQ(whyNotShoot(), UiTemplates::EnhancedAvailNoCrossbow);
    Give(Member(1));
    breakGear(Member(1), ObjectType::Crossbow);
    EXPECT_EQ(whyNotShoot(), UiTemplates::EnhancedAvailNoString);
}

TEST_F(HudModel, TellsWhoHasFledFromWhoIsDown)
{
    Open();
    Give(Member(0));
    // The foe is fleeing both times and ends up down both times. Only the way he fell tells the
    // two apart, and the second pass must also take back the RanOff of the first.
    for (const auto fall : {CombatEncounter::Fall::Unseen, CombatEncounter::Fall::Shown}) {
        Enemy(0).Set(CombatantFlags::Fleeing);
        Fight->Harm.Kill(Enemy(0), fall);
        EXPECT_TRUE(Build().Foes[0].Down);
        EXPECT_EQ(Build().Foes[0].RanOff, fall == CombatEncounter::Fall::Unseen) << "he was struck down on the way";
    }
}

TEST_F(HudModel, HelpersTakeNoCommands)
{
    Open();
    Give(Member(0));
    EXPECT_FALSE(CombatHudText::ButtonFor(Build(), CombatCommand::Rest).IsOff);
    Give(*Fight->Helpers.PlaceDecoy(Member(0), 3, {0, 5}));
    EXPECT_TRUE(CombatHudText::ButtonFor(Build(), CombatCommand::Rest).IsOff);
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
    // Compares the whole card, so any further field that was filled in for a foe, such as his
    // health or weapon, would fail here.
    EXPECT_EQ(*model.Hero, (HeroCardModel{.Name = Fight->Fighters.FullNameOf(Enemy(1)), .IsFoe = true, .Letter = 'B'}));

    // Without a current fighter the model must still be built, with no hero and an empty sentence.
    Fight->State.Encounter.Current = nullptr;
    EXPECT_FALSE(Build().Hero);
    EXPECT_EQ(Build().Sentence, "");
}

} // namespace Quillmere
