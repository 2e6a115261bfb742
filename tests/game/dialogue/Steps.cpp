/*
 * Tests the steps between a dialogue file and the game: walking branches to an entry, judging
 * topics and amounts, and carrying out an entry's actions on a session. The fixture sends
 * hand-made actions straight to DialogActions and then reads money, party, conditions and story
 * values from the same session. Text slots and context live in one play object, so what an earlier
 * entry named is still there for a later one. Two tests take another way, one through a
 * DialogManager with scripted files and pages, one through DialogTime.
 */
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/PartyUpkeepService.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/dialogue/DialogActions.hpp"
#include "game/dialogue/DialogManager.hpp"
#include "game/dialogue/DialogTime.hpp"
#include "game/dialogue/rules/DialogAmounts.hpp"
#include "game/dialogue/rules/DialogBranchWalker.hpp"
#include "game/dialogue/rules/KeywordAvailability.hpp"
#include "game/records/state/GameTime.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedDice.hpp"
#include "tests/support/ScriptedPages.hpp"
#include "tests/support/ScriptedResources.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

template <class A>
DialogActionPtr Act(const std::function<void(A&)>& fill)
{
    A action;
    fill(action);
    return std::make_shared<const A>(std::move(action));
}

// ---- The way through a file

/// Entry n leads to n + 1 and says nothing, unless it is the last.
Dialog Chain(int length)
{
    Dialog chain;
    for (int i = 0; i < length; i++) {
        DialogEntry entry{.Offset = i + 1, .Key = std::to_string(i)};
        DefaultBranch on;
        // The last entry gets a branch too, to a key that no entry bears, so a walk has to stop
        // there because of the text and not for want of a branch.
        on.TargetKey = std::to_string(i + 1);
        entry.Branches.push_back(std::make_shared<const DefaultBranch>(on));
        chain.Entries.push_back(std::move(entry));
    }
    chain.Entries.back().Text = "The end.";
    return chain;
}

TEST(DialogBranchWalker, GoesToTheFirstTextButNotForEver)
{
    // A walk takes at most 32 steps. Out of 40 entries it visits 0 to 31 and hands back 32 as the
    // leaf, unvisited and without text; in the short chains the leaf is itself the last one
    // visited.
    const struct {
        int length;
        std::size_t visited;
        const char* leaf;
    } cases[] = {{1, 1, "0"}, {5, 5, "4"}, {40, 32, "32"}};
    for (const auto& c : cases) {
        const DialogFile file(std::make_shared<const Dialog>(Chain(c.length)));
        std::vector<std::string> visited;
        DialogBranchWalker::Pushed pushed;
        const auto visit = [&](const DialogEntry& entry) { visited.push_back(entry.Key); };
        const auto leaf =
            DialogBranchWalker::WalkToLeaf(file, file.ByKey("0"), [](int) { return 0; }, visit, {}, pushed);
        EXPECT_EQ(visited.size(), c.visited);
        EXPECT_EQ(leaf.Entry->Key, c.leaf);
    }
}

TEST(DialogFile, LeavesOutWhatIsEmpty)
{
    Dialog dialog = Chain(2);
    dialog.Entries[0].Branches.insert(dialog.Entries[0].Branches.begin(), nullptr);
    dialog.Entries[0].Actions = {nullptr};
    const DialogFile file(std::make_shared<const Dialog>(std::move(dialog)));
    EXPECT_EQ(file.ByKey("0")->Branches.size(), 1u);
    EXPECT_TRUE(file.ByKey("0")->Actions.empty());
}

