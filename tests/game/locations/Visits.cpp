/*
 * Plays visits to towns in a headless game and checks what a player would see, hear and be able to
 * do, until the land is shown again. A typical test builds a Visitor, perhaps changes a loaded
 * record, enters a room by scene and letter, clicks or presses keys, and asks which words or
 * elements are on the panel. A room's sign is the usual proof that the room is back. Records are
 * changed before the entry that reads them. Many loops that press a key stop after nine turns, so
 * that an endless talk fails the test and doesn't hang it.
 */
#include "engine/platform/HiddenWindow.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/MenuSoundService.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/LocationScreen.hpp"
#include "game/records/cutscenes/AnimationResource.hpp"
#include "game/records/cutscenes/AnimatorResource.hpp"
#include "game/records/cutscenes/FrameCommands.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/records/locations/GdsScene.hpp"
#include "game/records/state/Effect.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/ui/framework/IScreenFade.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/ui/inventory/InventoryMenu.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "tests/game/locations/Visitor.hpp"
#include "tests/support/DialogWords.hpp"
#include "tests/support/LeaveAtEachWait.hpp"
#include "tests/support/LogLines.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

// These are numbers as LocationScreen's actions take them, 128 + place, while Visitor::Click takes
// the bare place: Juniper is 132 here and place 4 there. The same number means something else in
// another room, which is why three names share 128.
constexpr int Inn = 128, Juniper = 132, Chest = 128, CarawayHimself = 128, Beds = 129; // what one clicks

TEST(Town, IsSeenHeardAndLeft)
{
    Visitor visitor;
    visitor.Enter(1, 'A');
    EXPECT_TRUE(visitor.Reads("Fennel Cross"));
    EXPECT_FALSE(visitor.land->isShown);
    EXPECT_EQ(visitor.songs->song, 1101);
    visitor.Click(0, PointerButton::Secondary);
    EXPECT_TRUE(visitor.Reads("The Copper Pot. You can smell it from here."));
    // The pointer still lies on the inn's door. If this click did more than close the remark, the
    // sign would be that of the Copper Pot.
    visitor.ClickAgain();
    EXPECT_TRUE(visitor.Reads("Fennel Cross")) << "that click only ended the look";

    visitor.Click(0);
    EXPECT_TRUE(visitor.Reads("The Copper Pot"));
    EXPECT_EQ(visitor.songs->song, 1102);
    visitor.Press("escape");
    EXPECT_TRUE(visitor.Reads("Fennel Cross"));
    visitor.Click(5);
    // Place 5 leads out of town, so the visit's task ends by itself. Left then names whatever the
    // town didn't put away.
    visitor.game.Finish(visitor.visit);
    EXPECT_EQ(visitor.Left(), "");
    EXPECT_TRUE(visitor.land->isShown);
    EXPECT_EQ(visitor.songs->song, SongOfTheLand);
}

TEST(Town, ADoorOpensAtOnce)
{
    Visitor visitor;
    visitor.Enter(1, 'A');
    // Visitor::Click would play a whole second, in which the door has long opened. The bare click
    // lets the loop below count single frames, until the sign is there and the fade is gone.
    visitor.game.hand.Click("#hotspot_128");
    int frames = 0;
    for (; !visitor.Reads("The Copper Pot") || visitor.Reads("#screen-fade"); frames++)
        visitor.game.Frames(1);
    EXPECT_LE(frames, 4);
}

TEST(Town, WhoHasSpokenIsSeenUntilTheRoomIsBack)
{
    constexpr int knowsOfYarrow = 56013, knowsLakeside = 6482;
    constexpr struct {
        char room;
        int place;
        std::string_view name;
    } cases[] = {
        {'C', 0, "The Copper Pot"},              // Caraway
        {'C', 2, "The Copper Pot"},              // a song
        {'C', 4, "The Copper Pot"},              // the ladder
        {'E', 1, "The House of the Small Lamp"}, // a flight
    };
    Visitor visitor;
    // With the first flag the ladder can be climbed, as ATalkOpensTheLadderAtOnce shows; the
    // second is the value that the ringing bell sets in TheBellRingsByItself.
    visitor.session.Story.SetGlobalFlag(knowsOfYarrow, true);
    visitor.session.Story.SetGlobalFlag(knowsLakeside, true);
    (*visitor.session.Party.StatsOf(visitor.session.Marching.ActivePartyIndices[0]))[ActorAttribute::Barding] = {
        .Base = 70, .Max = 70};
    for (const auto& [room, place, name] : cases) {
        visitor.Enter(1, room);
        ASSERT_TRUE(visitor.Reads(name));
        int emptyPictures = 0;
        // Looks at what is drawn in each frame and counts those with neither words nor sign nor
        // fade nor map. A single frame of that kind between talk and room is a flicker, which a
        // look after a whole second would miss. The connection lives for one case, so the next
        // case counts for itself.
        const Connection look = FrameLoop::Current().Each(FramePhase::Draw, [&] {
            const auto sees = [&](std::string_view what) { return visitor.Reads(what); };
            emptyPictures +=
                !sees("#OrvDialogBody") && !sees("#OrvLocationSign") && !sees("#screen-fade") && !sees("#flight_map");
        });
        visitor.Click(place);
        EXPECT_FALSE(visitor.Reads(name));
        for (int page = 0; page < 9 && !visitor.Reads(name); page++)
            visitor.Press("escape");
        EXPECT_TRUE(visitor.Reads(name));
        EXPECT_EQ(emptyPictures, 0) << room << place;
    }
}

TEST(Town, TheSquareIsAnotherOneByNight)
{
    // The clock counts in steps of two seconds: 43,200 of them are 86,400 seconds, one day. Twice
    // that is the start of a day, in the night, and half a day more is noon.
    constexpr int day = 43'200;
    Visitor visitor;
    const auto hasJuniper = [&] { return visitor.Reads("#hotspot_133"); }; // with her there are six places
    visitor.session.Progress.GameTimeIn2Seconds = 2 * day;
    visitor.Enter(1, 'A');
    EXPECT_TRUE(visitor.Reads("Fennel Cross"));
    EXPECT_FALSE(hasJuniper());
    visitor.Click(0);
    // The time passes while the party is in the inn, so the square has to be chosen anew on the
    // way back and not remembered from the first entry.
    visitor.session.Progress.GameTimeIn2Seconds += day / 2;
    visitor.Press("escape");
    EXPECT_TRUE(hasJuniper());
}

