/*
 * Exercises a whole session on the made-up sample game: abilities, conditions, containers, ground
 * bags, story values, saving and clearing. Tests change the session's parts directly and then look
 * at another part, because much of what is checked is how a change in one reaches the others, such
 * as a condition that alters the party's death state. Starting the sample game again on the same
 * session stands for loading another game over it.
 */
#include "game/core/session/GameSession.hpp"
#include "game/core/saves/SaveGameWriter.hpp"
#include "game/core/session/EncounterRoster.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/records/saves/SaveGame.hpp"

#include "engine/base/Errors.hpp"
#include "game/records/saves/SaveGameContainerType.hpp"
#include "game/records/saves/SaveGameZoneContainerData.hpp"
#include "game/resources/items/ItemExtractors.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/rules/party/ConditionEngine.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {
using enum ActorAttribute;

/// The made-up game at its beginning.
class Session : public testing::Test {
protected:
    Session() { BeginSampleGame(session); }

    RuntimeContainerPtr PackOf(int character) { return session.Containers.GetActorInventory(character); }

    GameSession session;
};
} // namespace

TEST_F(Session, WhatIsCarriedWorksOnAbilities)
{
    constexpr std::uint8_t whistle = 90; // two help no more than one
    const int before = session.Party.PeekEffectiveStat(0, Stealth);
    for (int i = 0; i < 2; i++)
        PackOf(0)->Items.push_back(std::make_shared<RuntimeItem>(RuntimeItem{whistle, 1}));
    // Items is filled directly here, so the change has to be announced by hand before the ability
    // is read again.
    PackOf(0)->Changed();
    EXPECT_EQ(session.Party.PeekEffectiveStat(0, Stealth), before + 10);
}

/// The party wielded a mod's sword, took up another one while the mod was off, and has the mod again.
TEST_F(Session, OneOfTwoSwordsIsWieldedWhenAModIsBack)
{
    constexpr std::uint8_t apron = 44, sword = 19, modsSword = 20;
    constexpr auto worn = static_cast<std::uint16_t>(ItemFlags::Equipped);
    // A copy of the loaded state is edited and loaded back, which sends the pack through the same
    // steps as a save.
    SaveGameZoneContainerStateData saved = session.Containers.Loaded();
    for (auto& zone : saved.Zones) {
        for (SaveGameContainerData& container : zone.Containers) {
            if (container.OwnerCharacterIndex() == 0) {
                // All three are marked as worn, which play would not allow for two swords. The
                // load keeps the mark on the first sword in the list and on the apron, and takes
                // it from the second sword.
                container.Items = {{modsSword, 90, worn}, {apron, 80, worn}, {sword, 80, worn}};
                // The record carries its own count, which has to agree with the list.
                container.NumberOfItems = 3;
            }
        }
    }
    session.Containers.Load(saved);
    const auto& items = PackOf(0)->Items;
    EXPECT_TRUE(items.at(0)->Has(ItemFlags::Equipped));
    EXPECT_TRUE(items.at(1)->Has(ItemFlags::Equipped));
    EXPECT_FALSE(items.at(2)->Has(ItemFlags::Equipped));
}

TEST_F(Session, EffectsEndWithTheirTime)
{
    const auto slots = session.Party.StatModifiersOf(0);
    session.Progress.GameTimeIn2Seconds = 19999;
    // One bit per attribute in StatMask picks what the modifier works on. At 19999 it still
    // counts, so the value read next includes the 5.
    slots[3] = {.Flags = 0x200, .StatMask = 1 << static_cast<int>(Strength), .Value = 5, .ExpiresAt = 20000};
    const int strong = session.Party.PeekEffectiveStat(0, Strength);
    session.Progress.GameTimeIn2Seconds = 20001;
    EXPECT_EQ(session.Party.PeekEffectiveStat(0, Strength), strong - 5);
    // Peeking ignores the expired modifier but leaves its slot alone; EffectiveStat below is what
    // empties it.
    EXPECT_EQ(slots[3].Value, 5);
    session.Party.EffectiveStat(0, Strength);
    EXPECT_TRUE(slots[3].IsEmpty());

    EXPECT_TRUE(session.Party.AddSpellStatusEffect(0, Strength, -4));
    EXPECT_EQ(session.Party.PeekEffectiveStat(0, Strength), strong - 5); // only in fights
    // There is no character 6 to put an effect on, so the call reports failure.
    EXPECT_FALSE(session.Party.AddSpellStatusEffect(6, Strength, -4));
}

