/*
 * Plays the travel screen in a headless game and checks what the enhanced look adds, hides and
 * gives back. A test sets the options, loads a save, acts through keys, the mouse (game.hand) or a
 * finger (game.finger), lets time pass and then looks at elements, pixels or the session. The
 * pause matters, since the screen follows a change only as frames run. Tests about a single moment
 * count frames with Frames, while others use Play to let things settle.
 */
#include "engine/graphics/Sun.hpp"
#include "engine/scene/SceneObject.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/ui/travel/map/OverheadMapScreen.hpp"
#include "game/world/model/scene/ZoneEnvironment.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "tests/game/ui/travel/Journey.hpp"
#include "tests/support/LogLines.hpp"

namespace Quillmere {

namespace {

/// On a phone that is held sideways, unless something else is said.
class EnhancedTravel : public Journey {
protected:
    // At 520 by 240 there is room for touch arrows beside the screen; at 400 by 300, as on the
    // tablet, there is none.
    explicit EnhancedTravel(int width = 520, int height = 240) : Journey(width, height) {}

    // Leaves the finger as the only pointer. The two frames let the screen notice that before a
    // test looks at it.
    void TakeAwayTheMouse()
    {
        auto& devices = game.services.Get<Devices>();
        devices.hasMouse = false;
        devices.hasTouch = true;
        game.Frames(2);
    }
    auto Place() const { return std::tuple(session.Place.PositionX, session.Place.PositionY, session.Place.Rotation); }
};

class OnATablet : public EnhancedTravel {
protected:
    OnATablet() : EnhancedTravel(400, 300) {}
};

} // namespace

TEST_F(EnhancedTravel, SwitchesWorkAtOnceAndLeaveNothingBehind)
{
    Load(OnTheLakeRoad);
    // Takes the present screen as the measure, turns everything on, then takes one feature away at
    // a time, which must change the picture. Without FullScreenTravel the layout must already be
    // the old one. In the end the whole look goes off, and layout, field of view and pixels must
    // match the measure.
    const auto expectOldScreenAgain = [&](std::initializer_list<const GameOptions::Feature*> seen) {
        const std::string before = game.panel.Describe();
        const Image picture = game.Picture();
        const Camera lens = Lens();
        GameOptions::Enhanced.Set(true);
        game.Play(0.5);
        EXPECT_TRUE(game.hand.Sees("#enhanced-hud"));
        const Image all = game.Picture();
        EXPECT_TRUE(all.pixels != picture.pixels);
        for (const GameOptions::Feature* const feature : seen) {
            feature->Set(false);
            game.Play(0.2);
            EXPECT_TRUE(game.Picture().pixels != all.pixels) << feature->Key;
            if (feature == &EnhancedFeature::FullScreenTravel)
                EXPECT_EQ(game.panel.Describe(), before);
            feature->Set(true);
            game.Play(0.2);
        }
        // Two clicks leave the toggle as it was, so that it can't spoil the last comparison.
        game.hand.Click("#toggle_19"); // its face changes while it stands elsewhere
        game.hand.Click("#toggle_19");
        GameOptions::Enhanced.Set(false);
        // The first picture was taken with the pointer at 0, 0. Left over a button, it could
        // change how that button is drawn.
        game.hand.Move({0, 0});
        game.Play(0.5);
        EXPECT_EQ(game.panel.Describe(), before);
        EXPECT_EQ(Lens().fieldOfView, lens.fieldOfView);
        EXPECT_TRUE(game.Picture().pixels == picture.pixels);
    };
    using namespace EnhancedFeature;
    game.hand.Move({0, 0});
    expectOldScreenAgain({&PortraitRings, &Sky, &Lighting, &FullScreenTravel});
    game.Tap("<Keyboard>/m");
    WaitFor<OverheadMapScreen>();
    expectOldScreenAgain({&PortraitRings, &FullScreenTravel}); // no sky from above
}

TEST_F(EnhancedTravel, NoButtonShowsBesideAPageInItsFirstFrame)
{
    Load(OnTheLakeRoad);
    TakeAwayTheMouse();
    // Expects the buttons to be there, then lets a page open and allows them a single frame to go.
    // The enhanced bar belongs to one look only, the touch arrow to both.
    const auto expectNoButtons = [&](bool isEnhanced) {
        GameOptions::Enhanced.Set(isEnhanced);
        game.Frames(2);
        EXPECT_EQ(game.hand.Sees("#enhanced-hud"), isEnhanced);
        EXPECT_TRUE(game.hand.Sees("#touchpad_72"));
        {
            // It opens late in the frame, when the screen has been updated.
            const Connection opens =
                FrameLoop::Current().Each(FramePhase::Update, [&] { dialogs->HidesTheWorld = true; });
            // A second frame would hide the fault of buttons that go too late. The connection ends
            // with the block, so nothing sets the flag again once it is cleared below.
            game.Frames(1);
        }
        EXPECT_FALSE(game.hand.Sees("#enhanced-hud"));
        EXPECT_FALSE(game.hand.Sees("#touchpad_72"));
        dialogs->HidesTheWorld = false;
    };
    expectNoButtons(false);
    expectNoButtons(true);
    game.Tap("<Keyboard>/m");
    WaitFor<OverheadMapScreen>();
    expectNoButtons(false);
    expectNoButtons(true);
}

TEST_F(EnhancedTravel, NoButtonShowsBetweenADialogueAndWhatFollowsIt)
{
    GameOptions::Enhanced.Set(true);
    Load(OnTheLakeRoad);
    // Plays a dialogue of two frames. Its input layer and its mark in DialogsPlaying end when the
    // lambda returns, so the caller sees the very next frames.
    const auto talk = [&] {
        const Connection keys = game.services.Get<InputLayerStack>().Push(ActionLayer{.Id = "talk"});
        const Connection playing = session.Talk.DialogsPlaying.Begin();
        game.Frames(2);
        EXPECT_FALSE(game.hand.Sees("#enhanced-hud"));
        EXPECT_FALSE(game.hand.Sees("#touchpad_72"));
    };
    talk();
    game.Frames(1);
    EXPECT_TRUE(game.hand.Sees("#enhanced-hud")) << "nothing follows";

    // A hold on the party alone doesn't hide the buttons. Once a dialogue has hidden them, though,
    // they stay away until the hold ends, so they don't flash up before what follows.
    Connection held = session.HoldParty();
    game.Frames(2);
    EXPECT_TRUE(game.hand.Sees("#enhanced-hud")) << "it goes dark with the land";
    talk();
    game.Frames(2);
    EXPECT_FALSE(game.hand.Sees("#enhanced-hud"));
    held.End();
    game.Frames(1);
    EXPECT_TRUE(game.hand.Sees("#enhanced-hud"));

    TakeAwayTheMouse();
    for (const bool isEnhanced : {true, false}) {
        GameOptions::Enhanced.Set(isEnhanced);
        held = session.HoldParty();
        game.Frames(2);
        EXPECT_TRUE(game.hand.Sees("#touchpad_72"));
        // The flag is cleared right after the dialogue, so from then on the hold alone must keep
        // the arrow hidden.
        dialogs->HidesTheWorld = !isEnhanced; // nothing else hides them beside the old screen
        talk();
        dialogs->HidesTheWorld = false;
        game.Frames(2);
        EXPECT_FALSE(game.hand.Sees("#touchpad_72"));
        held.End();
        game.Frames(1);
        EXPECT_TRUE(game.hand.Sees("#touchpad_72"));
    }
}

TEST_F(EnhancedTravel, AFingerHasOneSetOfArrowsFromTheFirstFrameOn)
{
    GameOptions::Enhanced.Set(true);
    Load(OnTheLakeRoad);
    TakeAwayTheMouse();
    // WaitFor would let a whole second go by. This loop stops at the first frame in which the map
    // is active, and the arrows are looked for there.
    const Task<> opening = game.services.Get<OverheadMapScreen>().OpenAsync();
    while (!game.services.Get<OverheadMapScreen>().IsActiveAndEnabled())
        game.Frames(1);
    EXPECT_TRUE(game.hand.Sees("#touchpad_72"));
    EXPECT_FALSE(game.hand.Sees("#imagebutton_72"));
}

TEST_F(EnhancedTravel, TheFirstLightAfterATownShowsTheWideLand)
{
    GameOptions::Enhanced.Set(true);
    Load(BeforeFennelCross);
    const Task<> visit = game.services.Get<ILocationScenePlayer>().RunAsync(1, 1);
    game.Play(1);
    game.Tap("<Keyboard>/escape");
    const auto& screen = game.services.Get<InGameScreen>();
    EXPECT_FALSE(screen.IsActiveAndEnabled());
    const auto isLit = [](Pixel pixel) { return pixel.r + pixel.g + pixel.b > 0; };
    Image picture;
    // The picture starts without pixels, and none_of is true for an empty range, so at least one
    // frame is drawn. The loop ends at the first frame that has both the screen and some light.
    while (!screen.IsActiveAndEnabled() || std::ranges::none_of(picture.pixels, isLit)) {
        game.Frames(1);
        picture = game.Picture();
    }
    // Index of the leftmost pixel halfway down. A picture of 520 by 240 would give 520 * 120 =
    // 62400.
    const auto middleRow = static_cast<std::size_t>(picture.width * (picture.height / 2));
    EXPECT_TRUE(isLit(picture.pixels[middleRow])) << "the old picture ends far from the window's edge";
}

TEST_F(EnhancedTravel, AfterABumpTheNextTapCounts)
{
    constexpr int west = 0x4000;
    GameOptions::Enhanced.Set(true);
    Load(OnTheLakeRoad);
    StandAt(session, "1/12,14:8,12"); // before a fence
    session.Place.Rotation = west;
    world.Party()->SyncToCamera();
    // The party walks west against the fence until the key is let go. X grows to the east, so a
    // single tap backwards must raise it; a tap lost after the bump would leave it as it was.
    game.Hold("<Keyboard>/upArrow");
    game.Play(1);
    game.LetGo("<Keyboard>/upArrow");
    game.Play(0.5);
    const int atTheFence = session.Place.PositionX;
    game.Tap("<Keyboard>/downArrow");
    game.Play(0.5);
    EXPECT_GT(session.Place.PositionX, atTheFence);
}

TEST_F(EnhancedTravel, TheViewBowsOnlyToWhatIsSeen)
{
    GameOptions::Enhanced.Set(true);
    EnhancedFeature::MouseLook.Set(false);
    Load(OnTheLakeRoad);
    StandAt(session, "1/12,16:13,14");
    // 0xC000 is 49152, too large for 16 bits with a sign, so the cast makes it -16384, which is
    // the same heading.
    session.Place.Rotation = static_cast<std::int16_t>(0xC000); // to the east, where a dead goat lies
    // The y of the forward direction is below 0 when the view points down and 0 when it is level.
    // The sync comes first because the place is set by hand, and the second of play lets the view
    // settle.
    const auto slopeOfView = [this] {
        world.Party()->SyncToCamera();
        game.Play(1);
        return Lens().Forward().y;
    };
    EXPECT_LT(slopeOfView(), -0.01f);
    session.Place.PositionX += 800; // its picture is gone now
    EXPECT_NEAR(slopeOfView(), 0, 0.001f);
}

TEST_F(EnhancedTravel, RingsAndStatusTellHowThingsAre)
{
    GameOptions::Enhanced.Set(true);
    Load(BeforeFennelCross);
    // Counts the marks inside one portrait. Each condition set here adds one: two while both are
    // above 0, one when Poisoned is back at 0.
    const auto dots = [&](int place) {
        return game.hand.Find(fmt::format("#hotspot_{}", place))
            ->FindAll([](const Ui::Element& element) { return element.HasClass("enhanced-hud__dot"); })
            .size();
    };
    EXPECT_EQ(dots(2), 0u);
    auto& party = session.Party;
    ActorConditions& conditions = *party.ConditionsOf(session.Marching.ActivePartyIndices[0]);
    conditions.Set(ActorCondition::Poisoned, 10);
    conditions.Set(ActorCondition::NearDeath, 10);
    game.Frames(1);
    EXPECT_EQ(dots(2), 2u);
    conditions.Set(ActorCondition::Poisoned, 0);
    game.Frames(1);
    EXPECT_EQ(dots(2), 1u);

    EXPECT_EQ(game.hand.Find("#enhanced-hud-status")->Text(), "Fennel Cross · Day 1 · 12:00");
    Load(OnTheLakeRoad);
    EXPECT_TRUE(game.hand.Find("#enhanced-hud-status")->Text().starts_with("Day "));
}

TEST_F(EnhancedTravel, NoBlankStoneHangsOverTheLand)
{
    GameOptions::Enhanced.Set(true);
    const auto opacity = [&](std::string_view stone) { return game.hand.Find(stone)->Resolved().opacity; };
    Load(BeforeFennelCross);
    EXPECT_GT(opacity("#toggle_19"), 0);
    Load(InTheMine); // where no road can be followed, by a party without spells
    // The stone stays in the panel and is only made fully transparent, so Find still returns it.
    EXPECT_EQ(opacity("#toggle_19"), 0);
    EXPECT_GT(opacity("#imagebutton_46"), 0) << "a hole among the others";
}

TEST_F(EnhancedTravel, TheSkyKeepsTheGamesTime)
{
    GameOptions::Enhanced.Set(true);
    Load(OnTheLakeRoad);
    const auto value = [](std::string_view name) { return Globals::Get(Name(name)); };
    const auto drift = [&] { return value("_OrvSkyCloud").z; };
    const auto sun = [&]() -> const Sun& { return *world.Scene()->Environment->Object().FindAll<Sun>().at(0); };
    // The light travels along the sun's own z axis, turned into the world. A larger x means that
    // it points farther east, as it does when the sun sinks in the west.
    const auto shines = [&] { return sun().Object().WorldRotation() * Vec3{0, 0, 1}; };
    // Clouds move by 1 in 360 ticks of the clock. The 300 ticks below are worth 0.83, yet the
    // first frame may show less than 250 / 360 = 0.69 of that; two seconds later all of it must
    // have come.
    constexpr float perTick = 1 / 360.f;
    const float before = drift();
    const Vec3 way = shines();
    EXPECT_GT(sun().shadow, 0);

    session.Clock.Advance(300);
    game.Frames(1);
    EXPECT_GT(drift(), before);
    EXPECT_LT(drift(), before + 250 * perTick) << "clouds glide";
    game.Play(2);
    EXPECT_NEAR(drift(), before + 300 * perTick, 1e-3);
    // Three hours are 3 * 1800 = 5400 ticks, worth 15, and this jump must be complete in the very
    // next frame.
    session.Clock.AdvanceHours(3);
    game.Frames(1);
    EXPECT_NEAR(drift(), before + (300 + 3 * 1800) * perTick, 1e-3) << "unless hours are skipped";
    EXPECT_GT(shines().x, way.x) << "the sun goes west, shadows point east";

    Load(InTheMine);
    EXPECT_EQ(value("_OrvSkyOn").x, 0);
    EXPECT_EQ(value("_OrvSunTint").w, 0);
}

TEST_F(EnhancedTravel, NothingIsDoneAnewWhileNothingChanges)
{
    GameOptions::Enhanced.Set(true);
    Load(OnTheLakeRoad);
    const auto expectCalm = [&] {
        const auto looks = game.panel.Looks();
        game.Frames(60);
        EXPECT_EQ(game.panel.Looks(), looks);
    };
    expectCalm();
    game.Tap("<Keyboard>/m");
    WaitFor<OverheadMapScreen>();
    game.Play(1);
    expectCalm();
}

TEST_F(EnhancedTravel, FightsHaveTheScreenForThemselves)
{
    GameOptions::Enhanced.Set(true);
    Load(OnTheLakeRoad);
    // The measure is the enhanced screen here, not the old one, and it must come back whole after
    // the fight.
    const std::string before = game.panel.Describe();
    const Camera lens = Lens();
    fight->isOn = fight->isSeen = true;
    game.Frames(2);
    EXPECT_FALSE(game.hand.Sees("#enhanced-hud"));
    fight->isOn = fight->isSeen = false;
    game.Play(0.5);
    EXPECT_EQ(game.panel.Describe(), before);
    EXPECT_EQ(Lens().aspect, lens.aspect);
}

TEST_F(EnhancedTravel, AScreenThatLacksAButtonStaysAsItWas)
{
    Load(OnTheLakeRoad);
    game.hand.Find("#imagebutton_18")->Remove();
    const std::string before = game.panel.Describe();
    // Must exist before the look is switched on, to catch what is logged at that moment.
    const LogLines log;
    GameOptions::Enhanced.Set(true);
    game.Play(0.5);
    EXPECT_EQ(game.panel.Describe(), before);
    const std::string lines = log.Text(),
                      line = "EnhancedHud: REQ element 'imagebutton_18' missing; keeping the faithful layout.";
    EXPECT_NE(lines.find(line), std::string::npos) << lines;
    // The first and the last match are at the same place only if the text holds the line a single
    // time.
    EXPECT_EQ(lines.find(line), lines.rfind(line)) << "it is said once";
}

TEST_F(EnhancedTravel, AMissingPictureCostsOnlyItself)
{
    Load(OnTheLakeRoad);
    // Unlike the button in the test before, these are things the bar can do without, so it must
    // still come up.
    for (const char* const picture : {"#OrvCompassWindow", "#OrvSpellEffectCaption", "#OrvSpellEffectCaptionSymbols"})
        game.hand.Find(picture)->Remove();
    GameOptions::Enhanced.Set(true);
    game.Play(0.5);
    EXPECT_TRUE(game.hand.Sees("#enhanced-hud-status"));
}

TEST_F(EnhancedTravel, ThumbsWalkTurnAndLookAbout)
{
    GameOptions::Enhanced.Set(true);
    EnhancedFeature::ContinuousMovement.Set(false);
    Load(OnTheLakeRoad);
    EXPECT_FALSE(game.hand.Sees("#touchpad_72")) << "a mouse is at hand";
    TakeAwayTheMouse();

    // Gives the way along x plus the way along y since the last call, then counts from the new
    // place: from 1000, 2000 to 1000, 2400 it is 400. The first call counts from where the party
    // stood when the lambda was made.
    auto walked = [&, from = Place()]() mutable { // since it was last asked
        const auto [x, y, heading] = std::exchange(from, Place());
        return std::abs(x - session.Place.PositionX) + std::abs(y - session.Place.PositionY);
    };
    game.finger.Click("#touchpad_72");
    game.Play(0.5);
    const int step = walked();
    EXPECT_GT(step, 0);
    game.finger.PointAt("#touchpad_72");
    game.finger.Press();
    game.Play(1);
    game.finger.Release();
    EXPECT_GT(walked(), 2 * step) << "for as long as one holds it";
    game.Play(0.5);
    EXPECT_EQ(walked(), 0);
    const int before = session.Place.Rotation;
    game.finger.Click("#touchpad_75");
    EXPECT_NE(session.Place.Rotation, before);

    const int heading = session.Place.Rotation;
    // This drag starts on the open view, not on an arrow. The distance was last asked before the
    // turning arrow was clicked, so the 0 below covers that click as well as the drag.
    game.finger.Move({1300, 500});
    game.finger.Press();
    game.finger.Move({1500, 500});
    game.finger.Move({1600, 500});
    game.finger.Release();
    EXPECT_NE(session.Place.Rotation, heading);
    EXPECT_EQ(walked(), 0);
}

TEST_F(EnhancedTravel, ASecondThumbTurnsOnlyWhileItIsThere)
{
    GameOptions::Enhanced.Set(true);
    EnhancedFeature::ContinuousMovement.Set(false);
    Load(OnTheLakeRoad);
    TakeAwayTheMouse();
    Hand other(game.panel, game.services.Get<Devices>(), 5);
    game.finger.PointAt("#touchpad_72");
    game.finger.Press();
    other.Click("#touchpad_75");
    // Read after the second finger's tap, so the turn made by then doesn't count. From here on the
    // heading must stand still while the place changes.
    const auto [x, y, heading] = Place();
    game.Play(1);
    EXPECT_EQ(session.Place.Rotation, heading);
    EXPECT_NE(std::pair(session.Place.PositionX, session.Place.PositionY), std::pair(x, y)) << "the first one walks on";
    game.finger.Release();
}

TEST_F(EnhancedTravel, NobodyWalksOnAfterAFingerWhateverKeyWasHeld)
{
    GameOptions::Enhanced.Set(true);
    Load(OnTheLakeRoad);
    TakeAwayTheMouse();
    game.Hold("<Keyboard>/leftCtrl");
    game.finger.PointAt("#touchpad_75");
    game.finger.Press();
    // The finger goes up while Ctrl is still down, and the key follows. Neither release may leave
    // a movement running.
    game.finger.Release();
    game.LetGo("<Keyboard>/leftCtrl");
    game.Play(1);
    // A second has passed, so a step that was under way is over and only endless walking would
    // show.
    const auto place = Place();
    game.Play(1);
    EXPECT_EQ(Place(), place);
}

TEST_F(EnhancedTravel, AFingerLooksAboutRightAfterTheMouse)
{
    GameOptions::Enhanced.Set(true);
    Load(OnTheLakeRoad);
    // The mouse stays present, unlike after TakeAwayTheMouse, and the finger lands just where the
    // mouse pointed last.
    game.services.Get<Devices>().hasTouch = true;
    game.hand.Move({1300, 500});
    const int heading = session.Place.Rotation;
    game.finger.Move({1300, 500});
    game.finger.Press();
    game.finger.Move({1500, 500});
    game.finger.Release();
    EXPECT_NE(session.Place.Rotation, heading);
}

TEST_F(OnATablet, OneWalksByTheOldArrows)
{
    GameOptions::Enhanced.Set(true);
    Load(OnTheLakeRoad);
    EXPECT_FALSE(game.hand.Sees("#imagebutton_72")) << "a mouse is at hand";
    TakeAwayTheMouse();
    EXPECT_FALSE(game.hand.Sees("#touchpad_72")) << "there is no room beside the screen";
    for (const std::string_view arrow : {"#imagebutton_72", "#imagebutton_80", "#imagebutton_75", "#imagebutton_77"}) {
        // Taken anew for each arrow, since one arrow may undo what another did.
        const auto before = Place();
        game.finger.Click(arrow);
        game.Play(0.5);
        EXPECT_NE(Place(), before) << arrow;
    }
}

TEST_F(EnhancedTravel, AFingerThatStaysAsksWhatAButtonIsFor)
{
    GameOptions::Enhanced.Set(true);
    Load(OnTheLakeRoad);
    TakeAwayTheMouse();
    // Whatever was shown during the loading is dropped, so the list holds only what this finger
    // calls up.
    dialogs->Shown.clear();
    game.finger.PointAt("#imagebutton_48");
    game.finger.Press();
    // Nine tenths of the slack is still within it, so a thumb that slips this far must count as
    // staying.
    game.finger.Move(game.finger.Find("#imagebutton_48")->Bound().Centre() + Vec2{0.9f * game.panel.FingerSlack(), 0});
    game.Play(0.7);
    EXPECT_EQ(dialogs->Shown, std::vector{230});
    game.finger.Release();
    game.Play(0.2);
    EXPECT_EQ(dialogs->Shown, std::vector{230}) << "and doesn't press it";
}

} // namespace Quillmere