TEST(Town, KeepersStandInTheirRoomsAndNotBeforeTheirPrices)
{
    constexpr int pepperSpeaks = 100020;
    Visitor visitor;
    visitor.Enter(1, 'G');
    auto& dialogs = visitor.game.services.Get<IDialogManager>();
    const auto showsWindow = [&] {
        // The speech is started without waiting for it, so that the window can be looked at while
        // she speaks. It is then read to its end, because a speech left open would be in the way
        // of the next click.
        const Task<int> speech = dialogs.ShowById(pepperSpeaks);
        visitor.game.PlayUntil([&] { return visitor.game.hand.Sees("#OrvDialogSpeakerFace"); });
        const bool isShown = visitor.game.hand.Sees("#OrvDialogViewportOutline");
        while (!speech.IsDone())
            visitor.Press("escape");
        return isShown;
    };
    EXPECT_TRUE(showsWindow());
    visitor.Click(0);
    ASSERT_TRUE(visitor.game.hand.Sees("#item_slot_0"));
    // The same speech, now before the goods of the shop, must come without the window that stood
    // around the speaker in the room.
    EXPECT_FALSE(showsWindow());
}

TEST(Town, AnswersOneClickAtATime)
{
    Visitor visitor;
    visitor.Enter(1, 'A');
    auto& screen = visitor.game.services.Get<LocationScreen>();
    // Three actions come without a frame between them, and the first one must win. The second
    // would open the inn and the third, the way back, would end the visit; the last expectation
    // shows that the latter wasn't merely put off until Juniper had spoken.
    screen.PrimaryAction(Juniper);
    screen.PrimaryAction(Inn);
    screen.PrimaryAction(1);
    visitor.game.Play(1);
    EXPECT_FALSE(visitor.Reads("Fennel Cross")) << "Juniper speaks";
    for (int i = 0; i < 9 && !visitor.Reads("Fennel Cross"); i++)
        visitor.Press("escape");
    EXPECT_TRUE(visitor.Reads("Fennel Cross"));
    EXPECT_TRUE(visitor.places.IsOpen());
}

TEST(Town, ADoubleClickOpensWordsOrClosesThem)
{
    constexpr int bottles = 5;
    Visitor visitor;
    visitor.Enter(1, 'C');
    // The pointer stays here for the whole test, since DoubleClick presses wherever it is.
    visitor.game.hand.PointAt(fmt::format("#hotspot_{}", 128 + bottles));
    for (const double pause : {0.1, 0.3, 0.4}) {
        SCOPED_TRACE(pause);
        // A double click must count as one: the first pair opens the words and the second closes
        // them. If the second click of a pair counted for itself, it would close what the first
        // had just opened, or open again what it had closed. Each pause thus starts from the room
        // with its sign.
        for (const bool opens : {true, false}) {
            visitor.DoubleClick(pause);
            EXPECT_EQ(visitor.Reads("The Copper Pot"), !opens);
        }
    }
}

TEST(Town, ADoubleRightClickOpensARemarkOrClosesIt)
{
    constexpr int beds = 1;
    Visitor visitor;
    visitor.Enter(1, 'C');
    visitor.game.hand.PointAt(fmt::format("#hotspot_{}", 128 + beds));
    for (const double pause : {0.1, 0.3, 0.4}) {
        SCOPED_TRACE(pause);
        for (const bool opens : {true, false}) {
            visitor.DoubleClick(pause, PointerButton::Secondary);
            // The remark's own words are looked for, since a look that opened something else would
            // hide the sign as well.
            EXPECT_EQ(visitor.Reads("Two beds, one blanket each, no moths."), opens);
        }
    }
}

TEST(Town, ADoubleClickOnARemarkAsksForNoBed)
{
    constexpr int beds = 1;
    Visitor visitor;
    visitor.Enter(1, 'C');
    for (const double pause : {0.1, 0.3, 0.4}) {
        SCOPED_TRACE(pause);
        // The first click of the pair closes this remark, and the second then falls on the beds
        // themselves. Taken for itself, it would open the panel that asks about a night's rest.
        visitor.Click(beds, PointerButton::Secondary);
        visitor.DoubleClick(pause);
        EXPECT_FALSE(visitor.Reads("#OrvInnPanel"));
    }
}

TEST(Town, DoesntHoldUpWhoClicksBeforeTheRoomIsBack)
{
    constexpr int shelf = 0, pepper = 1;
    Visitor visitor;
    visitor.Enter(1, 'G');
    // Found while the room is still to be seen, because the goods will lie over it and the clicks
    // below need the place where Pepper stands.
    const Vec2 place = visitor.game.hand.Find(fmt::format("#hotspot_{}", 128 + pepper))->Bound().Centre();
    visitor.Click(shelf);
    visitor.game.Play(1);
    visitor.game.hand.Move(place);
    // Tap and not Press, which would play a whole second. The clicks have to fall while the shop
    // closes: the first 0.15 seconds after the key, the second at 0.45 seconds. At least one of
    // them must reach Pepper.
    visitor.game.Tap("<Keyboard>/escape");
    for (const double pause : {0.15, 0.3}) {
        visitor.game.Play(pause);
        visitor.game.hand.Press();
        visitor.game.hand.Release();
    }
    visitor.game.Play(1);
    EXPECT_FALSE(visitor.Reads("Pepper's Shop")) << "she speaks";
}

TEST(Town, ATouchOnTheWayOutAsksFirst)
{
    Visitor visitor;
    visitor.Enter(1, 'A');
    constexpr std::string_view road = "#hotspot_133";
    // A finger can't hover to learn where a place leads, so the first touch must leave the visit
    // open. Two seconds lie between the touches, so they are no double click.
    visitor.game.finger.Click(road);
    visitor.game.Play(2);
    EXPECT_TRUE(visitor.places.IsOpen());
    visitor.game.finger.Click(road);
    visitor.game.Play(2);
    EXPECT_FALSE(visitor.places.IsOpen());
}

