#include "engine/base/Files.hpp"
#include "engine/base/ProcessWide.hpp"
#include "engine/graphics/Texture.hpp"
#include "game/options/GameOptions.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/resources/screens/ScreenFiles.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/ICursorManager.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/TextOverflowReport.hpp"
#include "game/ui/framework/input/TouchInputState.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/PlainMenu.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedResources.hpp"
#include "tests/support/ScriptedSounds.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using Lines = std::vector<std::string>;

namespace {
// Services are looked up by type, so each menu needs a type of its own even though it adds
// nothing.
struct Title final : PlainMenu {};
struct Preferences final : PlainMenu {};
struct Save final : PlainMenu {};

/// Writes down what the pointer shows, and the words for touches.
struct Pointer final : ICursorManager {
    void SelectSet(std::string_view name) override { set = name; }
    // The call brings only a number, so the note joins it to the set selected last, as in "POINTER
    // 4".
    void SetByIndex(int index) override { shown = fmt::format("{} {}", set, index); }
    void ShowTouchWord(std::string_view name, int index, Vec2) override { word = fmt::format("{} {}", name, index); }
    void HideTouchWord() override { word.clear(); }

    std::string set, shown, word;
};

// `ear` and `pointer` must stay declared before `game`, whose setup function reads them while the
// game is being constructed.
struct OldScreens : testing::Test {
    const std::shared_ptr<ScriptedSounds> ear = std::make_shared<ScriptedSounds>();
    const std::shared_ptr<Pointer> pointer = std::make_shared<Pointer>();
    HeadlessGame game{[&](Services& services) {
        services.Put<IMenuSoundService>(ear);
        services.Put<ICursorManager>(pointer);
        PlainMenu::Add<Title>(services, {"MainMenu"});
        PlainMenu::Add<Preferences>(services, {"PreferencesMenu"});
        PlainMenu::Add<Save>(services, {"SaveGameMenu"});
    }};

    template <class T>
    T& Show()
    {
        // Resetting drops whatever screens an earlier step left open. The frame afterwards lays
        // out the new one, so that it can be searched and clicked at once.
        const auto screen = game.services.Share<T>();
        game.Finish(game.services.Get<ScreenNavigator>().ResetTo(screen));
        game.Frames(1);
        return *screen;
    }
    /// The picture that an element shows.
    TexturePtr PictureOf(std::string_view what)
    {
        // Textures are compared by identity, so two elements show the same picture only if they
        // share the object; null means that there is none.
        return game.hand.Find(what)->Resolved().backgroundImage.Find().texture;
    }
    /// Nothing to be seen, and its action id.
    static UiElement Area(int id, int x, int cursor = 0)
    {
        // The square's centre lies at (x + 50, 650). Tests that move the pointer to {150, 650}
        // count on an area made with x = 100.
        return {.ElementType = ElementType::ClickArea,
                .ActionId = id,
                .Visible = true,
                .XPosition = x,
                .YPosition = 600,
                .Width = 100,
                .Height = 100,
                .Cursor = cursor};
    }
};
} // namespace

TEST_F(OldScreens, TellWhichPlaceWasUsed)
{
    Title& title = Show<Title>();
    EXPECT_EQ(title.Template().Files().Template, "REQ_OPT1.DAT");
    ASSERT_EQ(title.Template().CurrentNavWidgets().size(), 5u);
    EXPECT_EQ(title.Template().CurrentNavWidgets()[0].Label, "New Game");

    game.hand.PointAt("New Game");
    game.hand.Press();
    // The pressed look goes by the button's state, between press and release, and not by the click
    // that follows.
    EXPECT_TRUE(game.hand.Find("#button_49")->HasClass("text-button--pressed"));
    game.hand.Release();
    EXPECT_FALSE(game.hand.Find("#button_49")->HasClass("text-button--pressed"));
    game.hand.Click("New Game", PointerButton::Secondary);
    title.Template().CurrentNavWidgets()[4].Primary();
    // A secondary click reports the same id with a prefix, and calling Primary on a widget has the
    // effect of a click without any pointer. Three actions make only two sounds.
    EXPECT_EQ(title.heard, (Lines{"49", "secondary 49", "32"}));
    EXPECT_EQ(ear->heard, (std::vector{83, 83}));
}

