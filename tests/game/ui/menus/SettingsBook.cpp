/*
 * Plays the settings book in a headless game the way a player would, with mouse, finger, keyboard
 * and pad, and compares what the screen shows with what the options hold afterwards. The fixture
 * opens the book before each test, so a test that needs other stored values closes it, changes
 * them and opens it again. Changes made in the book form a draft: OK keeps them, Cancel drops
 * them, and Escape asks first if there are any. Volumes and keys take effect while the book is
 * still open and therefore have to be put back when the draft is dropped.
 */
#include "engine/audio/AudioOutput.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "engine/platform/Folders.hpp"
#include "engine/platform/PreferenceStore.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/audio/AudioLevels.hpp"
#include "game/options/GameOptions.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/InputBindings.hpp"
#include "game/ui/menus/PreferencesMenu.hpp"
#include "game/ui/menus/settings/EnhancedSettingsPages.hpp"
#include "game/ui/menus/settings/SettingTexts.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

struct SettingsBook : testing::Test {
    HeadlessGame game;

    // The game is a member and so already built when this runs; each test starts with the book
    // open.
    SettingsBook() { Open(); }

    // Starts over from the preferences menu, so tests can call it again after closing the book to
    // have changed settings read anew. The half second lets the book finish opening before
    // anything in it is clicked.
    void Open()
    {
        game.Finish(game.services.Get<ScreenNavigator>().ResetTo(game.services.Share<PreferencesMenu>()));
        game.hand.Click("#enhanced-choice");
        game.Play(0.5);
    }
    void TurnTo(std::string_view page)
    {
        game.hand.Click(fmt::format("#bookmark-{}", page));
        game.Frames(2);
    }
    // Lower-casing puts no hyphen between two words, so the page of game files is spelled out. The
    // general page gives "#bookmark-general".
    static std::string BookmarkOf(SettingsPage page)
    {
        return "#bookmark-" + (page == SettingsPage::GameFiles ? "game-files" : Lower(ToText(page)));
    }
    // The bookmark of the general page stands for the whole book. Tests ask this with other pages
    // turned up, so that bookmark has to be visible on all of them.
    bool IsOpen() const { return game.hand.Sees("#bookmark-general"); }
    // Waits before it looks, so it can directly follow the click or key that closes the book. It
    // also wants the menu behind the book back, not merely the book gone.
    void ExpectClosed()
    {
        game.Play(0.5);
        EXPECT_FALSE(IsOpen());
        EXPECT_TRUE(game.hand.Sees("#enhanced-choice"));
    }
    // Takes the slot without its "control-" prefix and reads the caption of the key in that row.
    // The controls page must be turned up, since a row that isn't found is not handled here.
    std::string KeyOf(std::string_view slot) const
    {
        return game.hand.Find(fmt::format("#control-{}", slot))->Find("key")->Text();
    }
    // Gives the bare name, without the "#" that lookups use, and an empty text when nothing has
    // the focus.
    std::string Focused() const { return game.panel.Focused() ? game.panel.Focused()->Name() : ""; }
    // Measures the peak of half a second of sound, after another half second in which a change of
    // volume can settle. Samples swing both ways, so -0.4 counts as 0.4. Each call moves the game
    // on, so two calls hear different stretches of the song.
    float Loudness()
    {
        game.Play(0.5);
        float loudest = 0;
        for (const float sample : game.services.Get<AudioOutput>().Advance(0.5))
            loudest = std::max(loudest, std::abs(sample));
        return loudest;
    }
};

} // namespace

