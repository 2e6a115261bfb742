/*
 * Plays whole talks through the game's own dialog manager and services, with scripted pages in
 * place of a screen. Talk queues the picks, runs a talk by id to its end and returns the shown
 * lines, after which the tests look at the session or at the saved bytes. Others start a talk,
 * load a new game while it is still waiting and only then supply the picks, to see that the old
 * talk leaves the new game alone. Some change a loaded dialog in place before it is played.
 */
#include "game/assets/IResourceProviderService.hpp"
#include "game/core/saves/GameStateLoader.hpp"
#include "game/core/saves/SaveDiff.hpp"
#include "game/core/saves/SaveGameWriter.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/GameState.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/PendingTeleport.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedPages.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

/// Whole talks of the made-up game, in a new one.
class Talks : public testing::Test {
protected:
    Talks() { BeginSampleGame(session); }

    /// What was said, a line each.
    std::string Talk(int id, std::deque<std::string> picks)
    {
        // Both lists are set up before ShowById, since a talk starts running within that call;
        // pages of an earlier talk would otherwise mix with these.
        pages->shown.clear();
        pages->picks = std::move(picks);
        answer = game.Finish(dialogs.ShowById(id));
        return fmt::format("{}", fmt::join(pages->shown, "\n"));
    }

    // The name is the same each time, so two saves differ only where the state does.
    Data Save() { return SaveGameWriter::Write(session, "Talks").Bytes; }

    // Has to exist before the game, whose setup puts it among the services; session and dialogs
    // refer into those services and so come after.
    const std::shared_ptr<ScriptedPages> pages = std::make_shared<ScriptedPages>();
    HeadlessGame game{[this](Services& s) { s.Put<IDialogPages>(pages); }};
    GameSession& session = game.services.Get<GameSession>();
    IDialogManager& dialogs = game.services.Get<IDialogManager>();
    int answer = 0;
};

TEST_F(Talks, CarawayGivesAKeyToWhoeverHasNone)
{
    const auto keys = [&] { return session.Containers.SharedKeysInventory()->Items.size(); };
    const auto before = keys();
    const std::string first = Talk(100010, {"salt", "Yarrow", "beds", "Farewell"});
    EXPECT_NE(first.find("Sit, sit."), first.npos) << first;
    // An asterisk marks a topic that was already asked, here the first two of the three picks
    // before the farewell.
    EXPECT_NE(first.find("Caraway:  [the lamp] [salt*] [Yarrow*] [beds] [his songs] [dice] [Farewell]"), first.npos)
        << first;
    EXPECT_NE(first.find("his spare keys"), first.npos) << first;
    EXPECT_EQ(keys(), before + 1);

    const std::string second = Talk(100010, {"Yarrow", "Farewell"});
    EXPECT_NE(second.find("Any word from below?"), second.npos) << second;
    EXPECT_NE(second.find("East along the road"), second.npos) << second;
    // The same question brings no second key while the first is still there.
    EXPECT_EQ(keys(), before + 1);

    session.Containers.SharedKeysInventory()->Items.clear(); // the key broke in a wrong lock
    Talk(100010, {"Yarrow", "Farewell"});
    EXPECT_EQ(keys(), 1);
    EXPECT_EQ(session.Talk.DialogsPlaying, 0);
}

TEST_F(Talks, CarawayTeachesWhoeverIsChosenAndTakesWhatHeSays)
{
    constexpr int borage = 1, price = 30014;
    const auto barding = [&](int character) {
        return (*session.Party.StatsOf(character))[ActorAttribute::Barding].Base;
    };
    const int before = barding(borage), others = barding(0) + barding(2);
    // A leftover price must not be charged: the lesson has to put its own 20 groats in place of
    // the 777.
    session.Story.SetGlobalValue(price, 777); // in a shop, a moment ago
    // One groat short of the 2 crowns, which are 20 groats.
    session.Progress.PartyGold = 19;
    EXPECT_NE(Talk(100010, {"his songs", "Farewell"}).find("you haven't got them"), std::string::npos);
    session.Progress.PartyGold = 50;
    const std::string lesson = Talk(100010, {"his songs", "Borage", "Farewell"});
    EXPECT_NE(lesson.find("Borage can sing it now. That makes 2 crowns,"), lesson.npos) << lesson;
    EXPECT_EQ(session.Progress.PartyGold, 30);
    EXPECT_EQ(barding(borage), before + 2);
    EXPECT_EQ(barding(0) + barding(2), others);
}