TEST_F(Session, AnImprovementShowsOnTheSheetAndIsTold)
{
    // Cleared first, so that the comparisons below see only the flags raised in this test. The
    // flags gather: the second check expects the first one's bit as well.
    session.Marching.PartyDirtyFlags = 0;
    session.Party.ModifyStatOf(0, Scouting, 256, StatChangeMode::Absolute);
    EXPECT_EQ(session.Story.GetGlobalValue(6350 + 14), 1);
    EXPECT_EQ(session.Marching.PartyDirtyFlags, PartyMembers::StatisticRose);
    // A character who does not exist gives an empty change instead of an error.
    EXPECT_EQ(session.Party.ModifyStatOf(9, Scouting, 256, StatChangeMode::Absolute), StatEngine::StatChange());

    // The condition is changed through its own record, not through PartyMembers, and the session
    // must notice all the same.
    ConditionEngine::Apply(*session.Party.ConditionsOf(1), ActorCondition::Poisoned, 10);
    EXPECT_EQ(session.Story.GetGlobalValue(7320 + 7 + 2), 1);
    EXPECT_EQ(session.Marching.PartyDirtyFlags, PartyMembers::StatisticRose | PartyMembers::ConditionCaught);
}

TEST_F(Session, ThePartyIsDownWhenAllAreNearDeath)
{
    for (const int character : {0, 1, 2}) {
        // Checked before each blow, so the state must still be 0 with two of three near death and
        // turn to 1 only with the third.
        EXPECT_EQ(session.Progress.PartyDeathState, 0);
        ConditionEngine::Apply(*session.Party.ConditionsOf(character), ActorCondition::NearDeath, 100);
    }
    EXPECT_EQ(session.Progress.PartyDeathState, 1);
    session.Party.HealActiveParty(100);
    EXPECT_EQ(session.Progress.PartyDeathState, 0);
    // Healing the party also counts as a rest and stamps the present time.
    EXPECT_EQ(session.Progress.LastRestTicks, session.Progress.GameTimeIn2Seconds);
}

TEST_F(Session, RestHelpsTheWoundedButNotThoseNearDeath)
{
    PartyMembers& party = session.Party;
    // Asks at both limits and puts the answers into one string: a camp helps below 80 percent, an
    // inn below 100, so a badly hurt party gets both.
    const auto needs = [&] {
        return std::string(party.NeedsRest(80) ? "a camp " : "") + (party.NeedsRest(100) ? "an inn" : "");
    };
    party.HealActiveParty(100);
    party.ConditionsOf(0)->Set(ActorCondition::Drunk, 50);
    // Makes sure that drink really lowers the pool; otherwise the empty answer below would prove
    // nothing.
    ASSERT_LT(party.EffectivePool(0), party.EffectivePoolMax(0));
    EXPECT_EQ(needs(), "") << "drink is no wound";
    // A small wound leaves the party under 100 but not under 80; the larger one takes it below
    // both.
    party.HurtActiveParty(256);
    EXPECT_EQ(needs(), "an inn");
    party.HurtActiveParty(50 * 256);
    EXPECT_EQ(needs(), "a camp an inn");
    for (const int character : {0, 1, 2})
        ConditionEngine::Apply(*party.ConditionsOf(character), ActorCondition::NearDeath, 100);
    EXPECT_EQ(needs(), "");
}

TEST_F(Session, ASavedPartyIsLostOnlyIfItWasLostBefore)
{
    for (const int character : {0, 1, 2})
        ConditionEngine::Apply(*session.Party.ConditionsOf(character), ActorCondition::NearDeath, 100);
    // All three are near death in both rounds, and only the stored state differs. Loading must
    // take that state as it was saved and not work it out anew, or the round with 0 would come
    // back as 1.
    for (const int down : {0, 1}) {
        session.Progress.PartyDeathState = down;
        const Data save = SaveGameWriter::Write(session, "").Bytes;
        Stream stream = Stream::Over(save);
        GameSession restored;
        restored.Initialize(SaveGameExtractor::ExtractShared("", stream), GameSessionSource::LoadSave);
        EXPECT_EQ(restored.Progress.PartyDeathState, down);
    }
}

TEST_F(Session, TheQuietestIsTheOneWhoIsHeard)
{
    // Tansy 25, Borage 10, Sorrel 20; wounds and sickness weaken them.
    EXPECT_EQ(session.Party.PartyExtreme(Stealth).Member, 1);
    EXPECT_EQ(session.Party.PartyExtreme(AccuracyCasting).Member, 2);
    // The search also leaves its result with the story: the third actor of a dialogue is the
    // member found by the call before.
    EXPECT_EQ(session.Story.DialogTertiaryActorId(), 2);
    session.Party.SetActiveParty(0, {});
    // With nobody in the party the search has nothing to compare and its starting value comes
    // back.
    EXPECT_EQ(session.Party.PartyExtreme(Stealth).Value, 30000);
}

