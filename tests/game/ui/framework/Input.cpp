/*
 * Feeds keys, pad, mouse and touch into a headless game and checks what reaches the screens, the
 * input layers and the pointer. Most tests show one of two small menus, send events through the
 * game's helpers or straight into Devices, and compare the lines the menu has heard. Events fed
 * without a frame between them arrive together, which is how the tests build the tight cases: a
 * press and release in one frame, or a device lost just after a key is let go. The last tests try
 * the drag gesture and the two touch helpers without any menu.
 */
#include "engine/base/Text.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/IPointer.hpp"
#include "game/ui/framework/IScreenInput.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/DragGesture.hpp"
#include "game/ui/framework/input/InputBindings.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/ui/framework/input/TouchInputState.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/PlainMenu.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using Lines = std::vector<std::string>;

namespace {

// Has no text field and no handlers of its own, so what it hears comes through the buttons and
// hotkeys of its template.
struct Title final : PlainMenu {};
// Takes input itself and writes it down: letters go into text, everything else into heard.
// Directions are noted as the number of their enumerator, so the down arrow reads "3".
struct Book final : PlainMenu, IScreenInput {
    bool WantsText() const override { return isField; }
    bool OnDirection(NavDirection way, bool) override { return Note(ToText(static_cast<int>(way))); }
    bool OnTab(bool shift) override { return Note(shift ? "back" : "on"); }
    void OnText(char32_t letter) override { AppendUtf8(text, letter); }
    void OnEdit(EditKey key) override
    {
        // The check for an empty text is needed, as pop_back on an empty string is undefined
        // behaviour.
        if (key == EditKey::Backspace && !text.empty())
            text.pop_back();
        else if (key == EditKey::End)
            Note("end");
    }
    void OnSubmit() override { Note("submit"); }
    void OnCancel() override { Note("cancel"); }

    // Returns true so that OnDirection and OnTab can note a key and report it as handled in one
    // expression.
    bool Note(std::string what)
    {
        heard.push_back(std::move(what));
        return true;
    }

    // Tests switch this off to make letters work as hotkeys; they then still come in through
    // OnText.
    bool isField = true;
    std::string text;
};

struct Input : testing::Test {
    HeadlessGame game{[](Services& services) {
        PlainMenu::Add<Title>(services, {"MainMenu"});
        PlainMenu::Add<Book>(services, {"SaveGameMenu"});
    }};

    // Runs the change of screen to its end before returning, since keys pressed while a screen is
    // still coming are not all heard.
    template <class T>
    T& Show()
    {
        const auto screen = game.services.Share<T>();
        game.Finish(game.services.Get<ScreenNavigator>().ResetTo(screen));
        game.Frames(1);
        return *screen;
    }
    // Gives an empty name when nothing has the focus, so a test fails with a readable comparison
    // instead of a null pointer.
    std::string Focused()
    {
        const auto element = game.panel.Focused();
        return element ? element->Name() : "";
    }
};

} // namespace

TEST_F(Input, KeysAndPadWalkOverAMenu)
{
    Title& title = Show<Title>();
    // Each row is a key and the button that must have the focus after it, so the order matters:
    // every step starts where the one before ended. Tab goes on from 19 to 25 and backspace
    // returns from 46 to 25. The second up arrow stays on 49, the top.
    const std::pair<const char*, const char*> steps[] = {
        {"<Keyboard>/downArrow", "#49"}, {"<Keyboard>/downArrow", "#19"}, {"<Keyboard>/tab", "#25"},
        {"<Gamepad>/dpad/down", "#46"},  {"<Keyboard>/backspace", "#25"}, {"<Keyboard>/numpad8", "#19"},
        {"<Keyboard>/upArrow", "#49"},   {"<Keyboard>/upArrow", "#49"},   {"<Keyboard>/tab", "#19"},
    };
    for (const auto& [key, place] : steps) {
        game.Tap(key);
        // Skips the "#", so "#49" is compared as "button_49".
        EXPECT_EQ(Focused(), "button_" + std::string(place + 1)) << key;
    }
    // The walk ended on 19, so Enter and the pad's button both use 19. The hotkey n gives 49
    // wherever the focus is, and Escape gives 1.
    game.Tap("<Keyboard>/enter");
    game.Tap("<Gamepad>/buttonSouth");
    game.Tap("<Keyboard>/n"); // the code of its key is the place's number
    game.Tap("<Keyboard>/escape");
    EXPECT_EQ(title.heard, (Lines{"19", "19", "49", "1"}));
}