TEST_F(SettingsBook, IsUsedByMouseKeysAndPad)
{
    EXPECT_TRUE(game.hand.Find("#hint")->Text().starts_with("Point at"));
    game.hand.Click("#enhanced");
    EXPECT_TRUE(game.hand.Find("#hint")->Text().starts_with("Switches every Enhanced feature"));
    EXPECT_EQ(game.hand.Find("#enhanced")->Find("caption")->Text(), "Enhanced (restart)");

    // The keys go on from the row that was clicked last, so one step down from "enhanced" is
    // "check_updates".
    game.Tap("<Keyboard>/downArrow");
    EXPECT_EQ(Focused(), "check_updates");
    EXPECT_TRUE(game.hand.Find("#hint")->Text().starts_with("The main menu asks"));
    game.Tap("<Keyboard>/enter");
    // Puts the focus on a known bookmark, so that one step down on the pad is sure to reach the
    // next one.
    game.panel.Focus(game.hand.Find("#bookmark-general"));
    game.Tap("<Gamepad>/dpad/down");
    game.Tap("<Gamepad>/buttonSouth");
    EXPECT_EQ(Focused(), "bookmark-display") << "the page is turned, and one can go on from its bookmark";
    EXPECT_TRUE(game.hand.Sees("Shadows:"));
    game.hand.Click("#full_screen_travel");
    EXPECT_FALSE(game.hand.Find("#health_rings")->Enabled()) << "the rings are part of that view";
    // The number after the dash is the value chosen: 1 is what later reads back as
    // ShadowMode::Blobs.
    game.finger.Click("#shadows-1");

    EXPECT_TRUE(GameOptions::CheckForUpdates()) << "nothing holds before it is kept";
    // The changes lie on two pages by now; OK on either has to keep them all.
    TurnTo("general");
    game.hand.Click("#ok");
    ExpectClosed();
    EXPECT_TRUE(GameOptions::Enhanced());
    EXPECT_FALSE(GameOptions::CheckForUpdates());
    EXPECT_FALSE(EnhancedFeature::FullScreenTravel());
    EXPECT_EQ(GameOptions::Shadows(), ShadowMode::Blobs);
    EXPECT_EQ(game.hand.Find("#enhanced-choice")->Find("caption")->Text(), "Enhanced: On (restart)");

    game.panel.Focus(game.hand.Find("#toggle_197"));
    game.Tap("<Gamepad>/dpad/down");
    game.Tap("<Gamepad>/buttonSouth");
    game.Play(0.5);
    EXPECT_TRUE(IsOpen()) << "the pad finds the way, too";
}

TEST_F(SettingsBook, EachRowChangesItsOwnSetting)
{
    // Holds the value expected for each option until OK is clicked, because until then the options
    // themselves must not move.
    std::map<const GameOptions::Option*, float> chosen;
    for (const SettingsPage page : EnhancedSettingsPages::Order) {
        game.hand.Click(BookmarkOf(page));
        game.Frames(2);
        // From below, since the first rows of a page may switch off others.
        for (const SettingItem& item : EnhancedSettingsPages::ItemsOn(page) | std::views::reverse) {
            if (!item.Option)
                continue;
            SCOPED_TRACE(item.Id);
            const float before = item.Option->Value();
            // Picks a value that surely differs, as long as Highest isn't 0: an option with
            // Highest 3 goes from 0 to 3, and from 1 or 3 to 0.
            chosen[item.Option] = before == 0 ? item.Option->Highest : 0;
            if (item.Kind == SettingKind::Choice) {
                // Choices run from 0 to Highest, both included, so a Highest of 3 needs four
                // captions.
                EXPECT_EQ(item.ChoiceKeys.size(), item.Option->Highest + 1);
                game.hand.Click(fmt::format("#{}-{}", item.Id, chosen[item.Option]));
            } else if (item.Kind == SettingKind::Check) {
                const std::string box = fmt::format("#{}", item.Id);
                const auto picture = [&] { return game.hand.Find(box)->Children()[0]->Resolved().backgroundImage; };
                const Ui::Picture first = picture();
                // Three clicks show the other picture, the first one and the other again. The
                // number must be odd, or the switch would end where it began and nothing would be
                // left to keep.
                for (const bool isBack : {false, true, false}) {
                    game.hand.Click(box);
                    game.Frames(1);
                    EXPECT_EQ(picture() == first, isBack);
                }
            } else {
                // One Enter has to bring the slider to the expected value; from its highest that
                // is 0, so the step wraps around.
                game.panel.Focus(game.hand.Find(fmt::format("#{}-slider", item.Id)));
                game.Tap("<Keyboard>/enter");
            }
            EXPECT_EQ(game.hand.Find("#hint")->Text(), UiTemplates::Format(item.HintKey));
            EXPECT_EQ(item.Option->Value(), before) << "nothing is kept yet";
        }
    }
    // The outcome of this one is looked up in what the next start will use, not in an option.
    game.hand.Click("#dev_overrides");
    game.hand.Click("#ok");
    ExpectClosed();
    for (const auto& [option, value] : chosen)
        EXPECT_EQ(option->Value(), value) << option->Key;
    EXPECT_TRUE(OrvResourceSettings::NextStart().OverrideEnabled);
}

