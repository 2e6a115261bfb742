/*
 * Drives the file dialog as a player would, over a small tree of real files, and checks which rows
 * it shows and which path it hands back. A test opens the dialog, lets some frames pass so that
 * the rows exist, then clicks, taps or presses keys. The callbacks add each result to one list of
 * answers, so a choice that comes twice or not at all shows up there as well. One test reads a
 * folder directly, without the dialog.
 */
#include "engine/base/Files.hpp"
#include "engine/base/Errors.hpp"
#include "engine/platform/Folders.hpp"
#include "game/ui/framework/files/FileDialog.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <gtest/gtest.h>
#include <sys/stat.h>

using namespace Quillmere;

namespace {

// The game has to be declared before the dialog, because members are initialised in that order and
// the reference is fetched from the game's services.
struct Files : testing::Test {
    HeadlessGame game;
    FileDialog& dialog = game.services.Get<FileDialog>();
    const TestFolder folder;
    std::vector<std::string> answers; // what was chosen, "-" for nothing

    Files()
    {
        for (const char* const name : {"Games/Thornwake", "Games/.hidden", "apples"})
            std::filesystem::create_directories(folder / name);
        for (const char* const name : {"Games/Thornwake/velmark.001", "Games/Thornwake/ZAZ.IR", "Games/mods.ZIP",
                                       "Games/notes.txt", "Games/Thornwake/.keep"})
            WriteFile(folder / name, "something");
    }

    // Paths are noted relative to the test folder and with forward slashes, so that expectations
    // don't depend on where the folder lies: its "Games/mods.ZIP" is noted as just that.
    Handler<const Path&> Picked()
    {
        return [this](const Path& path) { answers.push_back(path.lexically_relative(folder).generic_string()); };
    }
    void Browse(FileDialog::PickMode mode)
    {
        dialog.Pick({.Title = "Browse…",
                     .Mode = mode,
                     .InitialPath = folder / "Games",
                     .Picked = Picked(),
                     .Cancelled = [this] { answers.push_back("-"); }});
        game.Frames(2);
    }
    // Reads the labels that exist in the panel at this moment, so it gives the rows that were made
    // and not necessarily all entries of the folder.
    std::vector<std::string> Shown()
    {
        std::vector<std::string> names;
        for (const Ui::ElementPtr& label :
             game.panel.Root().FindAll([](const Ui::Element& e) { return e.HasClass("file-dialog__name"); }))
            names.push_back(label->Text());
        return names;
    }
};

using Names = std::vector<std::string>;

} // namespace

TEST_F(Files, ShowsEachKindOfChoiceWhatItMayHave)
{
    // The second request is dropped while the first is open, so one Cancel closes the dialog and
    // the next finds nothing to do. Neither request has a handler for cancelling, hence no "-"
    // among the answers.
    dialog.PickZip("A zip", Picked());
    EXPECT_TRUE(dialog.IsOpen());
    dialog.PickZip("A second one", Picked()); // nothing happens
    dialog.Cancel();
    dialog.Cancel();
    EXPECT_FALSE(dialog.IsOpen());
    EXPECT_EQ(answers, Names());

    Browse(FileDialog::PickMode::FilesAndFolders);
    // Hidden entries come last, even after the files, though ".hidden" is a folder.
    EXPECT_EQ(Shown(), Names({"Thornwake", "mods.ZIP", "notes.txt", ".hidden"}));
    game.hand.Click("mods.ZIP");
    game.hand.Click("#select");
    EXPECT_EQ(answers, Names({"Games/mods.ZIP"}));

    // Only the archive is listed, without ZAZ.IR and .keep beside it, yet the answer is the folder
    // that holds it.
    dialog.PickGameArchiveFolder(folder / "Games/Thornwake", "The old game", Picked());
    game.Frames(2);
    EXPECT_EQ(Shown(), Names({"velmark.001"}));
    game.hand.Click("#select"); // the archive is chosen from the start
    EXPECT_EQ(answers.back(), "Games/Thornwake");

    dialog.PickFolder(folder / "Games/gone/long ago", "A folder", Picked()); // the nearest that is there
    game.Frames(2);
    EXPECT_EQ(Shown(), Names({"Thornwake", ".hidden"}));
    // Thornwake has no folders in it and files aren't shown in this mode, so the list is empty.
    // The way back up is the click on "Games".
    game.hand.Click("Thornwake");
    game.Frames(2);
    EXPECT_EQ(Shown(), Names());
    game.hand.Click("Games"); // on the way here
    game.Frames(2);
    game.hand.Click("#select");
    EXPECT_EQ(answers.back(), "Games");
    // No path is given, so the dialog begins in Games, where the last choice was made. The ending
    // .ZIP counts in capitals too, and notes.txt is left out.
    dialog.PickZip("Where one looked last", Picked());
    game.Frames(2);
    EXPECT_EQ(Shown(), Names({"Thornwake", "mods.ZIP", ".hidden"}));
}

