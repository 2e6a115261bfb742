/*
 * Pushes events into SDL's queue and checks what a real Window makes of them for Devices, the
 * screen saver and the display. Pump empties the queue into Devices, and BeginFrame then shows one
 * press to a frame, so a test with several presses runs several frames. SDL_VIDEODRIVER has to be
 * set before a Window is made, since SDL reads it when its video part starts. It belongs to the
 * whole process and so outlasts the test that set it.
 */
#include "engine/platform/Window.hpp"

#include "engine/graphics/Image.hpp"
#include "engine/graphics/NoOpenGl.hpp"
#include "engine/input/Controls.hpp"
#include "engine/input/Devices.hpp"

#include <SDL.h>
#include <gtest/gtest.h>

using namespace Quillmere;

TEST(Window, FeedsTheDevices)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    Window window("Quillmere", 320, 200);
    EXPECT_EQ(window.Width(), 320);
    Devices devices;
    window.Pump(devices); // on a display the real pointer is somewhere, too
    const auto push = [](SDL_Event event) { SDL_PushEvent(&event); };

    SDL_Event key = {.type = SDL_KEYDOWN};
    key.key.keysym.scancode = SDL_SCANCODE_LSHIFT;
    push(key);
    SDL_Event motion = {.type = SDL_MOUSEMOTION};
    motion.motion.x = 10;
    motion.motion.y = 20;
    push(motion);
    SDL_Event button = {.type = SDL_MOUSEBUTTONDOWN};
    button.button.button = SDL_BUTTON_RIGHT;
    push(button);
    SDL_Event finger = {.type = SDL_FINGERDOWN};
    // Too large for an int, so the window has to hand out small numbers of its own; this finger is
    // 0 below.
    finger.tfinger.fingerId = 1'000'000'000'007;
    finger.tfinger.x = 0.5f;
    finger.tfinger.y = 0.25f;
    push(finger);
    SDL_Event stick = {.type = SDL_CONTROLLERAXISMOTION};
    stick.caxis.axis = SDL_CONTROLLER_AXIS_LEFTY;
    stick.caxis.value = -32767;
    push(stick);

    EXPECT_TRUE(window.Pump(devices));
    devices.BeginFrame();
    EXPECT_TRUE(devices.IsDown({Device::Keyboard, Controls::LeftShift}));
    devices.BeginFrame();
    // SDL counts y from the top, Devices from the bottom: 200 - 20 = 180. A finger's place comes
    // as a part of the window, so it is 0.5 * 320 = 160 and 200 - 0.25 * 200 = 150.
    EXPECT_EQ(devices.position, (Vec2{10, 180}));
    EXPECT_EQ(devices.Find("<Mouse>/rightButton"), devices.AllWentDown().at(0));
    // Lets the remaining press through; the finger went down after the key and the button.
    for (int presses = 0; presses < 2; presses++)
        devices.BeginFrame();
    ASSERT_EQ(devices.fingers.size(), 1u);
    EXPECT_EQ(devices.fingers[0].id, 0);
    EXPECT_EQ(devices.fingers[0].position, (Vec2{160, 150}));
    // SDL's y axis is negative upwards, so -32767 is the stick pushed fully up.
    EXPECT_EQ(devices.Amount(*devices.Find("<Gamepad>/leftStick/up")), 1.f);

    // Once the window has grown, something else lies under the pointer: a click hits nothing until it moves.
    SDL_SetWindowSize(window.Handle(), 320, 500);
    push(button);
    window.Pump(devices);
    devices.BeginFrame();
    EXPECT_LT(devices.Pointers().back().position.x, 0);

    // What a finger does counts from its beginning, and ends with the focus.
    SDL_Event lost = {.type = SDL_WINDOWEVENT};
    lost.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    push(lost);
    // No SDL_FINGERDOWN has come since the focus was lost, so this starts no finger. Likewise, the
    // repeat below is no press.
    finger.type = SDL_FINGERMOTION;
    push(finger);
    key.key.repeat = 1;
    push(key);
    window.Pump(devices);
    devices.BeginFrame();
    EXPECT_TRUE(devices.fingers.empty());
    EXPECT_TRUE(devices.AllWentDown().empty());

    push({.type = SDL_QUIT});
    EXPECT_FALSE(window.Pump(devices));
}