TEST_F(Input, KeysBeginWhereThePointerIs)
{
    Title& title = Show<Title>();
    game.hand.PointAt("#button_25");
    game.Frames(1);
    game.Tap("<Gamepad>/buttonSouth");
    EXPECT_EQ(title.heard, Lines{"25"}) << "it looks chosen";
}

TEST_F(Input, WhatIsTypedIntoAFieldDoesNothingElse)
{
    Book& book = Show<Book>();
    // Typing sends text, while the tap on n is a key without any. In a field only text adds
    // letters, so "nest" gains no second n and backspace leaves "nes".
    game.Type("nest");
    game.Tap("<Keyboard>/n");
    game.Tap("<Keyboard>/backspace");
    EXPECT_EQ(book.text, "nes");
    // Both keys go down before the next frame. Each must still be delivered, End into heard and
    // Backspace into the text.
    Devices& devices = game.services.Get<Devices>();
    for (const char* const key : {"<Keyboard>/end", "<Keyboard>/backspace"}) // between two frames
        devices.Feed({.kind = DeviceEvent::Key, .index = devices.Find(key)->index, .down = true});
    game.Frames(2);
    EXPECT_EQ(book.text, "ne");
    game.Tap("<Keyboard>/downArrow");
    game.Tap("<Keyboard>/enter");
    EXPECT_EQ(book.heard, (Lines{"end", "3", "submit"}));
    book.isField = false;
    game.Frames(1);
    game.Tap("<Keyboard>/n");
    EXPECT_EQ(book.text, "nen") << "without a field letters are hotkeys";
}

TEST_F(Input, EnterAndEscapeEndTheTypingWhenTheirWorkIsDoneByLetters)
{
    Book& book = Show<Book>();
    auto& bindings = game.services.Get<InputBindings>();
    // With Space and Q bound to these actions, a field must still take them as typing. Four keys
    // are tapped but only two lines are heard: Enter and Escape keep their work although no longer
    // bound to it.
    for (const auto& [id, key] : {std::pair("activate", "<Keyboard>/space"), std::pair("cancel", "<Keyboard>/q")})
        bindings.Set(*std::ranges::find(bindings.Slots(), id, &RebindSlot::Id), key);
    game.Play(1);
    for (const char* key : {"<Keyboard>/space", "<Keyboard>/q", "<Keyboard>/enter", "<Keyboard>/escape"})
        game.Tap(key);
    EXPECT_EQ(book.heard, (Lines{"submit", "cancel"}));
    // Chosen keys are stored and read again by new bindings, so they have to be put back at the
    // end.
    bindings.Reset();
}

TEST_F(Input, KeysAndPadsPointAndClickToo)
{
    Title& title = Show<Title>();
    const Vec2 place = game.hand.Find("New Game")->Bound().Centre();
    const auto pointer = [&] { return game.panel.FromScreen(game.services.Get<Devices>().position); };
    game.hand.Move({place.x, 20});
    // The pointer starts above the button at the same x, and a negative y on the stick moves it
    // down, where the panel's y grows. The limit of 200 frames keeps the test from hanging should
    // the pointer not move.
    for (int frames = 0; frames < 200 && pointer().y < place.y; frames++)
        game.Tilt("<Gamepad>/rightStick", {0, -0.5f});
    game.Tilt("<Gamepad>/rightStick", {});
    game.Tap("<Gamepad>/rightShoulder");
    game.Tap("<Keyboard>/numpad5");
    EXPECT_EQ(title.heard, (Lines{"49", "49"}));

    Book& book = Show<Book>();
    // The pointer rests on "Save", so a click by the keypad's 5 would be heard. In a text field
    // that key types its digit and must not click.
    game.hand.PointAt("Save");
    game.Type("5");
    game.services.Get<Devices>().Feed({.kind = DeviceEvent::Text, .text = "5"}); // with the keypad's digits
    game.Tap("<Keyboard>/numpad5");
    EXPECT_EQ(book.heard, Lines());
}

