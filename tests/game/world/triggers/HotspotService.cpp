/*
 * Runs the hotspot service in a headless game whose dialogues, location scenes, fights and
 * journeys are doubles that record what they are asked. A test enters a zone, steps or walks the
 * party onto triggers, and answers the dialogues they open through the completion that the
 * dialogue double keeps. It then looks at what was said, entered, fought or flagged. The world is
 * the real one, and the double for journeys tears it down and builds it again as a change of zone
 * needs. Dialogues stay open until they are answered or cancelled, so the order of steps and
 * answers matters.
 */
#include "game/world/triggers/IHotspotService.hpp"

#include "engine/tasks/Completion.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/records/world/TileEventTile.hpp"
#include "game/world/fights/IEncounters.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "game/world/triggers/ZoneTriggers.hpp"
#include "sample/world/Place.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedResources.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

/// Each dialogue stays open until the test answers it.
class Talks final : public IDialogManager {
public:
    Task<int> ShowById(int id, CancelToken token) override
    {
        open.push_back(id);
        // Each call puts a new completion here, so Answer reaches the newest dialogue. Tests
        // therefore answer one before they expect the next.
        answer = std::make_shared<Completion<int>>();
        // The callback holds its own share of the completion and so works without the member,
        // which Answer empties. Zero is also the tests' yes, so the service can't tell a cancelled
        // question from an agreed one by the number alone.
        left = token.OnCancelled([answer = answer] { answer->Set(0); }); // as a choice does
        return answer->AsTask();
    }

    std::vector<int> open;
    std::shared_ptr<Completion<int>> answer;
    Connection left;
};

class Places final : public ILocationScenePlayer {
public:
    Task<> RunAsync(int scene, int, std::function<void()> leaving) override
    {
        entered.push_back(scene);
        // Called within the call itself, so a visit is over at once and leaves the test nothing to
        // finish.
        leaving();
        return {};
    }
    void Abandon() override {}
    bool IsOpen() const override { return false; }
    bool CoversLand() const override { return false; }
    Task<> RevealAsync() override { return {}; }
    void Cover() override {}

    std::vector<int> entered;
};

class Fights final : public IEncounters {
public:
    bool EnoughGroundToFight(const PlacedTrigger&) override
    {
        // Counts each time the ground is asked for, whether or not there is room, so encounters
        // can be counted without a single fight.
        due++;
        return hasRoom;
    }
    bool StartCombat(const PlacedTrigger& trigger) override
    {
        fought.push_back(trigger->Type);
        return true;
    }

    // Starts without room, so a test that wants a fight has to set it first.
    bool hasRoom = false;
    int due = 0;
    std::vector<TileEventType> fought;
};

class Journeys final : public IGameFlow {
public:
    bool Busy() const override { return false; }
    Task<> Boot() override { return {}; }
    Task<> ShowMainMenu() override { return {}; }
    Task<> StartNewGame(bool) override { return {}; }
    Task<bool> LoadSave(std::string) override
    {
        return Start([] { return false; });
    }
    Task<> GoToChapter(int) override { return {}; }
    Task<> EnterWorld() override { return {}; }
    // Hands the destination on and drops the flag. The function has to be set before anybody
    // travels, for calling an empty one throws.
    Task<ZoneTransitionKind> TransitionTo(Location destination, bool) override { return travel(destination); }
    bool PumpWorldLoop() override { return true; }
    Task<> PlayChapterScenesAsync(int, ChapterScenesMode) override { return {}; }

    std::function<Task<ZoneTransitionKind>(Location)> travel;
};

class HotspotServiceTest : public testing::Test {
protected:
    HotspotServiceTest()
        : game([this](Services& s) {
              s.Put<IDialogManager>(talks);
              s.Put<ILocationScenePlayer>(places);
              s.Put<IEncounters>(fights);
              s.Put<IGameFlow>(journeys);
          })
    {
        BeginSampleGame(*session);
        journeys->travel = [this](Location to) -> Task<ZoneTransitionKind> {
            // The order counts: the old zone goes first, then the session learns the new place,
            // and only then is the world built from that place.
            world->Teardown();
            session->PlaceAt(to);
            co_await world->BuildAsync();
            co_return ZoneTransitionKind::ChangeZone;
        };
    }

