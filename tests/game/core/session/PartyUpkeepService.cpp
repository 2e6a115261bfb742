/*
 * Drives the clock of a sample game and checks what an unrested, hungry or poisoned party suffers
 * and is told. The tests move hours through the session's clock and don't call the service to pass
 * them; it hears of them through the session it was built on. Its news gathers in a queue, which
 * can be counted at once or played later through scripted dialogs. Playing is a separate step, so
 * a test can cure somebody, save, or start another game between the event and the telling.
 */
#include "game/core/session/PartyUpkeepService.hpp"

#include "game/core/saves/SaveGameWriter.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/records/items/ItemIds.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/rules/party/ConditionEngine.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedDialogs.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

// Each shown dialog adds a line to told, made of its id, the actor it is about and the count
// global at that moment. Hence "247 about 0, 2" means dialog 247, actor 0, two sufferers.
class Upkeep : public testing::Test, public TestLoop {
protected:
    Upkeep()
    {
        // The service already exists here, since members are built before this body runs, so it
        // lives through the beginning of the game as it would through any later one.
        BeginSampleGame(*session);
        // Hours without rest are counted from this moment; otherwise the thresholds in the tests
        // would depend on when the sample game last rested.
        session->Progress.LastRestTicks = session->Progress.GameTimeIn2Seconds;
        // Actor 2 is cured first, so that no illness of the sample game mixes with the news a test
        // expects.
        ConditionEngine::Apply(*session->Party.ConditionsOf(2), ActorCondition::Sick, -100);
        dialogs->OnShown = [this](int id) {
            told += fmt::format("{} about {}, {}\n", id, session->Marching.EventActor,
                                session->Story.GetGlobalValue(PartyUpkeepService::CountGlobal).value_or(0));
        };
    }

    std::shared_ptr<GameSession> session = std::make_shared<GameSession>();
    // Declared after the session because it is constructed from it.
    std::shared_ptr<PartyUpkeepService> upkeep = std::make_shared<PartyUpkeepService>(session);
    std::shared_ptr<ScriptedDialogs> dialogs = std::make_shared<ScriptedDialogs>();
    std::string told;
};
} // namespace

TEST_F(Upkeep, APartyThatNeverRestsIsToldToAndBreaksDown)
{
    session->Clock.AdvanceHours(16);
    // Sixteen hours are still allowed; the seventeenth brings the first call to rest.
    EXPECT_TRUE(upkeep->PendingAnnouncements().empty());
    session->Clock.AdvanceHours(1);
    ASSERT_EQ(upkeep->PendingAnnouncements().size(), 1u);
    const int before = session->Party.EffectivePool(0);
    // An hour with exhaustion switched off adds no announcement and costs nothing, which the sums
    // below rely on.
    upkeep->ExhaustionEnabled = false;
    session->Clock.AdvanceHours(1);
    upkeep->ExhaustionEnabled = true;
    EXPECT_EQ(upkeep->PendingAnnouncements().size(), 1u);
    session->Clock.AdvanceHours(2);
    // Two points for each of the two hours that counted; the hour that was switched off is not
    // made up for.
    EXPECT_EQ(session->Party.EffectivePool(0), before - 4);
    EXPECT_EQ(upkeep->PendingAnnouncements().size(), 3u) << "each hour";
    // Without any rest the whole party breaks down in the end, and that shows in the death state.
    session->Clock.AdvanceHours(100);
    EXPECT_EQ(session->Progress.PartyDeathState, 1);
}

TEST_F(Upkeep, TheOthersAreStillCalledToRestWhenOneIsNearDeath)
{
    ActorStats& borage = *session->Party.StatsOf(1);
    ConditionEngine::Apply(*session->Party.ConditionsOf(1), ActorCondition::NearDeath, 100,
                           &borage[ActorAttribute::Health], &borage[ActorAttribute::Stamina]);
    session->Clock.AdvanceHours(1);
    // The first hour reports the near death itself. It is dropped here so that the count below
    // holds calls to rest alone.
    upkeep->ForgetAnnouncements(); // that he is
    // This runs from the 2nd to the 22nd hour, and hours 17 to 22 give six calls.
    session->Clock.AdvanceHours(21);
    EXPECT_EQ(upkeep->PendingAnnouncements().size(), 6u) << "from the 17th hour on";
}

TEST_F(Upkeep, OfHoursThatPassAtOnceOnlyTheCallToRestIsToldOnce)
{
    ConditionEngine::Apply(*session->Party.ConditionsOf(1), ActorCondition::Poisoned, 30);
    // The amount is given in 256ths of a point, so this brings actor 1 down to a pool of 60, low
    // enough to collapse within the hours that follow.
    session->Party.HurtActiveParty((session->Party.Pool(1) - 60) * 256);
    // The batch covers all 22 hours. Six of them would call to rest, but 64 is expected once,
    // between the poisoning and the collapse.
    upkeep->SetOneEventDialogPerBatch(true);
    session->Clock.AdvanceHours(22);
    upkeep->SetOneEventDialogPerBatch(false);
    Finish(upkeep->PlayAnnouncementsAsync(dialogs));
    EXPECT_EQ(dialogs->Shown, (std::vector{247, 64, 65})) << "poisoned, tired, and near death";
}

