/*
 * Plays the overhead map and the map of the whole land in a headless game, with keys, mouse and
 * fingers, and checks what is seen and where the party ends up. Tests load a journey, open a map
 * with M or F and wait for its screen before they give it input. The session holds the party's
 * place, its rotation and the map's height, so tests read these there and also set them to arrange
 * a situation without walking. The last test needs no game and asks the table of towns directly.
 */
#include "engine/base/Files.hpp"
#include "engine/graphics/Material.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/content/mods/ModLayers.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/rules/FullMap.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/records/world/ZoneFiles.hpp"
#include "game/text/LanguagePacks.hpp"
#include "game/ui/framework/ArchiveImage.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/ui/inventory/InventoryMenu.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/ui/travel/map/FullMapView.hpp"
#include "game/ui/travel/map/OverheadMapScreen.hpp"
#include "game/world/model/scene/BillboardSprite.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "sample/world/Place.hpp"
#include "tests/game/ui/travel/Journey.hpp"

namespace Quillmere {

namespace {

class MapScreens : public Journey {
protected:
    void Open()
    {
        Load(OnTheLakeRoad);
        // Lens and picture have to be taken before the map opens, as tests compare the travel view
        // with them after coming back.
        before = Lens();
        picture = game.Picture();
        game.Tap("<Keyboard>/m");
        WaitFor<OverheadMapScreen>();
    }
    // The number after # is the arrow's direction, in sixteenths of a turn counted anticlockwise:
    // a quarter to the left is #4, a quarter to the right #12. The marker has to be an
    // ArchiveImage, since the cast isn't checked.
    std::string Arrow() const
    {
        return std::static_pointer_cast<ArchiveImage>(game.hand.Find("#OrvMapMarker"))->Address();
    }
    /// Of the arrow, from the middle of the map.
    Vec2 OffCentre() const
    {
        return game.hand.Find("#OrvMapMarker")->Bound().Centre() - game.hand.Find("#WorldViewport")->Bound().Centre();
    }
    static constexpr Vec2 Land{800, 400}; // a place on the map