TEST_F(OldScreens, AreUsedByMouseFingerKeysAndPad)
{
    // Builds a way to use a place with nothing but focus. It taps `on` up to 15 times and then
    // `back` up to 15 times, until the focused element has the wanted name, and then taps `use`.
    // The second half serves the pad, for places that lie above the start. If the place isn't
    // reached, the tap goes to whatever has the focus, and the records won't match. The texts are
    // captured by value because the returned function outlives this call.
    const auto lead = [&](const char* on, const char* back, const char* use) {
        return [=, this](const std::string& place) {
            const auto isThere = [&] {
                const Ui::ElementPtr focused = game.panel.Focused();
                return focused && "#" + focused->Name() == place;
            };
            for (int steps = 0; !isThere() && steps < 30; steps++)
                game.Tap(steps < 15 ? on : back);
            game.Tap(use);
        };
    };
    const std::pair<const char*, std::function<void(std::string)>> devices[] = {
        {"mouse", [&](const std::string& place) { game.hand.Click(place); }},
        {"finger", [&](const std::string& place) { game.finger.Click(place); }},
        {"keys", lead("<Keyboard>/tab", "<Keyboard>/tab", "<Keyboard>/enter")},
        {"pad", lead("<Gamepad>/dpad/down", "<Gamepad>/dpad/up", "<Gamepad>/buttonSouth")},
    };
    auto& navigator = game.services.Get<ScreenNavigator>();
    for (const auto& [device, use] : devices) {
        SCOPED_TRACE(device);
        Title& title = Show<Title>();
        use("#button_25");
        EXPECT_EQ(std::exchange(title.heard, {}), Lines{"25"});
        const auto preferences = game.services.Share<Preferences>();
        game.Finish(navigator.Push(preferences));
        // The menu objects live on from one device to the next, so the toggles and the records are
        // emptied each time.
        preferences->on.clear();
        use("#toggle_194");
        EXPECT_EQ(preferences->on, std::set{194});
        use("#button_24");
        EXPECT_EQ(std::exchange(preferences->heard, {}), (Lines{"194", "24"}));
    }
}

TEST_F(OldScreens, HaveTogglesThatShowWhatTheScreenKnows)
{
    Preferences& preferences = Show<Preferences>();
    const TexturePtr off = PictureOf("#toggle_205"), otherwise = PictureOf("#toggle_206");
    EXPECT_TRUE(off);
    EXPECT_EQ(off, otherwise);
    game.hand.Click("#toggle_205");
    // Moves the pointer off the toggle, so that the picture compared is that of its state and not
    // of being pointed at.
    game.hand.Move({5, 5});
    EXPECT_NE(PictureOf("#toggle_205"), off);
    EXPECT_EQ(PictureOf("#toggle_206"), off);
    preferences.on = {206};
    // Changing the set by hand shows nothing by itself; the screen has to be asked to read it
    // again.
    preferences.Template().RefreshToggles();
    EXPECT_EQ(PictureOf("#toggle_205"), off);
    EXPECT_NE(PictureOf("#toggle_206"), off);

    // Gives the delayed text checks time to run. The message with index 0 is evaluated only when
    // the expectation fails, so an empty list does no harm.
    game.Play(0.2);
    EXPECT_TRUE(TextOverflowReport::Entries().empty()) << TextOverflowReport::Entries()[0].Text;

    // A toggle with a label shows its state by a class instead of a picture. 206 is still in the
    // set, so it begins pressed, and the click takes it out.
    UiElement words = Area(206, 100);
    words.ElementType = ElementType::Toggle;
    words.IconBase = 50;
    words.Label = "Music";
    preferences.Template().SetMenuEntries({words});
    EXPECT_TRUE(game.hand.Find("#toggle_206")->HasClass("text-button--pressed"));
    game.hand.Click("Music");
    EXPECT_FALSE(game.hand.Find("#toggle_206")->HasClass("text-button--pressed"));
}