TEST(Window, AHeldKeyTypesNothingMore)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    Window window("Quillmere", 320, 200);
    Devices devices;
    const auto key = [](Uint32 type, SDL_Scancode place, bool isRepeated = false) {
        SDL_Event event = {.type = type};
        event.key.keysym.scancode = place;
        event.key.repeat = isRepeated;
        SDL_PushEvent(&event);
    };
    const auto letter = [](char typed) {
        SDL_Event event = {.type = SDL_TEXTINPUT};
        event.text.text[0] = typed;
        SDL_PushEvent(&event);
    };
    const auto typed = [&] {
        window.Pump(devices);
        std::string all;
        for (int i = 0; i < 5; i++) { // each press waits for a frame of its own
            devices.BeginFrame();
            all += devices.Typed();
        }
        return all;
    };
    // Only repeats of S arrive from here on. Text that follows a repeat is dropped, also the
    // capital after Shift. X is pressed afresh, so its first letter counts and the one after its
    // repeat doesn't.
    window.SetTextInput(true); // S has opened the text field
    key(SDL_KEYDOWN, SDL_SCANCODE_S, true);
    letter('s');
    key(SDL_KEYDOWN, SDL_SCANCODE_LSHIFT);
    key(SDL_KEYDOWN, SDL_SCANCODE_S, true);
    letter('S');
    key(SDL_KEYDOWN, SDL_SCANCODE_X);
    letter('x');
    key(SDL_KEYDOWN, SDL_SCANCODE_X, true);
    letter('x');
    EXPECT_EQ(typed(), "x");
}

TEST(Window, KeysTellTheirLettersBeforeThereIsAFieldToTypeIn)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    Window window("Quillmere", 320, 200);
    Devices devices;
    const auto letters = [&](SDL_Keycode letter, Uint16 held) {
        // The release goes along so that the next call finds the key up and can press it again.
        // The second BeginFrame below leaves room for it.
        for (const Uint32 type : {SDL_KEYDOWN, SDL_KEYUP}) {
            SDL_Event event = {.type = type};
            event.key.keysym = {.scancode = SDL_SCANCODE_A, .sym = letter, .mod = held};
            SDL_PushEvent(&event);
        }
        window.Pump(devices);
        devices.BeginFrame();
        const std::string typed = devices.TypedEarly();
        devices.BeginFrame();
        return typed;
    };
    window.SetTextInput(false);
    EXPECT_EQ(letters(0xE4, 0), "ä");
    EXPECT_EQ(letters(SDLK_a, KMOD_RSHIFT), "A");
    // Caps Lock and Shift cancel each other out.
    EXPECT_EQ(letters(SDLK_a, KMOD_CAPS | KMOD_LSHIFT), "a");
    EXPECT_EQ(letters(SDLK_a, KMOD_LCTRL), "");
    EXPECT_EQ(letters(SDLK_F1, 0), "");
    window.SetTextInput(true);
    EXPECT_EQ(letters(SDLK_a, 0), "") << "the system types it";
}

TEST(Window, WhatIsTypedRightAfterAClickCounts)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    Window window("Quillmere", 320, 200);
    Devices devices;
    window.SetTextInput(true);
    SDL_Event click = {.type = SDL_MOUSEBUTTONDOWN};
    click.button.button = SDL_BUTTON_LEFT;
    SDL_PushEvent(&click);
    SDL_Event letter = {.type = SDL_TEXTINPUT};
    letter.text.text[0] = 'x';
    SDL_PushEvent(&letter);
    window.Pump(devices);
    // One frame shows both the click and the letter: text doesn't wait behind a press for a
    // picture of its own.
    devices.BeginFrame();
    EXPECT_EQ(devices.Typed(), "x");
}