TEST_F(Input, WhatGoesAwayClicksNothing)
{
    Title& title = Show<Title>();
    Devices& devices = game.services.Get<Devices>();
    game.hand.PointAt("New Game");
    int ups = 0; // some listen to them alone
    // Listens at the root on the way down, so it counts each release of the pointer before any
    // button handles it.
    game.panel.Root().On<Ui::PointerUp>([&](Ui::PointerUp&) { ups++; }, Ui::Phase::Down);
    const struct {
        const char* key;
        DeviceEvent::Kind kind, end;
    } cases[] = {{"<Gamepad>/rightShoulder", DeviceEvent::Pad, DeviceEvent::PadLost},
                 {"<Keyboard>/numpad5", DeviceEvent::Key, DeviceEvent::Lost}};
    for (const auto& [key, kind, end] : cases) {
        // The first round loses the device while the key is held, the second feeds its release
        // just before the loss, in the same frame. Neither may click or raise a PointerUp.
        for (const bool isLetGo : {false, true}) { // just before, as the system does it
            game.Hold(key);
            if (isLetGo)
                devices.Feed({.kind = kind, .index = devices.Find(key)->index});
            devices.Feed({.kind = end});
            game.Frames(2);
            EXPECT_EQ(title.heard, Lines()) << key;
            EXPECT_EQ(ups, 0) << key;
        }
        // A plain tap afterwards must click exactly once, which shows that no press is left
        // hanging. The exchanges empty both records for the next device.
        game.Tap(key);
        EXPECT_EQ(std::exchange(ups, 0), 1);
        EXPECT_EQ(std::exchange(title.heard, {}), Lines{"49"});
    }
}

TEST_F(Input, AKeyLetsGoWhereThePointerIsThen)
{
    Show<Title>();
    Vec2 place;
    game.panel.Root().On<Ui::PointerUp>([&](Ui::PointerUp& up) { place = up.position; }, Ui::Phase::Down);
    game.hand.Move({100, 100});
    game.Hold("<Keyboard>/numpad5");
    // Moves the pointer without a frame in between while the key is down. The release must be told
    // at {300, 200}, not at {100, 100} where the key was pressed. Devices work in screen
    // coordinates, hence the conversion.
    game.services.Get<Devices>().Feed({.kind = DeviceEvent::Move, .value = game.panel.ToScreen({300, 200})});
    game.LetGo("<Keyboard>/numpad5");
    EXPECT_EQ(place, (Vec2{300, 200}));
}

TEST_F(Input, TheStickSharesThePointer)
{
    Show<Title>();
    Devices& devices = game.services.Get<Devices>();
    constexpr std::string_view stick = "<Gamepad>/rightStick";
    game.Tilt(stick, {1, 0});
    game.Frames(2);
    EXPECT_NEAR(devices.position.y, 600, 1) << "it begins in the middle";
    game.Tilt(stick, {});
    game.hand.Move({400, 300});
    const Vec2 before = devices.position;
    // The tilt {0.2, 0.1} has a length of about 0.22 and moves nothing in 30 frames, while 0.3
    // does below. A stick that doesn't quite return to its middle thus leaves the pointer alone.
    game.Tilt(stick, {0.2f, 0.1f});
    game.Frames(30);
    EXPECT_EQ(devices.position, before) << "it is worn";
    game.Tilt(stick, {0.3f, 0});
    // The pointer is moved while the stick is tilted. Had the stick kept a position of its own,
    // the pointer would jump back to where the hand had left it.
    game.services.Get<IPointer>().WarpOsPointer({100, 100});
    game.Frames(5);
    EXPECT_LT(devices.position.x, 200) << "it goes on from where another has put it";

    game.Tilt(stick, {});
    game.Frames(2);
    devices.hasMouse = false; // a tablet with a pad
    const float x = devices.position.x;
    game.Tilt(stick, {1, 0});
    game.Frames(10);
    EXPECT_GT(devices.position.x, x);
}