TEST_F(OldScreens, ChangeTheirPlacesByTheirIds)
{
    UserInterfaceLoader& places = Show<Title>().Template();
    std::size_t reached = 0;
    // `reached` holds the number of widgets from the latest Built signal, so the counts below show
    // that the signal came and what it carried.
    const Connection built = places.Built.Connect([&](const auto& widgets) { reached = widgets.size(); });

    // An id that the template doesn't have is refused with false and changes nothing.
    EXPECT_FALSE(places.SetEntryState(7, true, true));
    EXPECT_TRUE(places.SetEntryState(49, false, false));
    EXPECT_EQ(reached, 4u);
    EXPECT_FALSE(game.hand.Sees("New Game"));
    EXPECT_TRUE(places.SetEntryState(49, true, true));
    EXPECT_EQ(reached, 5u);

    // A gated entry stays in sight but is disabled. The gate also holds when the widget's action
    // is called directly, past any pointer.
    EXPECT_TRUE(places.SetEntryGate(49, true));
    EXPECT_THROW(game.hand.Click("New Game"), Errors::Error) << "a gated place takes no clicks";
    places.CurrentNavWidgets()[0].Primary();
    EXPECT_EQ(game.services.Get<Title>().heard, Lines());

    const Rect before = *places.TryGetEntryRect(49);
    const Rect moved{10, 20, 300, 100};
    EXPECT_TRUE(places.SetEntryPlace(49, moved));
    game.Frames(1);
    EXPECT_EQ(game.hand.Find("#button_49")->Bound(), moved);
    // The rectangle asked for by id remains the template's own; a new place only moves the
    // element.
    EXPECT_EQ(places.TryGetEntryRect(49), before);
    Show<Preferences>();
    Show<Title>();
    EXPECT_EQ(game.hand.Find("#button_49")->Bound(), before) << "a screen places them anew each time";
    EXPECT_FALSE(game.hand.Find("#button_49")->Enabled()) << "the gate stays";
    // Showing the screen again has put the element back, but the place was still on record: the
    // first clearing finds it and the second has nothing left.
    EXPECT_TRUE(places.ClearEntryPlace(49));
    EXPECT_FALSE(places.ClearEntryPlace(49));
    game.Frames(1);
    EXPECT_EQ(game.hand.Find("#button_49")->Bound(), before);
}

TEST_F(OldScreens, ShowPicturesForWhatAButtonIs)
{
    UserInterfaceLoader& places = Show<Title>().Template();
    // Two buttons share id 30, one starts disabled and one hidden. The list of ids keeps all four
    // with the duplicate, while the widgets to steer through leave out only the hidden one, 4 - 1
    // = 3.
    UiElement stone = Area(30, 100), twin = Area(30, 300), blank = Area(31, 500), unseen = Area(32, 700);
    for (UiElement* button : {&stone, &twin, &blank, &unseen}) {
        button->ElementType = ElementType::ImageButton;
        button->IconBase = 10;
    }
    blank.Disabled = 1;
    unseen.Visible = false;
    places.SetMenuEntries({stone, twin, blank, unseen});
    game.Frames(1);
    EXPECT_EQ(places.AuthoredActionIds(), (std::vector{30, 30, 31, 32}));
    EXPECT_EQ(places.CurrentNavWidgets().size(), 3u);

    const TexturePtr ready = PictureOf("#imagebutton_30"), gated = PictureOf("#imagebutton_31");
    EXPECT_TRUE(ready && gated && ready != gated);
    EXPECT_FALSE(PictureOf("#imagebutton_32"));
    // Switching entries on gives them the ready picture straight away, with no frame in between.
    places.SetEntryState(32, true, true);
    places.SetEntryState(31, true, true);
    EXPECT_EQ(PictureOf("#imagebutton_32"), ready);
    EXPECT_EQ(PictureOf("#imagebutton_31"), ready);

    game.hand.PointAt("#imagebutton_30");
    game.hand.Press();
    const TexturePtr pressed = PictureOf("#imagebutton_30");
    EXPECT_NE(pressed, ready);
    game.hand.Release();
    // Holding an entry keeps the pressed picture without any pointer on it.
    EXPECT_TRUE(places.SetEntryHeld(30, true));
    EXPECT_EQ(PictureOf("#imagebutton_30"), pressed);
    // The gate wins over being held. While it is closed, a change of the held state is refused, so
    // letting go has to be repeated once the gate is open.
    places.SetEntryGate(30, true);
    EXPECT_EQ(PictureOf("#imagebutton_30"), gated);
    EXPECT_FALSE(places.SetEntryHeld(30, false));
    places.SetEntryGate(30, false);
    EXPECT_TRUE(places.SetEntryHeld(30, false));
    EXPECT_EQ(PictureOf("#imagebutton_30"), ready);
    // An icon of -1 means no picture in any state, and it is what the query returns afterwards.
    places.SetEntryIcon(30, -1);
    EXPECT_FALSE(PictureOf("#imagebutton_30"));
    EXPECT_EQ(places.TryGetIconBase(30), -1);
    game.hand.Press();
    EXPECT_FALSE(PictureOf("#imagebutton_30")) << "pressed, it has none either";
    game.hand.Release();

    // With the gate closed one would expect the gated picture. An icon given by hand shows its
    // ready picture all the same, until something else changes the state.
    places.SetEntryGate(30, true);
    places.SetEntryIcon(30, 10);
    EXPECT_EQ(PictureOf("#imagebutton_30"), ready) << "what it is given shows at once";
    // From here on entries are built without pictures, even the twin with an icon base of 10. An
    // icon set afterwards still shows, also on an entry that is a mere click area.
    places.SetHitTestOnly(true);
    places.SetMenuEntries({twin, Area(5, 100)});
    game.Frames(1);
    EXPECT_FALSE(PictureOf("#imagebutton_30")) << "the screen draws it";
    places.SetEntryIcon(5, 10);
    EXPECT_EQ(PictureOf("#hotspot_5"), ready);
}