TEST(Town, KeysAndPointerMeanTheSamePlaceWhereTwoOverlap)
{
    constexpr int mill = 2, wayOut = 5;
    Visitor visitor;
    auto& places = visitor.Record<GdsScene>("GDS1A.DAT").Hotspots;
    const auto spot = [&](int place) { return visitor.game.hand.Find(fmt::format("#hotspot_{}", 128 + place)); };
    // The height is doubled so that the mill reaches over the path. A click on the mill's middle
    // would now mean the path.
    places[mill].Height *= 2; // its middle lies on the path
    visitor.Enter(1, 'A');
    for (int taps = 0; taps < 9 && visitor.game.panel.Focused() != spot(mill); taps++)
        visitor.Press("tab");
    // Tab has brought the focus to the mill, and this key clicks at the pointer. Both agree if the
    // pointer was put where the mill can really be hit, and then the smith's room opens and not
    // the land.
    visitor.Press("numpad5"); // clicks where the pointer is
    visitor.game.PlayUntil([&] { return visitor.Reads("The Mill and Forge"); });
    visitor.game.Play(1);
    visitor.Press("escape");

    // The other way round: the mill had the focus before, but now the pointer is on the path, and
    // Enter must follow what lies under the pointer.
    visitor.game.hand.PointAt(fmt::format("#hotspot_{}", 128 + wayOut));
    visitor.Press("enter");
    EXPECT_TRUE(visitor.land->isShown) << "the path lies on top";
}

TEST(Town, APadTakesNothingUnseen)
{
    constexpr std::string_view take = "<Gamepad>/buttonSouth", inn = "The Copper Pot";
    Visitor visitor;
    HeadlessGame& game = visitor.game;
    visitor.Enter(1, 'A');
    game.hand.PointAt("#hotspot_128"); // in the inn, Caraway stands there
    game.Tap(take);
    game.PlayUntil([&] { return visitor.Reads(inn); });
    // The room has come in this very frame and the pointer lies on Caraway. A button pressed again
    // out of impatience must not start a talk with him.
    game.Tap(take);
    game.Play(1);
    EXPECT_TRUE(visitor.Reads(inn)) << "pressed until the room came";

    auto& devices = game.services.Get<Devices>();
    devices.hasMouse = false; // a tablet, whose pointer doesn't show
    devices.hasTouch = true;
    // Lets the game notice the changed devices before the button is pressed.
    game.Play(1);
    game.Tap(take);
    game.Play(1);
    // With no pointer to be seen, the player can't know that Caraway is meant, so the button does
    // nothing until the pad has chosen a place. After that the same button works.
    EXPECT_TRUE(visitor.Reads(inn));
    game.Tap("<Gamepad>/dpad/right"); // the beds
    game.Play(1);
    game.Tap(take);
    game.Play(1);
    EXPECT_FALSE(visitor.Reads(inn));
}

TEST(Town, AFingerThatSlipsStillReadsWhatItAskedFor)
{
    constexpr std::string_view words = "The Copper Pot. You can smell it from here.";
    Visitor visitor;
    visitor.game.window.dotsPerInch = 400; // a phone's
    visitor.game.services.Get<Devices>().hasTouch = true;
    visitor.Enter(1, 'A');
    Hand& finger = visitor.game.finger;
    const Vec2 inn = finger.Find("#hotspot_128")->Bound().Centre();
    finger.Move(inn);
    finger.Press();
    // The finger is still down: resting on the door for a second is what opens the remark.
    visitor.game.Play(1);
    EXPECT_TRUE(visitor.Reads(words));
    // Nine tenths of what a finger may slip, so it still counts as resting. Lifting it there must
    // neither close the remark nor open the door; the next touch closes it.
    finger.Move(inn + Vec2{0.9f * visitor.game.panel.FingerSlack(), 0});
    finger.Release();
    visitor.game.Play(1);
    EXPECT_TRUE(visitor.Reads(words));
    finger.Press();
    finger.Release();
    visitor.game.Play(1);
    EXPECT_FALSE(visitor.Reads(words));
}

TEST(Town, ARemarkStaysWhileAHandRestsOnTheMouse)
{
    constexpr int inn = 0;
    constexpr std::string_view words = "The Copper Pot. You can smell it from here.";
    Visitor visitor;
    visitor.Enter(1, 'A');
    visitor.Click(inn, PointerButton::Secondary);
    const Ui::Panel& panel = visitor.game.panel;
    // Kept in pixels of the window, so that 15 and 30 mean what a hand moves, whatever the panel's
    // scale. Both are measured from this place and not from one another. The limit lies between
    // them: at 15 the remark stays, at 30 it is gone.
    const Vec2 place = panel.ToScreen(visitor.game.hand.Find("#hotspot_128")->Bound().Centre());
    for (const float pixels : {15, 30}) {
        visitor.game.hand.Move(panel.FromScreen(place + Vec2{pixels, 0}));
        visitor.game.Play(1);
        EXPECT_EQ(visitor.Reads(words), pixels == 15) << pixels;
    }
}

TEST(Town, ALongLookIsReadPageByPage)
{
    Visitor visitor;
    // True when the last page is on the panel, which tells whether a page was turned.
    const auto ends = [&] { return DialogWords(visitor.game.panel).ends_with("closed for supper."); };
    visitor.Enter(1, 'A');
    visitor.game.hand.Click("#hotspot_130", PointerButton::Secondary);
    // A tenth of a second is too short for the remark to be open. Its end must not flash up before
    // its beginning.
    visitor.game.Play(0.1);
    EXPECT_FALSE(ends()) << "while it opens";
    visitor.game.Play(1);
    EXPECT_TRUE(DialogWords(visitor.game.panel).starts_with("The mill wheel turns."));
    EXPECT_FALSE(ends());
    // The first key turns the page and the second closes the remark, after which the square's own
    // description is back.
    visitor.Press("space");
    EXPECT_TRUE(ends());
    visitor.Press("space");
    EXPECT_TRUE(DialogWords(visitor.game.panel).starts_with("Every chimney smokes"));
}

TEST(Town, ALookAtSomethingMayGoOn)
{
    Visitor visitor;
    visitor.Enter(1, 'A');
    visitor.Click(1, PointerButton::Secondary);
    EXPECT_TRUE(DialogWords(visitor.game.panel).starts_with("Pepper's shop."));
    // One dialogue leads on to the next, so the key must bring the second one and not the square's
    // description.
    visitor.Press("space");
    EXPECT_TRUE(DialogWords(visitor.game.panel).starts_with("I only wanted to know"));
    visitor.Press("space");
    EXPECT_TRUE(DialogWords(visitor.game.panel).starts_with("Every chimney smokes"));
}