// One ration a day is eaten. Actor 0 ends with 2 and actor 1 with 1 after ten days, so with the
// six added here they had 12 and 11. Actor 2 gets none added and runs out after the fourth day.
TEST_F(Upkeep, TenDaysOfTravelNeedTenRations)
{
    // The party camps every night. Sorrel has only four rations.
    for (const int character : {0, 1})
        session->Containers.GetActorInventory(character)->Items.push_back(
            std::make_shared<RuntimeItem>(RuntimeItem{ItemIds::Rations, 6}));
    for (int day = 0; day < 10; day++) {
        // Fourteen waking hours stay below the seventeen that bring a call to rest, so hunger is
        // the only trouble.
        session->Clock.AdvanceHours(14);
        upkeep->RestQuality = UpkeepEngine::PartialRestQuality;
        session->Clock.AdvanceHours(10);
        upkeep->RestQuality = 0;
        // Moving the clock is not a real camp, so the test itself notes that the party has rested.
        // Without this the waking hours of all days would add up.
        session->Progress.LastRestTicks = session->Progress.GameTimeIn2Seconds;
    }
    EXPECT_EQ(session->Containers.CountCarriedBy(0, ItemIds::Rations), 2);
    EXPECT_EQ(session->Containers.CountCarriedBy(1, ItemIds::Rations), 1);
    EXPECT_EQ(session->Containers.CountCarriedBy(2, ItemIds::Rations), 0);
    EXPECT_EQ(session->Party.EffectivePool(0), 100);
    EXPECT_GT(session->Party.RankOf(2, ActorCondition::NearDeath), 0);

    // A line such as "63 about 2, 1" has 13 characters and a line break, so 42 characters are
    // exactly the first three lines.
    Finish(upkeep->PlayAnnouncementsAsync(dialogs));
    // Hungry, near death, and hungry again after each collapse
    EXPECT_EQ(told.substr(0, 42), "63 about 2, 1\n65 about 2, 1\n63 about 2, 1\n");
}

TEST_F(Upkeep, WhoAsksForTheNewsWhileItIsToldWaitsForItsEnd)
{
    session->Clock.AdvanceHours(17);
    Task<> second;
    // This replaces the fixture's handler, so told stays empty. The second request is made from
    // inside the first telling, when the queue is being worked through.
    dialogs->OnShown = [&](int) {
        second = upkeep->PlayAnnouncementsAsync(dialogs);
        EXPECT_FALSE(second.IsDone());
    };
    Finish(upkeep->PlayAnnouncementsAsync(dialogs));
    Finish(second);
    // The second caller waited but told nothing again.
    EXPECT_EQ(dialogs->Shown.size(), 1u);
}

TEST_F(Upkeep, AnotherGameHearsNothingOfTheOneBefore)
{
    session->Clock.AdvanceHours(17);
    ASSERT_FALSE(upkeep->PendingAnnouncements().empty());
    // The same session begins anew under the same service, which has to drop its queue by itself.
    BeginSampleGame(*session);
    EXPECT_TRUE(upkeep->PendingAnnouncements().empty());
}

TEST_F(Upkeep, WhatNobodyHasHeardYetIsToldAfterALoad)
{
    // No hour passes before the save is written, so the poisoning is still unannounced when it is
    // read back.
    ConditionEngine::Apply(*session->Party.ConditionsOf(1), ActorCondition::Poisoned, 10);
    const Data save = SaveGameWriter::Write(*session, "After the fight").Bytes;
    Stream stream = Stream::Over(save);
    session->Initialize(SaveGameExtractor::ExtractShared("", stream), GameSessionSource::LoadSave);
    session->Clock.AdvanceHours(1);
    Finish(upkeep->PlayAnnouncementsAsync(dialogs));
    EXPECT_EQ(told, "247 about 1, 1\n");
}

TEST_F(Upkeep, WhoIsCuredMeanwhileIsNotCalledPoisoned)
{
    // The collapse comes second because nothing here heals it, and it would spoil the other case.
    for (const bool isDown : {false, true}) { // then poison is why
        told.clear();
        ConditionEngine::Apply(*session->Party.ConditionsOf(1), ActorCondition::Poisoned, 10);
        if (isDown)
            ConditionEngine::Apply(*session->Party.ConditionsOf(1), ActorCondition::NearDeath, 100);
        session->Clock.AdvanceHours(1);
        // The cure falls between queuing and playing. News of the poison is then dropped, unless a
        // collapse follows it in the queue and needs it as its cause.
        ConditionEngine::Apply(*session->Party.ConditionsOf(1), ActorCondition::Poisoned, -100);
        Finish(upkeep->PlayAnnouncementsAsync(dialogs));
        EXPECT_EQ(told, isDown ? "247 about 1, 1\n65 about 1, 1\n" : "");
    }
}

TEST_F(Upkeep, OneIllnessIsToldOnceForAll)
{
    // Two sufferers make one dialog, which names the first of them and carries the number 2.
    for (const int character : {0, 2})
        ConditionEngine::Apply(*session->Party.ConditionsOf(character), ActorCondition::Poisoned, 10);
    session->Clock.AdvanceHours(1);
    session->Party.ModifyStatOf(1, ActorAttribute::Scouting, 256, StatChangeMode::Absolute);
    // Two notices of the same gain are also told as one.
    upkeep->QueueSkillNotice();
    upkeep->QueueSkillNotice();
    Finish(upkeep->PlayAnnouncementsAsync(dialogs));
    EXPECT_EQ(told, "247 about 0, 2\n2100018 about 1, 0\n");
    EXPECT_EQ(session->Story.GetGlobalValue(PartyUpkeepService::EventAuxValueGlobal), 14);
}

} // namespace Quillmere