TEST_F(OldScreens, HaveButtonsThatHideWhatLiesBeneath)
{
    Title& title = Show<Title>();
    UiElement stone = Area(30, 100, 4);
    stone.ElementType = ElementType::ImageButton;
    stone.Disabled = 1;
    // Both entries cover the same square, and the later one lies on top. It is disabled but still
    // takes the pointer: its cursor 4 shows instead of the area's 0, and neither of the two ids is
    // heard.
    title.Template().SetMenuEntries({Area(5, 100), stone});
    game.Frames(1);
    game.hand.Move({150, 650});
    EXPECT_EQ(pointer->shown, "POINTER 4");
    game.hand.Press();
    game.hand.Release();
    EXPECT_EQ(title.heard, Lines()) << "also when they can't be used";
}

TEST_F(OldScreens, LiveWithBadTemplates)
{
    UserInterfaceLoader& places = Show<Title>().Template();
    LogLines log;
    UiElement strange = Area(8, 100), far = Area(9, 9000), turned = Area(1, 300);
    strange.ElementType = static_cast<ElementType>(77);
    turned.Width = -50;
    places.SetMenuEntries({strange, far, turned});
    // Only the unknown kind is left out. The entry off the screen is kept with a warning, and the
    // negative width is kept without one.
    EXPECT_EQ(places.AuthoredActionIds(), (std::vector{9, 1}));
    EXPECT_EQ(log.Text(), "Warning UserInterfaceLoader: Skipping entry 8 of REQ_OPT1.DAT: kind 77 is unknown.\n"
                          "Warning UserInterfaceLoader: Entry 9 of REQ_OPT1.DAT lies off the screen.");

    const auto preferences = game.services.Share<Preferences>();
    // The name isn't looked up before the screen is shown, so the error comes from pushing it. The
    // menu can be given another name afterwards and pushed again.
    preferences->Template().SetScreen("NoSuchMenu");
    EXPECT_THROW(game.Finish(game.services.Get<ScreenNavigator>().Push(preferences)), Errors::NotFound);
    EXPECT_TRUE(game.hand.Sees("New Game")) << "the screen before it stays";
    // A screen that is showing keeps its template; the new name is ignored.
    places.SetScreen("InGameMenu");
    EXPECT_EQ(places.Files().Template, "REQ_OPT1.DAT") << "it shows";
    preferences->Template().SetScreen("InGameMenu");
    game.Finish(game.services.Get<ScreenNavigator>().Push(preferences));
    EXPECT_TRUE(game.hand.Sees("Save"));
}