    void Enter(std::string_view place, int heading = 0)
    {
        StandAt(place);
        session->Place.Rotation = static_cast<std::int16_t>(heading);
        game.Finish(world->BuildAsync());
    }
    // Writes only the session. Nothing is built and no trigger is asked, so a caller has to follow
    // it with a build or with ActivateAtPartyPosition.
    void StandAt(std::string_view place)
    {
        const auto at = Sample::Place::Parse(place, "test");
        session->Place.CurrentZone = static_cast<std::uint8_t>(at.zone);
        session->Place.PositionX = at.X();
        session->Place.PositionY = at.Y();
    }
    /// Whether the party may stay there.
    bool StepTo(std::string_view place)
    {
        StandAt(place);
        // Asks the service directly instead of walking there, so a test can reach a cell without
        // crossing those between. The two frames afterwards let what was begun come as far as its
        // dialogue.
        const bool stands = triggers->ActivateAtPartyPosition(session->Place.PositionX, session->Place.PositionY);
        game.Frames(2);
        return stands;
    }
    void Answer(int choice)
    {
        ASSERT_TRUE(talks->answer);
        // The member is emptied before the answer is given, for Set may let the service run on and
        // open its next dialogue. Clearing it afterwards would throw that new completion away.
        std::exchange(talks->answer, nullptr)->Set(choice);
        game.Frames(3);
    }
    int Flag(int key) { return session->Story.GetGlobalValue(key).value_or(0); }

    // The doubles come before game, since members are made in the order of their declaration and
    // the function given to game hands them over. What is shared out of its services has to come
    // after it.
    std::shared_ptr<Talks> talks = std::make_shared<Talks>();
    std::shared_ptr<Places> places = std::make_shared<Places>();
    std::shared_ptr<Fights> fights = std::make_shared<Fights>();
    std::shared_ptr<Journeys> journeys = std::make_shared<Journeys>();
    HeadlessGame game;
    std::shared_ptr<GameSession> session = game.services.Share<GameSession>();
    std::shared_ptr<WorldRuntime> world = game.services.Share<WorldRuntime>();
    std::shared_ptr<IHotspotService> triggers = game.services.Share<IHotspotService>();
};

// Headings are kept in 16 signed bits. West is 16384 and East is -16384, so both fit without
// changing in the cast in Enter.
constexpr int East = -0x4000, West = 0x4000;

} // namespace

TEST_F(HotspotServiceTest, EachKindOfTriggerAnswersInItsWay)
{
    session->Progress.Chapter = 8;
    Enter("1/12,16:20,20");
    constexpr int flag = 8200;
    EXPECT_TRUE(StepTo("1/12,16:1,1"));
    EXPECT_EQ(Flag(flag), 1);
    EXPECT_TRUE(StepTo("1/12,16:3,1"));
    EXPECT_EQ(Flag(flag), 0);

    EXPECT_FALSE(StepTo("1/12,16:5,1")) << "a building asks";
    // Zero agrees and one declines. This answer enters scene 3, while the later one at the town
    // leaves the list of entered scenes as it is.
    Answer(0);
    EXPECT_EQ(places->entered, std::vector{3});
    EXPECT_TRUE(StepTo("1/12,16:7,1")) << "words hold nobody";
    Answer(0);
    EXPECT_FALSE(StepTo("1/12,16:9,1")) << "a town asks";
    Answer(1);
    EXPECT_EQ(places->entered.size(), 1u);
    EXPECT_TRUE(StepTo("1/12,16:11,1")) << "no room for a fight";
    EXPECT_TRUE(fights->fought.empty());
    fights->hasRoom = true;
    EXPECT_TRUE(StepTo("1/12,16:12,1"));
    EXPECT_EQ(fights->fought, std::vector{TileEventType::Trap});
    EXPECT_FALSE(StepTo("1/12,16:13,1")) << "a way out asks";
    Answer(1);
    EXPECT_EQ(session->Place.CurrentZone, 1);
    EXPECT_FALSE(StepTo("1/12,16:15,1")) << "shut";
    // The list follows the order of the steps: building, words, town, way out, barrier. The flags
    // and the trap say nothing and so don't appear in it.
    EXPECT_EQ(talks->open, (std::vector{100002, 100009, 100001, 100005, 100006}));
}