TEST(Window, AllPadsPlayAndOneMayBeUnplugged)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    // Unless this is set, SDL passes on no pad input while the window lacks the focus.
    SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");
    Window window("Quillmere", 320, 200);
    Devices devices;
    const int first = SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_GAMECONTROLLER, 6, 15, 0);
    const int second = SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_GAMECONTROLLER, 6, 15, 0);
    SDL_Joystick* const pads[] = {SDL_JoystickOpen(first), SDL_JoystickOpen(second)};
    const auto frame = [&] {
        // Turns the state of the virtual pads into events, which Pump can then find.
        SDL_JoystickUpdate();
        window.Pump(devices);
        devices.BeginFrame();
    };
    const auto plays = [&](SDL_Joystick* pad) {
        SDL_JoystickSetVirtualButton(pad, 0, 1);
        frame();
        const bool isDown = devices.IsDown({Device::Gamepad, Controls::South});
        // Let go and given a frame, so that a later true can come only from the pad that is asked
        // about.
        SDL_JoystickSetVirtualButton(pad, 0, 0);
        frame();
        return isDown;
    };
    frame();
    EXPECT_TRUE(plays(pads[0]));
    EXPECT_TRUE(plays(pads[1]));

    // The second stick reports as well, but its -300 of 32767, not even one percent, must not take
    // the place of the first one's full push.
    SDL_JoystickSetVirtualAxis(pads[0], SDL_CONTROLLER_AXIS_LEFTX, 32767);
    SDL_JoystickSetVirtualAxis(pads[1], SDL_CONTROLLER_AXIS_LEFTX, -300); // lies on the table
    frame();
    EXPECT_EQ(devices.Way({Device::Gamepad, Controls::LeftStick}).x, 1);

    // Nobody lets go of the stick; unplugging its pad must do so.
    SDL_JoystickDetachVirtual(first);
    frame();
    EXPECT_EQ(devices.Way({Device::Gamepad, Controls::LeftStick}).x, 0);
    EXPECT_TRUE(plays(pads[1]));
    for (SDL_Joystick* const pad : pads)
        SDL_JoystickClose(pad);
}

/// Maps and lists make a whole step of each event.
TEST(Window, ATouchpadTurnsTheWheelNotchByNotch)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    Window window("Quillmere", 320, 200);
    Devices devices;
    const auto turned = [&](float x, float y, int wholeY) {
        SDL_Event event = {.type = SDL_MOUSEWHEEL};
        event.wheel.y = wholeY;
        event.wheel.preciseX = x;
        event.wheel.preciseY = y;
        SDL_PushEvent(&event);
        window.Pump(devices);
        devices.BeginFrame();
        return devices.wheel.y;
    };
    EXPECT_EQ(turned(0, 0.6f, 0), 0); // SDL counts the whole ones
    // The precise turns add up to 1.2, and SDL's whole count goes from 0 to 1 with the second. The
    // wheel follows that count; taking each 0.6 for a step would turn it twice.
    EXPECT_EQ(turned(0, 0.6f, 1), 1);
    EXPECT_EQ(turned(1, 0, 0), 0) << "sideways";
}

TEST(Window, WantsItsPictureAnewWhenItIsSeenAgain)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    Window window("Quillmere", 320, 200);
    Devices devices;
    window.Pump(devices);
    const std::optional<int> before = window.Exposures();
    ASSERT_TRUE(before);
    SDL_HideWindow(window.Handle());
    EXPECT_FALSE(window.Exposures());
    window.ComeForward();
    window.Pump(devices);
    // An empty optional is less than any number, so this also fails if the window still counts as
    // hidden.
    EXPECT_GT(window.Exposures(), before);
}

