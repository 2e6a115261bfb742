/*
 * Installs, orders, switches and uninstalls mods through the mods screen and its draft, and checks
 * what the next start makes of it. The fixture packs sample mods as zips into the home folder,
 * from where the screen installs them into the data folder. Changes live in a draft until they are
 * saved, and the running game keeps its mods until Start reads the folder again, so tests go
 * through edit, save, Start and look. Other tests put folders or a list of mods on the disk
 * directly. The last ones deal with saves that name mods which are not active.
 */
#include "engine/base/Files.hpp"
#include "engine/platform/Folders.hpp"
#include "game/content/mods/ModArchive.hpp"
#include "game/content/mods/ModLayers.hpp"
#include "game/content/mods/ModStateFile.hpp"
#include "game/content/mods/SaveModList.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/saves/SaveGameDirectoryService.hpp"
#include "game/core/saves/SaveGameService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/menus/LoadGameMenu.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "game/ui/menus/mods/MissingModsScreen.hpp"
#include "game/ui/menus/mods/ModsDraft.hpp"
#include "game/ui/menus/mods/ModsScreen.hpp"
#include "sample/writer/GameFiles.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

struct Mods : testing::Test {
    // Comes first, as the folders below are a reference into its services.
    HeadlessGame game;
    const Folders& folders = game.services.Get<Folders>();
    // Holds the sample mods unpacked. Tests copy from here when a mod should be on the disk
    // without having been installed.
    TestFolder sample;

    // The home folder has to exist before the zips are packed into it. Start comes last and finds
    // no mods yet, since packing installs nothing.
    Mods()
    {
        std::filesystem::create_directories(folders.home);
        Sample::MakeGame(Sample::SampleSources()).WriteModsTo(sample);
        for (const char* mod : {"kind-pepper", "first-light"})
            ModArchive::Pack(sample / mod, folders.home);
        Start();
    }

    /// As at the beginning of a run.
    void Start() { ModLayers::Initialize(folders.data / "mods", ModMode::Enhanced, {}); }
    // Goes back to the main menu first, so that a test can open the screen a second time and get
    // it with the present state.
    void Open()
    {
        auto& navigator = game.services.Get<ScreenNavigator>();
        game.Finish(navigator.ResetTo(game.services.Share<MainMenu>()));
        game.Finish(navigator.Push(game.services.Share<ModsScreen>()));
        game.Frames(2);
    }
    /// By its name, with "(restart)" if it says so.
    std::string Says(std::string_view row) const { return game.hand.Find(row)->Find("caption")->Text(); }
    void Install(std::string_view zip)
    {
        game.hand.Click("#install");
        game.hand.Click(zip);
        game.hand.Click(zip);
        game.Frames(2);
    }
    // Names what this run plays, not what the draft holds. Each id is followed by a space, so two
    // mods read "first-light kind-pepper " and none gives an empty string.
    static std::string Active()
    {
        std::string ids;
        for (const InstalledMod& mod : ModLayers::Current().Mods.Active)
            ids += mod.Manifest.Id + " ";
        return ids;
    }
};

} // namespace