TEST_F(HotspotServiceTest, WordsAreSaidOnceAVisitAndOneAfterTheOther)
{
    session->Progress.Chapter = 8;
    Enter("1/12,16:20,20");
    StepTo("1/12,16:7,1");
    StepTo("1/12,16:8,1");
    EXPECT_EQ(talks->open.size(), 1u);
    // This step brings words of its own while the first are still open. They are kept back, and
    // the count goes from one to two only with the answer.
    StepTo("1/12,16:15,1");
    EXPECT_EQ(talks->open.size(), 1u) << "the second waits for the first";
    Answer(0);
    EXPECT_EQ(talks->open.size(), 2u);
    Answer(0);
    // Stepping onto the neighbouring tile, from 12,16 to 12,15, ends the visit, so the words at
    // 7,1 are said a third time on the way back.
    StepTo("1/12,15:2,39");
    StepTo("1/12,16:7,1");
    EXPECT_EQ(talks->open.size(), 3u) << "the party came back";
}

TEST_F(HotspotServiceTest, TheStorySaysWhoSpeaks)
{
    session->Progress.Chapter = 8;
    Enter("1/10,15:20,20");
    constexpr int opens = 8201, shuts = 8202, spoken = 8203;
    // Compares the count of dialogues before and after the step, and answers a new one at once so
    // that it can't hold back the next.
    const auto hears = [this](std::string_view place) {
        const std::size_t before = talks->open.size();
        StepTo(place);
        const bool speaks = talks->open.size() > before;
        if (speaks)
            Answer(0);
        return speaks;
    };
    const std::string_view one = "1/10,15:1,1", other = "1/10,15:3,1";
    EXPECT_FALSE(hears(one));
    EXPECT_TRUE(hears(other) && hears(other)) << "it repeats itself";
    // The place called one needs the first flag up and the second down. With neither up, or with
    // both, it is silent; with only the first it speaks and raises the third.
    session->Story.SetGlobalFlag(opens, true);
    session->Story.SetGlobalFlag(shuts, true);
    EXPECT_FALSE(hears(one));
    session->Story.SetGlobalFlag(shuts, false);
    EXPECT_TRUE(hears(one));
    EXPECT_EQ(Flag(spoken), 1);
    EXPECT_FALSE(hears(one)) << "once a visit";
    // This place spoke twice above and is silent now that the other has spoken and its flag is up.
    EXPECT_FALSE(hears(other));
}

TEST_F(HotspotServiceTest, TheLandAnswersAGlideAsOftenAsTheStepsItIsMadeOf)
{
    // Walks three cells along Y with the given kind of move and returns how many dialogues opened.
    // Enter builds the zone anew and the list is cleared, so both walks start alike. Each dialogue
    // is answered within its round, and the loop ends by position, so the move has to get the
    // party forward.
    const auto wordsOnTheWay = [this](const std::function<void(PartyMovement&)>& walk) {
        session->Progress.Chapter = 8;
        Enter("1/10,15:3,0");
        talks->open.clear();
        const int behind = session->Place.PositionY + 3 * Sample::Place::CellSize;
        while (session->Place.PositionY < behind) {
            walk(*world->Party());
            game.Frames(1);
            if (talks->answer)
                Answer(0);
        }
        return talks->open.size();
    };
    const std::size_t steps = wordsOnTheWay([](PartyMovement& party) { party.MoveForward(); });
    EXPECT_GT(steps, 1u) << "somebody repeats himself there";
    EXPECT_EQ(wordsOnTheWay([](PartyMovement& party) { party.Glide(1, 0.05, 4); }), steps);
}

