/*
 * Plays whole fights in a headless game and checks how they begin, how the player steers them and
 * what they leave behind in the story, the menus and the land. Most tests go through Meet, which
 * walks the party into the newts and runs frames until a party member is asked for a command. From
 * there a test arranges the board, issues a command or clicks, and lets frames pass before it
 * looks, because the answer comes in later frames. Board() and Fight() reach through
 * fights.Current, so they can be used once a fight has begun and until it is over.
 */
#include "engine/tasks/Wait.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/audio/rules/MusicSelection.hpp"
#include "game/combat/view/CombatMenuSlots.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/options/GameOptions.hpp"
#include "game/rules/ChapterTransition.hpp"
#include "game/rules/items/InventoryQuery.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/world/fights/IEncounters.hpp"
#include "game/world/model/rules/EncounterActors.hpp"
#include "sample/world/Place.hpp"
#include "tests/game/world/fights/FightInZone.hpp"
#include "tests/support/LeaveAtEachWait.hpp"
#include "tests/support/LogLines.hpp"

namespace Quillmere {

namespace {

// The three places differ in one number: 20 is where the party starts, 22 is where the newts meet
// it, and 19 is where a flight ends, one short of the start.
constexpr auto BeforeNewts = "1/12,15:20,20", AtNewts = "1/12,15:22,20", WestOfNewts = "1/12,15:19,20";
// Newts is the number of the encounter, as LootCorpse takes it. The flag of its victory is derived
// from it: 5220 + 2 = 5222.
constexpr int Newts = 2, NewtsAreBeaten = 5220 + Newts;
constexpr int BehindNewts = 8200; // the flag of a trigger that waits
constexpr int HotSpoon = 4;       // a spell

} // namespace

// Gives each test a game of its own. FightInZone is built with castsByHand false, so spells come
// from pick and not from the real screen.
struct FightsTest : testing::Test, FightInZone {
    void Meet(std::string_view place = AtNewts)
    {
        // The world is built with the party still outside the fight, so that it is the step which
        // sets it off.
        Enter(BeforeNewts);
        StepTo(place);
        ASSERT_TRUE(fights.FightInProgress());
        PlayToNextTurn();
        ASSERT_TRUE(IsAsked());
    }
    void Lose()
    {
        // The members are killed directly, outside any command. The Rest that follows hands the
        // turn back, and the game then plays until the fight is over.
        for (const CombatantPtr& member : Board().Party)
            Fight().Harm.Kill(*member, CombatEncounter::Fall::Shown);
        Command(CombatCommand::Rest);
        PlayToNextTurn();
    }
    /// Ends when the player can choose a quarrel for the first enemy, who stands free.
    void ReachForACrossbow()
    {
        Meet();
        // The shooter will stand at {3, 4}, so the first enemy is five rows ahead in the same
        // column with nobody between them, and the second is four columns aside.
        Board().Enemies[0]->Cell = {3, 9};
        Board().Enemies[1]->Cell = {7, 9};
        // With the others no longer ready, the shooter is the one party member left to act, and
        // the turn goes to the other side after the shot.
        for (const CombatantPtr& member : Board().Party)
            member->Clear(CombatantFlags::Ready);
        Combatant& shooter = *Board().Party[1];
        shooter.Set(CombatantFlags::Ready);
        shooter.Cell = {3, 4};
        Board().Current = &shooter;
        Command(CombatCommand::Shoot);
        ASSERT_TRUE(quarrels->isOpen);
    }
    // A flag that was never set reads as 0, the same as one set to 0.
    int Flag(int key) { return session.Story.GetGlobalValue(key).value_or(0); }
    bool PartyIsAt(std::string_view place) const
    {
        // Less than half a cell of drift is allowed on either axis, so neighbouring cells such as
        // 19 and 20 are told apart.
        const auto at = Sample::Place::Parse(place, "test");
        constexpr int halfCell = Sample::Place::CellSize / 2;
        return std::abs(session.Place.PositionX - at.X()) < halfCell &&
               std::abs(session.Place.PositionY - at.Y()) < halfCell;
    }
    // The game is part of a base class and therefore exists before this member is initialised.
    IEncounters& encounters = game.services.Get<IEncounters>();
};

TEST_F(FightsTest, OneIsWonByClicks)
{
    Meet();
    EXPECT_EQ(dialogs->Shown, std::vector{100184}) << "first the newts are seen";
    EXPECT_TRUE(arena->board && menu->isOpen);
    int named = -1, lastToAct = -1;
    // Each dialogue overwrites the name, so after the loop it holds the actor of the last one, the
    // words of victory, who must be the one who acted last.
    dialogs->OnShown = [&](int) { named = session.Marching.EventActor; };
    // The limit of 100 turns keeps a fight that doesn't end from hanging the test. The check for
    // FightInProgress after the loop then reports it.
    for (int turns = 0; IsAsked() && turns < 100; turns++) {
        EXPECT_EQ(Flag(BehindNewts), 0);
        for (const CombatantPtr& enemy : Board().Enemies)
            Weaken(*enemy);
        const CombatantPtr acting = fights.Current->Hand->Acting();
        lastToAct = fights.ActingHeadId();
        // A turn tries three things in order: a blow at the nearest enemy, a step of one row
        // towards the enemies, and Defend. The next is tried if the same member is still asked, so
        // the turn is used up in the end.
        fights.ClickCombatant(Fight().Fighters.IdentityOf(*Board().NearestOpponent(*acting)), true);
        game.Frames(2);
        if (IsAsked() && fights.Current->Hand->Acting() == acting) { // out of reach
            const BoardCell nearer = acting->Cell + BoardStep{0, 1};
            fights.ClickGround(fights.Current->Board->PlaceOf(nearer));
            game.Frames(2);
        }
        if (IsAsked() && fights.Current->Hand->Acting() == acting)
            Command(CombatCommand::Defend);
        PlayToNextTurn();
    }
    EXPECT_FALSE(fights.FightInProgress());
    EXPECT_FALSE(arena->board || menu->isOpen);
    EXPECT_EQ(dialogs->Shown.back(), 32);
    EXPECT_EQ(named, lastToAct);
    EXPECT_EQ(Flag(NewtsAreBeaten), 1);
    EXPECT_EQ(Flag(BehindNewts), 1) << "what waited behind the fight has its turn";
    EXPECT_TRUE(PartyIsAt(AtNewts));

    const PlacedActors bodies = encounters.PlaceEncounterActors();
    ASSERT_EQ(bodies->size(), 2u);
    EXPECT_TRUE(bodies->front().Downed && bodies->back().Downed);
    // The slot comes from the placed body itself. The search ends in the scripted pack, which
    // keeps the container it was asked to open.
    encounters.LootCorpse({.Encounter = Newts, .RosterSlot = bodies->back().RosterSlot});
    game.Frames(2);
    ASSERT_TRUE(pick->searched);
    EXPECT_FALSE(pick->searched->Items.empty());
    StepTo(AtNewts);
    EXPECT_FALSE(fights.FightInProgress()) << "the road is free";
}

TEST_F(FightsTest, OneFleesByCommandsFromTheWounded)
{
    Meet();
    Fight().Harm.Hurt(*Board().Enemies[0], 20);
    const int left = Board().Enemies[0]->Health;
    // The random source is pinned to make the flight certain either way: 99 lets it fail, and 0
    // further down lets it succeed. It belongs to the state of this fight, so it has to be set
    // after Meet.
    Fight().State.Rnd = [](int) { return 99; };
    Command(CombatCommand::BackOrRetreat);
    EXPECT_EQ(dialogs->Shown.back(), 303) << "they cut the party off";
    PlayToNextTurn();
    Fight().State.Rnd = [](int) { return 0; };
    // The party may be moved back once the closing words are over, not while they are shown above
    // the board.
    dialogs->OnShown = [&](int) { EXPECT_TRUE(PartyIsAt(AtNewts)) << "while one sees the board"; };
    Command(CombatCommand::BackOrRetreat);
    PlayToNextTurn();
    dialogs->OnShown = {};
    EXPECT_FALSE(fights.FightInProgress());
    EXPECT_EQ(dialogs->Shown.back(), 34);
    EXPECT_TRUE(PartyIsAt(WestOfNewts)) << "from where it came";
    EXPECT_EQ(Flag(NewtsAreBeaten) + Flag(BehindNewts), 0);

    StepTo(AtNewts);
    PlayToNextTurn();
    ASSERT_TRUE(IsAsked()) << "they wait";
    // The 20 points of harm were done in the first meeting. The same health in the second shows
    // that wounds outlast a flight.
    EXPECT_EQ(Board().Enemies[0]->Health, left);
}

TEST_F(FightsTest, OneFleesThoughTheLastWordsFail)
{
    Meet();
    // Set after Meet, since the dialogue at the first sight of the newts has to succeed. The party
    // must be moved away even if the closing one throws.
    dialogs->OnShown = [](int) { throw std::runtime_error("a dialogue that fails"); };
    Fight().State.Rnd = [](int) { return 0; };
    Command(CombatCommand::BackOrRetreat);
    PlayToNextTurn();
    EXPECT_TRUE(PartyIsAt(WestOfNewts));
}

TEST_F(FightsTest, OneIsLost)
{
    Meet();
    // Something is armed before the defeat, so that the check below can tell whether the end of
    // the fight drops it.
    Command(CombatCommand::Inspect);
    EXPECT_TRUE(fights.PickPending());
    Lose();
    EXPECT_FALSE(fights.FightInProgress());
    EXPECT_EQ(dialogs->Shown.back(), 33);
    EXPECT_NE(session.Progress.PartyDeathState, 0);
    EXPECT_EQ(Flag(NewtsAreBeaten) + Flag(BehindNewts), 0);
    EXPECT_FALSE(menu->isOpen || fights.PickPending());
    EXPECT_TRUE(arena->board) << "the party lies there";
    world.Teardown();
    EXPECT_FALSE(arena->board);
}

TEST_F(FightsTest, TheBattlefieldOfALostOneGoesWhenTheStoryGoesOn)
{
    Meet();
    Lose();
    // Time alone must not clear the battlefield. It goes in the next stretch of play after the
    // party has been healed.
    game.Play(1);
    ASSERT_TRUE(arena->board);
    session.Party.HealActiveParty(100); // as a dialogue may
    game.Play(1);
    EXPECT_FALSE(arena->board);
}

TEST_F(FightsTest, ALostOneMayEndAChapter)
{
    Meet();
    // Nobody is healed here: the pending transition alone is enough to clear the board.
    session.Progress.ChapterTransitionPending = ChapterTransition::AdvanceRequest; // its first words said so
    Lose();
    game.Play(1);
    EXPECT_FALSE(arena->board);
}

TEST_F(FightsTest, ATrapThrowsThePartyElsewhere)
{
    constexpr auto atTrap = "1/12,14:28,9", inTrap = "1/12,14:29,6", awayFromTrap = "1/12,14:29,5";
    Enter("1/12,14:20,9");
    StepTo(atTrap);
    ASSERT_TRUE(fights.FightInProgress());
    // The trap has moved the party from 28,9 to 29,6 by the end of the step, before the first
    // turn. A flight then leads to 29,5 and not back to 20,9, where it came from.
    EXPECT_TRUE(PartyIsAt(inTrap));
    PlayToNextTurn();
    Command(CombatCommand::AutoResolve);
    EXPECT_TRUE(IsAsked()) << "a trap doesn't solve itself";
    Fight().State.Rnd = [](int) { return 0; };
    Command(CombatCommand::BackOrRetreat);
    PlayToNextTurn();
    EXPECT_TRUE(PartyIsAt(awayFromTrap));
}

TEST_F(FightsTest, AClickBeyondReachMovesNobody)
{
    Meet();
    const CombatantPtr acting = fights.Current->Hand->Acting();
    const BoardCell from = acting->Cell;
    // The last row of the same column is too far for one move. Such a click must neither move the
    // member nor cost the turn.
    fights.ClickGround(fights.Current->Board->PlaceOf({from.Column, CombatGrid::Height - 1}));
    game.Frames(2);
    EXPECT_EQ(acting->Cell, from);
    EXPECT_EQ(fights.Current->Hand->Acting(), acting);
}

TEST_F(FightsTest, NobodyIsPromisedABlowAtAFoeWhomHeCantGetBeside)
{
    Meet();
    const CombatantPtr acting = fights.Current->Hand->Acting();
    Combatant& newt = *Board().Enemies[0];
    acting->Cell = {3, 7};
    newt.Cell = {3, 9};
    const auto panelAt = [&](const Combatant& who) { return *fights.PanelContent(Fight().Fighters.IdentityOf(who)); };
    const CombatPanelContent own = panelAt(*acting);
    // With {3, 8} free between the two, the panel has something to say about the newt. Content
    // equal to the member's own means that no blow is offered.
    EXPECT_NE(panelAt(newt), own);
    // Walls go on {3, 10}, {4, 9}, {3, 8} and {2, 9}, which leaves no cell beside the newt to
    // strike from.
    for (const BoardStep side : {BoardStep{0, 1}, {1, 0}, {0, -1}, {-1, 0}})
        Fight().State.Board.Grid.SetTerrain(newt.Cell + side, CombatTerrain::Wall);
    EXPECT_EQ(panelAt(newt), own);
    fights.ClickCombatant(Fight().Fighters.IdentityOf(newt), true);
    game.Frames(2);
    EXPECT_EQ(fights.Current->Hand->Acting(), acting);
}

TEST_F(FightsTest, NobodyIsPromisedASpellAtAFoeBehindAFriend)
{
    Meet();
    const CombatantPtr caster = fights.Current->Hand->Acting();
    caster->Cell = {3, 4};
    Board().Enemies[0]->Cell = {3, 9};
    // The scripted screen answers with whatever is in pick when the command opens it, so the
    // choice has to be made first.
    pick->spell = CastChoice{HotSpoon, 5};
    Command(CombatCommand::Cast);
    ASSERT_TRUE(fights.PickPending());
    const CombatPanelContent nobody = *fights.PanelContent({});
    EXPECT_NE(*fights.PanelContent(RosterIdentity{0, false}), nobody);
    // The friends are put on {3, 6}, in the column between the caster at {3, 4} and the foe at {3,
    // 9}. The panel must then read as if it pointed at nobody.
    for (const CombatantPtr& other : Board().Party)
        other->Cell = other == caster ? caster->Cell : BoardCell{3, 6};
    EXPECT_EQ(*fights.PanelContent(RosterIdentity{0, false}), nobody);
}

TEST_F(FightsTest, NobodyIsPromisedAFoeWhomAThingCantReach)
{
    constexpr int scaresWhoeverIsBeside = 50;
    Meet();
    const BoardCell from = fights.Current->Hand->Acting()->Cell = {3, 4};
    pick->thing = scaresWhoeverIsBeside;
    Command(CombatCommand::CharacterScreen);
    ASSERT_TRUE(fights.PickPending());
    // A reference, so assigning to it moves the newt on the board: {3, 5} is beside the user and
    // is taken, {3, 7} is three rows away and isn't.
    BoardCell& foe = Board().Enemies[0]->Cell;
    foe = from + BoardStep{0, 1};
    EXPECT_TRUE(fights.TakesCell(foe));
    foe = from + BoardStep{0, 3};
    EXPECT_FALSE(fights.TakesCell(foe));
}

TEST_F(FightsTest, AHornIsSpentWhenTheFirstHelperHasAPlace)
{
    constexpr int horn = 11;
    Meet();
    const RuntimeContainerPtr pack = Fight().Fighters.PackOf(*fights.Current->Hand->Acting());
    pack->Items.push_back(std::make_shared<RuntimeItem>(RuntimeItem{horn, 2}));
    const auto horns = [&] { return InventoryQuery::CountByKind(pack.get(), horn); };
    // Counted after two horns are added, so the test doesn't depend on what the pack held before.
    const int all = horns();
    pick->thing = horn;
    Command(CombatCommand::CharacterScreen);
    EXPECT_TRUE(menu->isBlank);
    EXPECT_EQ(horns(), all);
    EXPECT_TRUE(fights.PanelContent({})->Lines.empty());
    EXPECT_EQ(fights.ActingHeadId(), -1);
    EXPECT_EQ(fights.Current->Hand->Aim().Name(), "moth lantern") << "a display tells what waits for a place";
    const std::size_t before = Board().Party.size();
    // The terrain is opened by hand so that a helper can surely be placed on the cell clicked
    // below.
    for (const BoardCell cell : {BoardCell{0, 4}, BoardCell{1, 4}})
        Fight().State.Board.Grid.SetTerrain(cell, CombatTerrain::Open);
    fights.ClickGround(fights.PlaceOf({0, 4}));
    game.Frames(2);
    Command(CombatCommand::Escape); // the other one isn't needed
    EXPECT_EQ(Board().Party.size(), before + 1);
    EXPECT_FALSE(menu->isBlank);
    // One horn is gone for the helper who was placed. Choosing it cost nothing yet, and declining
    // the second helper neither returns it nor takes another.
    EXPECT_EQ(horns(), all - 1);
}

TEST_F(FightsTest, RingsSayWhoActsAndWhatAClickDoes)
{
    using enum ArenaOverlayKind;
    for (const bool isEnhanced : {false, true}) {
        GameOptions::Enhanced.Set(isEnhanced);
        if (!isEnhanced)
            Meet();
        else
            fights.Current->BeginTurn();
        const auto lines = [this](ArenaOverlayKind kind) {
            return std::ranges::count(fights.Current->Board->Rings(), kind, &FightBoard::Line::Kind);
        };
        fights.SetCursorCell(fights.Current->Hand->Acting()->Cell + BoardStep{0, 1}, false);
        // Four lines make one cell, one for each side, so a count of 4 means exactly one outlined
        // cell of that kind.
        EXPECT_EQ(lines(ActingCell), 4) << isEnhanced;
        EXPECT_EQ(lines(MoveCell), 4) << isEnhanced;
    }
}

TEST_F(FightsTest, TheStonesComeBackWhenAShotHasHit)
{
    ReachForACrossbow();
    // Somebody on the other side has to be ready, or nobody would be left to act after the shot.
    Board().Enemies[0]->Set(CombatantFlags::Ready);
    // A busy arena holds the shot in flight: the target is already settled, but the menus change
    // back only when the arena is idle again.
    arena->isBusy = true;
    fights.ClickCombatant({0, false}, true);
    game.Frames(3);
    EXPECT_TRUE(quarrels->isOpen);
    EXPECT_FALSE(fights.PickPending()) << "its target is chosen";
    arena->isBusy = false;
    game.Frames(3);
    EXPECT_TRUE(menu->isOpen && !quarrels->isOpen);
    EXPECT_FALSE(IsAsked()) << "the newts act";
}

TEST_F(FightsTest, AChanceToHitIsThatOfTheChosenQuarrel)
{
    constexpr int barbed = 1, barbedQuarrel = 37; // flies worse
    ReachForACrossbow();
    const FightAim& aim = fights.Current->Hand->Aim();
    const auto chance = aim.HitChance(*Board().Enemies[0]);
    ASSERT_TRUE(chance);
    const CombatantPtr shooter = fights.Current->Hand->Acting();
    // The pack gets these quarrels so that the hovered slot stands for something real. If hovering
    // counted as choosing, their worse flight would change the chance.
    Fight().Fighters.PackOf(*shooter)->Items.push_back(std::make_shared<RuntimeItem>(RuntimeItem{barbedQuarrel, 5}));
    quarrels->hovered = CombatMenuSlots::ActionIdFor(barbed);
    EXPECT_EQ(aim.HitChance(*Board().Enemies[0]), chance) << "the pointer only looks";
}

TEST_F(FightsTest, TheSheetTakesATurnUnlessSomethingIsArmed)
{
    Meet();
    const auto look = [this] {
        // Held shift makes the command open the character sheet; without it the pack opens, as in
        // the next test. The key is let go before Escape closes the sheet.
        game.Hold("<Keyboard>/leftShift");
        Command(CombatCommand::CharacterScreen);
        game.LetGo("<Keyboard>/leftShift");
        game.Play(1);
        game.Tap("<Keyboard>/escape");
        game.Play(1);
        PlayToNextTurn();
    };
    const CombatantPtr acting = fights.Current->Hand->Acting();
    Command(CombatCommand::Inspect);
    look();
    EXPECT_TRUE(fights.PickPending());
    EXPECT_EQ(fights.Current->Hand->Acting(), acting);
    Command(CombatCommand::Escape);
    EXPECT_FALSE(fights.PickPending()) << "or else the eye, once pressed, would cost the turn";
    // A spell that was armed and then dropped leaves nothing armed, so the same look now costs the
    // turn.
    pick->spell = CastChoice{HotSpoon, 5};
    Command(CombatCommand::Cast);
    Command(CombatCommand::Escape);
    EXPECT_FALSE(fights.PickPending());
    look();
    EXPECT_NE(fights.Current->Hand->Acting(), acting);
}

TEST_F(FightsTest, ThePackTakesATurnWhateverWasArmed)
{
    Meet();
    const CombatantPtr acting = fights.Current->Hand->Acting();
    Command(CombatCommand::Inspect);
    // The scripted pack returns 0, so nothing is picked there, and still the turn passes and the
    // armed look is dropped.
    Command(CombatCommand::CharacterScreen);
    EXPECT_FALSE(fights.PickPending());
    EXPECT_NE(fights.Current->Hand->Acting(), acting);
}

TEST_F(FightsTest, ACloseLookTakesATurn)
{
    Meet();
    const CombatantPtr acting = fights.Current->Hand->Acting();
    Command(CombatCommand::Inspect);
    EXPECT_FALSE(fights.TakesCell(acting->Cell)) << "whose picture would hide a foe";
    fights.ClickCombatant({acting->PartySlot, true}, true);
    game.Frames(2);
    EXPECT_TRUE(fights.PickPending()) << "not at a friend";
    fights.ClickCombatant({0, false}, true);
    game.Frames(2);
    EXPECT_FALSE(fights.PickPending());
    EXPECT_NE(fights.Current->Hand->Acting(), acting);
    EXPECT_TRUE(Fight().State.Knowledge.Inspected(EnemyIndex(0)));
    // By now another member may be asked, so the actor is compared with the one remembered from
    // before the click.
    EXPECT_EQ(session.Marching.EventActor, acting->Character);
}

TEST(AFightInAZone, EndsWithTheProgram)
{
    // Declared outside the inner block, so that it still listens while the zone is destroyed in
    // the middle of a turn.
    const LogLines log;
    {
        FightInZone zone;
        zone.Enter(BeforeNewts);
        zone.StepTo(AtNewts);
        zone.PlayToNextTurn();
        ASSERT_TRUE(zone.IsAsked());
    }
    EXPECT_EQ(log.Text().find("Error"), std::string::npos) << log.Text();
}

TEST(AFightInAZone, EndsWithIt)
{
    std::unique_ptr<FightInZone> zone;
    LeaveAtEachWait(
        [&] {
            // The old game has to go first. The assignment alone would build the new one while the
            // old one is still alive.
            zone.reset();
            zone = std::make_unique<FightInZone>();
            zone->Enter(BeforeNewts);
            zone->StepTo(AtNewts);
            for (const CombatantPtr& enemy : zone->Board().Enemies)
                zone->Weaken(*enemy);
            const auto play = [&]() -> Task<> {
                while (zone->fights.Current) {
                    if (zone->IsAsked() && !zone->quarrels->isOpen)
                        zone->menu->CommandIssued.Raise(CombatCommand::AutoResolve);
                    co_await NextUpdate();
                }
            };
            return Scenario{Start(play), [&] { zone->world.Teardown(); }};
        },
        [&] {
            EXPECT_FALSE(zone->fights.Current);
            EXPECT_FALSE(zone->arena->board || zone->menu->isOpen || zone->quarrels->isOpen);
            const int song = zone->game.services.Get<IMidiPlaybackManager>().CurrentTrack();
            EXPECT_EQ(std::ranges::count(MusicSelection::CombatTracks, song), 0);
            const Ui::ElementPtr cover = zone->game.panel.Root().Find("screen-fade");
            ASSERT_TRUE(cover);
            // Leaving may catch the screen in the middle of a fade, so the cover must still clear
            // by itself afterwards.
            zone->game.PlayUntil([&] { return cover->Resolved().opacity == 0; });
        });
}

} // namespace Quillmere