/// What goes wrong when a row is copied and a part of it stays as it was.
TEST_F(SettingsBook, EachRowHasItsOwnNamesAndWords)
{
    // Maps each name to the row that had it first. The values only view the ids, so the items must
    // outlive the loops.
    std::map<std::string, std::string_view> owners;
    for (const SettingsPage page : EnhancedSettingsPages::Order) {
        for (const SettingItem& item : EnhancedSettingsPages::ItemsOn(page)) {
            // The kind is part of the key, so an id may equal an option key. Labels and hints
            // share the kind "text", so no hint may repeat a label either. A failed emplace leaves
            // the first owner in place, which the message then names.
            const auto expectOwn = [&](std::string_view what, std::string_view name) {
                const auto [taken, isNew] = owners.emplace(fmt::format("{} \"{}\"", what, name), item.Id);
                if (!isNew)
                    ADD_FAILURE() << item.Id << ": " << taken->first << " is taken by " << taken->second;
            };
            expectOwn("id", item.Id);
            expectOwn("text", item.LabelKey);
            expectOwn("text", item.HintKey);
            if (!item.Option)
                continue;
            expectOwn("option key", item.Option->Key);
            // Compares two truths, so it fails both for a missing colon and for one too many.
            EXPECT_EQ(UiTemplates::Format(item.LabelKey).ends_with(":"), item.Kind != SettingKind::Check)
                << item.Id << ": the caption of a choice or a slider ends in a colon, that of a switch doesn't";
        }
    }
}

TEST_F(SettingsBook, EachPageHasRoomForItsRows)
{
    game.services.Get<Devices>().hasTouch = true;
    // The mouse goes first and the finger last; the check after the loops counts on the layout the
    // finger leaves behind.
    for (Hand* const hand : {&game.hand, &game.finger}) { // all is higher under a finger
        for (const SettingsPage page : EnhancedSettingsPages::Order) {
            hand->Click(BookmarkOf(page));
            game.Frames(2);
            const bool isForTouch = hand->Sees(".enhanced-book--touch");
            for (const SettingItem& item : EnhancedSettingsPages::ItemsOn(page)) {
                if (item.Id == "language" && !hand->Sees("#language")) // only developers have two without a mod
                    continue;
                // Positions grow downwards: the lower edge of the row may touch the upper edge of
                // the hint but not pass it.
                EXPECT_LE(hand->Find(fmt::format("#{}", item.Id))->Bound().Bottom(), hand->Find("#hint")->Bound().y)
                    << item.Id << " runs off its page " << (isForTouch ? "on a phone" : "on a desktop");
            }
        }
    }
    // Without this, both rounds could have measured the desktop layout and the test would still
    // pass.
    EXPECT_TRUE(game.finger.Sees(".enhanced-book--touch"));
}

