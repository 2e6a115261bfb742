/*
 * Plays the travel screen as a player would, with clicks, keys, sticks and touches, and checks the
 * session, the current screen, the dialogues shown and the camera. Most of the tests run on the
 * shared Journey fixture. The flow tests at the end build a game of their own, some with dialogues
 * that take several frames. Tests that need the party elsewhere write to the session's place, and
 * several then sync the world's party with it before they walk.
 */
#include "engine/base/Files.hpp"
#include "engine/graphics/ClickBox.hpp"
#include "engine/platform/HiddenWindow.hpp"
#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/combat/board/ArenaCorpse.hpp"
#include "game/core/preferences/IPreferencesService.hpp"
#include "game/core/saves/SaveGameDirectoryService.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/PartyUpkeepService.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/rules/PartyDownState.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/framework/input/InputBindings.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/ui/inventory/InventoryMenu.hpp"
#include "game/ui/menus/InGameMenu.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "game/ui/spells/LocatorMapScreen.hpp"
#include "game/ui/travel/BookmarkFlow.hpp"
#include "game/ui/travel/CameraLift.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/ui/travel/map/OverheadMapScreen.hpp"
#include "game/ui/travel/pieces/FloatingTexts.hpp"
#include "game/world/fights/EncounterGroupMember.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/play/WorldViewport.hpp"
#include "sample/world/Place.hpp"
#include "tests/game/ui/travel/Journey.hpp"
#include "tests/support/LeaveAtEachWait.hpp"
#include "tests/support/SlowDisk.hpp"