TEST(Town, ALookAtSomethingMaySendThePartyAway)
{
    constexpr int toBed = 100139;
    Visitor visitor;
    // The look at Pepper's shop now gets words that lead to the inn. A remark is read by another
    // path than a talk, and it must obey such an order too.
    visitor.Record<GdsScene>("GDS1A.DAT").Hotspots[1].ExamineDialogId = toBed;
    visitor.Enter(1, 'A');
    visitor.Click(1, PointerButton::Secondary);
    visitor.Press("space");
    // The key only ends the words. The change of room takes longer than the second that Press
    // plays.
    visitor.game.Play(2);
    EXPECT_TRUE(visitor.Reads("The Copper Pot"));
}

/// Four seconds more pass when one comes in, and before the smith speaks.
static void MakeSmithSlow(Visitor& visitor)
{
    constexpr int oneComesIn = 36, heSpeaks = 26;
    auto& frames = visitor.Record<AnimationResource>("G2.TTM").Frames;
    const auto work = std::make_shared<FrameCommands::SetFramesDuration>();
    work->Amount = 240;
    for (const int scene : {oneComesIn, heSpeaks}) {
        const auto first = std::ranges::find(frames, scene, &Frame::Tag);
        // The tag moves to a new frame put before the old one, so whoever looks for the scene
        // starts with four seconds of waiting and runs on into the old pictures. The tag is taken
        // off before the insertion, which may make the iterator invalid. For the same reason each
        // scene is searched anew. Both tags have to be there.
        first->Tag.reset();
        frames.insert(first, {.Commands = {work}, .Tag = scene});
    }
}

TEST(Town, WaitsThreeSecondsAtMostForWhatMoves)
{
    constexpr std::string_view sign = "The Mill and Forge", speaker = "Mustard";
    constexpr int mustard = 1;
    for (const bool isPatient : {true, false}) {
        SCOPED_TRACE(isPatient);
        Visitor visitor;
        MakeSmithSlow(visitor);
        // Expects nothing yet, then either waits or clicks, and expects the words. Entering or
        // clicking has already played one second, so three more pass the limit, while the smith's
        // work alone takes four and the old pictures follow.
        const auto watch = [&](std::string_view words) {
            EXPECT_FALSE(visitor.Reads(words));
            if (isPatient)
                visitor.game.Play(3);
            else
                visitor.ClickAgain();
            EXPECT_TRUE(visitor.Reads(words)) << words;
        };
        visitor.Enter(1, 'F');
        // The impatient click falls where the pointer is, which is on Mustard. It must only skip
        // the pictures and not speak to him, or the sign wouldn't come.
        visitor.game.hand.Move(visitor.game.hand.Find(fmt::format("#hotspot_{}", 128 + mustard))->Bound().Centre());
        watch(sign);
        visitor.Click(mustard);
        watch(speaker);
        for (int i = 0; i < 9 && !visitor.Reads(sign); i++)
            visitor.Press("escape");
        EXPECT_TRUE(visitor.Reads(sign)) << "at once, for one has seen him";
    }
}

TEST(Town, WhatMovesMeanwhileIsSeen)
{
    constexpr int mustard = 1;
    Visitor visitor;
    MakeSmithSlow(visitor);
    visitor.Enter(1, 'F');
    // Two seconds after the entry the smith is still at work. The fade must be over by now, or the
    // player would wait before a dark screen.
    visitor.game.Play(1);
    EXPECT_FALSE(visitor.Reads("#screen-fade"));
    visitor.game.Play(3);
    visitor.Click(mustard);
    visitor.game.Play(1);
    EXPECT_FALSE(visitor.Reads("#screen-fade"));
    EXPECT_FALSE(visitor.Reads("Mustard")) << "he works";
}

/// Lets one of the village's scenes say something, with its first picture or its last.
static void LetSpeak(Visitor& visitor, int scene, bool isLate, int dialog, int mode = 0)
{
    auto& frames = visitor.Record<AnimationResource>("G2.TTM").Frames;
    auto at = std::ranges::find(frames, scene, &Frame::Tag);
    // From the first picture of the scene on to its last, the one before the next tagged frame.
    // Another scene has to follow in the list for this to end.
    while (isLate && !std::next(at)->Tag)
        ++at;
    const auto words = std::make_shared<FrameCommands::DialogCommand>();
    words->Dialog16Id = dialog;
    words->Arg2 = mode;
    // Put before the frame's last command, so that this one stays last. The frame must have at
    // least one.
    at->Commands.insert(std::prev(at->Commands.end()), words);
}

/// The smith's work takes more than four seconds, and the room speaks after three.
TEST(Town, APictureThatSpeaksLateIsHeard)
{
    constexpr int wayIn = 36, whileHeSpeaks = 26, mustard = 1;
    constexpr std::string_view said = "The lamp was lit", description = "A wheel for the flour", speaker = "Mustard";
    const auto reads = [](const Visitor& visitor, std::string_view words) {
        return DialogWords(visitor.game.panel).starts_with(words);
    };
    const struct {
        const char* what;
        int scene;
        std::function<void(Visitor&)> come;
    } cases[] = {
        {"who waits reads the description first", wayIn,
         [&](Visitor& visitor) {
             // Three seconds in, the room gives up waiting and speaks. The smith works on behind
             // its description, and his last picture then has its say as well.
             visitor.game.PlayUntil([&] { return reads(visitor, description); });
             visitor.game.Play(3);
         }},
        {"who clicks skips only what moves", wayIn, [&](Visitor& visitor) { visitor.ClickAgain(); }},
        {"who is spoken to ends first", whileHeSpeaks,
         [&](Visitor& visitor) {
             // The way in has to be over first, so that the click is a click on Mustard and
             // doesn't merely skip pictures.
             visitor.game.Play(4);
             visitor.Click(mustard);
             visitor.game.Play(5);
             EXPECT_TRUE(visitor.Reads(speaker));
             // Mustard's own words must come before those of the picture. The loop stops as soon
             // as the picture speaks, and his name must be gone by then.
             for (int i = 0; i < 9 && !reads(visitor, said); i++)
                 visitor.Press("escape");
             EXPECT_FALSE(visitor.Reads(speaker));
         }},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Visitor visitor;
        MakeSmithSlow(visitor);
        LetSpeak(visitor, c.scene, true, 6);
        visitor.Enter(1, 'F');
        c.come(visitor);
        EXPECT_TRUE(reads(visitor, said)) << DialogWords(visitor.game.panel);
        // However the picture's words came, they end here, and the room must be as if they had
        // never been: its description and its sign are back.
        visitor.Press("enter");
        visitor.game.Play(3);
        EXPECT_TRUE(reads(visitor, description)) << DialogWords(visitor.game.panel);
        EXPECT_TRUE(visitor.Reads("The Mill and Forge"));
    }
}