TEST_F(Input, ATabletHasAPointerWhileAPadLeadsIt)
{
    Show<Title>();
    Devices& devices = game.services.Get<Devices>();
    devices.hasTouch = true;
    devices.hasMouse = false;
    // Walking by pad places the pointer on the focused element, and without a mouse this is what
    // makes it present. The touch that follows takes it away again.
    game.Tap("<Gamepad>/dpad/down");
    game.Frames(1);
    EXPECT_TRUE(game.services.Get<IPointer>().Now().IsPresent) << "it shows where the mark is";
    EXPECT_TRUE(game.panel.Focused()->Bound().Contains(game.panel.FromScreen(devices.position)));
    game.finger.Move({5, 5});
    game.finger.Press();
    game.finger.Release();
    EXPECT_FALSE(game.services.Get<IPointer>().Now().IsPresent) << "the pad may have gone";
}

TEST_F(Input, WhoeverIsInAHurryIsHeardByTheScreenThatIsThere)
{
    Title& title = Show<Title>();
    const auto book = game.services.Share<Book>();
    book->isField = false;
    // One key of each kind: a letter, a yes and a no. It is pressed before the book appears, while
    // it fades in and when it is ready.
    const auto press = [&] {
        for (const char* key : {"<Keyboard>/n", "<Keyboard>/enter", "<Keyboard>/escape"})
            game.Tap(key);
    };
    // The task is kept and not finished, so the test can act in the middle of the change. From the
    // request on the old menu hears nothing more.
    const Task<> comes = game.services.Get<ScreenNavigator>().Push(book);
    press();
    EXPECT_EQ(title.heard, Lines()) << "another screen is asked for";
    game.PlayUntil([&] { return book->IsActiveAndEnabled(); });
    game.Frames(1);
    press();
    ASSERT_FALSE(comes.IsDone());
    EXPECT_EQ(book->heard, Lines()) << "it still fades in";
    EXPECT_EQ(book->text, "");
    game.Finish(comes);
    game.Play(0.3); // the book has a list, which must have been seen
    // Two rounds of keys came too early. Their two Escapes are kept and told once the book is
    // there, while the letters and Enters are dropped, so nobody confirms what they haven't seen.
    EXPECT_EQ(std::exchange(book->heard, {}), (Lines{"cancel", "cancel"})) << "a no counts as soon as it is there";
    press();
    EXPECT_EQ(book->heard, (Lines{"submit", "cancel"}));
    EXPECT_EQ(book->text, "n");
}

TEST_F(Input, OnlyTheTopmostExclusiveLayerHears)
{
    Title& title = Show<Title>();
    InputLayerStack& layers = game.services.Get<InputLayerStack>();
    Lines heard;
    Connection credits =
        layers.Push(ActionLayer{.Id = "credits", .OnActivate = [&] { heard.push_back("on"); }, .SkipActivates = true});
    // The layer named here is the target for keys and clicks. While it is modal the menu below is
    // out of reach, so a click on "New Game" throws.
    EXPECT_TRUE(layers.Describe().starts_with("INPUT (modal: True, target: credits)\n")) << layers.Describe();
    EXPECT_THROW(game.hand.Click("New Game"), Errors::Error) << "the menu below can't be clicked";
    // Of the four keys only Space and 7 activate. Shift is a modifier, and Escape asks for
    // cancelling, for which this layer has no handler.
    for (const char* key : {"<Keyboard>/space", "<Keyboard>/leftShift", "<Keyboard>/escape", "<Keyboard>/7"})
        game.Tap(key);
    EXPECT_EQ(heard.size(), 2u) << "space and a digit go on, a modifier doesn't";
    constexpr int louder = 128;
    game.services.Get<Devices>().Feed({.kind = DeviceEvent::Key, .index = louder, .down = true});
    game.Frames(1);
    EXPECT_EQ(heard.size(), 2u) << "nor does a key for the sound";
    heard.clear();
    game.Tap("<Keyboard>/numpad5");
    EXPECT_EQ(heard.size(), 1u) << "it clicks, and is no other key besides";
    heard.clear();
    game.hand.Move({5, 5});
    // The press belongs to the layer that was there when it began. With the layer ended before the
    // release, the click reaches neither it nor the menu, and only the new click below is heard.
    game.hand.Press();
    credits.End();
    game.hand.Release();
    EXPECT_EQ(heard.size(), 0u) << "the click began on a layer that has gone";
    game.hand.Click("New Game");
    EXPECT_EQ(title.heard, Lines{"49"});
}