namespace Quillmere {

using TravelScreen = Journey;

TEST_F(TravelScreen, ButtonsSayWhatTheyAreFor)
{
    Load(OnTheLakeRoad);
    // Loading may have shown dialogues of its own, and the comparison below takes the whole list
    // in order.
    dialogs->Shown.clear();
    for (const int place : {72, 80, 75, 77, 46, 18, 48, 24, 50})
        game.hand.Click(fmt::format("#imagebutton_{}", place), PointerButton::Secondary);
    EXPECT_EQ(dialogs->Shown, (std::vector{223, 224, 225, 226, 228, 229, 230, 231, 232}));
    EXPECT_EQ(game.services.Get<ScreenNavigator>().Current(), game.services.Share<InGameScreen>());
}

TEST_F(TravelScreen, WhoAsksForACampTwiceIsCampingAllTheSame)
{
    constexpr int encamp = 18;
    Load(OnTheLakeRoad);
    // Both presses come before a frame is played, so the second arrives when the camp has been
    // asked for but is not open yet.
    for (int press = 0; press < 2; press++)
        game.services.Get<InGameScreen>().PrimaryAction(encamp);
    game.Play(1);
    EXPECT_TRUE(game.hand.Sees("#CampMenu"));
}

/// The keys make camp, and show more of the map and turn it.
TEST_F(TravelScreen, AKeyThatWalksDoesNothingElse)
{
    Load(OnTheLakeRoad);
    auto& keys = game.services.Get<InputBindings>();
    const auto& place = game.services.Get<GameSession>().Place;
    for (const char* screen : {"#InGameScreen", "#OverheadMapScreen"}) {
        for (const char* key : {"<Keyboard>/e", "<Keyboard>/home", "<Keyboard>/n"}) {
            SCOPED_TRACE(fmt::format("{} {}", screen, key));
            // Gives the walking slot a key that already has another duty. Walking must win, and
            // the other duty must rest.
            keys.Set(*std::ranges::find(keys.Slots(), "forward", &RebindSlot::Id), key);
            // Copies of the map's height and its north setting. With the check for the screen they
            // would betray any of the other duties.
            const auto before = std::tuple(place.MapCameraZ, GameOptions::NorthUpMap());
            const auto [x, y] = std::pair(place.PositionX, place.PositionY);
            game.Hold(key);
            game.Play(0.5);
            game.LetGo(key);
            game.Play(1);
            EXPECT_NE(std::pair(place.PositionX, place.PositionY), std::pair(x, y));
            EXPECT_TRUE(game.hand.Sees(screen));
            EXPECT_EQ(std::tuple(place.MapCameraZ, GameOptions::NorthUpMap()), before);
        }
        // The map key changes sides: after the first screen it opens the map for the second round,
        // and after that it closes it.
        game.Tap("<Keyboard>/m");
        game.Play(1);
    }
}

TEST_F(TravelScreen, TheRoadButtonWorksOnARoadOnly)
{
    Load(OnTheLakeRoad);
    session.Place.PositionY += 2 * 1600; // where the road is
    // The fields were written directly, so the world's party has to catch up. The frames after it
    // let the button see the new spot.
    world.Party()->SyncToCamera();
    game.Frames(2);
    game.hand.Click("#toggle_19");
    EXPECT_TRUE(world.Party()->IsTravelling());
    game.hand.Click("#toggle_19");
    EXPECT_FALSE(world.Party()->IsTravelling());
    session.Place.PositionX -= 6 * 1600;
    session.Place.PositionY -= 6 * 1600;
    world.Party()->SyncToCamera();
    game.Frames(2);
    // The panel gives a reason why a click would not land, so a text that is not empty means the
    // button is out of use here.
    EXPECT_FALSE(game.panel.WhyNoClick(*game.hand.Find("#toggle_19")).empty());
}

TEST_F(TravelScreen, WhoFollowsARoadIsNeverStuck)
{
    auto& preferences = game.services.Get<IPreferencesService>();
    Preferences chosen = preferences.Current();
    // Applies the step size and then walks by direct calls with no frames between, so a hundred
    // steps take no playing time.
    const auto walk = [&](StepSize size, int steps) {
        chosen.StepSize = size;
        preferences.Apply(chosen);
        while (steps-- > 0)
            world.Party()->MoveForward();
    };
    Load(OnTheLakeRoad);
    session.Place.PositionY += 2 * 1600; // where the road is
    world.Party()->SyncToCamera();
    ASSERT_TRUE(world.Party()->TryEngageTravel());
    const int heading = session.Place.Rotation;
    // The small step shifts the start of the large ones, so a bend need not lie where a large step
    // ends.
    walk(StepSize::Small, 1);
    walk(StepSize::Large, 100);
    EXPECT_NE(session.Place.Rotation, heading) << "larger steps find the bend, too";

    EXPECT_TRUE(world.Party()->IsTravelling());
    // The party is still travelling when it is put down beside the road. The next step must move
    // it and not wait for a road to follow.
    game.Finish(flow.TransitionTo({.ZoneNumber = 1, .X = 10, .Y = 16, .XOffset = 5, .YOffset = 30, .ZRotation = 0}));
    const int from = session.Place.PositionY;
    walk(StepSize::Large, 1);
    EXPECT_NE(session.Place.PositionY, from) << "beside the road one walks as usual";
}

TEST_F(TravelScreen, WhereTwoRoadsLieAsideOneChooses)
{
    const auto crossing = Sample::Place::Parse("1/11,15:20,20", "test");
    const struct {
        const char* what;
        bool isEnhanced;
        // The distance is added to PositionX, and the heading is out of 0x10000: 0x1C00 is about
        // 39 degrees.
        int aside, heading;
    } cases[] = {
        {"beside a crossing", false, 400, 0},
        {"in its middle, between two roads", true, 0, 0x1C00},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        GameOptions::Enhanced.Set(c.isEnhanced);
        Load(OnTheLakeRoad);
        session.Place.PositionX = crossing.X() + c.aside;
        session.Place.PositionY = crossing.Y();
        session.Place.Rotation = static_cast<std::int16_t>(c.heading);
        // Set by hand, so the party counts as travelling without first having engaged a road that
        // could settle the choice.
        session.Place.IsAutoTravelling = true;
        // A copy, since the session's own place is what the step might change.
        const SessionPlace before = session.Place;
        // The refusal has to be complete: no step, and no turn towards one of the roads either.
        EXPECT_FALSE(world.Party()->MoveForward());
        EXPECT_EQ(session.Place.PositionX, before.PositionX);
        EXPECT_EQ(session.Place.Rotation, before.Rotation);
        game.Finish(flow.ShowMainMenu());
    }
}

TEST_F(TravelScreen, OneTravelsWithWhateverIsAtHand)
{
    Load(OnTheLakeRoad);
    // Compares the position before the input with the one after it ends. The 0.3 seconds lie
    // between the two, so a held key or stick has time to walk.
    const auto moves = [&](const std::function<void()>& begin, const std::function<void()>& end) {
        const auto from = std::pair(session.Place.PositionX, session.Place.PositionY);
        begin();
        game.Play(0.3);
        end();
        return std::pair(session.Place.PositionX, session.Place.PositionY) != from;
    };
    EXPECT_TRUE(moves([&] { game.Hold("<Keyboard>/w"); }, [&] { game.LetGo("<Keyboard>/w"); }));
    EXPECT_TRUE(
        moves([&] { game.Tilt("<Gamepad>/leftStick", {0, 1}); }, [&] { game.Tilt("<Gamepad>/leftStick", {}); }));
    // A click releases itself, so there is nothing to end. Mouse and finger are put through the
    // same arrow.
    for (Hand* const hand : {&game.hand, &game.finger})
        EXPECT_TRUE(moves([&] { hand->Click("#imagebutton_72"); }, [] {}));
}

TEST_F(TravelScreen, TheWindowMayChangeWhileAMapLiesOverTheView)
{
    Load(OnTheLakeRoad);
    // Started but not awaited: it ends when the map is closed, which happens after the window has
    // changed.
    const Task<> look = game.services.Get<LocatorMapScreen>().LocateAsync(FieldSpells::LocatorTarget::Food);
    game.Play(1);
    game.window.Resize(800, 600);
    game.Play(0.1);
    game.Tap("<Keyboard>/escape");
    game.Finish(look);
    game.Frames(2);
    // The view took 1472 of 1600, so a window of 800 leaves it 736. The size has to be right
    // although the view was covered when the window changed.
    EXPECT_NEAR(world.Camera()->target->Width(), 1472 / 2, 1) << "of 1600, in half a window";
}

TEST_F(TravelScreen, WhoLooksAboutFindsThePointerAgain)
{
    GameOptions::Enhanced.Set(true);
    Load(OnTheLakeRoad);
    const Vec2 from{800, 400};
    game.hand.Move(from);
    game.hand.Press(PointerButton::Secondary);
    game.hand.Move(from + Vec2{200, 0});
    // Read after the first stretch of the drag, so it is the second stretch that has to turn the
    // party.
    const int heading = session.Place.Rotation;
    game.hand.Move(from + Vec2{400, 0});
    EXPECT_NE(session.Place.Rotation, heading);
    EXPECT_EQ(cursor->hidden, 1);
    dialogs->Shown.clear();
    game.hand.Release(PointerButton::Secondary);
    game.Frames(3);
    EXPECT_EQ(cursor->hidden, 0);
    // The pointer comes back to where the button went down, not to where the drag ended 400
    // further on.
    EXPECT_EQ(cursor->place, from);

    auto& devices = game.services.Get<Devices>();
    game.hand.Move(from);
    // Fed directly, so that press and movement share a frame. The place to return to is still that
    // of the press and not the one 100 to the right, where the frame ends.
    devices.Feed({.kind = DeviceEvent::Button, .index = static_cast<int>(PointerButton::Secondary), .down = true});
    devices.Feed({.kind = DeviceEvent::Move, .value = game.panel.ToScreen(from + Vec2{100, 0})}); // in the same frame
    game.hand.Move(from + Vec2{200, 0});
    game.hand.Release(PointerButton::Secondary);
    game.Frames(3);
    EXPECT_EQ(cursor->place, from);

    game.hand.Press(PointerButton::Secondary);
    game.hand.Move(from);
    EXPECT_EQ(cursor->hidden, 1);
    // The button is still held here. Leaving the screen has to give the pointer back without
    // waiting for a release.
    game.Finish(flow.ShowMainMenu());
    EXPECT_EQ(cursor->hidden, 0) << "wherever one goes";
}

class InAWideWindow : public Journey {
protected:
    InAWideWindow() : Journey(520, 240) {}
};

TEST_F(InAWideWindow, OneAlsoLooksAboutFromBesideTheOldScreen)
{
    constexpr Vec2 beside{100, 200};
    GameOptions::Enhanced.Set(true);
    // The enhanced look stays on but leaves the full screen, so the wide window has bars and the
    // point at 100 lies in one.
    EnhancedFeature::FullScreenTravel.Set(false);
    Load(OnTheLakeRoad);
    const int heading = session.Place.Rotation;
    game.hand.Move(beside);
    game.hand.Press(PointerButton::Secondary);
    game.hand.Move(beside + Vec2{100, 0});
    EXPECT_NE(session.Place.Rotation, heading);
}

TEST_F(TravelScreen, BookmarksAreSavedAndRestored)
{
    constexpr int asks = 332, declined = 333, failed = 144;
    Load(OnTheLakeRoad);
    auto& saves = game.services.Get<SaveGameDirectoryService>();
    // Clears the list, clicks the bookmark button and plays until the given condition holds. The
    // condition differs because success shows in a file and the other outcomes in a second
    // dialogue.
    const auto mark = [&](const std::function<bool()>& done) { // a worker writes
        dialogs->Shown.clear();
        game.hand.Click("#imagebutton_48");
        game.PlayUntil(done);
        return dialogs->Shown;
    };
    const auto hasSaidTwo = [&] { return dialogs->Shown.size() == 2; };
    const std::string folder = saves.EnsureDefaultDirectory();
    game.services.Get<GameSession>().SetSaveLocation(folder, 1);
    // The bookmark goes to slot 0, although slot 1 is the one chosen above.
    const auto bookmark = *saves.SlotFullPath(folder, 0);

    // Answers the question with a refusal, so a second dialogue follows and no file may appear.
    dialogs->Answers[asks] = -1;
    EXPECT_EQ(mark(hasSaidTwo), (std::vector{asks, declined}));
    EXPECT_FALSE(std::filesystem::exists(bookmark));
    dialogs->Answers.clear();
    const int there = session.Place.PositionX;
    EXPECT_EQ(mark([&] { return std::filesystem::exists(bookmark); }), std::vector{asks});
    // Spoils the position, so that finding the old one again can only come from the file.
    session.Place.PositionX = 0;
    ASSERT_TRUE(game.Finish(flow.LoadSave(bookmark.string())));
    EXPECT_EQ(session.Place.PositionX, there);
    game.Play(1);

    std::filesystem::remove(bookmark);
    // A folder with something in it now stands where the file should go. It cannot be overwritten
    // like a file, so the write fails and the player has to be told.
    std::filesystem::create_directories(bookmark / "somebody's");
    game.services.Get<GameSession>().SetSaveLocation(folder, 1);
    EXPECT_EQ(mark(hasSaidTwo), (std::vector{asks, failed}));
}

/// A screen that opens would be cleared away with the words that the place is marked.
TEST_F(TravelScreen, NothingOpensWhileABookmarkIsWritten)
{
    Load(OnTheLakeRoad);
    auto& saves = game.services.Get<SaveGameDirectoryService>();
    const std::string folder = saves.EnsureDefaultDirectory();
    session.SetSaveLocation(folder, 1);
    // Held in an optional so that the slow spell can be ended in the middle of the test.
    std::optional<SlowDisk> disk(std::in_place);
    game.hand.Click("#imagebutton_48");
    game.Play(1);
    // Pressed while the writing goes on, so no menu may come up. The test presses again once the
    // party is free, and then the menu has to open.
    game.hand.Click("#imagebutton_24");
    game.Play(1);
    EXPECT_EQ(game.services.Get<ScreenNavigator>().Current(), game.services.Share<InGameScreen>());
    disk.reset();
    game.PlayUntil([&] { return session.PartyIsFree(); });
    game.hand.Click("#imagebutton_24");
    WaitFor<InGameMenu>();
}

TEST_F(TravelScreen, TheViewRisesAndComesBackAsItWas)
{
    Load(OnTheLakeRoad);
    // Camera and picture are kept as they were, to be compared exactly once the view is down
    // again.
    const Camera before = Lens();
    const Image picture = game.Picture();
    const int heading = session.Place.Rotation;
    CameraLift::Request(session);
    // Held while the view rises, so the key turns the camera. The heading of the party must not
    // follow it.
    game.Hold("<Keyboard>/a");
    game.Play(5);
    EXPECT_NEAR(Lens().position.y, before.position.y + 54, 0.1);
    // Right and forward stand at right angles, so this is 0 without a turn. Above 0.5 the view has
    // turned by more than 30 degrees.
    EXPECT_GT(std::abs(Dot(Lens().Right(), before.Forward())), 0.5) << "it has turned";
    EXPECT_EQ(session.Place.Rotation, heading) << "and not the party";
    game.LetGo("<Keyboard>/a");
    game.Play(8);
    // Exact and not nearly equal: the descent has to put the old camera back, and an error of
    // rounding would show here or in the pixels.
    EXPECT_EQ(Lens().position, before.position);
    EXPECT_EQ(Lens().rotation, before.rotation);
    EXPECT_EQ(game.Picture().pixels, picture.pixels);
}

TEST_F(TravelScreen, TheWindowMayChangeWhileTheViewIsRaised)
{
    GameOptions::Enhanced.Set(true);
    Load(OnTheLakeRoad);
    CameraLift::Request(session);
    game.Play(1);
    // Changed on the way up. The camera that is put back at the end has to have the shape of the
    // new window and not the one it had when the rise began.
    game.window.Resize(800, 300);
    game.Play(12);
    const Vec2 sight = game.services.Get<WorldViewport>().Sight();
    EXPECT_NEAR(Lens().aspect, sight.x / sight.y, 0.01);
}

TEST_F(TravelScreen, TheOldLookMayComeBackOnTheWay)
{
    GameOptions::Enhanced.Set(true);
    Load(OnTheLakeRoad);
    const Vec2 from{800, 400};
    game.hand.Move(from);
    game.hand.Press(PointerButton::Secondary);
    // Two uneven stretches of a drag, which can leave the party at a heading the old look would
    // not reach by its own turns.
    for (const float way : {30.f, 77.f})
        game.hand.Move(from + Vec2{way, 0});
    game.hand.Release(PointerButton::Secondary);
    game.Hold("<Keyboard>/w");
    // The change of look has to come in the middle of a glide, when the view is between two
    // places.
    game.PlayUntil([&] { return world.Party()->IsGliding(); });
    GameOptions::Enhanced.Set(false);
    game.LetGo("<Keyboard>/w");
    game.Frames(2);
    const SessionPlace& party = session.Place;
    const Vec3 eyes = OrvCoordinateConverter::ConvertPosition(party.PositionX, party.PositionY, party.PositionZ);
    EXPECT_LT(Length(Lens().position - eyes), 0.1f) << "the view goes with the party";
    // Turns in the old look go by whole strides. A heading that is not a multiple of the stride
    // would step past 0 for ever.
    EXPECT_EQ(party.Rotation % world.Party()->Place().TurnStride(), 0) << "and can look north again";
}

TEST(CameraLift, RisesStaysAndSinks)
{
    const std::vector<int> heights = CameraLift::Heights(5400, 35);
    // The top height stands 37 times, which leaves 62: 31 to rise and 31 to sink.
    ASSERT_EQ(heights.size(), 99u);
    // The steps grow from 13 over 39, 64 and 90 to 113, so the rise starts gently.
    EXPECT_EQ(std::vector(heights.begin(), heights.begin() + 5), (std::vector{13, 52, 116, 206, 319}));
    EXPECT_EQ(std::ranges::count(heights, 5400), 37);
    EXPECT_TRUE(std::equal(heights.begin(), heights.end(), heights.rbegin()));
    // The top is still reached once with -1, where 35 gave 37 times.
    EXPECT_EQ(std::ranges::count(CameraLift::Heights(5400, -1), 5400), 1);
}

TEST_F(TravelScreen, WordsFloatOverTheWorld)
{
    Load(OnTheLakeRoad);
    auto& screen = game.services.Get<InGameScreen>();
    const Vec3 ahead = Lens().position + Lens().Forward() * 20;
    // The place is given as a function and captured by value, so it stays valid after this line
    // however late it is asked for.
    screen.FloatText({.Where = [=] { return ahead; }, .Text = "12", .Pens = {129, 130, 131}});
    game.Frames(1);
    const Rect word = game.hand.Find("12")->Bound(), picture = game.hand.Find("#WorldViewport")->Bound();
    EXPECT_NEAR(word.Centre().x, picture.Centre().x, 2);
    // Half a second is longer than the text lives, so it has to be gone without being removed.
    game.Play(0.5);
    EXPECT_FALSE(game.hand.Sees("12"));

    // With a width of 40, the middle of 1000 gives 500 - 20 = 480. At the edges the text is kept 2
    // inside: 2 on the left and 1000 - 40 - 2 = 958 on the right.
    const struct {
        Vec2 point, corner;
    } inside[] = {{{0.5f, 0.5f}, {480, 270}}, {{0, 0}, {2, 12}}, {{1, 1}, {958, 528}}};
    for (const auto& [point, corner] : inside)
        EXPECT_EQ(FloatingTexts::CornerFor(point, {1000, 600}, 40), corner);
}

TEST_F(TravelScreen, APartyThatGoesDownLeavesEvenTheMap)
{
    Load(OnTheLakeRoad);
    game.Tap("<Keyboard>/m");
    WaitFor<OverheadMapScreen>();
    // Begun before the party goes down. The map has to close in spite of the words, but the main
    // menu has to wait for them.
    Connection words = session.Talk.DialogsPlaying.Begin();
    session.Progress.PartyDeathState = static_cast<std::uint8_t>(PartyDownState::Asserted);
    WaitFor<InGameScreen>();
    game.Play(2);
    EXPECT_EQ(game.services.Get<ScreenNavigator>().Current(), game.services.Share<InGameScreen>())
        << "until the words are read";
    words.End();
    WaitFor<MainMenu>();
}

TEST_F(TravelScreen, AFightClosesTheMapAndTakesNoOrders)
{
    Load(OnTheLakeRoad);
    game.Tap("<Keyboard>/m");
    WaitFor<OverheadMapScreen>();
    fight->isOn = true;
    WaitFor<InGameScreen>();
    const int heading = session.Place.Rotation;
    // Emptied after the map has closed, so what is shown from here on comes from the four inputs
    // below.
    dialogs->Shown.clear();
    game.Tap("<Keyboard>/m");
    game.Tap("<Keyboard>/a");
    game.hand.Click("#imagebutton_75");
    game.hand.Click("#imagebutton_24", PointerButton::Secondary);
    game.Play(1);
    EXPECT_EQ(game.services.Get<ScreenNavigator>().Current(), game.services.Share<InGameScreen>());
    EXPECT_EQ(session.Place.Rotation, heading);
    EXPECT_TRUE(dialogs->Shown.empty());
    fight->isOn = false;
    // No key is pressed after the fight. The map comes back by itself, and the tap during the
    // fight has not changed that.
    WaitFor<OverheadMapScreen>();
}

TEST_F(TravelScreen, CheatsOpenOnTheirChord)
{
    Load(OnTheLakeRoad);
    const auto chord = {"<Keyboard>/rightShift", "<Keyboard>/leftAlt"};
    // The two modifiers go down before the letter and come up after it, so the letter is pressed
    // and released within the full chord.
    const auto press = [&](double seconds) {
        for (const char* const key : chord)
            game.Hold(key);
        game.Hold("<Keyboard>/k");
        game.Play(seconds);
        game.LetGo("<Keyboard>/k");
        for (const char* const key : chord)
            game.LetGo(key);
    };
    press(0.1);
    EXPECT_EQ(cheats->opened, "central ");
    game.Tap("<Keyboard>/m");
    WaitFor<OverheadMapScreen>();
    press(0.5);
    // The list grows with each opening, so an unchanged text means that half a second on the map
    // opened nothing.
    EXPECT_EQ(cheats->opened, "central ") << "on the map one holds it for a second";
    press(1.5);
    EXPECT_EQ(cheats->opened, "central chest ");
}

TEST_F(TravelScreen, NothingIsDoneAnewWhileNothingChanges)
{
    Load(OnTheLakeRoad);
    const auto expectCalm = [&] {
        // Counts how often the panel has worked out its looks. Thirty idle frames must not add to
        // it, on the road or on the map.
        const auto looks = game.panel.Looks();
        game.Frames(30);
        EXPECT_EQ(game.panel.Looks(), looks);
    };
    expectCalm();
    game.Tap("<Keyboard>/m");
    WaitFor<OverheadMapScreen>();
    expectCalm();
}

TEST_F(TravelScreen, MonstersAndBodiesAreClicked)
{
    Load(OnTheLakeRoad);
    // The sample's own things are switched off, so that nothing stands between the view and the
    // figure placed 3 units ahead.
    for (WorldEntity* const thing : WorldEntity::On(world.Scene()->Root->In()))
        thing->Object().SetActive(false);
    const Vec3 ahead = Lens().position + Lens().Forward() * 3;
    SceneObject& figure = world.Scene()->Root->In().Create("figure", world.Scene()->Root.Get());
    figure.SetPosition(ahead);
    figure.Add<ClickBox>().box.half = {1, 1, 1};
    auto& moth = figure.Add<EncounterGroupMember>();
    moth.EncounterNumber = 7;
    // The figure is 3 units away, which is 300 in this measure. A range of 100 falls short of it
    // and 400 reaches it.
    moth.ClickRange = 100; // a unit of the scene
    const auto click = [&] {
        game.hand.Click("#hotspot_192");
        // Returns what was heard and empties it, so one click cannot be mistaken for the next.
        return std::exchange(encounters->heard, "");
    };
    EXPECT_EQ(click(), "") << "it is too far";
    moth.ClickRange = 400;
    EXPECT_EQ(click(), "hint 7 ");
    // Figure and body stand on the same spot, so the figure has to go before the body can be
    // clicked.
    figure.In().Destroy(&figure);
    SceneObject& body = world.Scene()->Root->In().Create("body", world.Scene()->Root.Get());
    body.SetPosition(ahead);
    body.Add<ClickBox>().box.half = {1, 1, 1};
    body.Add<ArenaCorpse>().EncounterNumber = 9;
    EXPECT_EQ(click(), "loot 9 from 300 ");
}

namespace {
/// Takes some frames for each dialogue, and agrees.
class SlowDialogs final : public IDialogManager, public OwnsFlows {
public:
    Task<int> ShowById(int, CancelToken) override
    {
        shown++;
        // Counts this dialogue before comparing, so a second one that starts during the wait below
        // makes it 2.
        mostAtOnce = std::max(mostAtOnce, ++playing);
        // Suspends for three updates. Were the answer given at once, two dialogues could not
        // overlap and the test would prove nothing.
        co_await NextUpdate(3);
        playing--;
        co_return 0;
    }