// Follows two mods from their zips through one restart to the uninstalling of one of them. The
// hint about a restart has to appear exactly when the draft differs from the running game.
TEST_F(Mods, AreInstalledOrderedSwitchedAndUninstalled)
{
    Open();
    EXPECT_TRUE(game.hand.Sees("No mods installed."));
    EXPECT_EQ(Says("#save"), "Save");
    Install("kind-pepper-1.0.0.zip");
    EXPECT_EQ(Says("#mod-kind-pepper"), "[x] Pepper Is in a Good Mood 1.0.0 (restart)");
    EXPECT_EQ(Says("#save"), "Save (restart)");
    // Switching the new mod off makes the draft equal to this run again, so the hint goes away
    // although the mod is installed.
    game.hand.Click("#mod-kind-pepper");
    EXPECT_EQ(Says("#mod-kind-pepper"), "[ ] Pepper Is in a Good Mood 1.0.0") << "the next start is as this one";
    game.hand.Click("#mod-kind-pepper");
    // Installed second, yet it stands first in the order after the restart.
    Install("first-light-1.0.0.zip");
    game.hand.Click("#save");
    game.Play(0.5);
    EXPECT_EQ(Active(), "") << "not in this run";

    Start();
    EXPECT_EQ(Active(), "first-light kind-pepper ");
    // The new game is loaded after Start, so that its object data come from the layers with the
    // mods in them.
    game.services.Get<IGameStateLoader>().LoadNewGame();
    EXPECT_EQ(game.services.Get<GameSession>().Containers.ObjectInfo()->KindOf(82).Price, 5) << "rope is cheap now";
    Open();
    EXPECT_EQ(Says("#mod-kind-pepper"), "[x] Pepper Is in a Good Mood 1.0.0");
    // The first mod can't move up. When the second one takes its place below, its button is
    // disabled too, and the focus has to go somewhere that can be used.
    EXPECT_FALSE(game.hand.Find("#up-first-light")->Enabled());
    game.panel.Focus(game.hand.Find("#up-kind-pepper"));
    game.Tap("<Keyboard>/enter");
    EXPECT_EQ(game.panel.Focused()->Name(), "mod-kind-pepper") << "it can't go higher, so its button can't be used";
    EXPECT_EQ(Says("#save"), "Save (restart)");
    // Uninstalling takes two presses in a row. The two clicks on the other row cancel each other
    // out, but they come between, so the next press asks again and the one after it uninstalls.
    game.hand.Click("#uninstall-first-light");
    game.hand.Click("#mod-kind-pepper");
    game.hand.Click("#mod-kind-pepper");
    game.hand.Click("#uninstall-first-light");
    EXPECT_EQ(Says("#uninstall-first-light"), "Uninstall? press again") << "something else was between";
    game.hand.Click("#uninstall-first-light");
    EXPECT_FALSE(game.hand.Sees("#mod-first-light"));
    // The row is gone, but the folder stays until the draft is saved. Leaving without saving would
    // thus lose nothing.
    EXPECT_TRUE(std::filesystem::exists(folders.data / "mods/first-light"));
    game.hand.Click("#save");
    game.Play(0.5);
    EXPECT_FALSE(std::filesystem::exists(folders.data / "mods/first-light"));
    Start();
    EXPECT_EQ(Active(), "kind-pepper ");
}

/// It has no row of its own, and isn't chosen here.
TEST_F(Mods, ALanguageSaysThatItIsThereAndWhereToChooseIt)
{
    // Packed here and not in the fixture, as no other test needs it.
    ModArchive::Pack(sample / "potlish", folders.home);
    Open();
    Install("potlish-1.0.0.zip");
    EXPECT_FALSE(game.hand.Sees("No mods installed."));
    EXPECT_TRUE(game.hand.Sees("Potlish 1.0.0 is installed. Start the game again, then choose the language in the "
                               "settings, under \"General\"."));
    // The text changes with the restart: before it, the player is told to start again, and after
    // it, where to choose the language.
    Start();
    Open();
    EXPECT_TRUE(game.hand.Sees("Potlish 1.0.0: you choose the language in the settings, under \"General\"."));
}