TEST_F(HotspotServiceTest, FoesWhoAreThereByChanceAreNoMoreOftenThereInAGlide)
{
    const auto files = game.services.Share<IResourceProviderService>();
    const auto tile = files->Load<const TileEventTile>("T011215.DAT");
    // Changes the trigger in the loaded tile itself, past its const, so it has to happen before
    // Enter builds the zone from these records.
    auto& newts = const_cast<TileEventTrigger&>(tile->Chapters.front().Triggers.front());
    const auto threeInFour = std::make_shared<RandomCondition>();
    threeInFour->Bound = 4;
    newts.Forbids = threeInFour;
    newts.StartX = 0;
    constexpr int cells = 24, stepsACell = 2;
    Enter("1/12,15:1,20", East);
    // The fights double has no room here, so the party isn't stopped by a fight and can cover all
    // 24 cells while the encounters are merely counted.
    const int end = session->Place.PositionX + cells * Sample::Place::CellSize;
    while (session->Place.PositionX < end) {
        world->Party()->Glide(1, 0.05, 4);
        game.Frames(1);
    }
    EXPECT_GT(fights->due, 0);
    // At two steps a cell, 24 cells make 48 steps, so fewer than 24 encounters may come due. A
    // glide that rolled the dice more often than once a step would push the count up.
    EXPECT_LT(fights->due, cells * stepsACell / 2);
}

TEST_F(HotspotServiceTest, WhatWaitsBehindAFightHasItsTurnWhereverAGlideMeetsIt)
{
    constexpr int raisedBehindTheNewts = 8200, smallStep = 200;
    fights->hasRoom = true;
    // Moves the start by 0, 200, 400 and 600 units, so the glide meets the newts at a different
    // point of its way each time.
    for (int ahead = 0; ahead < 4; ahead++) {
        SCOPED_TRACE(ahead);
        // The flag has to be down and the list of fights empty before each round, or the last
        // round's outcome would pass for this one's.
        session->Story.SetGlobalValue(raisedBehindTheNewts, 0);
        fights->fought.clear();
        Enter("1/12,15:20,20", East);
        session->Place.PositionX += ahead * smallStep;
        while (fights->fought.empty()) {
            world->Party()->Glide(1, 0.05, 4);
            game.Frames(1);
        }
        // The double reports a fight as begun but plays none, so the test itself says when it is
        // over. The trigger behind it then raises the flag.
        triggers->ResumeAfterFight();
        EXPECT_EQ(Flag(raisedBehindTheNewts), 1);
    }
}

TEST_F(HotspotServiceTest, WhereABarrierHasComeDownOnThePartyItWalksOut)
{
    session->Progress.Chapter = 8;
    Enter("1/12,16:15,1", East);
    // The party starts on the barrier's own cell, where a step from elsewhere is refused. All four
    // steps out must succeed, and without a word.
    for (int i = 0; i < 4; i++)
        EXPECT_TRUE(world->Party()->MoveForward());
    session->Place.Rotation = West;
    // Walks back until a step is refused. The single entry checked below is the barrier's message
    // on the way in.
    while (world->Party()->MoveForward()) {
    }
    game.Frames(2);
    EXPECT_EQ(talks->open, std::vector{100006}) << "but not in again";
}

TEST_F(HotspotServiceTest, AGateAsksWhomItHoldsAndLetsThemOut)
{
    session->Progress.Chapter = 8;
    Enter("1/12,16:5,1", West);
    const int x = session->Place.PositionX;
    EXPECT_TRUE(world->Party()->MoveForward()) << "still inside";
    game.Frames(2);
    EXPECT_EQ(talks->open, std::vector{100002});
    Answer(1);
    // X falls towards the west. Declining must not put the party back where it began, and the next
    // step has to be free as well.
    EXPECT_LT(session->Place.PositionX, x);
    EXPECT_TRUE(world->Party()->MoveForward());
}

TEST_F(HotspotServiceTest, AGoodScoutStopsThePartyBeforeAnAmbush)
{
    Enter("1/10,16:20,20", East);
    // There is room for a fight, so lack of ground can't be what keeps the fight from starting.
    fights->hasRoom = true;
    for (const std::uint8_t member : session->Marching.ActivePartyIndices)
        (*session->Party.StatsOf(member))[ActorAttribute::Scouting].Base = 100;
    EXPECT_FALSE(StepTo("1/10,16:26,20"));
    EXPECT_EQ(talks->open.size(), 1u);
    // The same cell lets the party in the second time and opens no second dialogue, for the
    // warning is given once.
    EXPECT_TRUE(StepTo("1/10,16:26,20")) << "now they know";
    EXPECT_EQ(talks->open.size(), 1u);
}