    Camera before;
    Image picture;
};

} // namespace

TEST_F(MapScreens, OneWalksAndTurnsThere)
{
    Open();
    const auto place = [&] { return std::pair(session.Place.PositionX, session.Place.PositionY); };
    const auto from = place();
    game.hand.Click("#imagebutton_72");
    EXPECT_NE(place(), from);
    game.hand.Click("#toggle_19");
    // The step just taken may have led off the road, so the button is expected to start the
    // journey exactly if the party still stands on one.
    EXPECT_EQ(world.Party()->IsTravelling(), world.Party()->StandsOnRoad());

    EXPECT_EQ(Arrow(), "MAPICONS.BMX#0") << "the map turns with the party";
    // Now the map stays as it is and the arrow has to turn instead, which it does with the next
    // frame.
    GameOptions::SetNorthUpMap(true);
    session.Place.Rotation = 0x4000;
    game.Frames(1);
    EXPECT_EQ(Arrow(), "MAPICONS.BMX#4") << "west, anticlockwise from up";

    game.Tap("<Keyboard>/escape");
    WaitFor<InGameScreen>();
}

TEST_F(MapScreens, OneReadsThemByNight)
{
    // The clock counts in units of two seconds: 21,600 of them make 12 hours, 43,200 make 24.
    constexpr std::int64_t noon = 21'600, midnight = 43'200;
    Open();
    const auto brightness = [this](std::int64_t time) {
        session.Progress.GameTimeIn2Seconds = time;
        game.Frames(2);
        const Image map = game.Picture();
        // One sample stands for the whole map, three quarters of the way through the rows and a
        // quarter across. Multiplying by the width after the division keeps the index at the start
        // of a row.
        return map.pixels[map.height * 3 / 4 * map.width + map.width / 4].g;
    };
    // Night may darken the map, but to no less than half of the noon value.
    EXPECT_GT(2 * brightness(midnight), brightness(noon));
}

TEST_F(MapScreens, TheLandSeemsToGoOnWhereItEnds)
{
    constexpr std::int64_t noon = 21'600, midnight = 43'200;
    Open();
    for (int i = 0; i < 2; i++)
        game.Tap("<Keyboard>/home"); // as far up as one gets
    game.Play(2);
    game.hand.Move(Land - Vec2{300, 0});
    game.hand.Press();
    game.hand.Move(Land + Vec2{300, 0}); // its end is on the left now
    game.hand.Release();
    for (const std::int64_t time : {noon, midnight}) {
        session.Progress.GameTimeIn2Seconds = time;
        game.Frames(2);
        const Image map = game.Picture();
        // x is meant for a picture 1600 wide and is scaled to the real one. Column 100 lies
        // towards the end of the land and column 500 further in; without a visible edge their
        // greens agree.
        const auto green = [&](int x) { return map.pixels[map.height * 3 / 4 * map.width + map.width * x / 1600].g; };
        EXPECT_NEAR(green(100), green(500), 3) << time;
    }
}

// A window taller than it is wide, so the map is seen in another shape than in MapScreens.
class OnAPhone : public Journey {
protected:
    OnAPhone() : Journey(225, 400) {}
};

TEST_F(OnAPhone, TheMapHasNoHazeInItsCorners)
{
    const auto atTheEdge = Sample::Place::Parse("1/10,14:1,1", "test");
    GameOptions::Enhanced.Set(true);
    Load(OnTheLakeRoad);
    session.Place.PositionX = atTheEdge.X();
    session.Place.PositionY = atTheEdge.Y();
    game.Tap("<Keyboard>/m");
    WaitFor<OverheadMapScreen>();
    for (int i = 0; i < 2; i++)
        game.Tap("<Keyboard>/home"); // as far up as one gets
    game.Play(2);
    const Image map = game.Picture();
    // Compares the very first pixel, a corner, with one a third of the way through the rows; haze
    // in the corner would set their blues apart.
    EXPECT_NEAR(map.pixels[0].b, map.pixels[map.width * map.height / 3].b, 15);
}

TEST_F(OnAPhone, TheMapShowsAllLandInItsView)
{
    const auto southOfTheMill = Sample::Place::Parse("1/10,14:20,38", "test");
    GameOptions::Enhanced.Set(true);
    Load(OnTheLakeRoad);
    session.Place.PositionX = southOfTheMill.X();
    session.Place.PositionY = southOfTheMill.Y();
    world.Party()->SyncToCamera();
    // A tile may stay among the terrain's children while switched off, so it has to be active to
    // count as shown.
    const auto showsTheLake = [&] {
        return std::ranges::any_of(world.Scene()->Terrain->Children(),
                                   [](const auto& tile) { return tile->name == "T011016" && tile->IsActive(); });
    };
    EXPECT_FALSE(showsTheLake()) << "from the road one doesn't see so far";
    game.Tap("<Keyboard>/m");
    WaitFor<OverheadMapScreen>();
    for (int i = 0; i < 2; i++)
        game.Tap("<Keyboard>/home"); // as far up as one gets
    game.Play(2);
    EXPECT_TRUE(showsTheLake());
    game.Tap("<Keyboard>/escape");
    WaitFor<InGameScreen>();
    // The wider view belongs to the map: once it is closed, the far tile has to be gone again.
    EXPECT_FALSE(showsTheLake());
}

TEST_F(MapScreens, ALetterThatAnswersAQuestionDoesNotTurnThem)
{
    Open();
    bool isAnswered = false;
    // The handler's assignment does two things: it notes the answer and returns true, which tells
    // the stack that the letter is used up.
    Connection question = game.services.Get<InputLayerStack>().Push(
        ActionLayer{.Id = "question", .OnAccelerator = [&](char32_t) { return isAnswered = true; }});
    const auto ask = [&]() -> Task<> {
        co_await Until([&] { return isAnswered; });
        question.End();
    };
    // The lambda is kept in a variable because the coroutine still uses its captures after it has
    // been suspended; a temporary would leave them dangling.
    const Task<> asks = ask();
    game.Tap("<Keyboard>/n");
    // The question has ended by now, within the very tap that answered it. That same N must not go
    // on to the map beneath, where it switches north-up; the next N may.
    ASSERT_TRUE(asks.IsDone());
    EXPECT_FALSE(GameOptions::NorthUpMap());
    game.Tap("<Keyboard>/n");
    EXPECT_TRUE(GameOptions::NorthUpMap());
}

TEST_F(MapScreens, WhoOpensAPackWalksNoFurtherBeneathIt)
{
    GameOptions::Enhanced.Set(true); // one walks on while a key is held
    // The same is asked of the travel view first and of the map second, with a fresh load for
    // both.
    for (const bool isOnMap : {false, true}) {
        Load(OnTheLakeRoad);
        if (isOnMap) {
            game.Tap("<Keyboard>/m");
            WaitFor<OverheadMapScreen>();
        }
        const auto place = [this] { return std::pair(session.Place.PositionX, session.Place.PositionY); };
        const auto start = place();
        game.Hold("<Keyboard>/w");
        game.Play(0.3);
        // A place, not the fixture's Camera of the same name, which it hides here.
        const auto before = place();
        EXPECT_NE(before, start);
        game.Type("1");
        WaitFor<InventoryMenu>();
        // W is still held while the menu opens, so any step taken beneath it would show.
        EXPECT_EQ(place(), before);
        game.LetGo("<Keyboard>/w");
    }
}

TEST_F(MapScreens, NobodyOpensAPackBeneathATown)
{
    Load(BeforeFennelCross);
    const auto gate = Sample::Place::Parse("1/11,15:16,20", "test");
    session.Place.PositionX = gate.X();
    session.Place.PositionY = gate.Y();
    game.Tap("<Keyboard>/m");
    WaitFor<OverheadMapScreen>();
    const auto& towns = game.services.Get<ILocationScenePlayer>();
    game.Hold("<Keyboard>/w");
    game.PlayUntil([&] { return towns.IsOpen(); });
    game.LetGo("<Keyboard>/w");
    // None of these presses may open a pack, neither now nor in the two seconds that follow: the
    // map must remain the current screen.
    for (int i = 0; i < 20; i++)
        game.Type("1");
    game.Play(2);
    EXPECT_EQ(game.services.Get<ScreenNavigator>().Current(), game.services.Share<OverheadMapScreen>());
}

TEST_F(MapScreens, TheRoadButtonTellsWhenThePartyHasLeftTheRoad)
{
    Load(OnTheLakeRoad);
    session.Place.PositionY += 2 * Sample::Place::CellSize; // where the road is
    game.Tap("<Keyboard>/m");
    WaitFor<OverheadMapScreen>();
    const auto face = [&] { return game.hand.Find("#toggle_19")->Style().BackgroundImage(); };
    const auto before = face();
    game.hand.Click("#toggle_19");
    EXPECT_TRUE(world.Party()->IsTravelling());
    EXPECT_FALSE(face() == before);
    // The journey ends here without a click, so the button has to learn of it from the party's
    // state, within one frame.
    world.Party()->DisengageTravel();
    game.Frames(1);
    EXPECT_TRUE(face() == before);
}

TEST_F(MapScreens, OneDragsTurnsAndZoomsThere)
{
    Open();
    // Tells the height and puts it back to 40000 in one go, so that each check measures a single
    // change from the same start. The first call below just resets it.
    const auto height = [&] { return std::exchange(session.Place.MapCameraZ, 40000); };
    const std::int64_t step = world.Zone()->MapZoomStep;

    game.hand.Move(Land);
    game.hand.Press();
    game.hand.Move(Land + Vec2{200, 50});
    game.hand.Release();
    // The arrow moves with the land, so it ends as far from the middle as the hand was dragged,
    // within 3 units.
    EXPECT_NEAR(OffCentre().x, 200, 3);
    EXPECT_NEAR(OffCentre().y, 50, 3);
    game.hand.Press(PointerButton::Secondary);
    game.hand.Move(Land);
    game.hand.Release(PointerButton::Secondary);
    EXPECT_NE(Arrow(), "MAPICONS.BMX#0");
    game.Tap("<Keyboard>/w");
    EXPECT_LT(Length(OffCentre()), 2) << "a step brings the party back into the middle";
    EXPECT_EQ(Arrow(), "MAPICONS.BMX#0");

    height();
    game.hand.Wheel(1);
    EXPECT_EQ(height(), 40000 + step);
    game.hand.Click("#imagebutton_81");
    EXPECT_EQ(height(), 40000 - step);
    game.Tap("<Keyboard>/pageUp");
    EXPECT_EQ(height(), 40000 + step);
    // Speaks for pointer 1, beside game.finger, so that two fingers can be down at once.
    Hand second(game.panel, game.services.Get<Devices>(), 1);
    game.finger.Move(Land);
    game.finger.Press();
    second.Move(Land + Vec2{100, 0});
    second.Press();
    // The gap between the fingers grows from 100 to 150, which is worth one zoom step; going back
    // to 100 is worth one the other way.
    second.Move(Land + Vec2{150, 0});
    EXPECT_EQ(height(), 40000 - step) << "fingers that part bring the land closer";
    second.Move(Land + Vec2{100, 0});
    EXPECT_EQ(height(), 40000 + step);
    // The second finger goes from the right of the first to below it. The gap stays 100, so this
    // is a quarter turn and no zoom.
    second.Move(Land + Vec2{0, 100}); // clockwise, and the land with them: the arrow counts the other way
    game.Frames(1);
    EXPECT_EQ(Arrow(), "MAPICONS.BMX#12");
    second.Release();
    game.finger.Release();

    for (const auto& [key, button] :
         {std::pair("<Keyboard>/home", "#imagebutton_73"), {"<Keyboard>/end", "#imagebutton_81"}}) {
        // Four taps are enough to reach the end of the range from 40000.
        for (int i = 0; i < 4; i++)
            game.Tap(key);
        const std::int64_t end = session.Place.MapCameraZ;
        game.hand.Move(Land);
        // The wheel pushes further towards the end already reached, upwards if that end lies above
        // 40000. The height must not change, and the button for that direction must give a reason
        // why it can't be clicked.
        game.hand.Wheel(end > 40000 ? 1 : -1);
        EXPECT_EQ(session.Place.MapCameraZ, end);
        EXPECT_FALSE(game.panel.WhyNoClick(*game.hand.Find(button)).empty()) << button;
    }
    game.Tap("<Keyboard>/m");
    WaitFor<InGameScreen>();
    EXPECT_EQ(Lens().farClip, before.farClip);
}

TEST_F(MapScreens, TheTravelViewIsAsItWas)
{
    Open();
    game.Tap("<Keyboard>/pageUp");
    game.Play(1);
    game.Tap("<Keyboard>/escape");
    WaitFor<InGameScreen>();
    // The pictures must agree pixel for pixel, so anything that the map leaves changed in the view
    // would show.
    EXPECT_EQ(game.Picture().pixels, picture.pixels);
}

TEST_F(MapScreens, ALightThatGoesOutThereIsSeenNoLonger)
{
    GameClock& clock = game.services.Get<GameSession>().Clock;
    constexpr int wyrmlight = 1, minutes = 30;
    Open();
    // The w of this global is above 0 while the light burns and 0 once it is out.
    const auto colored = [] { return Globals::Get(Name("_OrvLightWyrmlight")).w; };
    clock.ScheduleTimer(TimerType::Light, wyrmlight, 20 * minutes, TimerFlag::Overwrite);
    game.Frames(1);
    EXPECT_GT(colored(), 0);
    // The light goes out while the map is still open, so the change has to come through there,
    // without a return to the travel view.
    clock.ExpireTimers(TimerType::Light, wyrmlight);
    game.Frames(1);
    EXPECT_EQ(colored(), 0);
}

TEST_F(MapScreens, TheMapOfAMineGrowsAsOneWalks)
{
    Load(InTheMine);
    game.Tap("<Keyboard>/m");
    WaitFor<OverheadMapScreen>();
    // The number of meshes in the scene stands for what has been explored: walking has to add
    // some.
    const auto seen = [&] { return world.Scene()->Root->FindAll<MeshRenderer>().size(); };
    const auto before = seen();
    game.Hold("<Keyboard>/s");
    game.Play(3);
    game.LetGo("<Keyboard>/s");
    EXPECT_GT(seen(), before);
}

TEST_F(MapScreens, APitEndsTheLook)
{
    Load(InTheMine);
    game.Tap("<Keyboard>/m");
    WaitFor<OverheadMapScreen>();
    const auto pit = Sample::Place::Parse("2/20,20:25,20", "test");
    session.Place.PositionX = pit.X();
    session.Place.PositionY = pit.Y();
    world.Party()->SyncToCamera();
    game.Hold("<Keyboard>/w");
    game.PlayUntil([&] { return world.Party()->IsFalling(); });
    game.LetGo("<Keyboard>/w");
    // The order of these two waits matters: the fall first closes the map and gives back the
    // travel view, and the main menu comes after that.
    WaitFor<InGameScreen>();
    WaitFor<MainMenu>();
}

TEST_F(MapScreens, ThePartyWalksIntoTown)
{
    constexpr std::pair beforeTheFade{3.0, 1.0}; // the longest walk, and what may come after it
    Load(BeforeFennelCross);
    auto& map = game.services.Get<OverheadMapScreen>();
    const auto gate = Sample::Place::Parse("1/12,14:18,20", "test"),
               door = Sample::Place::Parse("1/12,14:18,18", "test");
    constexpr int south = 0x8000;
    session.Place.PositionX = door.X();
    session.Place.PositionY = door.Y();
    // 0x8000 is one too many for a signed 16-bit number and becomes -32768; the check further down
    // casts it back to unsigned before it compares.
    session.Place.Rotation = static_cast<std::int16_t>(south);
    world.Party()->SyncToCamera();
    game.Hold("<Keyboard>/w");
    game.PlayUntil([&] { return map.IsOpen(); });
    game.Frames(2);
    EXPECT_EQ(std::pair(session.Place.PositionX, session.Place.PositionY), std::pair(gate.X(), gate.Y()))
        << "it begins at the gate";
    EXPECT_EQ(static_cast<std::uint16_t>(session.Place.Rotation), south);
    game.LetGo("<Keyboard>/w");
    const std::int64_t height = session.Place.MapCameraZ;
    // The map is showing the walk by itself, so neither a key to leave nor one to zoom nor the
    // wheel may have an effect.
    game.Tap("<Keyboard>/escape");
    game.Tap("<Keyboard>/pageDown");
    game.hand.Move(Land);
    game.hand.Wheel(-1);
    EXPECT_TRUE(map.IsOpen());
    EXPECT_EQ(session.Place.MapCameraZ, height) << "it heeds nobody";
    int furthest = session.Place.PositionY;
    double seconds = 0;
    // The place is read before a frame runs, while the map is known to be open. After the walk the
    // party is put back at the gate, which would spoil the check.
    for (; map.IsOpen(); seconds += TestLoop::Step) {
        EXPECT_EQ(session.Place.PositionX, gate.X()) << "along the lane";
        // Y falls towards the south, so the smallest value is the furthest point: four cells
        // beyond the gate.
        furthest = std::min(furthest, session.Place.PositionY);
        game.Frames(1);
    }
    EXPECT_LT(seconds, beforeTheFade.first + beforeTheFade.second);
    EXPECT_EQ(furthest, gate.Y() - 4 * Sample::Place::CellSize);
    WaitFor<InGameScreen>();
    EXPECT_EQ(std::pair(session.Place.PositionX, session.Place.PositionY), std::pair(gate.X(), gate.Y()));
    // It went in facing south, 0x8000, and now looks the opposite way.
    EXPECT_EQ(session.Place.Rotation, 0) << "it has come out again";
}

TEST_F(MapScreens, OnALongWayIntoTownOnlyTheLandIsThere)
{
    GameOptions::Enhanced.Set(true);
    Load(BeforeFennelCross);
    constexpr int west = 0x4000;
    const auto gate = Sample::Place::Parse("1/12,14:20,20", "test");
    auto& map = game.services.Get<OverheadMapScreen>();
    const Connection held = session.HoldParty();
    // The walk is started directly and nobody awaits it; the test follows it by whether the map is
    // open.
    Forget(map.WalkIntoTownAsync(gate.X(), gate.Y(), west, {}));
    game.PlayUntil([&] { return map.IsOpen(); });
    std::set<TileResidency::Tile> tiles;
    for (game.Frames(1); map.IsOpen(); game.Frames(1)) {
        const TileResidency::Tile tile{session.Place.WorldX(), session.Place.WorldY()};
        tiles.insert(tile);
        // The land that is loaded has to move along with the party, tile by tile.
        EXPECT_EQ(world.Scene()->Residency.Centre(), tile);
        EXPECT_FALSE(game.hand.Sees("#enhanced-hud"));
    }
    // With one tile the check of the centre would hold even if it stood still, so the way must
    // cross at least one border.
    EXPECT_GT(tiles.size(), 1u);
}

TEST_F(MapScreens, TheWholeLandNamesItsTowns)
{
    Load(OnTheLakeRoad);
    game.Tap("<Keyboard>/f");
    WaitFor<FullMapView>();
    game.Play(2);
    EXPECT_TRUE(game.hand.Sees("#party-marker"));
    // The map's own coordinates are stretched by 5 across and 6 down: 133,129 lies at 665,774 on
    // the panel.
    game.hand.Move({133 * 5, 129 * 6});
    game.Frames(1);
    const auto name = [&] { return game.hand.Find("#TownLabel")->Children(); };
    // The label has one child for each character, the space included, so this name makes 12.
    EXPECT_EQ(name().size(), std::string_view("Fennel Cross").size());
    game.hand.Move({100, 100});
    game.Frames(1);
    EXPECT_TRUE(name().empty());
    game.Tap("<Keyboard>/e");
    WaitFor<InGameScreen>();

    game.Tap("<Keyboard>/f");
    WaitFor<FullMapView>();
    const Task<> pack = game.services.Get<IPackVisits>().OpenMemberAsync(0); // somebody had asked for it
    game.Play(2);
    // This Escape ends the visit to the pack and leaves the map open, which must then still answer
    // to E.
    game.Tap("<Keyboard>/escape");
    game.PlayUntil([&] { return pack.IsDone(); });
    WaitFor<FullMapView>();
    game.Play(2);
    game.Tap("<Keyboard>/e");
    WaitFor<InGameScreen>();
}

/// Without a font of its own, a translation is drawn in whatever font has its letters.
TEST_F(MapScreens, TheWholeLandNamesItsTownsInOtherLetters)
{
    const TestFolder mod;
    std::filesystem::create_directories(mod / "Lang/el");
    WriteFile(mod / "Lang/el/el.po", "msgctxt \"base:fmap:0\"\nmsgid \"Fennel Cross\"\nmsgstr \"Μάραθο\"\n");
    ModLayers::Current().Mods.Languages = {{.Folder = mod}};
    OrvResourceSettings::SetLanguage("el");
    // Comes after the folder is registered and the language is set, and before the journey is
    // loaded, so that the names are read in the translation.
    LanguagePacks::Reload();
    Load(OnTheLakeRoad);
    game.Tap("<Keyboard>/f");
    WaitFor<FullMapView>();
    game.Play(2);
    game.hand.Move({133 * 5, 129 * 6});
    game.Frames(1);
    const Ui::ElementPtr name = game.hand.Find("#TownLabel");
    // Six letters take twelve bytes in UTF-8, so this also shows that the label is split by
    // letters and not by bytes.
    ASSERT_EQ(name->Children().size(), 6u);
    const Rect place = name->Bound();
    EXPECT_NEAR(place.Centre().x, 133 * 5, 5) << "in the middle above it";
    for (const Ui::ElementPtr& letter : name->Children())
        EXPECT_GT(letter->Bound().width, 1);
}

TEST_F(MapScreens, OneMayAskToLeaveTheWholeLandAsSoonAsItIsSeen)
{
    Load(OnTheLakeRoad);
    // The empty string stands for the mouse, which clicks the button instead of pressing a key.
    for (const char* const key : {"<Keyboard>/e", "<Keyboard>/escape", ""}) {
        SCOPED_TRACE(key);
        game.Tap("<Keyboard>/f");
        game.Play(0.3); // it is still coming into sight
        if (*key)
            game.Tap(key);
        else
            game.hand.Click("#imagebutton_1");
        // The wish is uttered after 0.3 seconds and the map must still be there after 0.7. Then it
        // has to go by itself, without being asked again.
        game.Play(0.4);
        const auto isThere = [&] { return game.hand.Sees("#party-marker"); };
        EXPECT_TRUE(isThere()) << "it stays a little";
        game.PlayUntil([&] { return !isThere(); });
        WaitFor<InGameScreen>();
    }
}

TEST(FullMapTowns, AreHitByTheirIcons)
{
    const FullMapTowns map{.IconAnchorX = 10,
                           .IconAnchorY = 20,
                           .IconWidth = 41,
                           .IconHeight = 30,
                           .Towns = {{"Mint", 100, 200}, {"Rue", 110, 200}}};
    // Mint's icon covers 85 to 126 across and 195 to 225 down, Rue's lies 10 further right. Both
    // contain 126, so the first in the list wins; 127 belongs to Rue alone, and 84 to neither.
    EXPECT_EQ(map.TownAt(100 - 15, 200 - 5), 0);
    EXPECT_EQ(map.TownAt(100 - 15 + 41, 200 - 5 + 30), 0) << "edges count, and the first town";
    EXPECT_EQ(map.TownAt(100 - 15 + 42, 200), 1);
    EXPECT_EQ(map.TownAt(100 - 16, 200), std::nullopt);
    // A label 40 wide and 12 high sits in the middle of Rue's icon, which spans 95 to 136, and its
    // foot is at 200. One of 400 by 300 would begin at negative coordinates.
    EXPECT_EQ(map.LabelPlacement(1, 40, 12), (MapMarker{95, 188}));
    EXPECT_EQ(map.LabelPlacement(1, 400, 300), MapMarker()) << "it stays on the map";
}

} // namespace Quillmere