TEST(Window, LetsTheDisplaySleepWhileNobodyPlays)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    Window window("Quillmere", 320, 200);
    Devices devices;
    const auto maySleepAfter = [&](Uint32 type, Uint8 change = SDL_WINDOWEVENT_NONE) {
        SDL_Event event = {.type = type};
        // The members of SDL_Event share their storage. With the default change, which is 0, an
        // event of another type stays zeroed here.
        event.window.event = change;
        SDL_PushEvent(&event);
        window.Pump(devices);
        return SDL_IsScreenSaverEnabled() == SDL_TRUE;
    };
    const bool sleeps = maySleepAfter(SDL_WINDOWEVENT, SDL_WINDOWEVENT_SHOWN);
    // newer versions of SDL give a window the keyboard at once
    const bool isBehind = (SDL_GetWindowFlags(window.Handle()) & SDL_WINDOW_INPUT_FOCUS) == 0;
    // The display may sleep only if the window is behind, whichever way this SDL starts it.
    EXPECT_EQ(sleeps, isBehind);
    EXPECT_FALSE(maySleepAfter(SDL_WINDOWEVENT, SDL_WINDOWEVENT_FOCUS_GAINED));
    EXPECT_TRUE(maySleepAfter(SDL_WINDOWEVENT, SDL_WINDOWEVENT_FOCUS_LOST));
    // The focus is still lost from the step before; a button on a pad is enough to keep the
    // display awake.
    EXPECT_FALSE(maySleepAfter(SDL_CONTROLLERBUTTONDOWN)) << "the system doesn't notice gamepads";
}

TEST(Window, CoversTheDisplayByKeysOfItsOwn)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    auto window = std::make_unique<Window>("Quillmere", 320, 200);
    Devices devices;
    const auto isCovered = [&] { return (SDL_GetWindowFlags(window->Handle()) & SDL_WINDOW_FULLSCREEN) != 0; };
    const auto key = [&](Uint32 type, SDL_Scancode place, int held = 0, bool isRepeated = false) {
        SDL_Event event = {.type = type};
        event.key.keysym = {.scancode = place, .mod = static_cast<Uint16>(held)};
        event.key.repeat = isRepeated;
        SDL_PushEvent(&event);
        window->Pump(devices);
        devices.BeginFrame();
        return !devices.AllWentDown().empty();
    };
    const struct {
        const char* what;
        SDL_Scancode key;
        int held;
        bool covers;
    } cases[] = {
        {"F11", SDL_SCANCODE_F11, 0, true},
        {"the left Alt", SDL_SCANCODE_RETURN, KMOD_LALT, true},
        {"only Enter", SDL_SCANCODE_RETURN, 0, false},
        {"AltGr, still held after an @", SDL_SCANCODE_RETURN, KMOD_RALT, false},
        {"AltGr of another system", SDL_SCANCODE_RETURN, KMOD_MODE, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        // The second press takes the window back. For a key that covers nothing, both turns expect
        // false.
        for (const bool covers : {c.covers, false}) {
            // A press that switches the display is kept from the game; the others reach it.
            EXPECT_EQ(key(SDL_KEYDOWN, c.key, c.held), !c.covers) << "the game hears of it";
            EXPECT_EQ(isCovered(), covers);
            EXPECT_FALSE(key(SDL_KEYDOWN, c.key, c.held, true));
            EXPECT_EQ(isCovered(), covers) << "a held key counts once";
            key(SDL_KEYUP, c.key, 0); // Alt was let go first
        }
    }

    key(SDL_KEYDOWN, SDL_SCANCODE_F11);
    // The old window goes before the new one is made, where a plain assignment would have both at
    // once. What is remembered must outlive the object.
    window.reset();
    window = std::make_unique<Window>("Quillmere", 320, 200);
    EXPECT_TRUE(isCovered()) << "as it was left";
}

TEST(Window, TellsGraphicsThatCantDrawFromAMissingDisplay)
{
    setenv("SDL_VIDEODRIVER", "dummy", 1); // knows no OpenGL
    EXPECT_THROW(Window("Quillmere", 320, 200), NoOpenGl);
    setenv("SDL_VIDEODRIVER", "offscreen", 1); // as the other tests want it
}