TEST_F(SettingsBook, ALanguageWaitsForTheNextStart)
{
    // An edit of its own, apart from the open book, since the book wasn't opened for development.
    SettingsEdit edit(game.services.Share<InputBindings>(), {.IsDevelopment = true}); // which adds the test language
    // Relies on the language being the last row of its page; a row added below it would be edited
    // instead.
    const SettingItem& language = EnhancedSettingsPages::ItemsOn(SettingsPage::General).back();
    edit.SetValue(language, 1);
    EXPECT_EQ(edit.ValueOf(language), 1);
    EXPECT_TRUE(edit.Pending(language.Id));
    edit.Keep();
    EXPECT_EQ(OrvResourceSettings::Language(), "qps");
}

TEST_F(SettingsBook, ARowWithoutASettingSaysSo)
{
    const SettingsEdit edit(game.services.Share<InputBindings>(), {});
    // The row is made up on the spot and has no option behind it, so its value has to be refused,
    // not guessed.
    EXPECT_THROW(edit.ValueOf({"fog", SettingKind::Check, "", "", true}), Errors::NotImplemented);
}

TEST_F(SettingsBook, CaptionsSayWhatIsOn)
{
    // The first flag fills the box and the last adds the note about the restart.
    EXPECT_EQ(SettingTexts::BoxText(UiTemplates::EnhancedBrowse, true, false, false), "[x] Browse");
    EXPECT_EQ(SettingTexts::BoxText(UiTemplates::EnhancedBrowse, false, false, true), "[ ] Browse (restart)");
}

TEST_F(SettingsBook, WhoClicksCancelTwiceIsStillThere)
{
    TurnTo("game-files");
    game.hand.Click("#installed_mods");
    game.Play(0.5);
    // The pointer is placed once and stays. The first click leaves the mods, and the second falls
    // on whatever the book shows there, which must not close it.
    game.hand.PointAt("#cancel");
    for (int i = 0; i < 2; i++) {
        game.hand.Press();
        game.hand.Release();
        game.Frames(12); // the book comes back, with a button of its own there
    }
    game.Play(0.5);
    EXPECT_TRUE(IsOpen());
}

/// Where the chosen row was is another one now, and that one is lit.
TEST_F(SettingsBook, KeysMeanWhatTheWheelHasBroughtToThePointer)
{
    TurnTo("controls");
    game.panel.Focus(game.hand.Find("#control-forward"));
    game.Tap("<Keyboard>/downArrow");
    ASSERT_EQ(Focused(), "control-back");
    // The arrow key has taken the pointer along to the focused row. The device reports it in
    // screen units, while the hand wants those of the panel.
    const Vec2 pointer = game.panel.FromScreen(game.services.Get<Devices>().position);
    game.hand.Move(pointer);
    std::string lit = "control-back";
    // Turns one notch at a time until another row of keys lies under the pointer. It also goes on
    // when the pointer hits something that is no such row, and gives up after nine notches.
    for (int notches = 0; notches < 9 && (lit == "control-back" || !lit.starts_with("control-")); notches++) {
        game.hand.Wheel(1);
        game.Play(0.3);
        lit = game.panel.Pick(pointer)->Name();
    }
    game.Tap("<Keyboard>/enter");
    // Cuts off the eight characters of "control-", so "control-left" asks for "left".
    EXPECT_EQ(KeyOf(lit.substr(8)), "press a key (Escape: keep)") << lit;
    EXPECT_EQ(KeyOf("back"), "S");
}

TEST_F(SettingsBook, EnterChangesNoKeyThatIsOutOfSight)
{
    TurnTo("controls");
    game.panel.Focus(game.hand.Find("#control-forward"));
    game.hand.PointAt("#control-back");
    game.hand.Wheel(9);
    game.Play(0.5);
    // Leaves the list, so that Enter can't mean a row under the pointer; only the focused row, now
    // scrolled away, is left to react.
    game.hand.Move({5, 5});
    game.Tap("<Keyboard>/enter");
    EXPECT_EQ(KeyOf("forward"), "W");
}

