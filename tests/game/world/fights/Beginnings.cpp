/*
 * Plays the beginning of a fight from the step that sets it off: where the party is put, what the
 * first words may change, and which of several triggers on one cell has its turn first. The tests
 * edit the loaded tile records in place before they enter the zone, then walk, glide or step onto
 * the cell. Callbacks on the dialogues act in the middle of the first words, before a board
 * exists. The last test builds a second game, whose dialogues stay open, to look at the moments in
 * between.
 */
#include "engine/graphics/WorldCamera.hpp"
#include "engine/tasks/Completion.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/records/world/TileEventTile.hpp"
#include "game/world/fights/IEncounters.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "sample/world/Place.hpp"
#include "tests/game/world/fights/FightInZone.hpp"

namespace Quillmere {

namespace {

constexpr int Newts = 2, NewtsSpeak = 100184;
// A place is written as zone/tile:cell, so "1/12,15:20,20" is zone 1, tile 12,15, column 20, row
// 20.
constexpr auto BeforeNewts = "1/12,15:20,20", AtNewts = "1/12,15:22,20";

} // namespace

/// What lies on the cell of a fight, and what is said before it.
struct Beginnings : testing::Test, FightInZone {
    std::vector<std::vector<TileEventTrigger>*> TriggersOf(const std::string& tile)
    {
        auto& resources = game.services.Get<IResourceProviderService>();
        const auto file = resources.Load<const TileEventTile>(tile);
        // The returned pointers lead into this tile, so the fixture holds on to it for the whole
        // test. Edits through them reach the game only because it reads the same object.
        tiles.push_back(file);
        std::vector<std::vector<TileEventTrigger>*> all;
        for (const TileEventChapter& chapter : file->Chapters)
            all.push_back(&const_cast<std::vector<TileEventTrigger>&>(chapter.Triggers));
        return all;
    }
    /// The tile's building or way out lies on all of it, behind the fights.
    void Guard(const std::string& tile, TileEventType way)
    {
        for (auto* const triggers : TriggersOf(tile)) {
            for (TileEventTrigger& trigger : *triggers) {
                if (trigger.Type == way)
                    trigger.StartX = trigger.StartY = 1, trigger.EndX = trigger.EndY = 38;
            }
            // The partition is stable: the other triggers keep their order and come first, those
            // of the given type go to the end. A fight on the same cell is therefore found before
            // the gate or building.
            std::ranges::stable_partition(*triggers, [&](const auto& trigger) { return trigger.Type != way; });
        }
    }
    void WalkEastIntoFight(std::string_view from)
    {
        // Headings count from north, with 0x4000 as west, so the negative quarter turn is east.
        session.Place.Rotation = -0x4000;
        Enter(from);
        // Each try starts again from the same cell. Without that, a party that has slipped past
        // would walk on and leave the trigger behind.
        for (int tries = 0; tries < 20 && !fights.FightInProgress(); tries++) { // one may sneak past
            StandAt(from);
            world.Party()->MoveForward();
        }
        // A failed assertion in a helper leaves only the helper; the calling test runs on.
        ASSERT_TRUE(fights.FightInProgress());
    }
    std::pair<int, int> Place() const { return {session.Place.PositionX, session.Place.PositionY}; }
    static std::pair<int, int> PlaceOf(std::string_view name)
    {
        const auto place = Sample::Place::Parse(name, "test");
        return {place.X(), place.Y()};
    }