/// A room opens in the dark, and a hotspot's picture behind the one before.
TEST(Town, APictureThatSpeaksAtOnceIsSeen)
{
    constexpr int wayIn = 36, whileCarawaySpeaks = 13;
    for (const int scene : {wayIn, whileCarawaySpeaks}) {
        SCOPED_TRACE(scene);
        Visitor visitor;
        // The words sit in the very first picture, when the room is still dark or the picture of
        // the click isn't drawn yet.
        LetSpeak(visitor, scene, false, 6);
        visitor.Enter(1, scene == wayIn ? 'F' : 'C');
        if (scene != wayIn)
            visitor.Click(0);
        EXPECT_TRUE(DialogWords(visitor.game.panel).starts_with("The lamp was lit"));
        EXPECT_FALSE(visitor.Reads("#screen-fade"));
        EXPECT_FALSE(visitor.Reads("#OrvLocationSign"));
        // A look at the first pixel alone: red above 50 means that there is something lighter than
        // black behind the text.
        EXPECT_GT(visitor.game.Picture().pixels[0].r, 50) << "there is a page for the words, which are black";
        visitor.game.Play(1);
        // The darkness was lifted for the words and must still work while they stand. The task is
        // held, since it carries the darkness.
        const Task<DarknessPtr> dark = visitor.game.services.Get<IScreenFade>().FadeOutAsync();
        visitor.game.Play(1);
        EXPECT_TRUE(visitor.Reads("#screen-fade")) << "a book may open, which fades";
    }
}

/// The inn's way in is also the script that keeps its picture alive.
TEST(Town, APictureSpeaksOnceThoughItIsAskedForTwice)
{
    constexpr int inn = 3, caraway = 0;
    constexpr std::string_view sign = "The Copper Pot";
    Visitor visitor;
    LetSpeak(visitor, inn, false, 6);
    const auto speaks = [&] { return DialogWords(visitor.game.panel).starts_with("The lamp was lit"); };
    visitor.Enter(1, 'C');
    EXPECT_TRUE(speaks());
    visitor.Press("enter");
    EXPECT_TRUE(visitor.Reads(sign));
    visitor.Click(caraway);
    // After the talk the inn's picture is started again by the same script that spoke on the way
    // in. Looked at after each key, so that words which come and go between two pages are noticed
    // too.
    for (int page = 0; page < 9 && !visitor.Reads(sign); page++) {
        visitor.Press("escape");
        EXPECT_FALSE(speaks());
    }
    EXPECT_TRUE(visitor.Reads(sign));
}

TEST(Town, ABookThatAPictureOpensLeadsBackToTheRoom)
{
    constexpr int wayIn = 36, whileHeSpeaks = 26, mustard = 1, book = 11, opensBook = 2;
    const std::pair<int, bool> cases[] = {{wayIn, false}, {wayIn, true}, {whileHeSpeaks, false}};
    for (const auto& [scene, isLate] : cases) {
        SCOPED_TRACE(fmt::format("{} {}", scene, isLate));
        Visitor visitor;
        LetSpeak(visitor, scene, isLate, book, opensBook);
        visitor.Enter(1, 'F');
        // Long enough for the last picture of the way in. In the case of the smith, the room is
        // ready by then for the click.
        visitor.game.Play(5);
        if (scene == whileHeSpeaks)
            visitor.Click(mustard);
        EXPECT_EQ(DialogWords(visitor.game.panel), "");
        const auto& screens = visitor.game.services.Get<ScreenNavigator>();
        // While the book is open, it is the navigator's screen. Enter turns its pages until the
        // land is the current screen again.
        for (int page = 0; page < 9 && screens.Current() != visitor.land; page++)
            visitor.Press("enter");
        visitor.game.Play(5);
        // The land is current but not shown: its ShowAsync saw that the room covers it and had the
        // room revealed in its stead.
        EXPECT_FALSE(visitor.land->isShown);
        // In the third case the book was opened in the midst of a talk, which still has to be read
        // to its end.
        for (int i = 0; i < 9 && !visitor.Reads("The Mill and Forge"); i++)
            visitor.Press("escape"); // from the smith
        EXPECT_TRUE(visitor.Reads("The Mill and Forge"));
    }
}

TEST(Town, TheBellRingsByItself)
{
    Visitor visitor;
    visitor.Enter(3, 'A');
    EXPECT_TRUE(visitor.Reads("The bell rings by itself. Or the wind is bored."));
    // The words come without a click, so the sign has to wait until they have been read.
    EXPECT_FALSE(visitor.Reads("The Shrine"));
    visitor.Press("enter");
    EXPECT_TRUE(visitor.Reads("The Shrine"));
    EXPECT_EQ(visitor.session.Story.GetGlobalValue(6482), 1) << "the party knows the second temple";
}

TEST(Town, YarrowsChairEndsTheChapterAndNobodySeesTheLandAgain)
{
    Visitor visitor;
    bool isLandSeen = false, isWordSeen = false;
    // Looks at each drawn frame, since a glimpse of the land may last for one. The land counts as
    // seen when it is shown and the fade isn't fully dark. The connection is declared last and so
    // ends before the things it looks at.
    const Connection watches = FrameLoop::Current().Each(FramePhase::Draw, [&] {
        const auto& hand = visitor.game.hand;
        const bool isDark = hand.Sees("#screen-fade") && hand.Find("#screen-fade")->Resolved().opacity >= 1;
        isLandSeen |= visitor.land->isShown && !isDark;
        isWordSeen |= hand.Sees("#screen-fade") && hand.Sees("#software-cursor");
    });
    visitor.session.Story.SetGlobalFlag(301, true);
    visitor.Enter(1, 'E');
    // The game starts in the land, so both may be true already. What counts is what is seen from
    // the click on the chair onwards.
    isLandSeen = isWordSeen = false;
    visitor.Click(3);
    for (int i = 0; i < 9 && visitor.places.IsOpen(); i++)
        visitor.Press("enter");
    visitor.game.Play(1);
    EXPECT_FALSE(isLandSeen);
    EXPECT_FALSE(isWordSeen) << "nobody talks to a chair while the room fades";
    EXPECT_EQ(visitor.session.Progress.ChapterTransitionPending, 0) << "the next one begins";
    EXPECT_TRUE(visitor.game.services.Get<IGameFlow>().Busy());
}

