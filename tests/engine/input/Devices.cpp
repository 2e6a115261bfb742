/*
 * Feeds hand-made device events to Devices and checks what a game would read from it, frame by
 * frame. Feed queues an event, BeginFrame decides what of the queue the next frame shows, and
 * Update lets an action work out its value and edges from that, so the three have to come in this
 * order. Rebinding goes the same way, with NextControl waiting for a press over several frames,
 * and so do pointers, which are told as a list.
 */
#include "engine/input/Controls.hpp"
#include "engine/input/InputAction.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

constexpr int A = 4;
constexpr int Q = 20;
constexpr int Up = 82;
constexpr int Down = 81;

DeviceEvent Key(int key, bool down)
{
    return {.kind = DeviceEvent::Key, .index = key, .down = down};
}
DeviceEvent Button(int button, bool down)
{
    return {.kind = DeviceEvent::Button, .index = button, .down = down};
}
DeviceEvent Stick(int stick, Vec2 value)
{
    return {.kind = DeviceEvent::Stick, .index = stick, .value = value};
}

TEST(Devices, EveryControlIsFoundByItsPath)
{
    const Devices devices;
    std::set<std::string> paths;
    const auto check = [&](Device device, std::span<const Controls::Named> controls) {
        for (const auto& named : controls) {
            // PathOf and Find must undo each other. The set catches two controls that share a
            // path, of which Find could return only one.
            const std::string path = Devices::PathOf({device, named.index});
            EXPECT_TRUE(paths.insert(path).second) << path;
            EXPECT_EQ(devices.Find(path), (Control{device, named.index})) << path;
        }
    };
    check(Device::Keyboard, Controls::Keyboard);
    check(Device::Mouse, Controls::MouseControls);
    check(Device::Gamepad, Controls::Gamepad);

    EXPECT_EQ(devices.Find("<keyboard>/UPARROW"), (Control{Device::Keyboard, Up}));
    // In turn: nothing at all, a device without a control, an unknown control, an unknown device,
    // a control without a device, and the letter form without a letter.
    for (const char* nothing : {"", "<Keyboard>/", "<Keyboard>/warp", "<Pen>/tip", "enter", "<Keyboard>/#()"})
        EXPECT_FALSE(devices.Find(nothing)) << nothing;
}

TEST(Devices, ALetterIsWhereTheLayoutHasIt)
{
    Devices french;
    EXPECT_EQ(french.Find("<Keyboard>/#(q)"), (Control{Device::Keyboard, Q})); // by place, without a layout
    // A layout with A and Q swapped. Only the form #(q) asks it and so gets 4, while the plain q
    // below stays at its place, 20.
    french.keyThatTypes = [](char32_t c) {
        return c == 'q' ? std::optional(A) : c == 'a' ? std::optional(Q) : std::nullopt;
    };
    EXPECT_EQ(french.Find("<Keyboard>/#(q)"), (Control{Device::Keyboard, A}));
    EXPECT_EQ(french.Find("<Keyboard>/q"), (Control{Device::Keyboard, Q}));
}