TEST(DialogBranchWalker, ChanceDrawsOnceAndIgnoresConditions)
{
    DialogEntry entry{.Flags = DialogEntryFlags::TakeRandomBranch};
    for (int i = 0; i < 3; i++)
        entry.Branches.push_back(std::make_shared<const ConditionalBranch>());
    const auto read = [](int) { return 0; };
    ScriptedDice dice({4000});
    // 4000 % 3 is 1, so the middle branch is taken whatever its condition says. The script holds a
    // single roll, enough for one draw.
    EXPECT_EQ(DialogBranchWalker::ChooseBranch(entry, read, dice), entry.Branches[4000 % 3].get());
    entry.Flags = {};
    // Without the flag the conditions decide, and as no branch accepts the zeros that are read,
    // there is no choice. Empty dice will do because nothing is drawn.
    EXPECT_EQ(DialogBranchWalker::ChooseBranch(entry, read, {}), nullptr);
}

// ---- Topics

TEST(KeywordAvailability, SomeTopicsHaveRulesOfTheirOwn)
{
    // A topic usually hangs on the flag of its own number, and 6705 takes topic 5 away again.
    // Topic 130 listens to 56222 instead, 132 is content with its own flag although 6521 is set
    // too, and 117 also wants chapter 6. Topic 163 opens with 142, 170 and the book; its own flag
    // doesn't make up for the book.
    const struct {
        const char* what;
        int keyword;
        std::vector<int> set;
        bool carries;
        int chapter;
        bool available;
    } cases[] = {
        {"known", 5, {5}, false, 1, true},
        {"unknown", 5, {}, false, 1, false},
        {"taken away", 5, {5, 6705}, false, 1, false},
        {"who has it needn't ask", 9, {9}, true, 1, false},
        {"who lacks it asks", 9, {9}, false, 1, true},
        {"another flag counts", 130, {56222}, false, 1, true},
        {"one of two flags", 132, {132, 6521}, false, 1, true},
        {"the right chapter", 117, {117}, false, 6, true},
        {"the wrong one", 117, {117}, false, 5, false},
        {"two flags and a book", 163, {142, 170}, true, 1, true},
        {"no book", 163, {142, 170, 163}, false, 1, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(KeywordAvailability::IsAvailable(
                      c.keyword, {.Read = [&](int key) { return int(std::ranges::count(c.set, key)); },
                                  .Chapter = c.chapter,
                                  .CarriesItem = [&](int) { return c.carries; }}),
                  c.available);
    }
}

// ---- What entries do

TEST(DialogAmounts, BelowZeroAreWrittenAsLargeOnes)
{
    // A maximum of 65408 is read as 65408 - 65536 = -128, so with -256 and a roll of 127 the
    // amount is -129. Likewise -10 + 14 is 4. With both ends equal, or the maximum below the
    // minimum, the minimum comes back and no roll is needed.
    const struct {
        int minimum, maximum;
        std::vector<int> rolls;
        int amount;
    } cases[] = {{10, 10, {}, 10}, {10, 12, {1}, 11}, {-256, 65408, {127}, -129}, {-10, 5, {14}, 4}, {9, 3, {}, 9}};
    for (const auto& c : cases)
        EXPECT_EQ(DialogAmounts::RollBand(c.minimum, c.maximum, ScriptedDice(c.rolls)), c.amount);
}

class DialogSteps : public testing::Test {
protected:
    DialogSteps() { BeginSampleGame(*session); }

    std::optional<int> Do(std::vector<DialogActionPtr> what)
    {
        return actions.ApplyEntry({.Text = "So be it.", .Actions = std::move(what)}, play);
    }

    static DialogActionPtr Travel(std::vector<int> members)
    {
        return Act<ChangePartyAction>([&](auto& a) {
            // The size must be read before resize pads the list with zeros, else the party would
            // come out three strong and the padding would count as member 0.
            a.PartySize = static_cast<int>(members.size());
            members.resize(3);
            a.Member1 = members[0];
            a.Member2 = members[1];
            a.Member3 = members[2];
        });
    }

    // Sees only those who travel now, so a count taken before a change of party can't be compared
    // with one taken after it.
    int CountOf(int object)
    {
        int count = 0;
        for (const int member : session->Marching.ActivePartyIndices)
            count += session->Containers.CountCarriedBy(member, object);
        return count;
    }

    TestLoop loop;
    // Declared ahead of the actions, which are built from the session and the files; members are
    // initialised in the order of declaration.
    const std::shared_ptr<GameSession> session = std::make_shared<GameSession>();
    const std::shared_ptr<ScriptedResources> files = std::make_shared<ScriptedResources>();
    DialogActions actions{
        session, std::make_shared<DialogResourceLoader>(files), std::make_shared<DialogMusic>(nullptr, nullptr), {}};
    DialogPlay play;
};

TEST_F(DialogSteps, MoneyIsNeverLessThanNothing)
{
    GameSession& game = *session;
    game.Progress.PartyGold = 20;
    Do({Act<GiveItemAction>([](auto& a) {
            a.ObjectId = 53;
            a.Amount = 3;
        }),
        Act<GiveItemAction>([](auto& a) {
            a.ObjectId = 54;
            a.Amount = 3;
        })});
    // Three of object 53 are worth ten groats each and three of 54 one each: 20 + 30 + 3.
    EXPECT_EQ(game.Progress.PartyGold, 53);
    Do({Act<RemoveItemAction>([](auto& a) {
        a.ObjectId = 53;
        a.Amount = 50;
    })});
    // Fifty of them would be 500 groats, far more than the 53 there are, so the purse stops at 0.
    EXPECT_EQ(game.Progress.PartyGold, 0);
    session->Story.SetGlobalValue(30015, std::numeric_limits<int>::max());
    const auto riches = Act<GiveItemAction>([](auto& a) {
        a.ObjectId = 53;
        a.Amount = std::numeric_limits<int>::max();
    });
    // Ten times the largest int has to stop at the limit before the sum is stored; a plain int
    // product would overflow, which is undefined.
    Do({riches});
    EXPECT_EQ(game.Progress.PartyGold, std::numeric_limits<int>::max());
    game.Progress.PartyGold = 0;
    const auto reward = Act<SubAction>([](auto& a) { a.SubActionType = SubActionType::RewardPartyMoney; });
    Do({reward, reward});
    EXPECT_EQ(game.Progress.PartyGold, std::numeric_limits<int>::max());
}

/// Only the lower half of a member's word counts.
TEST_F(DialogSteps, WhoTravelsIsNamedByASingleByte)
{
    Do({Act<ChangePartyAction>([](auto& a) {
        a.PartySize = 2;
        a.Member1 = 0x4104;
        a.Member2 = 1;
    })});
    EXPECT_EQ(session->Marching.ActivePartyIndices, (std::vector<std::uint8_t>{4, 1}));
}

TEST_F(DialogSteps, ThePartyThatATalkLeavesCanGoOn)
{
    PartyMembers& party = session->Party;
    // The condition has to come after the change of party, since a change that leaves only people
    // near death brings them round, as the last step shows.
    Do({Travel({2}), Act<ApplyConditionAction>([](auto& a) {
            a.Condition = ActorCondition::NearDeath;
            a.MinimumAmount = a.MaximumAmount = 100;
        })});
    EXPECT_TRUE(session->PartyIsDown());
    EXPECT_EQ(party.EffectivePool(2), 1);
    Do({Travel({0, 2})});
    EXPECT_FALSE(session->PartyIsDown()) << "healthy people have come";
    EXPECT_GT(party.RankOf(2, ActorCondition::NearDeath), 0);
    Do({Travel({2})});
    EXPECT_FALSE(session->PartyIsDown());
    EXPECT_EQ(party.RankOf(2, ActorCondition::NearDeath), 0) << "nobody else is left";
}

TEST_F(DialogSteps, AGiftForAllCostsEachHisShare)
{
    session->Progress.PartyGold = 20;
    const int before = CountOf(92);
    Do({Act<GiveItemAction>([](auto& a) {
        a.ObjectId = 92;
        a.Actor = 0;
        a.Amount = 300;
        a.Cost = 10;
    })});
    // The cost of 10 is split among three, 10 / 3 = 3 each, and the remainder isn't asked for, so
    // 9 groats go.
    EXPECT_EQ(session->Progress.PartyGold, 20 - 3 * 3);
    EXPECT_GT(CountOf(92), before);
}

/// It gives an apple to "@1", and only then says who that is.
TEST_F(DialogSteps, AnEntryKnowsToWhomItGives)
{
    constexpr int apple = 92, borage = 1, sorrel = 2, anyone = 13, slot = 1;
    // Gives one apple to the slot and finds the receiver by comparing what each of the three
    // carried before; 3 means that nobody got it. Names count from 1, hence borage + 1, while the
    // result counts from 0.
    const auto whoGetsIt = [&](int named) {
        std::array<int, 3> before{};
        for (int member = 0; int& count : before)
            count = session->Containers.CountCarriedBy(member++, apple);
        // The gift stands before the name: were the two taken in order, the slot would not yet be
        // named in the first call and would hold the earlier name in the second.
        Do({Act<GiveItemAction>([](auto& a) {
                a.ObjectId = apple;
                a.Actor = DialogSlotTable::FirstSpeakerOperand + slot;
                a.Amount = 1;
            }),
            Act<SetTextVariableAction>([&](auto& a) {
                a.Slot = slot;
                a.Source = named;
            })});
        int member = 0;
        while (member < 3 && session->Containers.CountCarriedBy(member, apple) == before[member])
            member++;
        return member;
    };
    EXPECT_EQ(whoGetsIt(borage + 1), borage);
    EXPECT_EQ(whoGetsIt(sorrel + 1), sorrel) << "though an earlier entry has named somebody else";
    play.Context->Random = EngineRandom().AsDice();
    for (int i = 0; i < 8; i++) {
        const int receiver = whoGetsIt(anyone);
        EXPECT_EQ(play.Slots->Kinds[slot], receiver);
    }
}

/// It looks for the best singer, names him, and then somebody else.
TEST_F(DialogSteps, NobodyTalksToHimself)
{
    constexpr int noted = 12, anyone = 13;
    const auto names = [](int slot, int whom) {
        return Act<SetTextVariableAction>([&](auto& a) {
            a.Slot = slot;
            a.Source = whom;
        });
    };
    play.Context->Random = EngineRandom().AsDice();
    for (int i = 0; i < 8; i++) {
        session->Story.SetDialogTertiaryActorId(0);
        Do({Act<GetPartyAttributeAction>([](auto& a) { a.Attribute = ActorAttribute::Barding; }), names(0, noted),
            names(1, anyone)});
        // A draw among all three could miss the singer by chance, hence the eight rounds.
        EXPECT_NE(play.Slots->Kinds[0], play.Slots->Kinds[1]);
    }
}

/// Anise speaks for any party that she is in.
TEST_F(DialogSteps, WhoeverHasLeftGetsNothingForTheSpeaker)
{
    constexpr int apple = 92, anise = 3, speaker = DialogSlotTable::FirstSpeakerOperand + 4;
    Do({Travel({0, 1, anise})});
    EXPECT_EQ(play.Slots->ResolveActorOperand(speaker), anise);
    Do({Travel({0, 1})});
    const int before = CountOf(apple);
    Do({Act<GiveItemAction>([](auto& a) {
        a.ObjectId = apple;
        a.Actor = speaker;
        a.Amount = 1;
    })});
    // Exactly one apple reaches the two who stayed: it is neither lost with Anise nor given to
    // each.
    EXPECT_EQ(CountOf(apple), before + 1);
}

TEST_F(DialogSteps, HealthAndStaminaCanBeAskedForTogether)
{
    Do({Act<GetPartyAttributeAction>([](auto& a) { a.Attribute = ActorAttribute::HealthStaminaCombo; })});
    int best = 0;
    for (const int member : session->Marching.ActivePartyIndices)
        best = std::max(best, session->Party.EffectivePool(member));
    EXPECT_EQ(session->Story.GetGlobalValue(30013), best);
}

TEST_F(DialogSteps, AChangeOfUnknownKindIsAPlainOne)
{
    const int member = session->Marching.ActivePartyIndices.front();
    const auto strength = [&] { return (*session->Party.StatsOf(member))[ActorAttribute::Strength].Base; };
    const int before = strength();
    Do({Act<ChangeAttributeAction>([](auto& a) {
        a.Attribute = ActorAttribute::Strength;
        // Amounts are in 256ths of a point, so 2 * 256 raises the base by 2.
        a.MinimumAmount = a.MaximumAmount = 2 * 256;
        a.Type = 4;
    })});
    EXPECT_EQ(strength(), before + 2);
}

TEST_F(DialogSteps, WhatIsInNoTableCostsItsActionAndOneLine)
{
    const auto party = session->Marching.ActivePartyIndices;
    // Each of these names something that can't be looked up or done. The rule is one log line, no
    // change to the party, and the entry's later actions still run.
    const DialogActionPtr bad[] = {
        Act<GiveItemAction>([](auto& a) {
            a.ObjectId = 250;
            a.Amount = 1;
        }),
        Act<GiveItemAction>([](auto& a) {
            a.ObjectId = 92;
            a.Actor = 9;
            a.Amount = 1;
        }),
        Act<LearnSpellAction>([](auto& a) {
            a.Actor = 2;
            a.SpellId = 3;
        }),
        Act<HealAction>([](auto& a) {
            a.Target = 8;
            a.Amount = 5;
        }),
        Act<ApplyConditionAction>([](auto& a) {
            a.Target = 0;
            a.Condition = ActorCondition(99);
            a.MinimumAmount = 5;
        }),
        Act<ChangeAttributeAction>([](auto& a) {
            a.Target = 0;
            a.Attribute = ActorAttribute(77);
            a.MinimumAmount = 5;
        }),
        Act<ChangePartyAction>([](auto& a) { a.PartySize = 0; }),
        Act<ChangePartyAction>([](auto& a) {
            a.PartySize = 2;
            a.Member1 = 1;
            // Member 1 exists and 60 doesn't; the whole change is refused rather than half of it
            // carried out.
            a.Member2 = 60;
        }),
        Act<TeleportAction>([](auto& a) { a.DestinationId = 400; }),
        Act<SubAction>([](auto& a) { a.SubActionType = SubActionType(50); }),
        Act<SubAction>([](auto& a) { a.SubActionType = SubActionType::BoostPrimarySpeakerAttribute512; }),
        Act<SubAction>([](auto& a) { a.SubActionType = SubActionType::EmptyTrapCacheContainer; }),
    };
    // An empty set is served so that 400 fails as a missing destination and not as a missing file.
    files->Serve("TELEPORT.DAT", TeleportDestinationSet());
    for (const DialogActionPtr& action : bad) {
        const LogLines log;
        const int gold = session->Progress.PartyGold;
        EXPECT_EQ(Do({action, Act<GiveItemAction>([](auto& a) {
                          a.ObjectId = 54;
                          a.Amount = 1;
                      }),
                      Act<SetReturnValueAction>([](auto& a) { a.Value = 7; })}),
                  7);
        EXPECT_EQ(log.All().size(), 1) << log.Text();
        EXPECT_EQ(session->Progress.PartyGold, gold + 1);
        EXPECT_EQ(session->Marching.ActivePartyIndices, party);
    }
}

/// 400 seconds pass in it, and a flag is up for the next 200. It also names a price for each coat, and counts them.
TEST_F(DialogSteps, ASilentStepLetsTimePassBeforeItsFlagsCount)
{
    constexpr int flag = 9001;
    for (const int step : {1, 2}) {
        Dialog talk{.Entries = std::vector<DialogEntry>(4)};
        for (int i = 0; auto& entry : talk.Entries) {
            entry.Offset = i;
            // The key takes i before it is raised and the target takes it after, so each entry
            // leads to the next. The fourth leads to key 4, which isn't there, and the talk ends.
            entry.Key = fmt::format("base:ddx:dial_z00:{}", i++);
            DefaultBranch on;
            on.TargetKey = fmt::format("base:ddx:dial_z00:{}", i);
            entry.Branches = {std::make_shared<const DefaultBranch>(on)};
        }
        talk.Entries.front().Id = 1;
        talk.Entries.front().Text = "One.";
        talk.Entries.back().Text = "Two.";
        talk.Entries[step].Actions = {
            Act<GlobalEffectAction>([](auto& a) {
                // Up for 100 ticks, or 200 seconds, and listed ahead of the 400 seconds. Taken in
                // the order of the list it would be down again before the talk is over, so the
                // time has to pass first.
                SetFlagEffect up;
                up.Flag = flag;
                up.Set = true;
                up.ForTicks = 100;
                a.Effect = std::make_shared<const SetFlagEffect>(up);
            }),
            Act<AdvanceTimeAction>([](auto& a) { a.Seconds = 400; }),
            Act<GlobalEffectAction>([](auto& a) {
                SetVarEffect price;
                price.Var = 14;
                price.Value = 20;
                a.Effect = std::make_shared<const SetVarEffect>(price);
            }),
            Act<SubAction>([](auto& a) { a.SubActionType = SubActionType::CountArmorState; }),
        };
        files->Serve("DIAL_Z00.DDX", std::move(talk));
        // The first round leaves the flag up, which would let the second pass without doing
        // anything.
        session->Story.SetGlobalValue(flag, 0);
        const auto dialogs = std::make_shared<DialogManager>(session, files, std::make_shared<ScriptedPages>());
        loop.Finish(dialogs->ShowById(1, {}));
        EXPECT_EQ(session->Story.GetGlobalValue(flag), 1) << step;
        // Variable 14 is story value 30014. The price of 20 has to be set before the coats are
        // counted, as the product ends up in the place that held it.
        EXPECT_EQ(session->Story.GetGlobalValue(30014), 20 * session->Story.GetGlobalValue(30015).value()) << step;
    }
}

TEST_F(DialogSteps, LongTalksAreARestAndNobodyTires)
{
    DialogTime time(session);
    GameSession& game = *session;
    const std::int64_t before = game.Progress.GameTimeIn2Seconds, rested = game.Progress.LastRestTicks;
    int hours = 0;
    const Connection each = session->Clock.HourElapsed.Connect([&] {
        EXPECT_TRUE(game.Talk.Skip.InProgress);
        hours++;
    });
    time.SpendDialogTime(5000, false);
    EXPECT_EQ(game.Progress.LastRestTicks, rested);
    time.SpendDialogTime(21601, true);
    EXPECT_EQ(game.Progress.GameTimeIn2Seconds, before + 26601);
    EXPECT_EQ(game.Progress.LastRestTicks, game.Progress.GameTimeIn2Seconds);
    // The sample game begins at 54900, which is 30.5 hours of 1800 units. Adding 26601 leads to
    // about 45.28, which passes 31 to 45, fifteen full hours.
    EXPECT_EQ(hours, 15);
    EXPECT_FALSE(game.Talk.Skip.InProgress || game.Talk.Skip.AutoAdvanced);

    // The service exists only from here on, so the fifteen hours above passed without any upkeep
    // from it.
    const PartyUpkeepService upkeep(session);
    session->Party.ConditionsOf(0)->Set(ActorCondition::Sick, 30);
    time.SpendDialogTime(4 * GameTime::UnitsPerDay, true);
    EXPECT_EQ(session->Party.RankOf(0, ActorCondition::Sick), 0);
    EXPECT_EQ(session->Party.RankOf(0, ActorCondition::NearDeath), 0);
}

} // namespace

} // namespace Quillmere