// Names come from files that anybody can write, so markup and braces in them must appear as plain
// characters, and a name must not break out of its row.
TEST_F(Mods, FromStrangersShowPlainTextInTheirLine)
{
    const auto add = [&](const std::string& id, const std::string& name) {
        const Path folder = folders.data / "mods" / id;
        std::filesystem::create_directories(folder);
        // The doubled braces become single ones in the file, since fmt reads a single brace as a
        // place to fill.
        WriteFile(folder / "mod.json",
                  fmt::format(R"({{"schema": 1, "id": "{}", "name": "{}", "version": "1.0.0"}})", id, name));
    };
    // The file gets a backslash and an n, which JSON reads as a line break. On the screen it has
    // become a space, so the row keeps to one line.
    add("tags", "<b>Bold</b> {name}\\nand more");
    add("long", std::string(5000, 'W'));
    Start();
    Open();
    EXPECT_EQ(Says("#mod-tags"), "[x] <b>Bold</b> {name} and more 1.0.0");
    const std::string shortened = Says("#mod-long");
    // The 5000 letters are cut, but the version behind them is still there.
    EXPECT_TRUE(shortened.ends_with("W… 1.0.0")) << shortened;
    const auto line = game.hand.Find("#mod-long"), text = line->Find("caption");
    EXPECT_LE(text->Bound().Right(), line->Bound().Right());

    // The file is there but is no archive. The screen has to stay as it was and say that the
    // installation failed.
    WriteFile(folders.home / "broken.zip", "no zip at all");
    Install("broken.zip");
    EXPECT_TRUE(game.hand.Sees("#mod-tags"));
    EXPECT_FALSE(game.panel.Root()
                     .FindAll([](const Ui::Element& one) { return one.Text().starts_with("Could not install"); })
                     .empty());
}

/// Somebody changes a mod in a folder of his own. The game plays the one that is named after the mod.
TEST_F(Mods, OfTwoCopiesTheOneThatIsPlayedIsUninstalled)
{
    // The changed copy sorts before the other by folder name, so the alphabet alone would pick the
    // wrong one.
    const Path mods = folders.data / "mods", played = mods / "kind-pepper", own = mods / "a-pepper-of-mine";
    for (const Path& folder : {played, own})
        std::filesystem::copy(sample / "kind-pepper", folder, std::filesystem::copy_options::recursive);
    Start();
    ASSERT_EQ(ModLayers::Current().Mods.Active.at(0).Folder, played);
    ModsDraft draft = ModsDraft::Load();
    // Nothing happens to the folders until Save. Then the folder that is played goes, and the copy
    // with the same id stays.
    draft.Uninstall("kind-pepper");
    draft.Save();
    EXPECT_TRUE(std::filesystem::exists(own));
    EXPECT_FALSE(std::filesystem::exists(played));
}

/// A mod in a folder that isn't named after it comes last, in the game and on the screen.
TEST_F(Mods, CopiedByHandAskForNoRestart)
{
    const Path mods = folders.data / "mods";
    std::filesystem::copy(sample / "kind-pepper", mods / "a-pepper-of-mine", std::filesystem::copy_options::recursive);
    std::filesystem::copy(sample / "first-light", mods / "first-light", std::filesystem::copy_options::recursive);
    Start();
    // By folder name the pepper would come first. The draft has to use the same rule as the game,
    // or it would report a change that nobody made.
    EXPECT_EQ(Active(), "first-light kind-pepper ");
    EXPECT_FALSE(ModsDraft::Load().Changed());
}

// Saving has to stop before anything is lost: the list keeps its old form, and the mod that was to
// be uninstalled stays on the disk.
TEST_F(Mods, AnOrderThatCantBeReadIsNotWrittenOver)
{
    const Path mods = folders.data / "mods", list = ModLayers::StatePath(mods);
    std::filesystem::copy(sample / "kind-pepper", mods / "kind-pepper", std::filesystem::copy_options::recursive);
    // Opening a link to itself fails whatever rights the user has, so this also works where file
    // permissions would be ignored.
    std::filesystem::create_symlink(list.filename(), list); // it leads to itself
    Open();
    // Two presses, as uninstalling asks once.
    game.hand.Click("#uninstall-kind-pepper");
    game.hand.Click("#uninstall-kind-pepper");
    game.hand.Click("#save");
    game.Play(0.5);
    EXPECT_TRUE(game.hand.Sees("#save")) << "it says why";
    EXPECT_TRUE(std::filesystem::is_symlink(list));
    EXPECT_TRUE(std::filesystem::exists(mods / "kind-pepper"));
}