    int shown = 0, playing = 0, mostAtOnce = 0;
};
} // namespace

TEST(TravelScreenFlows, AfflictionsAreToldOneByOne)
{
    const auto dialogs = std::make_shared<SlowDialogs>();
    HeadlessGame game([&](Services& s) { s.Put<IDialogManager>(dialogs); }, 160, 120);
    auto& session = game.services.Get<GameSession>();
    BeginSampleGame(session);
    game.Finish(game.services.Get<IGameFlow>().EnterWorld());
    const auto& party = session.Marching.ActivePartyIndices;
    session.Party.ConditionsOf(party[0])->Set(ActorCondition::Sick, 10);
    session.Party.ConditionsOf(party[1])->Set(ActorCondition::Poisoned, 10);
    for (const std::uint8_t who : party)
        session.Containers.GetActorInventory(who)->Items.clear(); // they starve, too
    session.Clock.AdvanceHours(30);
    // A reference to the live list, because the wait below has to see it run empty.
    const auto& news = game.services.Get<PartyUpkeepService>().PendingAnnouncements();
    EXPECT_GT(news.size(), 1u);
    // An empty list alone does not mean the end, since the last dialogue may still be open.
    game.PlayUntil([&] { return news.empty() && dialogs->playing == 0; });
    EXPECT_GT(dialogs->shown, 1);
    EXPECT_EQ(dialogs->mostAtOnce, 1);
}

/// Beyond the sign there is a pit.
TEST(TravelScreenFlows, NobodyWalksOnFromAPageWithWhatIsStillHeld)
{
    HeadlessGame game({}, 400, 300);
    const Path save = TestSaves::ExtrasOf(SampleGame()) / "TestSaves" / "SAVE04.GAM";
    const auto reads = [&] { return game.hand.Sees("#OrvDialogPage"); };
    const auto readOn = [&] {
        game.Play(1);
        game.Tap("<Keyboard>/enter");
    };
    const struct {
        const char* what;
        std::function<void()> hold, letGo;
    } ways[] = {
        {"a key", [&] { game.Hold("<Keyboard>/w"); }, [&] { game.LetGo("<Keyboard>/w"); }},
        {"an arrow on the screen",
         [&] {
             game.hand.PointAt("#imagebutton_72");
             game.hand.Press();
         },
         [&] { game.hand.Release(); }},
        {"a stick", [&] { game.Tilt("<Gamepad>/leftStick", {0, 1}); }, [&] { game.Tilt("<Gamepad>/leftStick", {}); }},
    };
    for (const auto& [what, hold, letGo] : ways) {
        SCOPED_TRACE(what);
        // The story shows a page while the game is loading, so the load cannot finish until that
        // page has been read. It is started here and awaited after readOn().
        Task<bool> loaded = game.services.Get<IGameFlow>().LoadSave(save.string());
        game.PlayUntil(reads); // where the story stands
        readOn();
        ASSERT_TRUE(game.Finish(std::move(loaded)));
        SessionPlace& place = game.services.Get<GameSession>().Place;
        const auto door = Sample::Place::Parse("2/20,20:19,20", "test");
        place.PositionX = door.X();
        place.PositionY = door.Y();
        // The same quarter turn as -0x4000 once it is signed, so the party faces east towards the
        // pit.
        place.Rotation = static_cast<std::int16_t>(0xC000);
        game.services.Get<WorldRuntime>().Party()->SyncToCamera();
        game.Play(1);
        // Still held when the sign brings up its page, and not let go until that page has been
        // read.
        hold();
        game.PlayUntil(reads);
        game.Play(1);
        EXPECT_TRUE(reads()) << "what was held before turns no page";

        // Taken while the page is up. The input is still down when the page closes, and the
        // position must not change from this.
        const int x = place.PositionX;
        readOn();
        game.Play(1);
        EXPECT_FALSE(reads());
        const std::int16_t heading = place.Rotation;
        // Pressed while the first input is still down. It has to turn the party although the other
        // is being ignored.
        game.Hold("<Keyboard>/a");
        letGo();
        game.Play(0.5);
        game.LetGo("<Keyboard>/a");
        EXPECT_EQ(place.PositionX, x);
        // Checks the turn and puts the old heading back in one go, because the walk below has to
        // lead east again.
        EXPECT_NE(std::exchange(place.Rotation, heading), heading) << "other keys work at once";
        // The same input, pressed anew, walks. So it was spent by the page and not switched off.
        hold();
        game.Play(0.5);
        letGo();
        EXPECT_GT(place.PositionX, x);
    }
}

// Runs one scenario that is left at its waits: the first lambda builds a game and starts the flow,
// the second checks what remains. Screen, lift and bookmark have to clean up wherever they are cut
// off.
static void ExpectNothingLeftBehind(bool isEnhanced)
{
    // Kept outside the lambdas because the builder fills them and the check reads them. The
    // running flow refers to this game's session, so the game has to outlive it.
    std::unique_ptr<HeadlessGame> game;
    std::optional<Camera> view;
    LeaveAtEachWait(
        [&] {
            game = std::make_unique<HeadlessGame>(
                [](Services& s) { s.Put<IDialogManager>(std::make_shared<SlowDialogs>()); }, 160, 120);
            GameOptions::Enhanced.Set(isEnhanced);
            auto& session = game->services.Get<GameSession>();
            BeginSampleGame(session);
            session.SetSaveLocation(game->services.Get<SaveGameDirectoryService>().EnsureDefaultDirectory(), 1);
            auto& world = game->services.Get<WorldRuntime>();
            game->Finish(world.BuildAsync());
            // Taken before the screen opens, as the measure for the camera when the flow has been
            // left.
            view = world.Camera()->Lens();
            const auto screen = game->services.Share<InGameScreen>();
            const auto bookmarks = game->services.Share<BookmarkFlow>();
            // The captures live in the lambda and not in the coroutine's frame, so Start is given
            // the lambda itself and not the task it would return.
            return Scenario{Start([=, &session]() -> Task<> {
                                co_await screen->ShowAsync(true);
                                CameraLift::Request(session);
                                co_await Delay(2);
                                co_await bookmarks->RunAsync();
                                co_await screen->HideAsync(true);
                            }),
                            [=] { screen->Object().SetActive(false); }};
        },
        [&] {
            EXPECT_FALSE(game->hand.Sees("#WorldViewport"));
            // An input layer left on the stack would go on taking keys from whatever comes next.
            EXPECT_EQ(game->services.Get<InputLayerStack>().Top(), nullptr);
            auto& world = game->services.Get<WorldRuntime>();
            EXPECT_EQ(world.Camera()->Lens().position, view->position);
            // The party turns and the camera has to turn with it. A lift that had not let go would
            // keep it still.
            world.Party()->TurnLeft();
            EXPECT_NE(world.Camera()->Lens().rotation, view->rotation) << "nobody holds the camera";
            // Last, since the lines above still use it. The next round starts with a new game.
            game.reset();
        });
}

TEST(TravelScreenFlows, LeaveNothingBehind)
{
    ExpectNothingLeftBehind(false);
}

TEST(TravelScreenFlows, LeaveNothingBehindInNewClothes)
{
    ExpectNothingLeftBehind(true);
}

} // namespace Quillmere