TEST_F(SettingsBook, AsksBeforeChangesAreLost)
{
    // Nothing was changed yet, so Escape closes the book without a question.
    game.Tap("<Keyboard>/escape");
    ExpectClosed();
    // The round that drops its change comes first, so the second still starts from the speed of 1.
    for (const bool keeps : {false, true}) {
        Open();
        TurnTo("combat");
        game.hand.Click("#combat_speed-3");
        game.Tap("<Keyboard>/escape");
        game.Tap("<Keyboard>/escape"); // twice by mistake
        ASSERT_TRUE(game.hand.Sees("Keep your changes?"));
        game.Play(0.5);
        // After half a second Escape counts again and answers the question by going back to the
        // book, with the change still pending.
        game.Tap("<Keyboard>/escape");
        EXPECT_FALSE(game.hand.Sees("Keep your changes?"));
        EXPECT_TRUE(IsOpen());
        game.Tap("<Gamepad>/buttonEast");
        game.Play(0.5);
        game.hand.Click(keeps ? "#keep-yes" : "#keep-no");
        ExpectClosed();
        EXPECT_EQ(GameOptions::CombatSpeed(), keeps ? 3 : 1);
    }
}

TEST_F(SettingsBook, VolumesAreHeardAtOnceAndGoBack)
{
    TurnTo("audio");
    game.Play(1);
    const float before = Loudness();
    EXPECT_GT(before, 0) << "there is a song to try it out";
    const auto slider = game.hand.Find("#music_volume-slider");
    const Rect place = slider->Bound();
    // A quarter of the way along: on a slider 200 wide that is 50 from its left edge, for a volume
    // of 0.25.
    game.hand.Move({place.x + place.width / 4, place.Centre().y});
    game.hand.Press();
    game.hand.Release();
    EXPECT_NEAR(AudioLevels::Music(), 0.25, 0.05);
    EXPECT_LT(Loudness(), before / 2);
    game.panel.Focus(slider);
    game.Tap("<Keyboard>/enter");
    EXPECT_EQ(game.hand.Find("#music_volume-percent")->Text(), "50%");
    game.hand.Click("#cancel");
    ExpectClosed();
    // Cancel has to restore the level that is heard; the stored option below should never have
    // moved.
    EXPECT_EQ(AudioLevels::Music(), 1);
    EXPECT_EQ(GameOptions::MusicVolume(), 1);
}

TEST_F(SettingsBook, KeysAreChangedAndSwapped)
{
    TurnTo("controls");
    EXPECT_EQ(KeyOf("forward"), "W");
    game.hand.Click("#control-forward");
    EXPECT_EQ(KeyOf("forward"), "press a key (Escape: keep)");
    game.Tap("<Keyboard>/escape");
    EXPECT_EQ(KeyOf("forward"), "W");
    game.Play(0.5);
    EXPECT_TRUE(IsOpen()) << "that only ended the wait";

    // The focus is still on the row, so Enter starts a new wait without another click.
    game.Tap("<Keyboard>/enter");
    // This key belongs to "back", which gets the old one in exchange, so neither action is left
    // without a key.
    game.Tap("<Keyboard>/s");
    EXPECT_EQ(KeyOf("forward"), "S");
    EXPECT_EQ(KeyOf("back"), "W");
    game.Tap("<Keyboard>/enter");
    game.Tap("<Keyboard>/downArrow");
    EXPECT_EQ(KeyOf("forward"), "Down Arrow");
    EXPECT_EQ(Focused(), "control-forward") << "the new key means nothing else";
    EXPECT_EQ(KeyOf("nav_down"), "Down Arrow") << "menus have their own";

    game.hand.Click("#cancel");
    ExpectClosed();
    EXPECT_FALSE(InputBindings::Saved("forward"));
}