/// Somebody changes its mod.json, or its disk hesitates.
TEST_F(Mods, OneThatCantBeReadKeepsItsPlaceAndSwitch)
{
    // With its mod.json moved away, the folder is still there but can't be read as a mod. The list
    // still has an entry for it.
    const Path mods = folders.data / "mods", pepper = mods / "kind-pepper" / "mod.json";
    for (const char* mod : {"kind-pepper", "first-light"})
        std::filesystem::copy(sample / mod, mods / mod, std::filesystem::copy_options::recursive);
    // The pepper is last and switched off, and both facts have to survive the saving.
    const std::vector<ModStateEntry> order{{"first-light", "1.0.0", true}, {"kind-pepper", "1.0.0", false}};
    ModStateFile::Write(ModLayers::StatePath(mods), order);
    // Moved out of the mod's folder after the list is written and before Start, so that the game
    // and the draft both meet the mod in this state.
    std::filesystem::rename(pepper, mods / "aside");
    Start();
    ModsDraft draft = ModsDraft::Load();
    EXPECT_FALSE(draft.Changed());
    // Both changes concern the mod that can be read. The list is rewritten for them, and the entry
    // of the other must come out as it went in.
    draft.MoveDown("first-light");
    draft.Toggle("first-light");
    draft.Save();
    EXPECT_EQ(ModLayers::ReadState(mods)->back(), order.back());
}

// Moving a mod jumps over languages, which have no row: "aa bb cc" becomes "cc bb aa", with bb
// still in the middle. Moving back gives the first order, and then nothing counts as changed.
TEST(ModsDraft, LanguagesKeepTheirPlaces)
{
    TestFolder folder;
    const auto add = [&](const std::string& id, const std::string& kind) {
        std::filesystem::create_directories(folder / id);
        WriteFile(folder / id / "mod.json",
                  fmt::format(R"({{"schema": 1, "id": "{0}", "name": "{0}", "version": "1.0.0", "kinds": ["{1}"]}})",
                              id, kind));
    };
    add("aa", "items");
    add("bb", "language");
    add("cc", "items");
    ModLayers::Initialize(folder, ModMode::Enhanced, {});
    auto draft = ModsDraft::Load();
    draft.MoveDown("aa");
    std::string order;
    for (const auto& mod : draft.Mods())
        order += mod.Id() + " ";
    EXPECT_EQ(order, "cc bb aa ");
    EXPECT_TRUE(draft.Changed());
    draft.MoveUp("aa");
    EXPECT_FALSE(draft.Changed());
    // Added after Initialize, so the running game doesn't know it. A language that is new on the
    // disk still doesn't make the draft differ.
    add("dd", "language");
    EXPECT_FALSE(ModsDraft::Load().Changed()) << "it is no mod of the game's";
}

TEST_F(Mods, AGameThatMissesSomeAsksBeforeItLoads)
{
    // A game has to be running before there is anything to save.
    game.services.Get<IGameStateLoader>().LoadNewGame();
    auto& saves = game.services.Get<SaveGameDirectoryService>();
    const std::string folder = saves.EnsureDefaultDirectory();
    ASSERT_TRUE(game.Finish(game.services.Get<SaveGameService>().SaveAsync(folder, 1, "Soup")));
    const Path save = *saves.SlotFullPath(folder, 1);
    ModManifest ruins{.Id = "ruins", .Name = "Ruins"};
    ruins.Version = *SemVersion::TryParse("1.2.0");
    // Writes a mod into the save's list that isn't installed, as if the save had been made with
    // it.
    SaveModList::Write(save, {{ruins, {}}});

    const auto menu = game.services.Share<LoadGameMenu>();
    game.Finish(game.services.Get<ScreenNavigator>().ResetTo(menu));
    // Cancels the first time and loads the second. The order matters: loading makes the game flow
    // busy, and the test needs the list once more after cancelling.
    for (const bool loads : {false, true}) {
        game.Play(0.5);
        game.hand.Click("#button_193");
        game.Play(1);
        ASSERT_TRUE(game.hand.Sees("This save was made with mods that are not active:"));
        EXPECT_TRUE(game.hand.Sees("ruins 1.2.0"));
        game.hand.Click(loads ? "#load-anyway" : "#cancel");
        game.Play(0.5);
        if (!loads) {
            EXPECT_TRUE(game.hand.Sees("Soup")) << "back in the list";
            EXPECT_FALSE(game.services.Get<IGameFlow>().Busy());
        }
    }
    EXPECT_TRUE(game.services.Get<IGameFlow>().Busy());
}