/// An entry of a dialogue in Fennel Cross, to change it.
static DialogEntry& EntryOf(Visitor& visitor, std::uint32_t dialog)
{
    // Refers into the loaded record, so a change holds for the whole game of this visitor. The
    // entry has to exist.
    return *std::ranges::find(visitor.Record<Dialog>("DIAL_Z01.DDX").Entries, dialog, &DialogEntry::Id);
}

// Works for songs and for single sounds alike: SoundsWhenOneComesInAndNotAfterEachWord gives it
// both and finds the one in Songs and the other among the cues.
static void LetSound(DialogEntry& entry, int audio)
{
    const auto action = std::make_shared<PlayAudioAction>();
    action->AudioId = audio;
    action->Timing = PlayAudioTiming::WithActions;
    entry.Actions.push_back(action);
}

TEST(Town, IsLeftWhenATalkEndsTheGameOrTheChapter)
{
    constexpr int endsChapter = 30017, shelf = 5, altar = 0;
    constexpr std::uint32_t whatBorageSees = 100098, whatTheOilSays = 100094;
    for (const auto& [key, value, isAtTheAltar] :
         {std::tuple(GlobalKeys::PartyDown, 2, false), {endsChapter, 1, false}, {endsChapter, 1, true}}) {
        SCOPED_TRACE(fmt::format("{} {}", key, isAtTheAltar));
        Visitor visitor;
        const auto ends = std::make_shared<SetVarEffect>();
        // The effect counts its variables from GlobalKeys::Vars, so the full key has to be brought
        // down by that much.
        ends->Var = key - GlobalKeys::Vars;
        ends->Value = value;
        const auto action = std::make_shared<GlobalEffectAction>();
        action->Effect = ends;
        EntryOf(visitor, isAtTheAltar ? whatTheOilSays : whatBorageSees).Actions.push_back(action);
        visitor.Enter(1, isAtTheAltar ? 'E' : 'C');
        visitor.Click(isAtTheAltar ? altar : shelf);
        // At the altar the words that end the chapter follow an answer, while at the shelf the
        // click is enough.
        if (isAtTheAltar)
            visitor.game.hand.Click("Listen");
        visitor.game.Play(2);
        // The effect hangs on the very entry that is being shown. If the visit ended with the
        // effect, the player would lose the words.
        EXPECT_TRUE(visitor.places.IsOpen()) << "the words are read first";
        visitor.Press("enter");
        visitor.game.Play(2);
        EXPECT_FALSE(visitor.places.IsOpen());
    }
}

TEST(Town, ATalkOpensTheLadderAtOnce)
{
    constexpr int caraway = 0, knowsOfYarrow = 56013;
    constexpr std::string_view ladder = "#hotspot_132";
    Visitor visitor;
    visitor.Enter(1, 'C');
    EXPECT_FALSE(visitor.Reads(ladder));
    visitor.Click(caraway);
    // Set in the middle of the talk, after the room was built without the ladder. It must be there
    // when the talk ends, without leaving the room.
    visitor.session.Story.SetGlobalFlag(knowsOfYarrow, true); // as he does when he is asked about Yarrow
    for (int page = 0; page < 9 && !visitor.Reads("The Copper Pot"); page++)
        visitor.Press("escape");
    EXPECT_TRUE(visitor.Reads(ladder));
    // First no and then yes, for after yes the party is in the loft and there is no ladder to
    // click.
    for (const bool climbs : {false, true}) {
        visitor.Click(4);
        // Ends Caraway's words, behind which the question waits. If the question had come at once,
        // this key would have answered no, and no "Yes" would be left to read.
        visitor.Press("escape");
        EXPECT_TRUE(visitor.Reads("Yes")) << "first somebody reads what Caraway says, though he waits for nobody";
        visitor.Press(climbs ? "enter" : "escape");
        EXPECT_TRUE(visitor.Reads(climbs ? "The Loft" : "The Copper Pot"));
    }
}

TEST(Town, NobodyComesAndGoesByChanceDuringAVisit)
{
    Visitor visitor;
    constexpr int ladder = 4, draw = 53002; // 0 or 1
    const auto gate = std::make_shared<RandomCondition>();
    gate->Bound = draw - GlobalKeys::Draws;
    // Of the two draws only 1 opens the ladder, so it should be there in about half of the visits.
    gate->Min = 1;
    visitor.Record<GdsScene>("GDS1C.DAT").Hotspots[ladder].VisibilityGate = gate;
    std::set<bool> visits;
    for (int visit = 0; visit < 12; visit++) {
        visitor.Enter(1, 'C');
        const bool isThere = visitor.Reads("#hotspot_132");
        visits.insert(isThere);
        // After each look the room comes back and asks again which places it has. A new draw at
        // that moment would let the ladder come and go before the player's eyes.
        for (int look = 0; look < 4; look++) {
            visitor.Click(1, PointerButton::Secondary);
            visitor.Press("escape");
            ASSERT_EQ(visitor.Reads("#hotspot_132"), isThere);
        }
        visitor.places.Abandon();
        // Gives the abandoned visit time to close before the next one starts.
        visitor.game.Play(1);
    }
    // Both outcomes came up, so the draw is made anew for each visit. Twelve fair draws would all
    // be alike once in 2,048 times.
    EXPECT_EQ(visits.size(), 2u);
}