/// What an action shows in each frame: "v" went down, "^" went up, "-" pressed.
TEST(InputAction, ShowsItsEdgesFrameByFrame)
{
    // Each inner list of frames holds what is fed before one BeginFrame, and shown has one string
    // for each, so both must be equally long. The stick cases need two thresholds: 0.5 presses and
    // 0.49 doesn't, but once pressed 0.49 still holds and 0.3 lets go. A stick that trembles
    // between them presses only once.
    const struct {
        const char* what;
        std::vector<std::vector<DeviceEvent>> frames;
        std::vector<std::string> shown;
    } cases[] = {
        {"a key is held", {{Key(Q, true)}, {}, {Key(Q, false)}, {}}, {"v-", "-", "^", ""}},
        {"repeat is no press", {{Key(Q, true)}, {Key(Q, true)}}, {"v-", "-"}},
        {"a tap within a frame lasts until the next", {{Key(Q, true), Key(Q, false)}, {}}, {"v-", "^"}},
        {"down with the first, up with the last",
         {{Key(Q, true)}, {Button(0, true)}, {Key(Q, false)}, {Button(0, false)}},
         {"v-", "-", "-", "^"}},
        {"a stick counts from half way",
         {{Stick(0, {0, 0.49f})}, {Stick(0, {0, 0.5f})}, {Stick(0, {0, 0.1f})}},
         {"", "v-", "^"}},
        {"a stick trembles half way",
         {{Stick(0, {0, 0.51f})}, {Stick(0, {0, 0.49f})}, {Stick(0, {0, 0.51f})}, {Stick(0, {0, 0.3f})}},
         {"v-", "-", "-", "^"}},
        {"released and pressed anew within a frame",
         {{Key(Q, true)}, {Key(Q, false), Key(Q, true)}, {Key(Q, false)}},
         {"v-", "^v-", "^"}},
        {"another key goes down as the first is released",
         {{Key(Q, true)}, {Key(Q, false), Button(0, true)}, {Button(0, false)}},
         {"v-", "^v-", "^"}},
        {"another key holds it meanwhile",
         {{Key(Q, true), Button(0, true)}, {}, {Key(Q, false), Key(Q, true)}},
         {"v-", "-", "-"}},
        {"the pad is unplugged",
         {{Stick(0, {0, 1}), Key(Q, true)}, {}, {{.kind = DeviceEvent::PadLost}}},
         {"v-", "-", "-"}},
        {"losing the window releases", {{Key(Q, true)}, {{.kind = DeviceEvent::Lost}}, {}}, {"v-", "^", ""}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Devices devices;
        // All of them act as one button, which is why a second one going down while the first is
        // held gives no edge. "<Moon>/x" names no control and must not hinder the other three.
        InputAction action(devices, {"<Keyboard>/q", "<Mouse>/leftButton", "<Gamepad>/leftStick/up", "<Moon>/x"});
        for (std::size_t i = 0; i < c.frames.size(); i++) {
            for (const DeviceEvent& event : c.frames[i])
                devices.Feed(event);
            devices.BeginFrame();
            action.Update();
            // Up stands before down, so a key let go and pressed anew within a frame reads "^v-".
            const std::string edges = std::string(action.WentUp() ? "^" : "") + (action.WentDown() ? "v" : "");
            EXPECT_EQ(edges + (action.IsPressed() ? "-" : ""), c.shown[i]) << "frame " << i;
        }
    }
}

/// A slow computer shows few pictures. What comes between two of them has still been done one after the other.
TEST(Devices, HearOnePressAPicture)
{
    constexpr int enter = 40;
    Devices devices;
    const DeviceEvent all[] = {
        Button(0, true),
        Button(0, false),
        {.kind = DeviceEvent::Wheel, .value = {0, 1}},
        {.kind = DeviceEvent::Wheel, .value = {0, -1}}, // over another list
        Key(Q, true),
        {.kind = DeviceEvent::Text, .text = "q"},
        Key(Q, false),
        Key(enter, true),
        {.kind = DeviceEvent::Wheel, .value = {0, 1}},
    };
    for (const DeviceEvent& event : all)
        devices.Feed(event);
    std::string told;
    const auto frame = [&] {
        devices.BeginFrame();
        for (const Control control : devices.AllWentDown())
            told += Devices::PathOf(control);
        // Typed text follows the path directly: "<Keyboard>/qq" below is the key q and then the
        // letter it typed, both in one frame.
        told += fmt::format("{} wheel {}, ", devices.Typed(), devices.wheel.y);
    };
    frame();
    devices.isEarly = [](const DeviceEvent&) { return true; };
    frame();
    devices.isEarly = {};
    for (int i = 0; i < 5; i++)
        frame();
    // Seven frames for nine events: the left button, three without a press or a turn, q with its
    // text, Enter, and the last notch of the wheel, which doesn't share Enter's frame.
    EXPECT_EQ(told, "<Mouse>/leftButton wheel 0,  wheel 0,  wheel 0,  wheel 0, <Keyboard>/qq wheel 0, "
                    "<Keyboard>/enter wheel 0,  wheel 1, ")
        << "the end of a click and a turned wheel have pictures of their own, too";
}

TEST(InputAction, FourKeysAreAStick)
{
    Devices devices;
    InputAction move(devices);
    // The order is up, down, left, right.
    move.BindKeys("<Keyboard>/w", "<Keyboard>/s", "<Keyboard>/a", "<Keyboard>/d");
    move.BindKeys("<Keyboard>/upArrow", "<Keyboard>/downArrow", "<Keyboard>/leftArrow", "<Keyboard>/rightArrow");
    move.Bind("<Gamepad>/leftStick");
    // A group takes one place for itself and four for its keys: 2 * (1 + 4) + 1 = 11. The second
    // group thus starts at 5, and its up key is 6.
    EXPECT_EQ(move.Count(), 11);
    EXPECT_EQ(move.Default(6), "<Keyboard>/upArrow");

    const auto valueAfter = [&](const DeviceEvent& event) {
        devices.Feed(event);
        devices.BeginFrame();
        move.Update();
        return move.Value();
    };
    EXPECT_EQ(valueAfter(Key(Up, true)), (Vec2{0, 1}));
    EXPECT_EQ(valueAfter(Key(A, true)), (Vec2{-1, 1})); // of two groups
    EXPECT_EQ(move.LatestWay(), (Vec2{-1, 0}));
    EXPECT_EQ(valueAfter(Key(Down, true)), (Vec2{-1, 0}));
    // The way pressed last, even while Up and Down cancel each other out in the value.
    EXPECT_EQ(move.LatestWay(), (Vec2{0, -1}));
    // The stick's way is about 1.27 long and shows instead of the keys' (-1, 0) of length 1. Once
    // Down is let go the keys make (-1, 1), about 1.41 long, and show again although the stick
    // hasn't moved.
    EXPECT_EQ(valueAfter(Stick(0, {0.9f, 0.9f})), (Vec2{0.9f, 0.9f}));
    EXPECT_EQ(valueAfter(Key(Down, false)), (Vec2{-1, 1}));
    EXPECT_EQ(move.LatestWay(), (Vec2{-1, 0})) << "the key that is still held";
}

/// On a slow computer a tap is a step, too.
TEST(InputAction, ATapBetweenTwoFramesCountsForOne)
{
    Devices devices;
    InputAction move(devices);
    move.BindKeys("<Keyboard>/upArrow", "<Keyboard>/downArrow", "<Keyboard>/leftArrow", "<Keyboard>/rightArrow");
    devices.Feed(Key(Up, true));
    devices.Feed(Key(Up, false));
    for (const Vec2 value : {Vec2{0, 1}, {}}) {
        devices.BeginFrame();
        move.Update();
        EXPECT_EQ(move.Value(), value);
    }
}

TEST(InputAction, OneTapDoesNotAlsoDoWhatItHasEnabled)
{
    for (const bool isQuick : {false, true}) { // down and up within the frame
        SCOPED_TRACE(isQuick);
        Devices devices;
        InputAction open(devices, {"<Keyboard>/q"});
        std::unique_ptr<InputAction> close; // made by the screen that opens
        int closed = 0;
        const auto frame = [&](std::initializer_list<DeviceEvent> events) {
            for (const DeviceEvent& event : events)
                devices.Feed(event);
            devices.BeginFrame();
            open.Update();
            if (open.WentDown()) {
                // Without this, the press further down would open again and replace close by a new
                // action that ignores it.
                open.Enable(false);
                close = std::make_unique<InputAction>(devices, std::initializer_list<std::string_view>{"<Keyboard>/q"});
            }
            // Used in each frame, so the first one must press Q and thereby create it. Its first
            // Update meets the very press that made it and must not count that.
            close->Update();
            closed += close->WentDown();
        };
        isQuick ? frame({Key(Q, true), Key(Q, false)}) : frame({Key(Q, true)});
        frame({});
        EXPECT_EQ(closed, 0);
        frame({Key(Q, false), Key(Q, true)});
        EXPECT_EQ(closed, 1);
    }
}

TEST(InputAction, AKeyThatWasJustBoundDoesNotAct)
{
    TestLoop game;
    const auto devices = std::make_shared<Devices>();
    InputAction jump(*devices, {"<Keyboard>/space"});
    const auto frame = [&](std::initializer_list<DeviceEvent> events) {
        for (const DeviceEvent& event : events)
            devices->Feed(event);
        devices->BeginFrame();
        jump.Update();
        game.Frames(1);
    };

    frame({Button(0, true)}); // the press that asks for a new key isn't the answer
    jump.Enable(false);
    const auto chosen = NextControl({}, devices);
    frame({{.kind = DeviceEvent::Move, .value = {5, 5}}, Button(0, false)});
    EXPECT_FALSE(chosen.IsDone());
    frame({Key(Q, true)});
    ASSERT_TRUE(chosen.IsDone());
    EXPECT_EQ(chosen.Result(), "<Keyboard>/q");
    jump.Override(0, *chosen.Result());
    // Q is still held from the choice. The action has to wait until it is let go and pressed anew.
    jump.Enable(true);

    frame({});
    EXPECT_FALSE(jump.IsPressed());
    frame({Key(Q, false), Key(Q, true)}); // pressed anew, in one long frame
    EXPECT_TRUE(jump.WentDown());
    EXPECT_EQ(jump.Default(0), "<Keyboard>/space");

    constexpr int space = 44;
    // Space isn't bound at this time, as the override has Q in its place. It is held when
    // ClearOverride brings it back, and then the same rule holds as for a new key.
    frame({Key(Q, false), Key(space, true)});
    jump.ClearOverride(0); // the usual key again, which has just chosen that
    frame({});
    EXPECT_FALSE(jump.IsPressed());
}

TEST(InputAction, ACaptureEndsWithEscapeOrItsToken)
{
    TestLoop game;
    const auto devices = std::make_shared<Devices>();
    CancelSource left;
    const auto button = NextControl(Device::Mouse, devices);
    const auto any = NextControl({}, devices, left.Token());
    // Cancelled before Q goes down, so any ends without a result rather than with that key. The
    // other one goes on waiting, as Q is no control of the mouse.
    left.Cancel();
    devices->Feed(Key(Q, true));
    devices->BeginFrame();
    game.Frames(1);
    EXPECT_EQ(any.Result(), std::nullopt);
    EXPECT_FALSE(button.IsDone());

    // Escape ends a capture with nothing, even one that waits only for the mouse.
    devices->Feed(Key(Controls::EscapeKey, true));
    devices->BeginFrame();
    game.Frames(1);
    EXPECT_EQ(button.Result(), std::nullopt);
}

/// Pointer inputs as a line: "down 1 (10 20)".
std::string Told(const Devices& devices)
{
    // Indexed by input.kind, so the names must stand in the order of its values.
    constexpr const char* names[] = {"down", "move", "up", "cancel", "wheel"};
    std::string text;
    for (const PointerInput& input : devices.Pointers())
        text += fmt::format("{} {}{}{} ({} {}), ", names[input.kind], input.touch ? "finger " : "", input.pointer,
                            input.modifiers.shift ? " shift" : "", input.position.x, input.position.y);
    return text;
}

TEST(Devices, PointersAreToldInOrder)
{
    Devices devices;
    const auto frame = [&](std::initializer_list<DeviceEvent> events) {
        for (const DeviceEvent& event : events)
            devices.Feed(event);
        devices.BeginFrame();
        return Told(devices);
    };
    // With down true, a finger that is already down moves, which is how finger 7 gets from 9 to 6
    // and 5.
    const auto touch = [](int id, bool down, Vec2 to) {
        return DeviceEvent{.kind = DeviceEvent::Touch, .index = id, .down = down, .value = to};
    };
    // Shift's press takes this frame, so the button waits for the next one, where Shift is still
    // held and told with it. Pointer 0 is the mouse; a finger gets its index plus one, so index 7
    // is told as 8.
    EXPECT_EQ(frame({{.kind = DeviceEvent::Move, .value = {3, 4}}, Key(Controls::LeftShift, true), Button(1, true)}),
              "move 0 (3 4), ");
    EXPECT_EQ(frame({}), "down 0 shift (3 4), ");
    EXPECT_EQ(frame({{.kind = DeviceEvent::PadLost}}), "");
    // Losing the window ends the mouse's press with a cancel instead of an up, and lets go of
    // Shift as well.
    EXPECT_EQ(frame({{.kind = DeviceEvent::Lost}}), "cancel 0 (3 4), ");
    EXPECT_EQ(frame({{.kind = DeviceEvent::Move, .value = {9, 9}}, {.kind = DeviceEvent::Move, .value = {3, 4}}}),
              "move 0 (3 4), "); // a quick mouse

    frame({Button(0, true)});
    // The place (-1, -1) lies outside the window, so nothing is under the pointer. The jump there
    // isn't counted in delta.
    EXPECT_EQ(frame({{.kind = DeviceEvent::MouseLost}}), "cancel 0 (3 4), move 0 (-1 -1), ");
    EXPECT_EQ(devices.delta, Vec2()) << "nobody has moved it";
    frame({touch(0, true, {1, 1})});
    EXPECT_TRUE(frame({{.kind = DeviceEvent::MouseLost}}).starts_with("cancel finger 1 (1 1), "));
    // The cancel has ended the press already, so letting go of the button tells no up.
    EXPECT_EQ(frame({{.kind = DeviceEvent::Move, .value = {3, 4}}, Button(0, false)}), "move 0 (3 4), ");

    // A tap, then two fingers of which one moves.
    EXPECT_EQ(frame({touch(0, true, {1, 1}), touch(0, false, {1, 1})}), "down finger 1 (1 1), ");
    EXPECT_EQ(frame({}), "up finger 1 (1 1), ");
    EXPECT_TRUE(devices.fingers.empty());
    frame({touch(0, true, {1, 1}), touch(7, true, {9, 9})});
    frame({});
    EXPECT_EQ(frame({touch(7, true, {6, 9}), touch(7, true, {5, 9})}), "move finger 8 (6 9), move finger 8 (5 9), ");
    ASSERT_EQ(devices.fingers.size(), 2u);
    // From 9 over 6 to 5: both moves of the frame add up.
    EXPECT_EQ(devices.fingers[1].delta, (Vec2{-4, 0}));
    EXPECT_EQ(devices.position, (Vec2{3, 4})); // a finger is no mouse
}

} // namespace