TEST_F(Input, AQuickClickDoesNotSkipWhatItOpens)
{
    Title& title = Show<Title>();
    InputLayerStack& layers = game.services.Get<InputLayerStack>();
    bool isSkipped = false;
    Connection page;
    // Opening the page is the result of the click itself, so the same press and release must not
    // count for the new layer as well. A later click is a new one and does skip it.
    title.onUse = [&] {
        page = layers.Push(ActionLayer{.Id = "page", .OnActivate = [&] { isSkipped = true; }, .SkipActivates = true});
    };
    game.hand.PointAt("New Game");
    Devices& devices = game.services.Get<Devices>();
    for (const bool isDown : {true, false}) // both in one frame, as from a touchpad
        devices.Feed({.kind = DeviceEvent::Button, .down = isDown});
    game.Frames(2);
    EXPECT_EQ(title.heard, Lines{"49"});
    EXPECT_FALSE(isSkipped);

    game.hand.Press();
    game.hand.Release();
    EXPECT_TRUE(isSkipped);
}

TEST_F(Input, AKeyDoesNotAnswerWhatAnotherOneOpens)
{
    Title& title = Show<Title>();
    bool isAnswered = false;
    Connection question;
    title.onUse = [&] {
        question = game.services.Get<InputLayerStack>().Push(
            ActionLayer{.Id = "question", .OnActivate = [&] { isAnswered = true; }, .MustBeSeen = true});
    };
    game.hand.PointAt("New Game");
    game.Play(1);
    Devices& devices = game.services.Get<Devices>();
    game.Hold("<Keyboard>/numpad5"); // clicks as it is let go
    // Without .down the event is a release. It clicks "New Game" and so opens the question, and
    // Enter follows before any frame could show it. MustBeSeen keeps such a key from answering.
    devices.Feed({.kind = DeviceEvent::Key, .index = devices.Find("<Keyboard>/numpad5")->index});
    game.Tap("<Keyboard>/enter");
    EXPECT_EQ(title.heard, Lines{"49"});
    EXPECT_FALSE(isAnswered) << "both came in one frame";
}

TEST_F(Input, EscapeLeavesOneQuestionAfterTheOther)
{
    Show<Title>();
    int left = 0;
    Connection question;
    // ask and leave call each other, so ask is declared first as a std::function and filled in
    // below. Each Escape puts a new layer in place of the old one while that one's OnCancel is
    // still running.
    std::function<void()> ask;
    const auto leave = [&] {
        left++;
        ask();
    };
    ask = [&] {
        question = game.services.Get<InputLayerStack>().Push(
            ActionLayer{.Id = "question", .OnCancel = leave, .MustBeSeen = true});
    };
    ask();
    for (int i = 0; i < 3; i++) {
        game.Play(0.3); // pressed again so soon, other keys count only for what they have met before
        game.Tap("<Keyboard>/escape");
    }
    EXPECT_EQ(left, 3);
}

TEST_F(Input, AQuickHandGoesOnWithEachClick)
{
    Show<Title>();
    int pages = 0;
    const Connection book = game.services.Get<InputLayerStack>().Push(
        ActionLayer{.Id = "book", .OnActivate = [&] { pages++; }, .SkipActivates = true});
    game.Frames(1);
    // Each inner list is one frame. The second holds the end of the first click and the start of
    // the next, which must not merge into one long press: two presses, two pages. The empty list
    // lets one more frame pass before counting.
    const std::initializer_list<bool> frames[] = {{true}, {false, true}, {false}, {}}; // pressed again as it is let go
    for (const auto& frame : frames) {
        for (const bool isDown : frame)
            game.services.Get<Devices>().Feed({.kind = DeviceEvent::Button, .down = isDown});
        game.Frames(1);
    }
    EXPECT_EQ(pages, 2);
}