TEST_F(OldScreens, HaveListsToPickFrom)
{
    Save& save = game.services.Get<Save>();
    save.items[196] = {"0", "1", "2", "3", "4", "5", "6", "7", "8", "9"};
    save.chosen[196] = 7;
    Show<Save>();
    // Writes the visible rows as one string with the selected one in brackets, so one comparison
    // covers both the scrolling and the choice.
    const auto rows = [&] {
        std::string text;
        for (const Ui::ElementPtr& row : game.hand.Find("#filepicker_196_rows")->Children())
            text += row->HasClass("file-picker-row--selected") ? "[" + row->Text() + "]" : row->Text();
        return text;
    };
    // Five of the ten rows fit. Opening with 7 chosen scrolls just far enough to make it the last
    // row.
    EXPECT_EQ(rows(), "3456[7]");
    EXPECT_TRUE(save.Template().TryMovePickerSelection(NavDirection::Down));
    // The window moves only when the choice would leave it: down to 8 shifts it by one, while
    // going back up to 7 leaves it where it is.
    EXPECT_EQ(rows(), "4567[8]");
    save.Template().TryMovePickerSelection(NavDirection::Up);
    EXPECT_EQ(rows(), "456[7]8");
    // The list has no use for sideways steps and says so, which leaves them to the caller.
    EXPECT_FALSE(save.Template().TryMovePickerSelection(NavDirection::Left));

    game.hand.Click("5");
    EXPECT_EQ(rows(), "4[5]678");
    game.hand.PointAt("#filepicker_196");
    game.hand.Wheel(1);
    EXPECT_EQ(rows(), "45[6]78");

    const Rect track = game.hand.Find("#filepicker_196_track")->Bound();
    // Pressing near the top of the track chooses the first row at once. Dragging 100 beyond its
    // end stops at the last row, and the window ends there as well.
    game.hand.Move({track.x + 10, track.y + 10});
    game.hand.Press();
    EXPECT_EQ(rows(), "[0]1234");
    game.hand.Move({track.x + 10, track.Bottom() + 100});
    EXPECT_EQ(rows(), "5678[9]");
    game.hand.Release();
    game.Frames(1);
    EXPECT_FLOAT_EQ(game.hand.Find("#filepicker_196_thumb")->Bound().Bottom(), track.Bottom());

    save.heard.clear();
    for (const char* row : {"6", "7", "7", "7"})
        game.hand.Click(row);
    // The second click on 7 activates it. The third selects again, so a pair of clicks is used up
    // once it has counted.
    EXPECT_EQ(save.heard, (Lines{"select 196: 6", "select 196: 7", "activate 196: 7", "select 196: 7"}));

    // With nothing chosen, the button at the end of the bar lands on the first row.
    save.chosen[196] = -1;
    game.hand.Move(game.hand.Find("#filepicker_196_bar")->Children().back()->Bound().Centre());
    game.hand.Press();
    game.hand.Release();
    EXPECT_EQ(rows(), "[0]1234");

    // An empty list has no row to step to, so the choice has to stay at -1 and not become 0.
    save.items[196] = {};
    save.chosen[196] = -1;
    save.Template().RefreshFilePicker(196);
    save.Template().TryMovePickerSelection(NavDirection::Down);
    EXPECT_EQ(rows(), "");
    EXPECT_EQ(save.chosen[196], -1);
}