TEST_F(SettingsBook, WhoeverChangesHisMindKeepsTheKey)
{
    TurnTo("controls");
    // Runs one way of ending the wait without choosing a key. The row reads "W" before and after,
    // so the ways can follow one another.
    const auto expectKept = [&](std::string_view by, const std::function<void()>& leave) {
        SCOPED_TRACE(by);
        game.hand.Click("#control-forward");
        EXPECT_NE(KeyOf("forward"), "W");
        leave();
        game.Frames(2);
        EXPECT_EQ(KeyOf("forward"), "W");
        EXPECT_TRUE(IsOpen());
    };
    expectKept("pad", [&] { game.Tap("<Gamepad>/buttonEast"); });
    // Presses wherever the hand already is; for the mouse that is the row it has just clicked.
    const auto click = [](Hand& hand) {
        hand.Press();
        hand.Release();
    };
    expectKept("click", [&] { click(game.hand); });
    expectKept("tap", [&] { click(game.finger); });

    Devices& devices = game.services.Get<Devices>();
    devices.hasTouch = true;
    devices.hasMouse = false;
    game.Frames(2);
    game.finger.Click("#bookmark-controls");
    game.Frames(2);
    EXPECT_TRUE(game.finger.Sees("#control-forward")) << "a notebook with a touch screen has keys, too";
    EXPECT_TRUE(game.finger.Sees("Tap a setting to see what it changes."));
}

TEST_F(SettingsBook, ChosenKeysAreScrolledIntoView)
{
    TurnTo("controls");
    game.panel.Focus(game.hand.Find("#control-forward"));
    for (int i = 0; i < 30; i++) {
        game.Tap("<Keyboard>/tab");
        const Vec2 pointer = game.panel.FromScreen(game.services.Get<Devices>().position);
        // The pointer has to follow the focus, or the wheel and the keys would mean different
        // rows.
        EXPECT_TRUE(game.panel.Focused()->Bound().Contains(pointer)) << Focused();
        const Rect row = game.panel.Focused()->Bound(), list = game.hand.Find("#key_list")->Bound();
        EXPECT_GE(row.y, list.y - 1) << Focused();
        EXPECT_LE(row.Bottom(), list.Bottom() + 1) << Focused();
    }
}

TEST_F(SettingsBook, WhatIsKeptHoldsOverARestart)
{
    // Changes a key, which takes effect at once, and a switch, which waits for OK. The second call
    // flips the switch back, but only in the draft.
    const auto change = [this](std::string_view key) {
        TurnTo("controls");
        game.hand.Click("#control-forward");
        game.Tap(key);
        TurnTo("gameplay");
        game.hand.Click("#restore_shop_buyback_bug");
    };
    change("<Keyboard>/z");
    game.hand.Click("#ok");
    ExpectClosed();
    Open();
    change("<Keyboard>/p");
    EXPECT_EQ(InputBindings::Saved("forward"), "<Keyboard>/p");
    TurnTo("game-files");
    game.hand.Click("#installed_mods");
    game.Play(0.5);
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(InputBindings::Saved("forward"), "<Keyboard>/p") << "he comes back to the book";
    // Closing must drop the second draft alone: the key returns from P to the kept Z, and the
    // switch stays on as OK left it.
    game.services.Dispose(); // the program is closed in the middle
    EXPECT_EQ(InputBindings::Saved("forward"), "<Keyboard>/z");
    EXPECT_TRUE(GameOptions::RestoreShopBuybackBug());
}