TEST_F(Mods, KeysScrollALongListOfThoseThatAreMissing)
{
    std::vector<SaveModIssue> issues;
    // Far more lines than fit on the screen, so the last one can't be seen without scrolling.
    for (int i = 0; i < 80; i++)
        issues.push_back({.Id = fmt::format("mod-{}", i), .SavedVersion = "1.0.0"});
    // Kept without waiting: the question stays open while the keys are pressed, and its answer is
    // collected at the end.
    const Task<bool> answer = game.services.Get<MissingModsScreen>().AskAsync(issues);
    game.Play(0.5);
    const auto isInView = [&](int mod) {
        const Ui::ElementPtr list = game.hand.Find("#missing-mods"), line = list->Children()[mod];
        // Allows one unit above and below, so that rounding doesn't hide a line that is fully
        // visible.
        return line->Bound().y >= list->Bound().y - 1 && line->Bound().Bottom() <= list->Bound().Bottom() + 1;
    };
    EXPECT_TRUE(isInView(0));
    // Keyboard and gamepad take turns, so both have to scroll. At most 40 presses must reach the
    // end, and the loop stops as soon as the last line is in view.
    for (int i = 0; i < 40 && !isInView(79); i++)
        game.Tap(i % 2 ? "<Gamepad>/dpad/down" : "<Keyboard>/downArrow");
    EXPECT_TRUE(isInView(79));
    game.Tap("<Keyboard>/upArrow");
    EXPECT_FALSE(isInView(79));
    // One step to the left of cancelling lies the button that loads anyway, so the answer is true.
    // It also shows that the arrows still move the focus between buttons.
    game.panel.Focus(game.hand.Find("#cancel"));
    game.Tap("<Keyboard>/leftArrow");
    game.Tap("<Keyboard>/enter");
    EXPECT_TRUE(game.Finish(answer));
}

/// "Load anyway" may appear where his pointer is.
TEST_F(Mods, ASecondPressOnRestoreDoesNotDoWithoutAMod)
{
    auto& screen = game.services.Get<MissingModsScreen>();
    const std::vector<SaveModIssue> issues{{.Id = "kind-pepper", .SavedVersion = "1.0.0"}};
    const Task<bool> first = screen.AskAsync(issues);
    game.Play(1);
    // Shows the screen once just to place the pointer where the button will appear the next time,
    // then leaves with escape, which answers false.
    game.hand.PointAt("#load-anyway");
    game.Tap("<Keyboard>/escape");
    EXPECT_FALSE(game.Finish(first));
    // Both ways of pressing are kept as the same std::function type, so that the loop can go
    // through them in one list.
    const std::function<void()> enter = [&] { game.Tap("<Keyboard>/enter"); };
    const std::function<void()> click = [&] {
        game.hand.Press();
        game.hand.Release();
    };
    for (const auto& press : {enter, click}) {
        game.Play(1);
        press();
        // Opens the screen right after a press, as when somebody presses Restore twice.
        const Task<bool> answer = screen.AskAsync(issues);
        game.Play(0.3);
        // Comes 0.3 seconds after the opening and must not count. The press more than a second
        // after the opening does, and it answers true.
        press();
        game.Play(1);
        ASSERT_FALSE(answer.IsDone());
        press();
        EXPECT_TRUE(game.Finish(answer));
    }
}