TEST_F(Talks, WhatOneLosesAtDiceTheHouseHas)
{
    session.Progress.PartyGold = 200;
    session.State.EstablishmentFund = 20; // crowns
    const std::string round = Talk(100010, {"dice", "Yes", "Yes", "Yes", "Yes", "Yes", "Yes", "Yes", "Yes", "No"});
    EXPECT_NE(round.find(" is higher"), round.npos) << round;
    // Gold is in groats and the fund in crowns of ten, so 200 + 10 * 20 = 400 has to remain
    // however the dice fall. The sum is checked because it doesn't depend on who wins.
    EXPECT_EQ(session.Progress.PartyGold + 10 * session.State.EstablishmentFund, 400) << round;
}

/// A step without words lies between Pepper's page and Yarrow's, which is in another file.
TEST_F(Talks, YarrowsJokeBringsEachAnApple)
{
    constexpr int apple = 92;
    // Story value 50000 plus an object's number reads how many of it the party has.
    const auto apples = [&] { return session.Story.GetGlobalValue(50000 + apple).value_or(0); };
    for (const int flag : {22, 301}) // one can ask for him, and he is there
        session.Story.SetGlobalFlag(flag, true);
    const int before = apples();
    for (int visit = 0; visit < 2; visit++) {
        Talk(100020, {"Yarrow", "Farewell"});
        // The starting count is taken once, outside the loop: the first visit brings one apple for
        // each of three, and the second brings no more.
        EXPECT_EQ(apples(), before + 3);
    }
}

TEST_F(Talks, ReadAMenusOwnWordsOnceBeforeItsTopics)
{
    // The menu's own words get a page of their own the first time; after newts it comes back with
    // the topics alone, newts now marked.
    EXPECT_EQ(Talk(100030, {"newts", "Farewell"}),
              "Chervil: Every lamp is the same flame, only further away. Come in.\n"
              "Chervil: Ask, while the flame lasts. It has years.\n"
              "Chervil:  [the lamp] [newts] [Farewell]\n"
              "Chervil: They love the brine. They don't mean harm. They mean: mine.\n"
              "Chervil:  [the lamp] [newts*] [Farewell]");
}

TEST_F(Talks, OnlyWordsThatTopicsWouldCoverHaveAPageOfTheirOwn)
{
    // The change reaches the talk because the provider keeps the loaded dialog and hands out the
    // same object again. For the same reason the reference outlives the pointer that Load
    // returned.
    auto& entries =
        const_cast<Dialog&>(*game.services.Get<IResourceProviderService>().Load<const Dialog>("DIAL_Z01.DDX")).Entries;
    DialogEntry& menu = *std::ranges::find(entries, 100031u, &DialogEntry::Id);
    menu.DialogType = DialogType::Normal;
    const auto pages = [&](int speaker, std::string words) {
        menu.ActorNumber = speaker;
        menu.Text = std::move(words);
        Talk(100030, {"Farewell"});
        return this->pages->shown.size() - 1; // after the greeting
    };
    // One page for the words and one for the topics. Blank words get none, and words without a
    // speaker stay with the topics.
    EXPECT_EQ(pages(10, "Ask!"), 2u);
    EXPECT_EQ(pages(10, " \n"), 1u);
    EXPECT_EQ(pages(0, "What do you look at?"), 1u) << "on a panel above the topics";
}