TEST_F(Session, WhatIsLeftOnTheGroundLiesInBagsSideBySide)
{
    constexpr int x = 700000;
    constexpr int y = 1000000;
    const RuntimeContainerPtr pile = session.Containers.GroundPile();
    ASSERT_TRUE(pile);
    for (const RuntimeContainerPtr& place : session.Containers.PoolRecordsInZone(1)) {
        // Ten items of another kind are enough to fill a bag, so a place that kept its old goods
        // would leave no room for the new ones.
        if (place->ContainerType == SaveGameContainerType::Free) // old saves leave goods there that nobody sees
            place->Items.assign(10, std::make_shared<RuntimeItem>(RuntimeItem{83, 1}));
    }
    for (int i = 0; i < 25; i++)
        pile->Items.push_back(std::make_shared<RuntimeItem>(RuntimeItem{82, 1}));
    const auto bags = session.Containers.StowGroundPile(*pile, 1, x, y);
    // A bag holds ten, so 25 items make 10 + 10 + 5. The bags stand 400 apart, which puts the
    // third, with its five, at x + 800.
    ASSERT_EQ(bags.size(), 3u);
    EXPECT_TRUE(pile->Items.empty());
    EXPECT_EQ(session.Containers.GetLiveContainerAt(1, x, y), bags[0]);
    EXPECT_EQ(session.Containers.ContainerCountOf(1, x + 800, y, 82), 5);
    EXPECT_EQ(bags[0]->WorldItemId, 166);

    // An empty bag is free for another place, and a full zone leaves the rest on the pile.
    bags[2]->Items.clear();
    EXPECT_TRUE(session.Containers.ReleaseGroundBagIfEmpty(bags[2]));
    EXPECT_FALSE(session.Containers.GetRuntimeContainerAt(1, x + 800, y));
    for (int i = 0; i < 60; i++)
        pile->Items.push_back(std::make_shared<RuntimeItem>(RuntimeItem{82, 1}));
    // Two bags are still in use and four places are free, the released one among them: 40 of the
    // 60 items find room and 20 stay on the pile.
    EXPECT_EQ(session.Containers.StowGroundPile(*pile, 1, x, y + 5000).size(), 4u);
    EXPECT_EQ(pile->Items.size(), 20u);
    const GroundDropTarget next = session.Containers.ResolveGroundDropTarget(1, x, y - 5000);
    // With the zone full, an occupied bag is offered for reuse. Resolving only chooses it; the old
    // contents must survive until Claim, since the drop may still be called off.
    EXPECT_TRUE(next.IsNewBag && next.Recycled);
    EXPECT_FALSE(next.Container->Items.empty()); // until it is claimed
}

TEST_F(Session, WhatTheStoryNeedsIsTheLastToGo)
{
    constexpr std::uint8_t rope = 82;
    constexpr std::uint8_t lampSalt = 60;
    // Puts one item on the ground the way play does, by resolving a place and then claiming it.
    // Two calls with the same x share a bag, so the rope and the lamp salt lie together.
    const auto put = [&](int x, std::uint8_t object) {
        const RuntimeContainerPtr bag =
            session.Containers.Claim(session.Containers.ResolveGroundDropTarget(1, x, 1000000));
        bag->Items.push_back(std::make_shared<RuntimeItem>(RuntimeItem{object, 1}));
        bag->Changed();
    };
    put(300000, rope);
    put(300000, lampSalt);
    for (int i = 0; i < 30; i++) {
        // Moves time on before each drop, so the bag with the lamp salt is older than all that
        // follow. Thirty drops are more than the zone has bags for, and older bags must give way,
        // but not this one.
        session.Clock.Advance(1);
        put(400000 + 1000 * i, rope);
    }
    EXPECT_EQ(session.Containers.ContainerCountOf(1, 300000, 1000000, lampSalt), 1);
}

TEST_F(Session, TwoDropsAtOnceShareTheirBag)
{
    SessionContainers& goods = session.Containers;
    // Both targets are resolved before either is claimed, so each sees the spot as empty. The
    // second claim must find the bag made by the first and must not clear it.
    const GroundDropTarget target = goods.ResolveGroundDropTarget(1, 700000, 1000000); // a notice is shown
    const GroundDropTarget other = goods.ResolveGroundDropTarget(1, 700000, 1000000);
    const RuntimeContainerPtr bag = goods.Claim(other);
    bag->Items.push_back(std::make_shared<RuntimeItem>(RuntimeItem{82, 1}));
    EXPECT_EQ(goods.Claim(target), bag);
    EXPECT_EQ(bag->Items.size(), 1u);

    BeginSampleGame(session);
    // A target outlives the game it was resolved in; claiming it after a new start must yield
    // nothing rather than a bag in the wrong game.
    EXPECT_EQ(goods.Claim(target), nullptr) << "it belongs to the game before";
}