TEST_F(OldScreens, HaveFieldsWithACaret)
{
    UserInterfaceLoader& form = Show<Save>().Template();
    // This is the place within the parent, so the caret and the text can be compared without
    // regard to where the field lies on the screen.
    const auto left = [&](std::string_view part) { return game.hand.Find(part)->Layout().box.x; };
    form.SetInputText(1, "Soup");
    form.SetInputActive(1, true);
    form.SetInputActive(2, true); // there is none
    game.Frames(1);
    ASSERT_TRUE(game.hand.Sees("#in-field-1-caret"));
    // With no selection set yet, the caret stands before the first letter; this is the origin for
    // the next measure.
    const float start = left("#in-field-1-caret");
    EXPECT_FALSE(game.hand.Sees("#in-field-0-caret"));

    form.SetInputSelection(1, 4, 4);
    game.Frames(1);
    // After four letters the caret has moved by exactly the width of the word.
    EXPECT_FLOAT_EQ(left("#in-field-1-caret") - start, game.hand.Find("Soup")->Layout().box.width);
    const auto isLit = [&] {
        return game.hand.Find("#in-field-1-caret")->Resolved().visibility == Ui::Visibility::Visible;
    };
    EXPECT_TRUE(isLit());
    // The caret blinks by visibility: dark after 0.4 seconds and lit again after 0.73.
    game.Play(0.4);
    EXPECT_FALSE(isLit());
    game.Play(0.33);
    EXPECT_TRUE(isLit());

    // Ends beyond the text are cut to its length, 99 to 4 and -5 to 0, and may come in reverse
    // order. The whole word is then marked, and the caret gives way to the marking.
    form.SetInputSelection(1, 99, -5);
    game.Frames(1);
    EXPECT_FALSE(game.hand.Sees("#in-field-1-caret"));
    EXPECT_FLOAT_EQ(game.hand.Find("#in-field-1-selection")->Layout().box.width,
                    game.hand.Find("Soup")->Layout().box.width);
    form.SetInputActive(1, false);
    game.Frames(1);
    EXPECT_FALSE(game.hand.Sees("#in-field-1-selection"));

    const std::string name = "A name that is longer than any box on the screen can be, however wide it is";
    form.SetInputText(1, name);
    // The name has 75 letters, so the caret goes to its very end and the text has to slide left to
    // keep it in the box.
    form.SetInputSelection(1, 75, 75);
    form.SetInputActive(1, true);
    game.Frames(1);
    const Rect box = game.hand.Find("#in-field-1")->Bound(), caret = game.hand.Find("#in-field-1-caret")->Bound();
    EXPECT_LT(caret.Right(), box.Right()) << "one sees what one types";
    EXPECT_GT(caret.x, box.Right() - 50);
    // A short text must not keep the slide of the long one, or its beginning would lie outside the
    // box.
    form.SetInputText(1, "Soup");
    form.SetInputSelection(1, 0, 4);
    game.Frames(1);
    EXPECT_GE(game.hand.Find("Soup")->Bound().x, box.x) << "it fits";
    // Without the focus a long text shows its beginning again.
    form.SetInputText(1, name);
    form.SetInputActive(1, false);
    game.Frames(1);
    EXPECT_GE(game.hand.Find(name)->Bound().x, box.x);
}

TEST_F(OldScreens, AnswerToFingers)
{
    Title& title = Show<Title>();
    title.Template().SetTouchLongPressIsSecondary(true);
    title.Template().SetMenuEntries({Area(5, 100, 4), Area(6, 300)});
    game.Frames(1);
    // Presses for 0.6 seconds with a small slip from {150, 650}, the centre of an area at x = 100,
    // and hands back what was heard while emptying the record. `what` only says where the finger
    // lands, so other areas would need another centre.
    const auto hold = [&](std::string_view what, Vec2 slip) {
        game.finger.PointAt(what);
        game.finger.Press();
        game.finger.Move(Vec2{150, 650} + slip);
        game.Play(0.6);
        game.finger.Release();
        return std::exchange(title.heard, {});
    };
    EXPECT_EQ(hold("#hotspot_5", {5, 0}), Lines{"secondary 5"}) << "and no click when it is lifted";
    // A slip of 40 ends at x = 190, still inside the area from 100 to 200. It is too far for a
    // long press but still counts as a click.
    EXPECT_EQ(hold("#hotspot_5", {40, 0}), Lines{"5"});
    game.finger.Click("#hotspot_5");
    EXPECT_EQ(std::exchange(title.heard, {}), Lines{"5"});

    // For ids that the function picks, the first tap only shows the word for the entry's cursor,
    // and the second tap acts and takes the word away.
    title.Template().SetTouchAsksFirst([](int id) { return id == 5; });
    game.finger.Click("#hotspot_5");
    EXPECT_EQ(pointer->word, "POINTER 4");
    EXPECT_EQ(title.heard, Lines());
    game.finger.Click("#hotspot_5");
    EXPECT_EQ(pointer->word, "");
    // The record still holds the 5 confirmed before. This tap only asks, the one on 6 acts and
    // drops the question, and the last one asks anew, so just the 6 is added.
    game.finger.Click("#hotspot_5");
    game.finger.Click("#hotspot_6");
    game.finger.Click("#hotspot_5");
    EXPECT_EQ(std::exchange(title.heard, {}), (Lines{"5", "6"})) << "another tap between makes it ask again";
    // A long press acts without asking, even for an id that asks on a tap.
    EXPECT_EQ(hold("#hotspot_5", {5, 0}), Lines{"secondary 5"});
    game.hand.Click("#hotspot_5");
    EXPECT_EQ(std::exchange(title.heard, {}), Lines{"5"}) << "a mouse needs not ask";

    title.Template().SetMenuEntries({Area(72, 100)});
    game.Frames(1);
    game.hand.PointAt("#hotspot_72");
    game.hand.Press();
    // Set between press and release, as the click comes with the release. It is used up by one
    // click, so the next one is heard again.
    game.services.Get<TouchInputState>().SwallowNextArrowClick = true;
    game.hand.Release();
    EXPECT_EQ(title.heard, Lines()) << "this arrow was held, and the party has walked";
    game.hand.Click("#hotspot_72");
    EXPECT_EQ(title.heard, Lines{"72"});
}