TEST_F(Talks, JuniperWins)
{
    const Data before = Save();
    // Four questions take the four Yes and the last choice takes Sorrel. The added line break
    // matches the one that opens the raw string, in which every character counts.
    EXPECT_EQ("\n" + Talk(100100, {"Yes", "Yes", "Yes", "Yes", "Sorrel"}), R"(
Juniper: I say what happens, and then it happens. Ready? [Yes] [No]
Juniper: Tansy is it. Borage hides.
Juniper: Two apples for Tansy. They cost a groat.
Juniper: One is for me. Crunch.
Juniper: And now I take back the other one, and a groat. It's a hard game.
Juniper: Six sides for you, six for me, and a groat for the higher one.
Juniper: I remember everything. This, for example. Another one? [Yes] [No]
Juniper: I can make four faces at once. You can't see it. I do it inside.
Juniper: What I remember is a five. So I owe you five groats. Don't tell Pepper.
Juniper: I have kissed your coats and your swords. Now nothing hurts them any more.
Juniper: There is a crab at the very back of Goat Pasture. I have just told it that it has lost.
Juniper: Oh. It wants another go.
Juniper: Now I tidy up everybody's cupboards. I need the dark for that. Pff!
Juniper: I still remember my five. Add six, and it's a song! One of you can sing it now. Everybody's ears hurt a little.
Juniper: This is written very small.
Juniper: Tansy must turn round three times. Now Tansy is dizzy.
Juniper: La la la. Now Tansy sings a little better.
Juniper: Tansy, show me your arm.
Juniper: That is an arm and a half!
Juniper: Click! The other noise was too old. Only dogs hear it.
Juniper: That was an hour.
Juniper: For twenty minutes this stone is magic. Another one? [Yes] [No]
Juniper: And now I have only one face again.
Juniper: Now comes the best part. It ends at The Copper Pot. Are you coming along? [Yes] [No]
Juniper: I'll tell you something at the end.
Juniper: Everybody who had an ouch has less of it now.
Juniper: I have whispered a spell to Sorrel. It is small, hard and many. The other one is for everybody, but only casters can hear it.
Juniper: And this is a light. It is yours for an hour.
Juniper: Can you read this?
Juniper: Now I'm in a box. It's bigger inside.
Juniper: And this?
Juniper: This is the same as before, but you have to say it's nicer.
Juniper: And this?
Everything is parchment. Even you. Nearly.
Juniper: Who is the bravest? [Tansy] [Borage] [Sorrel] [Cancel]
Juniper: Sorrel! I knew it. Everybody else, look impressed.
Juniper: You have a torch. You win.
Juniper: The end! And whoever has played my game wakes up at The Copper Pot.)");
    EXPECT_EQ(answer, 1);
    // The teleport is only queued by the talk; nothing of a new place shows up in the comparison
    // below.
    EXPECT_EQ(session.Teleport.QueuedId(), 14);
    // Times are in units of two seconds: the hour makes 54900 + 1800 = 56700, and the stone's
    // twenty minutes are the timer of 600. KnownSpells1 grows by 3543 - 471 = 3072 = 1024 + 2048,
    // two new spells as two bits. A line too many fails as well, so an unexpected side effect
    // shows up here.
    EXPECT_EQ(fmt::format("\n{}", fmt::join(SaveDiff::Compare(before, Save()), "\n")), R"(
StateData.PartyGold: 240, then 242
StateData.GameTimeIn2Seconds: 54900, then 56700
StateData.TimeSnapshot: 54900, then 56700
StateData.PartyActors[0].Barding.Maximum: 15, then 18
StateData.PartyActors[0].Barding.Current: 15, then 18
StateData.PartyActors[1].Health.Current: 41, then 58
StateData.PartyActors[1].Stamina.Current: 50, then 55
StateData.PartyActors[2].KnownSpells1: 471, then 3543
StateData.PartyConfigurationData.ActorStatusEffects[2].Sick: 20, then 0
StateData.CurrentTimerAmount: 0, then 2
StateData.Timers[0].Type: 0, then 4
StateData.Timers[0].Key: 0, then 331
StateData.Timers[0].Time: 0, then 600
StateData.Timers[1].Type: 0, then 1
StateData.Timers[1].Key: 0, then 2
StateData.Timers[1].Time: 0, then 1800
ActorStateData[740].Health.Current: 0, then 35
ActorStateData[740].Health.CurrentEffective: 0, then 35
ActorStateData[740].Stamina.Current: 0, then 25
ActorStateData[740].Stamina.CurrentEffective: 0, then 25
CombatStateData[740].CombatStatus: 0, then 1
ZoneContainerStateData.Zones[0].Containers[0].Items[0].ObjectId: 19, then 45
ZoneContainerStateData.Zones[0].Containers[0].Items[0].Variable: 80, then 100
ZoneContainerStateData.Zones[0].Containers[0].Items[0].ItemFlags: 96, then 64
ZoneContainerStateData.Zones[0].Containers[0].Items[1].ObjectId: 45, then 19
ZoneContainerStateData.Zones[0].Containers[0].Items[1].Variable: 70, then 100
ZoneContainerStateData.Zones[0].Containers[0].Items[1].ItemFlags: 96, then 32832
ZoneContainerStateData.Zones[0].Containers[0].Items[2].ObjectId: 72, then 15
ZoneContainerStateData.Zones[0].Containers[0].Items[2].Variable: 6, then 2
ZoneContainerStateData.Zones[0].Containers[0].Items[3].ObjectId: 84, then 72
ZoneContainerStateData.Zones[0].Containers[0].Items[5].ObjectId: 15, then 84
ZoneContainerStateData.Zones[0].Containers[0].Items[5].Variable: 2, then 6
ZoneContainerStateData.Zones[0].Containers[1].Items[2].Variable: 60, then 100
ZoneContainerStateData.Zones[0].Containers[1].Items[2].ItemFlags: 96, then 32832
ZoneContainerStateData.Zones[0].Containers[1].Items[3].Variable: 80, then 100
ZoneContainerStateData.Zones[0].Containers[1].Items[3].ItemFlags: 96, then 64
ZoneContainerStateData.Zones[0].Containers[2].Items[1].Variable: 70, then 100
ZoneContainerStateData.Zones[0].Containers[2].Items[1].ItemFlags: 96, then 64
Flags.260: new, true
Flags.330: new, true
Flags.331: new, true
Flags.6361: new, true)");
}