TEST_F(Session, WhatIsHandedOutStaysOverALoad)
{
    // Pointers taken before the load must stay valid and show the new game's data, so the session
    // has to refill its records in place instead of making new ones.
    const ActorStats* stats = session.Party.StatsOf(0);
    ActorConditions* conditions = session.Party.ConditionsOf(0);
    const SaveGameCombatData* fighter = session.Roster.CombatRecordOf(ActorSlot{20});
    const int health = (*stats)[ActorAttribute::Health].Base;
    // Begin counts one dialogue as playing until the returned connection ends.
    Connection before = session.Talk.DialogsPlaying.Begin();
    (*session.Party.StatsOf(0))[ActorAttribute::Health].Base = 3;

    BeginSampleGame(session);
    EXPECT_EQ((*stats)[ActorAttribute::Health].Base, health);
    EXPECT_EQ(session.Party.ConditionsOf(0), conditions);
    EXPECT_EQ(session.Roster.CombatRecordOf(ActorSlot{20}), fighter);
    EXPECT_EQ(session.Talk.DialogsPlaying, 0);
    {
        const Connection playing = session.Talk.DialogsPlaying.Begin();
        // The new game has already reset the counter. An end that belongs to the old game must not
        // lower it, or the dialogue still playing would be counted out.
        before.End(); // a dialogue of the game before
        EXPECT_EQ(session.Talk.DialogsPlaying, 1);
    }
    EXPECT_EQ(session.Talk.DialogsPlaying, 0);
}

TEST_F(Session, TheStoryAsksWhatThePartyHas)
{
    // Reading such a value is more than a lookup: it also sets EventActor to the member who
    // matched, or to 0 if none did. That is why EventActor is checked straight after each read.
    EXPECT_EQ(session.Story.GetGlobalValue(50072), 15); // rations of all three
    EXPECT_EQ(session.Marching.EventActor, 2);          // the last one who has some
    EXPECT_EQ(session.Story.GetGlobalValue(50100), 0);
    EXPECT_EQ(session.Marching.EventActor, 0);
    EXPECT_EQ(session.Story.GetGlobalValue(40009), 1); // Sorrel is sick
    EXPECT_EQ(session.Story.GetGlobalValue(40011), 0);
    EXPECT_EQ(session.Story.GetGlobalValue(40004), 1); // armour that needs repair
}

TEST_F(Session, TorchesBurnDown)
{
    const auto torch = std::make_shared<RuntimeItem>(RuntimeItem{84, 2, ItemFlags::Lit});
    PackOf(0)->Items.push_back(torch);
    // The torch was put into the pack already lit, so its timer has to be started by hand.
    session.Clock.ScheduleTimer(TimerType::Light, 0, 3600);
    session.Clock.TickTimersOnly(3599);
    EXPECT_TRUE(torch->Has(ItemFlags::Lit));
    session.Clock.TickTimersOnly(1);
    // When the time is up one unit is used and the light goes out. The same object is changed, so
    // the pointer held here sees it.
    EXPECT_EQ(*torch, (RuntimeItem{84, 1}));
}

TEST_F(Session, ASaveWithoutABodyIsRefused)
{
    // The save is rejected before the running game is touched, which is why the session is still
    // active with its body afterwards.
    EXPECT_THROW(session.Initialize(std::make_shared<SaveGame>(), GameSessionSource::LoadSave), Errors::Argument);
    EXPECT_TRUE(session.IsActive());
    EXPECT_TRUE(session.HasBackingBody());
}

TEST_F(Session, ThatIsClearedKeepsWhatTheNextGameReplaces)
{
    // These values differ from a fresh session's, so the checks at the end can tell kept from
    // reset.
    session.SetSaveLocation("SAVES.G01", 3);
    session.Progress.LastRestTicks = 7;
    session.Marching.EventActor = 2;
    int told = 0;
    const Connection loaded = session.Loaded.Connect([&] { told++; });
    session.Clear();
    EXPECT_FALSE(session.IsActive());
    EXPECT_EQ(session.Progress.PartyGold, 0);
    EXPECT_EQ(session.Party.Count(), 0);
    EXPECT_TRUE(session.Marching.ActivePartyIndices.empty());
    EXPECT_FALSE(session.Containers.GroundPile());
    // Clearing is no load, so those who listen for one hear nothing.
    EXPECT_EQ(told, 0);
    EXPECT_TRUE(session.HasBackingBody());
    EXPECT_EQ(session.SavedAt()->Slot, 3);
    EXPECT_EQ(session.Progress.LastRestTicks, 7);
    EXPECT_EQ(session.Marching.EventActor, 2);
}

} // namespace Quillmere