TEST_F(HotspotServiceTest, TheWayIntoAnotherZoneAsksAndCostsOneStep)
{
    Enter("1/12,15:28,20", East);
    PartyMovement& party = *world->Party();
    const auto start = std::pair(session->Place.PositionX, session->Place.PositionY);
    const std::int64_t before = session->Progress.GameTimeIn2Seconds;
    // Ends with the question or with the first refused step, so a way that never asks fails the
    // check below instead of looping on.
    while (talks->open.empty() && party.MoveForward())
        game.Frames(1);
    game.Frames(2);
    ASSERT_EQ(talks->open, std::vector{100005});
    EXPECT_GE(session->Place.PositionX, start.first);
    Answer(0);
    EXPECT_EQ(talks->open.back(), 200004) << "something is said on the way";
    // The yes alone doesn't move the party yet: the words on the way come first, and the journey
    // waits for their answer.
    EXPECT_EQ(session->Place.CurrentZone, 1);
    Answer(0);
    // The session names the new zone before the world is built, so the zone alone would be true
    // too early. Waiting for the party as well makes sure that there is somebody to move.
    game.PlayUntil([&] { return session->Place.CurrentZone == 2 && world->Party(); });
    EXPECT_GT(session->Progress.GameTimeIn2Seconds, before);
    EXPECT_TRUE(world->Party()->MoveForward()) << "nothing holds the party any more";
}

TEST_F(HotspotServiceTest, AWayThatIsOpenOnceWaitsForWhoeverCouldntGoIt)
{
    const auto tile = game.services.Get<IResourceProviderService>().Load<const TileEventTile>("T011216.DAT");
    for (const TileEventChapter& chapter : tile->Chapters) {
        // Lets each trigger of the tile fire only once, in the shared records and before Enter
        // builds the zone from them.
        for (TileEventTrigger& trigger : const_cast<std::vector<TileEventTrigger>&>(chapter.Triggers))
            trigger.FireOnce = 1;
    }
    // Each journey fails without moving anybody. A failed attempt must not use up the single
    // firing, so the question is counted once after the first try and twice after the second.
    journeys->travel = [](Location) { return Start([] { return ZoneTransitionKind::Failed; }); };
    session->Progress.Chapter = 8;
    Enter("1/12,16:20,20");
    for (int tries = 1; tries <= 2; tries++) {
        EXPECT_FALSE(StepTo("1/12,16:13,1"));
        EXPECT_EQ(std::ranges::count(talks->open, 100005), tries);
        Answer(0);
        Answer(0); // what is said on the way
    }
}

TEST_F(HotspotServiceTest, AQuestionEndsWithItsZone)
{
    Enter("1/12,15:28,20", East);
    while (talks->open.empty() && world->Party()->MoveForward())
        game.Frames(1);
    game.Frames(2);
    ASSERT_EQ(talks->open.size(), 1u);
    EXPECT_FALSE(triggers->Left().IsCancelled());
    // Letting go cancels the token behind Left while the question is still open, and it comes
    // before the teardown.
    triggers->LetGo();
    EXPECT_TRUE(triggers->Left().IsCancelled()) << "nor does it answer who clicks while it goes";
    world->Teardown();
    BeginSampleGame(*session);
    // Read after the new game has begun, so a step charged late by the old question would show as
    // a difference.
    const std::int64_t before = session->Progress.GameTimeIn2Seconds;
    Enter("1/10,16:2,2");
    game.Frames(3);
    EXPECT_EQ(session->Progress.GameTimeIn2Seconds, before) << "the step belonged to another game";
    EXPECT_EQ(session->Place.CurrentZone, 1) << "no answer is no yes";
    EXPECT_EQ(talks->open.size(), 1u);
}

TEST(ZoneTriggers, LieWhereTheNameOfTheirTileSays)
{
    const auto files = std::make_shared<ScriptedResources>();
    // The record says X is 3 but the name says 01, 12, 15: zone 1, tile 12,15. The trigger has to
    // answer at the tile from the name and be absent from 3,0.
    files->Serve("T011215.DAT", TileEventTile{.X = 3, .Chapters = {{1, {{.Type = TileEventType::Dial}}}}}); // a mod's
    const LogLines log;                                                                                     // no others
    const auto zone = ZoneTriggers::Load(*files, 1, {"T011215"}, 1);
    EXPECT_TRUE(zone->On({12, 15}));
    EXPECT_FALSE(zone->On({3, 0}));
}

} // namespace Quillmere