TEST_F(Talks, ChapterTwoHasItsOwnParty)
{
    constexpr int apple = 92, teasel = 4;
    // Teasel isn't travelling yet, so the count goes by character and not by party.
    const int before = session.Containers.CountCarriedBy(teasel, apple);
    game.services.Get<IGameStateLoader>().ApplyChapterStart(2);
    EXPECT_EQ(session.Party.ActivePartyMemberNames(), (std::vector<std::string>{"Borage", "Teasel", "Dill"}));
    EXPECT_EQ(session.Containers.CountCarriedBy(teasel, apple), before + 1) << "for whoever speaks";
}

TEST_F(Talks, AChaptersSetUpRewardsNobodyAndMakesNobodyIll)
{
    constexpr int reward = 30015;
    const auto file = game.services.Get<IResourceProviderService>().Load<const Dialog>("DIAL_Z20.DDX");
    auto& entries = const_cast<std::vector<DialogEntry>&>(file->Entries);
    auto& actions = std::ranges::find(entries, 2000023u, &DialogEntry::Id)->Actions;
    SubAction pay;
    pay.SubActionType = SubActionType::RewardPartyMoney;
    ApplyConditionAction ill;
    ill.Condition = ActorCondition::Sick;
    ill.MinimumAmount = ill.MaximumAmount = 40;
    actions.push_back(std::make_shared<const SubAction>(pay));
    actions.push_back(std::make_shared<const ApplyConditionAction>(ill));
    session.Story.SetGlobalValue(reward, 1000);
    const auto sickness = [this] {
        std::vector<int> ranks;
        // Goes through all characters, not just the travellers, because the setup changes who
        // travels.
        for (int member = 0; member < session.Party.Count(); member++)
            ranks.push_back(session.Party.RankOf(member, ActorCondition::Sick));
        return ranks;
    };
    const std::vector<int> before = sickness();
    const int gold = session.Progress.PartyGold;
    dialogs.RunChapterSetup(2);
    // Proves that the setup ran, without which the two checks after it would pass for nothing.
    EXPECT_EQ(session.Party.ActivePartyMemberNames().front(), "Borage");
    EXPECT_EQ(session.Progress.PartyGold, gold);
    EXPECT_EQ(sickness(), before);
}