TEST_F(Input, APressThatIsBrokenOffAsksForNothing)
{
    Show<Title>();
    int pages = 0;
    const Connection book = game.services.Get<InputLayerStack>().Push(
        ActionLayer{.Id = "book", .OnActivate = [&] { pages++; }, .SkipActivates = true});
    game.Frames(1);
    // Mouse and finger follow the same rule: after the loss the press counts for nothing, not even
    // when the release still comes. A whole press and release afterwards turns one page, so the
    // state has been cleared.
    for (Hand* const hand : {&game.hand, &game.finger}) {
        hand->Move({5, 5});
        hand->Press();
        game.services.Get<Devices>().Feed({.kind = DeviceEvent::Lost}); // a call comes in
        game.Frames(2);
        EXPECT_EQ(pages, 0);
        hand->Release();
        EXPECT_EQ(pages, 0);
        hand->Press();
        hand->Release();
        EXPECT_EQ(std::exchange(pages, 0), 1);
    }
}

TEST_F(Input, AMousePointsWhereItIsAlsoAfterAFinger)
{
    Show<Title>();
    const IPointer& pointer = game.services.Get<IPointer>();
    game.hand.Move({300, 300});
    game.finger.Move({900, 900});
    game.finger.Press();
    game.finger.Release();
    // Pressed without moving first, so the mouse's own last place, {300, 300}, has to come back in
    // spite of the finger at {900, 900}.
    game.hand.Press();
    EXPECT_EQ(game.panel.FromScreen(pointer.Now().ScreenPosition), (Vec2{300, 300}));
    game.hand.Release();
}

TEST_F(Input, AScreenThatAKeyShowsAnewKeepsItsKeys)
{
    Title& title = Show<Title>();
    // The screen is switched off, on and rebuilt from within the handler of its own key. The
    // hotkey r must then still find its button, 19.
    title.onUse = [&] {
        title.Object().SetActive(false);
        title.Object().SetActive(true);
        title.Template().Build();
    };
    game.Tap("<Keyboard>/n");
    title.onUse = {};
    game.Frames(1);
    game.Tap("<Keyboard>/r");
    EXPECT_EQ(title.heard, (Lines{"49", "19"}));
}

TEST_F(Input, AKeyThatThePlayerChoseHoldsFromStartToStart)
{
    auto& bindings = game.services.Get<InputBindings>();
    const auto slot = [](const InputBindings& of, std::string_view id) -> const RebindSlot& {
        return *std::ranges::find(of.Slots(), id, &RebindSlot::Id);
    };
    const auto before = bindings.Now();
    // Taking a key that another slot of the group has swaps the two: "forward" gets s and "back"
    // gets w in return. Groups don't disturb each other, so "nav_up" may take w as well, and only
    // "hotkey_w" in its own group has to give way.
    bindings.Set(slot(bindings, "forward"), "<Keyboard>/s");
    EXPECT_EQ(slot(bindings, "back").Path(), "<Keyboard>/w");
    bindings.Set(slot(bindings, "nav_up"), "<Keyboard>/w");
    EXPECT_EQ(slot(bindings, "hotkey_w").Path(), "<Keyboard>/upArrow") << "one key, written in two ways";
    EXPECT_EQ(slot(bindings, "back").Path(), "<Keyboard>/w") << "another group";
    bindings.Set(slot(bindings, "map_north_up"), "<Keyboard>/#(m)");
    EXPECT_EQ(slot(bindings, "hotkey_m").Path(), "<Keyboard>/#(m)")
        << "letters are what they are, whatever the map has";
    EXPECT_TRUE(bindings.Differs(before));

    // Stands in for the next start: new actions and new bindings that can know the chosen key only
    // from what was stored.
    GameActions fresh(game.services.Get<Devices>());
    // The deleter does nothing because fresh lives on the stack. It is declared first, so it
    // outlives the bindings that point to it.
    const InputBindings next(std::shared_ptr<GameActions>(&fresh, [](GameActions*) {}), game.services.Share<Devices>());
    EXPECT_EQ(slot(next, "forward").Path(), "<Keyboard>/s");
    // Going back also clears what was stored, as the last check shows. The left mouse button is
    // then refused for "activate", so nothing differs from before.
    bindings.Restore(before);
    bindings.Set(slot(bindings, "activate"), "<Mouse>/leftButton");
    EXPECT_FALSE(bindings.Differs(before)) << "else nothing could be clicked any more";
    EXPECT_FALSE(InputBindings::Saved("forward"));
}