/// The disk hesitated at the start.
TEST_F(SettingsBook, ChoicesThatItDoesNotKnowStay)
{
    game.hand.Click("#cancel");
    ExpectClosed();
    const TestFolder folder;
    const Path file = folder / "options.json";
    // A link to itself can't be opened, so the store starts out knowing none of the values. The
    // real file replaces it only afterwards.
    std::filesystem::create_symlink(file.filename(), file); // it leads to itself
    DeviceSettings() = PreferenceStore(file);
    std::filesystem::remove(file);
    WriteFile(file, R"({"combat speed": 3, "input binding forward": "<Keyboard>/p", "next start": 1,
                        "next start: original game path": "/new"})");

    Open();
    TurnTo("gameplay");
    game.hand.Click("#restore_shop_buyback_bug");
    game.hand.Click("#ok");
    ExpectClosed();
    Open();
    TurnTo("controls");
    // Dropping a changed key puts keys back, and that must not touch the binding for "forward"
    // that only the file knows.
    game.hand.Click("#control-back");
    game.Tap("<Keyboard>/z");
    game.hand.Click("#cancel");
    ExpectClosed();

    // A fresh store reads what is on the disk, not what the other one remembers.
    const PreferenceStore stored(file);
    EXPECT_EQ(stored.Int("restore shop buyback bug"), 1);
    EXPECT_EQ(stored.Int("combat speed"), 3);
    EXPECT_EQ(stored.Text("input binding forward"), "<Keyboard>/p");
    EXPECT_EQ(stored.Int("next start"), 1);
    EXPECT_EQ(stored.Text("next start: original game path"), "/new");
}

TEST_F(SettingsBook, TakesOnlyAFolderWithTheGamesFiles)
{
    const Path good = OrvResourceSettings::GamePath(), bad = game.services.Get<Folders>().home / "bad";
    std::filesystem::create_directories(bad);
    // The name is one the game uses but the content isn't, so a check by name alone would accept
    // this folder.
    WriteFile(bad / "VELMARK.001", "not quite");
    const auto says = [&](const std::string& text) {
        const auto all =
            game.hand.Find("#game_folder")->FindAll([&](const Ui::Element& one) { return one.Text() == text; });
        return !all.empty();
    };
    game.Tap("<Keyboard>/escape");
    ExpectClosed();
    OrvResourceSettings::SetGamePath(bad.string());
    Open();
    TurnTo("game-files");
    game.hand.Click("#game_folder-browse");
    game.Tap("<Keyboard>/escape");
    game.Play(0.5);
    EXPECT_TRUE(IsOpen()) << "that only closed the dialog";
    game.hand.Click("#game_folder-browse");
    // Selects without going anywhere, which takes the folder the dialog opened in, here the bad
    // one.
    game.hand.Click("#select");
    EXPECT_TRUE(says("That folder does not hold the game's files."));
    OrvResourceSettings::SetForNextStart({good.string(), false, ""});
    // Closes without a question, so a refused folder doesn't count as a change.
    game.Tap("<Keyboard>/escape");
    ExpectClosed();
    Open();
    TurnTo("game-files");
    EXPECT_TRUE(says(good.string() + " (restart)"));
    game.hand.Click("#game_folder-browse");
    game.hand.Click("#select");
    EXPECT_TRUE(says(good.string() + " (restart)"));
    game.Tap("<Keyboard>/escape");
    ExpectClosed();
}

TEST_F(SettingsBook, AFolderOrLanguageThatIsGoneSpoilsOnlyItsRow)
{
    game.Tap("<Keyboard>/escape");
    ExpectClosed();
    OrvResourceSettings::SetLanguage("xy");
    OrvResourceSettings::SetOverridePath("/nowhere/at/all");
    // The first slot is "forward", as the check below shows; its key path names no real key and is
    // still turned into words.
    game.services.Get<InputBindings>().Slots()[0].Action->Override(1, "<Keyboard>/noSuchKey");
    Open();
    TurnTo("controls");
    EXPECT_EQ(KeyOf("forward"), "No Such Key");
    TurnTo("game-files");
    EXPECT_TRUE(game.hand.Sees("/nowhere/at/all"));
    game.hand.Click("#ok");
    ExpectClosed();
    EXPECT_EQ(OrvResourceSettings::Language(), "xy") << "its mod may come back";
}