TEST(OldScreen, DoesNotShowWithoutItsTemplate)
{
    HeadlessGame game([](Services& services) {
        services.Put<IResourceProviderService>(std::make_shared<ScriptedResources>()); // a copy without any files
        PlainMenu::Add<Title>(services, {"MainMenu"});
    });
    Title& title = game.services.Get<Title>();
    // The failure reaches the caller through the awaited call, and the object must not be left
    // half open.
    EXPECT_THROW(game.Finish(title.ShowAsync(false)), Errors::NotFound);
    EXPECT_FALSE(title.Object().IsActiveSelf());
}

TEST(OldScreen, MayLeaveWhatLiesBeneathInSight)
{
    HeadlessGame game([](Services& services) {
        PlainMenu::Add<Title>(services, {"MainMenu"});
        PlainMenu::Add<Save>(services, {.Name = "CombatMenu", .WithBackground = false});
    });
    const auto hasPicture = [&](PlainMenu& screen) {
        game.Finish(screen.ShowAsync(false));
        // The screen already has its stage, so this call fetches it instead of making one; the
        // background picture lies on that element.
        const Ui::ElementPtr stage = CanonicalStage::GetOrCreate(screen.Object().Find<ScreenDocument>()->Root());
        return stage->Resolved().backgroundImage.Find().texture != nullptr;
    };
    EXPECT_TRUE(hasPicture(game.services.Get<Title>()));
    EXPECT_FALSE(hasPicture(game.services.Get<Save>()));
}

namespace {
/// The names of all screens with a template.
std::map<std::string, ScreenFiles> ScreensOf(const Path& copy)
{
    auto screens = FindScreenFiles(*ResourceProviderFactory::CreateResourceProvider(copy));
    // A screen without a template can't be built from files, and the test below looks up each
    // template's entry in Choices.
    std::erase_if(screens, [](const auto& screen) { return screen.second.Template.empty(); });
    return screens;
}
} // namespace

TEST(OldScreen, HasRoomForItsTexts)
{
    const TestFolder folder;
    const Path without = folder / "copy"; // without the templates that are known by their buttons
    std::filesystem::copy(SampleGame(), without);
    for (const auto& [name, files] : ScreensOf(SampleGame())) {
        // Damages just those templates marked as Found, so the second copy makes the game do
        // without them.
        if (files.Choices.at(files.Template) == Choice::Found)
            WriteFile(without / files.Template, "damaged");
    }
    for (const auto& [copy, areDrawn] :
         {std::pair(SampleGame(), false), {SampleGame(), true}, {without, false}, {without, true}}) {
        // Settings and caches outlive a single game, so each of the four runs starts by clearing
        // what the one before left.
        ResetProcess();
        HeadlessGame game({}, 1600, 1200, copy);
        GameOptions::Enhanced.Set(areDrawn);
        Scene& scene = game.services.Get<Scene>();
        for (const auto& [name, files] : ScreensOf(copy)) {
            SCOPED_TRACE(files.Template);
            // Each screen gets an object of its own with the same plain menu on it, so that any
            // name can be tried without its real class.
            SceneObject& object = scene.Instantiate(name, [&](SceneObject& screen) {
                OldScreen{.Name = name, .WithBackground = !files.Background.empty()}.AddTo(screen, game.services);
                screen.Add<Title>();
            });
            // Listening starts after the object is built, so only lines from showing the screen
            // are judged.
            LogLines log;
            game.Finish(object.Find<Title>()->ShowAsync(false));
            // Lets the delayed text checks run before the log is read. Lines of other levels than
            // the two allowed fail the test.
            game.Play(0.2);
            for (const std::string& line : log.All())
                EXPECT_TRUE(line.starts_with("Debug ") || line.starts_with("Information ")) << line;
            // Put away so that the next screen is shown and measured alone.
            object.SetActive(false);
        }
    }
}