    std::vector<std::shared_ptr<const TileEventTile>> tiles;
};

TEST_F(Beginnings, OneFightsAtTheGateAndStandsBeforeItAfterwards)
{
    constexpr auto beforeGate = "1/12,15:21,20";
    Guard("T011215.DAT", TileEventType::Zone);
    // All triggers now begin at column 22, so the single step from column 21 meets the gate and
    // the fight together.
    for (auto* const triggers : TriggersOf("T011215.DAT")) {
        for (TileEventTrigger& trigger : *triggers)
            trigger.StartX = 22;
    }
    WalkEastIntoFight(beforeGate);
    EXPECT_GT(Place().first, PlaceOf(beforeGate).first) << "the board was laid out from there";
    PlayToNextTurn();
    for (const CombatantPtr& enemy : Board().Enemies)
        Fight().Harm.Kill(*enemy, CombatEncounter::Fall::Shown);
    const std::int64_t time = session.Progress.GameTimeIn2Seconds;
    dialogs->OtherAnswer = 1; // no
    // The enemies were felled from outside the round. The command gives the turn away so that the
    // fight can go on to its end.
    Command(CombatCommand::Defend);
    PlayToNextTurn();
    EXPECT_EQ(dialogs->Shown.back(), 100005) << "the gate asks";
    // The board had moved the party east, yet after the refusal it stands where it was before the
    // step, not where it fought.
    EXPECT_EQ(Place(), PlaceOf(beforeGate));
    EXPECT_GT(session.Progress.GameTimeIn2Seconds, time);
}

TEST_F(Beginnings, WhoFleesOverATilesBorderLandsBesideTheFight)
{
    Guard("T011215.DAT", TileEventType::Zone);
    // From column 0 on, the fight is met by the very step that leaves column 39 of tile 11 for
    // tile 12.
    for (auto* const triggers : TriggersOf("T011215.DAT")) {
        for (TileEventTrigger& trigger : *triggers)
            trigger.StartX = 0;
    }
    WalkEastIntoFight("1/11,15:39,20");
    PlayToNextTurn();
    // Every roll comes out as 0, which takes chance out of the retreat.
    Fight().State.Rnd = [](int) { return 0; };
    Command(CombatCommand::BackOrRetreat);
    PlayToNextTurn();
    ASSERT_FALSE(fights.FightInProgress());
    EXPECT_EQ(session.Place.WorldX(), 12);
}

TEST_F(Beginnings, ATrapAtADoorKeepsWhomItHasCaught)
{
    Guard("T011214.DAT", TileEventType::Bkgr);
    WalkEastIntoFight("1/12,14:27,9");
    // A step east alone would leave the row at 9. Row 6 comes from the trap, and the building that
    // covers the tile must not move the party again.
    EXPECT_EQ(Place(), PlaceOf("1/12,14:29,6"));
}

TEST_F(Beginnings, WhoGlidesIntoATrapReadsItsFirstWordsThere)
{
    session.Place.Rotation = -0x4000;
    Enter("1/12,14:27,9");
    // The limit on frames ends the loop even if no fight ever begins; the place checked below
    // would then be wrong.
    for (int frames = 0; frames < 100 && !fights.FightInProgress(); frames++)
        world.Party()->Glide(1, TestLoop::Step, 9);
    // The camera is read before the party is synced to it and the glide is stopped. If either
    // still moved it, the first words would have been shown from another spot than the trap's.
    const Vec3 seen = world.Camera()->Lens().position;
    world.Party()->SyncToCamera();
    ASSERT_EQ(Place(), PlaceOf("1/12,14:29,6"));
    world.Party()->StopGlide();
    EXPECT_EQ(seen, world.Camera()->Lens().position);
}

TEST_F(Beginnings, FirstWordsCount)
{
    constexpr std::array<std::uint8_t, 3> others{0, 3, 4};
    const int first = session.Marching.ActivePartyIndices[0], health = session.Party.EffectivePool(first);
    Enter(BeforeNewts);
    dialogs->OnShown = [&](int id) {
        if (id != NewtsSpeak)
            return;
        // Harm is counted in 256ths of a point, so 20 * 256 costs each active member 20 points.
        // Both changes fall into the first words, so the board has to be filled from the party as
        // it is after them.
        session.Party.HurtActiveParty(20 * 256);
        session.Party.SetActiveParty(static_cast<int>(others.size()), others);
    };
    StepTo(AtNewts);
    PlayToNextTurn();
    ASSERT_TRUE(IsAsked());
    // Health and stamina are compared as one sum, so it doesn't matter which of them paid. The sum
    // was taken from the first of the old party, who must be character 0 to match the first of the
    // new one.
    EXPECT_EQ(Board().Party[0]->Health + Board().Party[0]->Stamina, health - 20);
    EXPECT_TRUE(std::ranges::equal(Board().Party, others, {}, &Combatant::Character));
}

TEST_F(Beginnings, FirstWordsMayMakePeace)
{
    Enter(BeforeNewts);
    // Peace is made inside the fight's own first words, when it is already in progress but has no
    // board. It is dropped only when the game plays on, and then the next trigger on the cell
    // runs.
    dialogs->OnShown = [&](int) { game.services.Get<IEncounters>().ResolveEncounters(Newts); };
    StepTo(AtNewts);
    EXPECT_TRUE(fights.FightInProgress()) << "nobody is led elsewhere before the step has ended";
    game.Play(1);
    EXPECT_FALSE(fights.FightInProgress());
    EXPECT_FALSE(arena->board);
    EXPECT_EQ(session.Story.GetGlobalValue(8200), 1) << "what waited behind the fight has its turn";
}

TEST_F(Beginnings, NobodyFightsWhenFirstWordsHaveFelledAll)
{
    Enter(BeforeNewts);
    // A loss of 1000 points for each member is meant to fell the whole party before the board is
    // laid out.
    dialogs->OnShown = [&](int) { session.Party.HurtActiveParty(1000 * 256); };
    StepTo(AtNewts);
    game.Play(1);
    EXPECT_NE(session.Progress.PartyDeathState, 0);
    EXPECT_FALSE(fights.FightInProgress());
}

TEST_F(Beginnings, ASlowFrameLeadsNobodyPastAFight)
{
    session.Place.Rotation = -0x4000;
    Enter(BeforeNewts);
    std::pair<int, int> meeting;
    // Remembers where the party was when the words appeared. A long frame has distance left to
    // cover after that, and none of it may be added. Without any words this stays 0,0 and the
    // comparison fails.
    dialogs->OnShown = [&](int) { meeting = Place(); };
    for (int frames = 0; frames < 100 && !fights.FightInProgress(); frames++)
        world.Party()->Glide(1, 0.1, 9);
    EXPECT_EQ(Place(), meeting);
}

namespace {

/// Each dialogue stays open until the test has read it.
class OpenTalks final : public IDialogManager {
public:
    // The task ends only when the test sets the answer. Each call replaces the completion, so a
    // talk has to be answered before the next one opens or it can no longer be reached from here.
    Task<int> ShowById(int id, CancelToken) override
    {
        open.push_back(id);
        answer = std::make_shared<Completion<int>>();
        return answer->AsTask();
    }