TEST_F(Talks, EndWithTheirGame)
{
    // The talk is already under way when this returns, and it waits, having no picks yet.
    const Task<int> talk = dialogs.ShowById(100100);
    EXPECT_EQ(session.Talk.DialogsPlaying, 1);
    game.services.Get<IGameStateLoader>().LoadNewGame();
    // Read after the load, as the new game has a purse of its own.
    const int gold = session.Progress.PartyGold;
    pages->picks = {"Yes", "Sorrel"};
    // The same talk answers 1 when it is played to its end; cut off like this it gives 0 and
    // leaves purse and flags alone.
    EXPECT_EQ(game.Finish(talk), 0);
    EXPECT_EQ(session.Progress.PartyGold, gold);
    EXPECT_TRUE(session.Story.DirtyGlobalFlags().empty());
    EXPECT_EQ(session.Talk.DialogsPlaying, 0);
}

TEST_F(Talks, AskedInTheLastGameAgreeToNothing)
{
    const Task<bool> confirm = dialogs.ShowConfirmById(100100);
    const Task<int> choice = dialogs.ShowChoiceIndexById(100100);
    game.services.Get<IGameStateLoader>().LoadNewGame();
    pages->picks = {"Yes", "Yes"};
    // Yes is on offer, but an agreement meant for the old game must not count in the new one.
    EXPECT_FALSE(game.Finish(confirm));
    EXPECT_EQ(game.Finish(choice), -1);
}

TEST_F(Talks, OwnWordsStandOnTheFirstPage)
{
    pages->picks = {"Yes", "No"};
    EXPECT_TRUE(game.Finish(dialogs.ShowConfirmById(100100, "Play with me@home?")));
    ASSERT_GE(pages->shown.size(), 2u);
    // The words are shown as they are given: @home isn't taken for a text slot, unlike the @1 of
    // an entry. The buttons still come from the entry.
    EXPECT_EQ(pages->shown[0], "Juniper: Play with me@home? [Yes] [No]");
    EXPECT_EQ(pages->shown[1], "Juniper: Tansy is it. Borage hides.");
}

TEST_F(Talks, OneThatIsMissingAnswersNo)
{
    const LogLines log;
    // The hundred-thousands of an id name the file, as 100031 is in DIAL_Z01 and 2000023 in
    // DIAL_Z20. So 199999 is a missing entry in a file that is there, and 9900000 a missing file,
    // and each has its own message in the log.
    EXPECT_EQ(game.Finish(dialogs.ShowById(199999)), 0);
    EXPECT_EQ(game.Finish(dialogs.ShowById(9900000)), 0);
    EXPECT_FALSE(game.Finish(dialogs.ShowConfirmById(199999)));
    EXPECT_FALSE(game.Finish(dialogs.ShowAcceptOrCancelById(199999)));
    // The least int sets a missing talk apart from one cut off by a new game, which answers -1.
    EXPECT_EQ(game.Finish(dialogs.ShowChoiceIndexById(199999)), std::numeric_limits<int>::min());
    EXPECT_TRUE(pages->shown.empty());
    EXPECT_NE(log.Text().find("Failed to find DialogEntry with id 199999"), std::string::npos);
    EXPECT_NE(log.Text().find("Failed to load Dialog with id 9900000"), std::string::npos);
}

} // namespace

} // namespace Quillmere