TEST_F(Input, EachKeyHasANameAndDoesOneThing)
{
    const Devices& devices = game.services.Get<Devices>();
    const auto slots = game.services.Get<InputBindings>().Slots();
    for (const RebindSlot& slot : slots) {
        EXPECT_NE(UiTemplates::Format(slot.LabelKey), "") << slot.Id << ": " << slot.LabelKey;
        for (const RebindSlot& other : slots) {
            // Compares what Devices finds and not the paths, so two spellings of one key count as
            // the same. Slots of different groups may share a key.
            const bool isShared = other.Group == slot.Group && devices.Find(other.Path()) == devices.Find(slot.Path());
            EXPECT_TRUE(!isShared || &other == &slot) << other.Id << " has the key of " << slot.Id;
        }
    }
}

TEST_F(Input, AMenuWithoutKeysCanStillBeLeft)
{
    Title& title = Show<Title>();
    auto& bindings = game.services.Get<InputBindings>();
    // Paths that no device has, with a different one for each slot so that the slots don't trade
    // keys. Escape and Enter must still work as a last resort, and Tab brings the focus to 49.
    for (const char* id : {"activate", "activate_2", "cancel"})
        bindings.Set(*std::ranges::find(bindings.Slots(), id, &RebindSlot::Id), "<Keyboard>/nowhere" + std::string(id));
    game.Tap("<Keyboard>/escape");
    game.Tap("<Keyboard>/tab");
    game.Tap("<Keyboard>/enter");
    EXPECT_EQ(title.heard, (Lines{"1", "49"}));
    bindings.Reset();

    int pages = 0;
    const Connection book = game.services.Get<InputLayerStack>().Push(
        ActionLayer{.Id = "book", .OnActivate = [&] { pages++; }, .SkipActivates = true});
    // Enter is bound to an action again and is also a key that may skip this layer. Both lead to
    // OnActivate, which must run only once.
    game.Tap("<Keyboard>/enter");
    EXPECT_EQ(pages, 1) << "one key turns one page";
}

TEST_F(Input, ReboundButtonsClick)
{
    Title& title = Show<Title>();
    auto& bindings = game.services.Get<InputBindings>();
    // The two buttons change places: the right one now uses the entry and the left one gives the
    // secondary use.
    bindings.Set(*std::ranges::find(bindings.Slots(), "select", &RebindSlot::Id), "<Mouse>/rightButton");
    game.hand.Click("New Game", PointerButton::Secondary);
    game.hand.Click("New Game", PointerButton::Primary);
    EXPECT_EQ(title.heard, (Lines{"49", "secondary 49"}));
    bindings.Reset();
}