TEST_F(Files, ADoubleClickOpensOnlyOneFolder)
{
    dialog.PickFolder(folder / "Games", "A folder", Picked());
    game.Frames(2);
    game.hand.PointAt("Thornwake");
    // Made only after the list is on screen, so that opening Thornwake puts "saves" under the
    // resting pointer. The second of two quick clicks lands there and must not open it; after a
    // second's pause a click does, and "old" appears.
    std::filesystem::create_directories(folder / "Games/Thornwake/saves/old");
    for (int click = 0; click < 2; click++) {
        game.hand.Press();
        game.hand.Release();
    }
    EXPECT_EQ(Shown(), Names({"saves"}));
    game.Play(1);
    game.hand.Press();
    game.hand.Release();
    EXPECT_EQ(Shown(), Names({"old"}));
}

TEST_F(Files, WhoeverOpensItWithTwoClicksChoosesNothingYet)
{
    const auto ask = [&] {
        dialog.PickGameArchiveFolder(folder / "Games/Thornwake", "The old game", Picked());
        game.Frames(2);
    };
    // Opened once only to learn where the row will be. The click after Cancel and the one after
    // the second ask fall on the same spot in quick succession, and together they must not count
    // as a double click on the file.
    ask();
    game.hand.PointAt("velmark.001"); // as if the button that opens it were there
    dialog.Cancel();
    game.hand.Press();
    game.hand.Release();
    ask();
    game.hand.Press();
    game.hand.Release();
    EXPECT_TRUE(dialog.IsOpen());
}

TEST_F(Files, AFingerThatMeantTheNextFileTapsThatOne)
{
    Browse(FileDialog::PickMode::Files);
    const Rect first = game.hand.Find("mods.ZIP")->Parent()->Bound();
    // The taps fall one unit above and one below the lower edge of the "mods.ZIP" row. They are
    // close in time and place but on different rows, so they must not choose a file as a double
    // click would; the second only moves the selection to "notes.txt".
    for (const float step : {-1, 1}) { // at the edge between the two
        game.finger.Move({first.x + 9, first.Bottom() + step});
        game.finger.Press();
        game.finger.Release();
    }
    game.hand.Click("#select");
    EXPECT_EQ(answers, Names({"Games/notes.txt"}));
}

TEST_F(Files, ObeysTheKeys)
{
    Browse(FileDialog::PickMode::FilesAndFolders);
    game.Tap("<Keyboard>/downArrow");
    game.Tap("<Keyboard>/enter"); // opens the folder
    game.Tap("<Keyboard>/downArrow");
    game.Tap("<Keyboard>/enter");
    EXPECT_EQ(answers, Names({"Games/Thornwake/velmark.001"}));

    Browse(FileDialog::PickMode::Folders);
    game.Tap("<Keyboard>/leftArrow");
    game.Tap("<Keyboard>/escape");
    EXPECT_EQ(answers.back(), "-");
    EXPECT_FALSE(dialog.IsOpen());
}

/// Pipes, links in a ring, names that are no text, a folder that isn't there any more.
TEST_F(Files, ShowsWhatIsOddWithoutHarm)
{
    // "ring" links to itself and leads nowhere, and the pipe is neither file nor folder, so both
    // are left out. "around" leads to a real folder and stays. The byte \xff is no valid UTF-8:
    // Name shows U+FFFD in its stead, while Place keeps the true bytes, without which the folder
    // couldn't be opened.
    const Path odd = folder / "odd";
    std::filesystem::create_directories(odd / "b\xff");
    std::filesystem::create_symlink(odd / "ring", odd / "ring");
    std::filesystem::create_directory_symlink(odd, odd / "around");
    ASSERT_EQ(mkfifo((odd / "pipe").c_str(), 0600), 0);
    const auto entries = FolderEntries::Read(odd);
    ASSERT_EQ(entries.size(), 2);
    EXPECT_EQ(entries[0].Name, "around");
    EXPECT_EQ(entries[1].Name, "b\uFFFD");
    EXPECT_EQ(entries[1].Place, odd / "b\xff");

    dialog.PickFolder(odd, "A folder", Picked());
    game.Frames(2);
    // Removed after it was listed, so the click meets a row whose folder is gone and the dialog
    // has to say so.
    std::filesystem::remove_all(odd / "b\xff");
    game.hand.Click("b\uFFFD");
    game.Frames(2);
    EXPECT_TRUE(game.hand.Sees(".file-dialog__problem"));
}

TEST_F(Files, MakesOnlyTheRowsInView)
{
    // The names run from 000 to 299. Starting at 250, the list must hold fewer than 40 rows, with
    // 000 not among them until the wheel has brought it into view.
    for (int i = 0; i < 300; i++)
        WriteFile(folder / fmt::format("apples/{:03}", i), "");
    dialog.Pick({.InitialPath = folder / "apples", .InitialFileName = "250", .Picked = Picked()});
    game.Frames(3);
    EXPECT_TRUE(game.hand.Sees("250"));
    EXPECT_FALSE(game.hand.Sees("000"));
    EXPECT_LT(Shown().size(), 40);
    game.hand.PointAt("250");
    game.hand.Wheel(-200);
    game.Frames(1);
    EXPECT_TRUE(game.hand.Sees("000"));
}