/// In Pepper's shop nothing moves: the picture of the way in is all there is.
TEST(Town, PepperStandsInHerShopAgainWhenSheHasSpoken)
{
    Visitor visitor;
    visitor.Enter(1, 'G');
    visitor.game.Play(2);
    // Counts the pixels whose red differs by more than 20, so that slight differences in shade
    // don't matter. Both pictures must have the same size.
    const auto changedSince = [&](const Image& before) {
        const Image now = visitor.game.Picture();
        int changed = 0;
        for (std::size_t i = 0; i < now.pixels.size(); i++)
            changed += std::abs(now.pixels[i].r - before.pixels[i].r) > 20;
        return changed;
    };
    // Taken two seconds after the room was entered, when it has come to rest, as a measure for the
    // empty shop counter and the keeper behind it.
    const Image before = visitor.game.Picture();
    visitor.Click(1);
    EXPECT_GT(changedSince(before), 1000) << "she is close by, and speaks";
    for (int page = 0; page < 9 && !visitor.Reads("Pepper's Shop"); page++)
        visitor.Press("escape");
    visitor.game.Play(2);
    // The limit is not zero because the click moved the pointer onto Pepper. It is half of what
    // her coming closer must change at least.
    EXPECT_LT(changedSince(before), 500) << "but for the pointer";
}

TEST(Town, SoundsWhenOneComesInAndNotAfterEachWord)
{
    constexpr int inTheTown = 1101, ofTheRoad = 1105, bell = 62, road = 5;
    constexpr std::uint32_t square = 100070, lookAtTheRoad = 100084;
    Visitor visitor;
    LetSound(EntryOf(visitor, square), bell);
    LetSound(EntryOf(visitor, lookAtTheRoad), ofTheRoad);
    int bells = 0;
    // Counts the bell and no other cue, so the sounds of clicks and doors can't spoil the number.
    const Connection cues =
        visitor.game.services.Get<MenuSoundService>().CueRequested.Connect([&](int sound) { bells += sound == bell; });
    visitor.Enter(1, 'A');
    visitor.game.Play(2);
    EXPECT_EQ(bells, 1);
    EXPECT_EQ(visitor.songs->song, inTheTown);
    visitor.Click(road, PointerButton::Secondary);
    EXPECT_EQ(visitor.songs->song, ofTheRoad);
    visitor.Press("enter");
    visitor.game.Play(2);
    // The look brought the song of the road, and its end must bring back that of the town. The
    // square's words return as well, but their bell must not ring a second time.
    EXPECT_EQ(visitor.songs->song, inTheTown);
    EXPECT_EQ(bells, 1);
}

/// The sign hangs over the edge of the room's picture, where a page would cover it, and names would stand before it.
TEST(Town, HidesNoSignBehindItsWords)
{
    constexpr std::uint32_t inn = 100072, beds = 100086;
    constexpr int borage = 2;
    Visitor visitor;
    // Two changes that would each draw something over the sign: the flag asks for a page around
    // the room's own words, and the actor below gives the remark a name.
    EntryOf(visitor, inn).Set(DialogEntryFlags::IsolatePalette);
    EntryOf(visitor, beds).ActorNumber = borage;
    visitor.Enter(1, 'C');
    EXPECT_TRUE(visitor.Reads("#OrvLocationSign"));
    EXPECT_FALSE(visitor.Reads("#OrvDialogViewportOutline"));
    visitor.Click(1, PointerButton::Secondary);
    EXPECT_TRUE(visitor.Reads("Two beds, one blanket each, no moths."));
    // The remark has the name in the sign's place, so the sign gives way while it stands and
    // returns afterwards.
    EXPECT_FALSE(visitor.Reads("#OrvLocationSign"));
    visitor.Press("enter");
    EXPECT_TRUE(visitor.Reads("#OrvLocationSign"));
}

TEST(Town, ChestsOpenThePack)
{
    Visitor visitor;
    visitor.Enter(1, 'B');
    visitor.Click(0);
    const auto pack = visitor.game.services.Share<InventoryMenu>();
    auto& screens = visitor.game.services.Get<ScreenNavigator>();
    EXPECT_EQ(screens.Current(), pack);
    EXPECT_FALSE(visitor.Reads("The Loft"));
    visitor.Press("escape");
    // As far as the navigator knows, the pack closed onto the land. The land in turn had the loft
    // revealed, as its sign shows.
    EXPECT_EQ(screens.Current(), visitor.land);
    EXPECT_TRUE(visitor.Reads("The Loft"));
}

TEST(Town, DealsAndHeals)
{
    const struct {
        char room;
        int hotspot;
        // Empty where the click leads to the goods without a question.
        std::string_view answer;
    } cases[] = {{'G', 0, ""}, {'F', 0, ""}, {'E', 0, "Blessing"}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.room);
        Visitor visitor;
        visitor.Enter(1, c.room);
        // In the smith's room pictures move on the way in, and a click before their end would only
        // skip them.
        visitor.game.Play(3);
        visitor.Click(c.hotspot);
        if (!c.answer.empty())
            visitor.game.hand.Click(c.answer);
        const auto pack = visitor.game.services.Share<InventoryMenu>();
        // Whatever is said first is read away, until the pack is open for the deal.
        for (int i = 0; i < 9 && visitor.game.services.Get<ScreenNavigator>().Current() != pack; i++)
            visitor.Press("enter");
        EXPECT_EQ(visitor.game.services.Get<ScreenNavigator>().Current(), pack);
    }
}

// What a copy of the old game lacks is left out. A visit that can't go on ends in the land.
TEST(Town, LacksThings)
{
    const struct {
        const char* what;
        std::function<void(GdsScene&, AnimatorResource&)> take;
        bool isEntered;
        // False for a room that opens but has no words, for the sign comes with them.
        bool hasSign = true;
    } cases[] = {
        {"nothing", [](GdsScene&, AnimatorResource&) {}, true},
        {"a script", [](GdsScene& room, AnimatorResource&) { room.IdleAnimationTag = 99; }, true},
        {"words", [](GdsScene& room, AnimatorResource&) { room.SceneDialogId = 199999; }, true, false},
        {"all scripts", [](GdsScene& room, AnimatorResource&) { room.EntryAnimationTag = room.IdleAnimationTag = 99; },
         false},
        {"the list of scripts", [](GdsScene& room, AnimatorResource&) { room.AnimationResource = "LOST"; }, true},
        {"the frames", [](GdsScene&, AnimatorResource& scripts) { scripts.ResourceFiles = {{0, "LOST.TTM"}}; }, true},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Visitor visitor;
        // Changed before the entry, and in a game of its own for each case, so that one loss
        // doesn't add to the next.
        c.take(visitor.Record<GdsScene>("GDS1A.DAT"), visitor.Record<AnimatorResource>("G2.ADS"));
        visitor.Enter(1, 'A');
        visitor.game.Play(3);
        EXPECT_EQ(visitor.places.IsOpen(), c.isEntered);
        EXPECT_EQ(visitor.Reads("Fennel Cross"), c.isEntered && c.hasSign);
        if (c.isEntered)
            EXPECT_GT(visitor.game.Picture().pixels[0].r, 50) << "there is a page for the words, which are black";
        visitor.Press("escape");
        // Where the room was entered, the key has led out of it; where it wasn't, the visit has
        // ended by itself. Either way nothing may be left and the land has its song again.
        visitor.game.Finish(visitor.visit);
        EXPECT_EQ(visitor.Left(), "");
        EXPECT_TRUE(visitor.land->isShown);
        EXPECT_EQ(visitor.songs->song, SongOfTheLand);
    }
}