TEST_F(Input, PressesDragsAndLongTouchesAreTold)
{
    const auto stage = game.panel.Open("stage", 100);
    stage->SetPicking(Ui::Picking::Position);
    DragGesture gesture(stage, {.Drag = 5, .LongPress = std::chrono::milliseconds(500)});
    Lines heard;
    const auto note = [&](std::string what) { heard.push_back(std::move(what)); };
    // Holding the connections in an array keeps all four handlers joined to the gesture until the
    // test ends.
    const Connection all[] = {
        gesture.Pressed.Connect([&](Vec2, int count) { note(fmt::format("press {}", count)); }),
        gesture.SecondaryPressed.Connect([&](Vec2) { note("other"); }),
        gesture.DragStarted.Connect([&](Vec2) { note("drag"); }),
        gesture.Released.Connect([&](Vec2, bool wasDrag) { note(wasDrag ? "drop" : "release"); }),
    };
    // The second press comes soon after the first at the same place, so its count is 2. It then
    // moves on in two steps, for which a single "drag" is told, and the release becomes a "drop".
    game.hand.Move({100, 100});
    game.hand.Press();
    game.hand.Release();
    game.hand.Press();
    game.hand.Move({105, 100});
    game.hand.Move({106, 100});
    game.hand.Release();
    EXPECT_EQ(heard, (Lines{"press 1", "release", "press 2", "drag", "drop"}));
    heard.clear();
    // A second's pause starts the count at 1 again. Pressing and releasing the middle button
    // during the drag must neither end it nor add a line.
    game.Play(1);
    game.hand.Press();
    game.hand.Move({120, 100});
    game.hand.Press(PointerButton::Middle);
    game.hand.Release(PointerButton::Middle);
    EXPECT_EQ(heard, (Lines{"press 1", "drag"})) << "the first button still carries";
    game.hand.Release();
    EXPECT_EQ(heard.back(), "drop");
    heard.clear();
    game.finger.Move({100, 100});
    game.finger.Press();
    // 0.6 seconds pass the limit of 500 ms, so the touch becomes a secondary press, and lifting
    // the finger tells no release after it.
    game.Play(0.6);
    game.finger.Release();
    EXPECT_EQ(heard, (Lines{"press 1", "other"}));
    heard.clear();
    game.finger.Press();
    // 9 units would be a drag for the mouse, whose limit here is 5, but a finger is allowed more.
    game.finger.Move({109, 100});
    game.finger.Release();
    EXPECT_EQ(heard, (Lines{"press 1", "release"})) << "a finger slips while it taps";
}

TEST(TouchInputState, ArrowsCountWhileHeldAndTapsOnce)
{
    TouchInputState touch;
    // With true the action is given at every call until it is released, and -1 means there is
    // none. With false it is given once, even if the finger has already left before anyone asks.
    touch.PressHold(72, true);
    EXPECT_EQ(touch.TakeTouchAction(), 72);
    EXPECT_EQ(touch.TakeTouchAction(), 72);
    touch.ReleaseHold(72);
    EXPECT_EQ(touch.TakeTouchAction(), -1);
    touch.PressHold(30, false);
    touch.ReleaseHold(30);
    EXPECT_EQ(touch.TakeTouchAction(), 30);
    EXPECT_EQ(touch.TakeTouchAction(), -1);

    // The flag waits for the click it is meant for: 30 passes and leaves it set, the first 75 is
    // swallowed and uses it up, and the next 75 counts again.
    touch.SwallowNextArrowClick = true;
    EXPECT_EQ(touch.TakeSelectRoute(30), TouchInputState::Route::Primary);
    EXPECT_EQ(touch.TakeSelectRoute(75), TouchInputState::Route::Swallow);
    EXPECT_EQ(touch.TakeSelectRoute(75), TouchInputState::Route::Primary);
    // Choosing 31 clears the mark set for 30, so the 30 that follows is treated as usual.
    touch.SuppressSelectFor = 30;
    EXPECT_EQ(touch.TakeSelectRoute(31), TouchInputState::Route::Primary);
    EXPECT_EQ(touch.TakeSelectRoute(30), TouchInputState::Route::Primary) << "any choice ends it";
}

TEST(TouchInputState, AFingerThatSlipsHoldsNothing)
{
    TouchHoldDetector hold(0.5, 20);
    // The arguments are whether the finger is down, its place and the time. Moving 10 is within
    // the 20 allowed, so the hold is told at 0.5, once that time has passed since the touch at 0.
    EXPECT_FALSE(hold.Tick(true, {0, 0}, 0));
    EXPECT_FALSE(hold.Tick(true, {10, 0}, 0.4));
    EXPECT_TRUE(hold.Tick(true, {0, 0}, 0.5));
    EXPECT_FALSE(hold.Tick(true, {0, 0}, 0.9)) << "once a hold";
    // Lifting the finger ends the first hold, so a new one can begin at 2. At 2.2 it has slipped
    // 21, more than 20, and this spoils the touch for good: coming back to the start at 3 no
    // longer makes it a hold.
    hold.Tick(false, {}, 1);
    hold.Tick(true, {0, 0}, 2);
    hold.Tick(true, {21, 0}, 2.2);
    EXPECT_FALSE(hold.Tick(true, {0, 0}, 3));
}