    std::vector<int> open;
    std::shared_ptr<Completion<int>> answer;
};

} // namespace

TEST_F(Beginnings, AFightWaitsForWordsOfTheSameStep)
{
    const auto talks = std::make_shared<OpenTalks>();
    // The open talks have to be in place when the services are set up, so this test needs a game
    // of its own. The arena is the fixture's, which lets the test see whether a board was laid
    // out.
    HeadlessGame other([&](Services& s) {
        s.Put<IDialogManager>(talks);
        s.Put<IArena>(arena);
    });
    GameSession& party = other.services.Get<GameSession>();
    BeginSampleGame(party);
    const auto tile = other.services.Get<IResourceProviderService>().Load<const TileEventTile>("T011215.DAT");
    for (const TileEventChapter& chapter : tile->Chapters) {
        auto& triggers = const_cast<std::vector<TileEventTrigger>&>(chapter.Triggers);
        for (TileEventTrigger& trigger : triggers) {
            if (trigger.Type == TileEventType::Enab)
                trigger.Type = TileEventType::Dial, trigger.EntryNumber = 2;
        }
        // Dialogues go to the front of the list, so the step onto the cell opens one before it
        // comes to the fight.
        std::ranges::stable_partition(triggers, [](const auto& one) { return one.Type == TileEventType::Dial; });
    }
    std::tie(party.Place.PositionX, party.Place.PositionY) = PlaceOf(BeforeNewts);
    other.Finish(other.services.Get<WorldRuntime>().BuildAsync());
    // The world is built with the party beside the cell. The move and the activation are then done
    // by hand, which makes this one step with no walking in between.
    std::tie(party.Place.PositionX, party.Place.PositionY) = PlaceOf(AtNewts);
    other.services.Get<IHotspotService>().ActivateAtPartyPosition(party.Place.PositionX, party.Place.PositionY);
    other.Play(1);
    // The fight already counts as in progress and holds the party, but its own words are not open
    // yet: only the first dialogue is.
    EXPECT_EQ(talks->open.size(), 1u);
    EXPECT_TRUE(other.services.Get<FightInView>().FightInProgress()) << "nobody walks away";
    // This answer frees the first dialogue; the fight's words then open with a new completion.
    // Only the second answer, given to that one, lets the board appear.
    talks->answer->Set(0);
    other.Play(1);
    EXPECT_EQ(talks->open.back(), NewtsSpeak);
    EXPECT_FALSE(arena->board);
    talks->answer->Set(0);
    other.Play(2);
    EXPECT_TRUE(arena->board);
}

} // namespace Quillmere