TEST(Town, FingersGetAButtonWhereNoPlaceLeadsBack)
{
    constexpr int toTheSquare = 6;
    const std::string back = "#button_1";
    for (const bool hasMouse : {false, true}) {
        Visitor visitor;
        auto& devices = visitor.game.services.Get<Devices>();
        devices.hasMouse = hasMouse;
        devices.hasTouch = true;
        const auto tap = [&](const std::string& place) {
            visitor.game.finger.Click(place);
            visitor.game.Play(1);
        };
        visitor.Enter(1, 'C');
        // Place 6 still leads back to the square, so no button is needed, touch or not.
        EXPECT_FALSE(visitor.Reads(back));
        visitor.Press("escape");

        auto& places = visitor.Record<GdsScene>("GDS1C.DAT").Hotspots;
        // Done while the party is in the square, so the inn is without its way out when it is
        // entered again.
        places.erase(places.begin() + toTheSquare);
        visitor.Click(0);
        ASSERT_TRUE(visitor.Reads("The Copper Pot"));
        ASSERT_EQ(visitor.Reads(back), !hasMouse) << "a mouse comes with keys";
        if (hasMouse)
            continue;
        tap(fmt::format("#hotspot_{}", Beds));
        visitor.game.PlayUntil([&] { return visitor.Reads("Yes"); });
        // While the question stands, a way out beside yes and no would be a third answer, so the
        // button has to go.
        EXPECT_FALSE(visitor.Reads(back)) << "it is no answer";
        visitor.game.Play(1);
        visitor.Press("escape");
        visitor.game.PlayUntil([&] { return visitor.Reads("The Copper Pot"); });
        // The sign may be back a little before the button takes a touch.
        visitor.game.Play(0.5);
        tap(back);
        EXPECT_TRUE(visitor.Reads("Fennel Cross"));
    }
}

TEST(Town, ADoorWithoutARoomLeadsBackToTheLand)
{
    Visitor visitor;
    // There is no room with this letter, so the visit can't go on through the inn's door. It must
    // end as if the party had left, and not stay open without a picture.
    visitor.Record<GdsScene>("GDS1A.DAT").Hotspots[0].NextSceneLetter = 20;
    visitor.Enter(1, 'A');
    visitor.Click(0);
    visitor.game.Finish(visitor.visit);
    EXPECT_EQ(visitor.Left(), "");
    EXPECT_TRUE(visitor.land->isShown);
}

// Whoever ends a visit shows something else: the title, or another town.
TEST(Town, LeavesNothingBehindWhereverItEnds)
{
    std::optional<Visitor> visitor;
    bool byTitle = false; // in turn
    LeaveAtEachWait(
        [&] {
            visitor.reset();
            visitor.emplace();
            byTitle = !byTitle;
            // Shared by the flow and by what ends it, since both outlive this function.
            const auto end = std::make_shared<CancelSource>();
            return Scenario{
                .flow = Start([&, end]() -> Task<> {
                    Visitor& here = *visitor;
                    Forget(here.places.RunAsync(1, 2));
                    auto& screen = here.game.services.Get<LocationScreen>();
                    // Clicks until something answers.
                    const auto until = [&](std::string_view words, int place = 0) {
                        // Asks again and again, and clicks each time if there is a place, since a
                        // click is lost while the room is still busy with the one before. The
                        // words and the place are copied, for the wait goes on after this function
                        // has returned.
                        return Until(
                            [&here, &screen, words, place] {
                                if (place != 0)
                                    screen.PrimaryAction(place);
                                return here.Reads(words);
                            },
                            end->Token());
                    };
                    const auto cancel = [&]() -> Task<> {
                        co_await NextUpdate(20, end->Token());
                        // Sent straight to the layers, because Visitor::Press plays the game, and
                        // this runs inside the game that is being played.
                        here.game.services.Get<InputLayerStack>().Dispatch({UiIntent::Cancel});
                    };
                    // The way leads from the loft, scene 1 and room 2, through its chest and the
                    // way back, which is action 1, down to the inn, and there to a remark and a
                    // talk. So the end can strike in a pack, between rooms or amid words.
                    co_await until("#item_slot_0", Chest);
                    co_await cancel();
                    co_await until("The Loft");
                    co_await until("The Copper Pot", 1);
                    co_await NextUpdate(20, end->Token());
                    Forget(screen.SecondaryAction(Beds));
                    co_await until("Two beds, one blanket each, no moths.");
                    co_await cancel();
                    co_await until("The Copper Pot");
                    co_await until("Caraway", CarawayHimself);
                    co_await NextUpdate(20, end->Token());
                }),
                .end =
                    [&, end] {
                        // The flow is stopped first, or its next click would fall into the title
                        // or the other town.
                        end->Cancel();
                        if (byTitle)
                            Forget(visitor->game.services.Get<IGameFlow>().ShowMainMenu());
                        else
                            Forget(visitor->places.RunAsync(9, 1));
                    },
            };
        },
        [&] {
            visitor->game.PlayUntil([&] { return !visitor->places.IsOpen(); });
            EXPECT_EQ(visitor->Left(), "");
            // The land may be shown if it is the current screen and not otherwise, so neither a
            // title with the land behind it nor a land that stays covered passes.
            EXPECT_EQ(visitor->land->isShown, visitor->game.services.Get<ScreenNavigator>().Current() == visitor->land);
            // The title brings its own song, 1015. The other town ends in the land, so there the
            // land's song must be back.
            EXPECT_EQ(visitor->songs->song, byTitle ? 1015 : SongOfTheLand);
        });
}
