/*
 * Plays whole fights in a built game world and checks what is seen and heard of them: figures,
 * outline, sounds, menus and the zone afterwards. Most tests start a fight with Meet, act through
 * keys, clicks or the pad, let frames pass and then compare the figures with the fight's own
 * state. Nothing moves unless the test plays frames, so a check usually follows Frames, Play or
 * PlayToNextTurn. Tests that need mods or other services build their own quarry, because those
 * have to be set while it is being made.
 */
#include "engine/assets/Assets.hpp"
#include "engine/base/Files.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/combat/controls/IShootMenu.hpp"
#include "game/combat/creatures/CreatureAnimations.hpp"
#include "game/combat/rules/CombatCommands.hpp"
#include "game/content/mods/ModLayers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/rules/spells/SpellSounds.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/world/model/scene/BillboardSprite.hpp"
#include "sample/writer/GameFiles.hpp"
#include "tests/game/combat/staging/NewtsAtTheQuarry.hpp"
#include "tests/game/core/flow/StoryHands.hpp"
#include "tests/support/LeaveAtEachWait.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/ScriptedSounds.hpp"

namespace Quillmere {

// Joins the staged quarry to the test framework, so each TEST_F gets a new world and uses its
// members directly.
struct BoardTest : testing::Test, NewtsAtTheQuarry {};

TEST(CreaturesOfAMod, AreAsLargeAsTheOldOnesAndReadOnceForAllZones)
{
    // It has to listen before the first quarry is built, since the loading is counted at the end.
    const LogLines log;
    const TestFolder mods;
    Sample::MakeGame(Sample::SampleSources()).WriteModsTo(mods);
    const auto sizeOfNewt = [](const std::vector<InstalledMod>& active) {
        NewtsAtTheQuarry quarry([&](Services&) { ModLayers::Current().Mods.Active = active; });
        CreatureLook& newt = *quarry.Figures().at(0)->Look;
        // Without mods the newt has the old kind of look, and with the copying mod it must not, or
        // the sizes would be compared with themselves.
        EXPECT_EQ(dynamic_cast<OldCreatureLook*>(&newt) != nullptr, active.empty());
        const auto* const picture = newt.Find(newt.FrameFor(false, 0, {}));
        // Copied by value, because the zone is torn down before it is returned.
        const Vec3 size = picture->Painted.half;
        // Building the zone a second time gives the package a chance to be read again; the count
        // of one below shows that it isn't.
        quarry.world.Teardown();
        quarry.game.Finish(quarry.world.BuildAsync());
        return size;
    };
    const Vec3 old = sizeOfNewt({}), copied = sizeOfNewt({{.Folder = mods / "same-newts"}});
    EXPECT_GT(old.x, 0);
    EXPECT_NEAR(copied.x, old.x, 0.01f);
    EXPECT_NEAR(copied.y, old.y, 0.01f);
    EXPECT_EQ(std::ranges::count_if(
                  log.All(),
                  [](const std::string& line) { return line.find("Loading override CreaturePackage") != line.npos; }),
              1);
}

TEST_F(BoardTest, NobodySinksIntoTheGroundAsHeFalls)
{
    Meet();
    constexpr float flatOnTheGround = 0.8f; // whoever lies there comes a little nearer than his feet were
    for (const CreatureFigure* const figure : Figures()) {
        const auto fall = figure->Look->RunOf(CreatureAnimationKind::Death, 0);
        EXPECT_EQ(fall.size(), 4u);
        for (const CreatureLook::Frame& frame : fall) {
            const auto* const picture = figure->Look->Find(frame);
            // The lower edge of the picture is its centre less half its height. A centre at 0.5
            // with a half of 1.2 gives -0.7, which passes; a half of 1.4 gives -0.9, which fails.
            EXPECT_GT(picture->Painted.centre.y - picture->Painted.half.y, -flatOnTheGround);
        }
    }
}

TEST_F(BoardTest, FiveRedrawsAtOnceEndInOneBoardWithEverybodyOnIt)
{
    Meet();
    const FightBoard& board = *fights.Current->Board;
    const std::size_t everybody = board.Fighters().size();
    EXPECT_GT(everybody, 3u);
    // No frame passes between these calls, so they all overlap.
    for (int i = 0; i < 5; i++)
        arena.Redraw();
    for (int frame = 0; frame < 60; frame++) {
        game.Frames(1);
        // Looked at in each frame, since a second set of figures, or an empty board, might last
        // only for a moment.
        ASSERT_EQ(Figures().size(), everybody);
    }
    EXPECT_FALSE(arena.IsBusy());
    for (const FightBoard::Fighter& fighter : board.Fighters()) {
        const Vec3 place = board.PlaceOf(fighter.Who->Cell);
        // The right number alone could still hide two figures in one cell, so each fighter must
        // have one at his own place.
        EXPECT_TRUE(std::ranges::any_of(Figures(), [&](const CreatureFigure* figure) {
            return Length(figure->Object().World().place - place) < 0.1f;
        }));
    }
}

TEST_F(BoardTest, WhoWalksCrossesTheCellsOfHisWay)
{
    Meet();
    const CombatantPtr member = fights.Current->Hand->Acting();
    const FightBoard& board = *fights.Current->Board;
    const BoardCell from = member->Cell;
    const auto figures = Figures();
    // The figure is found by where it stands, so this has to happen before the member's cell is
    // changed.
    const auto figure = std::ranges::find_if(figures, [&](const CreatureFigure* each) {
        return Length(each->Object().World().place - board.PlaceOf(from)) < 0.1f;
    });
    ASSERT_NE(figure, figures.end());
    // The cell is already the goal while WalkedCells tells the way there, with the start and the
    // goal included. Redraw then plays the walk.
    member->Cell = from + BoardStep{0, 2};
    member->Staging.WalkedCells = {from, from + BoardStep{0, 1}, member->Cell};
    arena.Redraw();
    float farthest = 0;
    Vec3 before = (*figure)->Object().World().place;
    while (arena.IsBusy()) {
        game.Frames(1);
        const Vec3 now = (*figure)->Object().World().place;
        // Keeps the longest way covered within one frame; a figure set straight down at the goal
        // would show up here as one big step.
        farthest = std::max(farthest, Length(now - before));
        before = now;
    }
    EXPECT_LT(farthest, 1); // he didn't jump
    EXPECT_LT(Length(before - board.PlaceOf(member->Cell)), 0.1f);
    EXPECT_TRUE(member->Staging.WalkedCells.empty());
}

TEST_F(BoardTest, TheZoneIsAsBeforeOnceThePartyHasFled)
{
    // Counted before the fight begins, to be compared once it is over.
    const std::size_t things = Things(), monsters = Figures().size();
    Meet();
    EXPECT_TRUE(arena.IsOnScreen());
    // One attempt at flight may not be enough. The limit lets the test fail at the checks below
    // instead of running for ever.
    for (int i = 0; fights.Current && i < 200; i++) {
        game.Tap("<Keyboard>/f"); // the key of the stone for flight
        PlayToNextTurn();
    }
    game.Play(0.5);
    EXPECT_FALSE(arena.IsOnScreen());
    EXPECT_FALSE(menu.IsOpen());
    EXPECT_EQ(Figures().size(), monsters);
    // The party is put back and synced before the things are counted again, so that both counts
    // are made from a settled place.
    StandAt("1/12,15:20,20");
    world.Party()->SyncToCamera();
    EXPECT_EQ(Things(), things);
}

TEST_F(BoardTest, ItsOutlineStaysUntilThePlayerHidesItAlsoInTheNextFight)
{
    const auto isSeen = [this] {
        constexpr int ring = 1000; // has fewer pixels
        // Green must stand out and not just be bright: 200 beside a red of 100 and a blue of 140
        // passes, as 200 is over 190, but a blue of 160 would fail it.
        const auto isBrightGreen = [](Pixel one) { return one.g > 150 && one.g > std::max(one.r, one.b) + 50; };
        return std::ranges::count_if(game.Picture().pixels, isBrightGreen) > ring;
    };
    const auto press = [&](bool shows) {
        game.Tap("<Keyboard>/g");
        // Looked at soon after the key and again ten frames later, so a change that is undone by a
        // later redraw is noticed.
        for (const int frames : {2, 10}) {
            game.Frames(frames);
            EXPECT_EQ(isSeen(), shows);
        }
    };
    game.Finish(game.services.Get<ScreenNavigator>().Push(game.services.Share<InGameScreen>()));
    Meet();
    EXPECT_FALSE(isSeen());
    press(true);
    while (fights.Current) {
        game.Tap("<Keyboard>/f"); // the key of the stone for flight
        PlayToNextTurn();
    }
    EXPECT_FALSE(isSeen());
    // No key is pressed for the outline this time; it has to come back by itself because it was
    // left on.
    Meet();
    game.Play(0.5); // the picture fades in
    EXPECT_TRUE(isSeen());
    press(false);
}

TEST_F(BoardTest, AFightIsWonByClicksOnTheBoard)
{
    game.Finish(game.services.Get<ScreenNavigator>().Push(game.services.Share<InGameScreen>()));
    Meet();
    for (int turn = 0; fights.Current && turn < 100; turn++) {
        CombatEncounter& encounter = fights.Current->Encounter();
        Weaken();
        // A shared pointer of its own, so it can still be compared after the click has ended the
        // turn.
        const CombatantPtr acting = fights.Current->Hand->Acting();
        const Vec3 target = fights.Current->Board->PlaceOf(encounter.NearestOpponent(*acting)->Cell);
        const Vec3 seen = world.Camera()->Lens().ToView(target);
        const Rect view = game.hand.Find("#WorldViewport")->Bound();
        // The view runs from 0 to 1 with y upwards, while the screen counts y downwards, hence 1 -
        // seen.y. In a viewport at (10, 20) of 200 by 100, a point seen at (0.5, 0.75) is clicked
        // at (110, 45).
        game.hand.Move({view.x + seen.x * view.width, view.y + (1 - seen.y) * view.height});
        game.hand.Press();
        game.hand.Release();
        game.Frames(2);
        // The click may have ended the fight, so Current is tested before its Hand is used. If the
        // same one is still to act, the click did nothing and the button has to end his turn.
        if (fights.Current && fights.Current->Hand->Acting() == acting) // out of reach
            game.hand.Click("#imagebutton_32");
        PlayToNextTurn();
    }
    EXPECT_FALSE(fights.Current);
    EXPECT_EQ(dialogs->Shown.back(), 32);
    const auto figures = Figures();
    EXPECT_EQ(std::ranges::count_if(figures, &CreatureFigure::IsDown), 2) << "they lie where they fell";
}

TEST_F(BoardTest, AFightIsLostByPadWithHalfOfItsFilesMissing)
{
    struct TornFile final : IAssetLocator {
        std::string_view Name() const override { return "Torn"; }
        std::optional<AssetLocation> Locate(std::string_view key, const TypeInfo* wanted) override
        {
            // Keys that begin so are claimed but lead to a provider that doesn't exist, so they
            // are found and then fail to load. For others the empty answer leaves the search to
            // the next locator.
            if (!key.starts_with("PARCH.BMX"))
                return {};
            return AssetLocation{std::string(key), std::string(key), "nobody makes it", wanted};
        }
    };
    auto& locators = game.services.Get<Assets>().locators;
    // At the front, so that it is asked before the locators that have the real file.
    locators.insert(locators.begin(), std::make_shared<TornFile>());
    auto& quarrels = dynamic_cast<Component&>(game.services.Get<IShootMenu>());
    quarrels.Object().Find<UserInterfaceLoader>()->SetScreen("NotInThisCopy");
    const LogLines log;
    game.Finish(game.services.Get<ScreenNavigator>().Push(game.services.Share<InGameScreen>()));
    Meet();
    EXPECT_NE(log.Text().find("PARCH.BMX#0 did not load"), std::string::npos);
    const std::size_t everybody = Figures().size();
    CombatEncounter& encounter = fights.Current->Encounter();
    // No creature has this number, so drawing the arena again must leave out one figure and still
    // come to its end.
    encounter.Enemies[0]->Creature = 999;
    game.Finish(arena.ShowArenaAsync(fights.Current->Board));
    EXPECT_EQ(Figures().size(), everybody - 1) << "one has no pictures";
    EXPECT_FALSE(arena.IsBusy());

    // With enemies this strong and members this weak, the fight that resolves itself can be
    // expected to end in defeat.
    for (const CombatantPtr& enemy : encounter.Enemies)
        enemy->Health = 1000;
    for (const CombatantPtr& member : encounter.Party) {
        member->Health = 1;
        member->Stamina = 0;
    }
    StoryHands(game, ByPad).Choose(fmt::format("#imagebutton_{}", CombatCommands::AutoResolveId));
    game.PlayUntil([this] { return !fights.Current; });
    // Exactly one, so the defeat is told and not told twice.
    EXPECT_EQ(std::ranges::count(dialogs->Shown, 33), 1);
    EXPECT_NE(session.Progress.PartyDeathState, 0);
    EXPECT_FALSE(menu.IsOpen());
}

TEST_F(BoardTest, WithoutItsStonesAFightGoesOnByKeys)
{
    // The menu gets a screen that isn't there, which leaves the keyboard as the way to give a
    // command.
    dynamic_cast<Component&>(menu).Object().Find<UserInterfaceLoader>()->SetScreen("NotInThisCopy");
    Meet();
    const CombatantPtr acting = fights.Current->Hand->Acting();
    game.Tap("<Keyboard>/d"); // defends
    PlayToNextTurn();
    EXPECT_NE(fights.Current->Hand->Acting(), acting);
}

TEST_F(BoardTest, NobodyActsBeforeATrapHasRisen)
{
    StepTo("1/12,14:29,9");
    game.PlayUntil([&] { return arena.IsOnScreen(); });
    const auto crystals = [&] {
        std::vector<float> heights;
        // Effects are known by their objects' names, and the height of each tells how far it has
        // risen.
        for (const auto& child : world.Scene()->Root->FindAll<BillboardSprite>())
            if (child->Object().name.starts_with("Effect"))
                heights.push_back(child->Object().World().place.y);
        return heights;
    };
    // Waits until they are there, as the loop below would prove nothing over an empty list.
    game.PlayUntil([&] { return crystals().size() >= 4; });
    for (const float height : crystals())
        EXPECT_LT(height, -1);
    game.PlayUntil([&] { return fights.Current && fights.Current->Hand->Acting(); });
    // The lowest is at 0, so by the time somebody may act none is still below the ground.
    EXPECT_EQ(std::ranges::min(crystals()), 0);
}

TEST(ABoard, IsPlayedAtTheSpeedOfAMod)
{
    const TestFolder mod;
    std::filesystem::create_directories(mod / "DAT");
    // Only the duration of one animation is given. It is read back after the fight has begun, from
    // the rules that the board plays by.
    WriteFile(mod / "DAT/CREATANI.json", R"({"Animations": {"Swing": {"Duration": 1000}}})");
    NewtsAtTheQuarry quarry([&](Services&) { ModLayers::Current().Mods.Active = {{.Folder = mod}}; });
    quarry.Meet();
    EXPECT_EQ(CreatureAnimations::Rules()->Animations.at(CreatureAnimationKind::Swing).Duration.Ms, 1000);
}

TEST(ABoard, HearsAStormWhenItIsSeen)
{
    const auto sounds = std::make_shared<ScriptedSounds>();
    NewtsAtTheQuarry quarry([&](Services& s) { s.Put<IMenuSoundService>(sounds); });
    quarry.Meet();
    // The start of the fight may have made sounds of its own, which are not meant here.
    sounds->heard.clear();
    for (const int kind : {SpellEffectArmSound::StormFlashKind, SpellEffectArmSound::ParticleBlastKind})
        quarry.fights.Current->Host->PlaySpellSound(kind);
    EXPECT_TRUE(sounds->heard.empty()) << "not when it is readied";
}

TEST(ABoard, GoesWithItsZone)
{
    std::unique_ptr<NewtsAtTheQuarry> newts;
    LeaveAtEachWait(
        [&] {
            // The old quarry must be gone before the next is made; assigning alone would build the
            // new one while the old still stands.
            newts.reset();
            newts = std::make_unique<NewtsAtTheQuarry>();
            newts->StepTo("1/12,15:22,20");
            newts->Weaken();
            const auto play = [&]() -> Task<> {
                while (newts->fights.Current) {
                    // Commands are raised only when the fight asks for one, and the loop yields a
                    // frame each time so that the fight can go on.
                    if (newts->IsAsked())
                        newts->menu.CommandIssued.Raise(CombatCommand::AutoResolve);
                    co_await NextUpdate();
                }
            };
            // The scenario is the running fight together with the way to leave it, which here is
            // tearing down the zone.
            return Scenario{Start(play), [&] { newts->world.Teardown(); }};
        },
        [&] { EXPECT_FALSE(newts->arena.IsOnScreen() || newts->arena.IsBusy() || newts->menu.IsOpen()); });
}

TEST(ABoard, IsReachedWhateverAModsDocumentsLack)
{
    // Each document is valid JSON but lacks something that building the zone reads.
    for (const auto& [name, text] : {std::pair("Z01MAP", R"({"Tiles": [[false]]})"), // a column that is too short
                                     {"Z01DEF", R"({"SkyColor": 5})"},               // so FocalLength is 0
                                     {"START", R"({"CombatGridCellSize": 300})"}}) { // so there is no viewport
        const TestFolder mod;
        std::filesystem::create_directories(mod / "DAT");
        WriteFile(mod / fmt::format("DAT/{}.json", name), text);
        // Building the quarry is the whole test: it has to come through without an exception, and
        // no fight is started.
        EXPECT_NO_THROW(NewtsAtTheQuarry([&](Services&) { ModLayers::Current().Mods.Active = {{.Folder = mod}}; }))
            << name;
    }
}

} // namespace Quillmere
