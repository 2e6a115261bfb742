/*
 * Drives a first start of the game without a visible window, from the setup card to the main menu,
 * and checks what the player reads and which game folder is remembered. FirstStart lays out a
 * fresh set of folders for a test. A test puts files in the player's home, calls Begin, clicks or
 * taps through the card, and then looks at the card, the settings and the disk. Tests in which the
 * start itself must fail or carry a mod build a Game of their own instead of calling Begin.
 */
#include "engine/assets/Assets.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/platform/Folders.hpp"
#include "engine/platform/HiddenWindow.hpp"
#include "engine/platform/PreferenceStore.hpp"
#include "engine/ui/widgets/ScrollView.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/audio/SoundBank.hpp"
#include "game/content/setup/MetaMenu.hpp"
#include "game/content/setup/SetupPicks.hpp"
#include "game/core/start/StartFault.hpp"
#include "game/core/start/StartSequence.hpp"
#include "game/text/UiStrings.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "sample/sold/Installer.hpp"
#include "sample/sold/Sold.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedPicker.hpp"
#include "tests/support/SmallCopy.hpp"
#include "tests/support/SquareBank.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

/// The old game in all its forms, written once.
const Path& Sold()
{
    // The base class is constructed before this constructor's body runs, so WriteSold already has
    // a folder to write into.
    struct Written : TestFolder {
        Written() { Sample::WriteSold(SampleGame(), *this); }
    };
    // Built on the first call and kept until the process ends, so the tests share these files.
    // They copy from here and must not change anything in place, or a later test would see it.
    static const Written folder;
    static const Path path = folder;
    return path;
}

/// A player who starts the program for the first time.
struct FirstStart : testing::Test, TestLoop {
    // Members are built in this order and destroyed in reverse. The places are derived from the
    // folder, and the hand, which works on the game's panel and devices, has to go before the game
    // does.
    const TestFolder folder;
    const Folders places = Folders::Under(folder);
    const std::shared_ptr<ScriptedPicker> phone = std::make_shared<ScriptedPicker>();
    std::unique_ptr<Game> game;
    std::unique_ptr<Hand> hand;

    // The home exists before Begin, because tests put their copies into it first.
    FirstStart() { std::filesystem::create_directories(places.home); }

    // Sets up one run of the program over the same places, so calling it again after End plays the
    // next start with whatever was left on disk. The picker is registered before Build, and the
    // hand comes after it because it needs the built panel and devices. The start is let go with
    // Forget and not awaited: without a usable copy it waits for clicks, and those come after this
    // method has returned.
    void Begin()
    {
        game = std::make_unique<Game>(places, std::make_shared<HiddenWindow>(1600, 1200));
        phone->staging = places.cache / "setup-pick";
        game->services.Put<IAndroidSetupPicker>(phone);
        game->services.Build();
        auto& panel = game->services.Get<Ui::Panel>();
        hand = std::make_unique<Hand>(panel, game->services.Get<Devices>());
        SoundBank::ReadFrom(SquareBank);
        Forget(game->services.Share<StartSequence>()->RunAsync({.State = "MainMenuState"}));
        Frames(4);
    }
    // The hand goes first, since it was made from the panel and devices of the game that is
    // destroyed next.
    void End()
    {
        hand.reset();
        game.reset();
    }
    // Waits for words instead of counting frames, because copying and extracting take no fixed
    // time. One more frame runs before the caller goes on.
    void PlayUntilSeen(std::string_view what)
    {
        PlayUntil([&] { return hand->Sees(what); });
        Frames(1);
    }
    // Expects the Play button to come up, clicks it and waits for the MainMenu screen. The result
    // tells whether the setup card has gone by then, so false means that the title was reached
    // with the card still there.
    bool ReachesTheTitle()
    {
        PlayUntilSeen("Play");
        hand->Click("Play");
        PlayUntil([&] {
            return std::dynamic_pointer_cast<MainMenu>(game->services.Get<ScreenNavigator>().Current()) != nullptr;
        });
        return !hand->Sees(".setup-card");
    }
    /// From the player's home, step by step.
    void Choose(std::initializer_list<std::string_view> way)
    {
        // The steps are entries of the file browser, which has to be open already. The last one is
        // what #select confirms, be it a folder or a file.
        for (const std::string_view step : way) {
            hand->Click(step);
            Play(0.6); // or it is one click with the next
        }
        hand->Click("#select");
    }
    // Press and release are fed with a frame between them, so the game gets to see the key held
    // down before it is up again.
    void Tap(std::string_view key)
    {
        auto& devices = game->services.Get<Devices>();
        for (const bool down : {true, false}) {
            devices.Feed({.kind = DeviceEvent::Key, .index = devices.Find(key)->index, .down = down});
            Frames(1);
        }
    }
    void BeginToFind()
    {
        Begin();
        hand->Click("Find my game files");
    }
    // An absent note and an empty one both give "", so comparing with "" checks that nothing is
    // being complained about.
    std::string Note() const { return hand->Sees(".setup-note") ? hand->Find(".setup-note")->Text() : ""; }
    // Looks for .part files at any depth below the data folder. If that folder doesn't exist, the
    // error code takes the failure and the loop has nothing to visit, so the list is empty rather
    // than the test failing with an exception.
    std::vector<std::string> Leftovers() const
    {
        std::vector<std::string> names;
        std::error_code none;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(places.data, none)) {
            if (entry.path().extension() == ".part")
                names.push_back(entry.path().filename().string());
        }
        return names;
    }
};

} // namespace

TEST_F(FirstStart, PlaysAnInstalledCopy)
{
    std::filesystem::create_directories(places.home / "GOG Games");
    std::filesystem::create_directory_symlink(SampleGame(), places.home / "GOG Games/Thornwake");
    BeginToFind();
    EXPECT_TRUE(hand->Sees("Thornwake from GOG is installed on this PC."));
    hand->Click("Use this");
    EXPECT_TRUE(ReachesTheTitle());
    // The remembered path is that of the link in the player's home, not of the folder it points
    // to.
    EXPECT_EQ(OrvResourceSettings::GamePath(), (places.home / "GOG Games/Thornwake").string());
}

TEST_F(FirstStart, NeedsNoMouse)
{
    std::filesystem::create_directories(places.home / "GOG Games");
    std::filesystem::create_directory_symlink(SampleGame(), places.home / "GOG Games/Thornwake");
    Begin();
    // No arrow key comes before this one: Enter alone must set off the search from the opening
    // card.
    Tap("<Keyboard>/enter");
    PlayUntilSeen("Use this");
    Tap("<Keyboard>/downArrow"); // marks the first
    Tap("<Keyboard>/downArrow");
    Tap("<Keyboard>/downArrow");
    // The first arrow marks the first choice and the next two move on to the third, which opens
    // the help. Help has no step line, and that is how the check below recognises it.
    Tap("<Keyboard>/enter");
    EXPECT_FALSE(hand->Sees("#StepLine")) << "help";
    Tap("<Keyboard>/escape");
    // After Escape a single Enter has to take the copy that was found, with no arrow key in
    // between.
    Tap("<Keyboard>/enter");
    PlayUntilSeen("Play");
    Tap("<Keyboard>/enter");
    // ReachesTheTitle would click Play with the mouse, so the end is awaited here by hand.
    PlayUntil([&] { return !hand->Sees(".setup-card"); });
    EXPECT_TRUE(OrvResourceSettings::GamePath().ends_with("Thornwake"));
}

TEST_F(FirstStart, PlaysWhateverIsChosen)
{
    std::filesystem::create_directories(places.home / "下载");
    // Without options, copy takes the files directly inside a folder and leaves subfolders out,
    // which is enough for the game files the check asks for.
    std::filesystem::copy(SampleGame(), places.home / "下载/Thornwake");
    std::filesystem::copy(Sold() / "thornwake.zip", places.home / "旧游戏.zip");
    std::filesystem::copy(Sold() / "setup_thornwake_1.02.exe", places.home);
    // Zips and installers are unpacked to this place and played from it, while a chosen folder is
    // played where it lies.
    const Path copy = SetupPicks::Original(places);
    // The way lists the clicks in the browser, played is the path that must be remembered, and
    // source is the step line. The first two cases end at the same copy but name different
    // origins: choosing “下载” finds the game one level further down and still says “下载”, while
    // choosing THORN.EXE names the folder around it, “Thornwake”.
    const struct {
        std::initializer_list<std::string_view> way;
        Path played;
        const char* source;
    } cases[] = {
        {{"下载"}, places.home / "下载/Thornwake", "STEP 3 OF 3 · from “下载”"},
        {{"下载", "Thornwake", "THORN.EXE"}, places.home / "下载/Thornwake", "STEP 3 OF 3 · from “Thornwake”"},
        {{"旧游戏.zip"}, copy, "STEP 3 OF 3 · from “旧游戏.zip”"},
        {{"setup_thornwake_1.02.exe"}, copy, "STEP 3 OF 3 · from “setup_thornwake_1.02.exe”"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.source);
        // The zip and the installer unpack to the same place, so without this the installer case
        // could pass on the files of the zip. The path is emptied too, or the start would go
        // straight to the title with the copy of the previous round.
        std::filesystem::remove_all(copy);
        OrvResourceSettings::SetGamePath("");
        BeginToFind();
        hand->Click("Browse…");
        Frames(2);
        EXPECT_EQ(hand->Find(".setup-card")->Resolved().visibility, Ui::Visibility::Hidden) << "it is wider";
        Choose(c.way);
        PlayUntilSeen("All set");
        EXPECT_EQ(hand->Find("#StepLine")->Text(), c.source);
        EXPECT_TRUE(ReachesTheTitle());
        EXPECT_EQ(OrvResourceSettings::GamePath(), c.played.string());
        End();

        // A new Game over the same places must find the remembered path and skip the setup card.
        Begin(); // the next time
        EXPECT_FALSE(hand->Sees(".setup-card"));
        End();
    }
}

TEST_F(FirstStart, PlaysWhatAPhonePicks)
{
    // Hides the fixture's member of the same name, so the running game is reached in this test
    // through the hand and the helper methods.
    std::vector<Path> game;
    for (const char* const name : {"VELMARK.001", "ZAZ.IR", "STARTUP.GAM"})
        game.push_back(SampleGame() / name);
    // The copies are the files the picker delivers and picked is its answer. A chosen folder is
    // named by its DisplayName, “Orv”. For picked files that name doesn't show: three of them
    // become “the selected files”, and a single zip goes by its own file name and not by “b”.
    const struct {
        const char* button;
        std::vector<Path> copies;
        PickResult picked;
        const char* source;
    } cases[] = {
        {"Choose folder", game, {.DisplayName = "Orv"}, "STEP 3 OF 3 · from “Orv”"},
        {"Pick files, a .zip or the GOG installer",
         game,
         {.DisplayName = "a"},
         "STEP 3 OF 3 · from the selected files"},
        {"Pick files, a .zip or the GOG installer",
         {Sold() / "thornwake.zip"},
         {.DisplayName = "b"},
         "STEP 3 OF 3 · from “thornwake.zip”"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.source);
        OrvResourceSettings::SetGamePath("");
        MetaMenu::PlatformForTest() = SetupPlatform::Android;
        phone->copies = c.copies;
        // Both answers are set, so the case works whichever of the two buttons it presses.
        phone->folder = phone->files = c.picked;
        BeginToFind();
        hand->Click(c.button);
        EXPECT_TRUE(hand->Sees("Copying the files…"));
        // The button stays off while files are being copied, so a second pick can't start on top
        // of the first.
        EXPECT_FALSE(hand->Find(c.button)->Enabled());
        PlayUntilSeen("All set");
        EXPECT_EQ(hand->Find("#StepLine")->Text(), c.source);
        EXPECT_TRUE(ReachesTheTitle());
        EXPECT_EQ(OrvResourceSettings::GamePath(), SetupPicks::Original(places).string());
        // Once the game is playable from its final place, the staging folder must be gone, or the
        // phone would hold the files twice.
        EXPECT_FALSE(std::filesystem::exists(phone->staging));
        End();
    }
}

TEST_F(FirstStart, SaysWhatAPhoneCouldNotDo)
{
    // An error with a sentence of its own is told apart by its code. For lack of space the note
    // asks for more than the bare size: 1 << 30 bytes are 1024 MB, and it says 1038. An empty
    // optional is an answer without a complaint.
    const struct {
        std::optional<PickResult> picked;
        const char* note;
    } cases[] = {
        {PickResult{.Error = "no-picker"}, "This phone has no folder picker. Try “Pick files, a .zip or the GOG "
                                           "installer” instead."},
        {PickResult{.Error = "permission"}, "The app isn't allowed to read that place. Choose it again and allow "
                                            "access, or use the other way to pick your files."},
        {PickResult{.DisplayName = "setup_thornwake_1.exe", .Error = "space", .Bytes = 1 << 30},
         "Couldn't copy the files: the phone needs about 1038 MB free."},
        {PickResult{.Error = "io", .Copied = {"ZAZ.IR"}},
         "Couldn't copy the files. Choose them again; if it keeps failing, copy them to the phone first."},
        {std::nullopt, ""},
    };
    MetaMenu::PlatformForTest() = SetupPlatform::Android;
    BeginToFind();
    // One game goes through all the cases, so a note has to replace the one before it. The last
    // case follows the "io" note and therefore also checks that an old note is taken away.
    for (const auto& c : cases) {
        phone->folder = c.picked;
        hand->Click("Choose folder");
        Frames(8);
        EXPECT_EQ(Note(), c.note);
    }
}

/// Each has a sentence of its own, and the copy of before is played on.
TEST_F(FirstStart, SaysWhatIsWrongWithASource)
{
    // A small copy already lies where zips and installers are unpacked. A source that fails must
    // leave it whole, which is checked at the end.
    const Path copy = SetupPicks::Original(places);
    WriteSmallCopy(copy, "before");
    const auto write = [&](const char* name, const Data& data) { WriteFile(places.home / name, data); };
    std::filesystem::copy(Sold() / "damaged.zip", places.home);
    // The two installers fail for different reasons: one has a readable layout with a damaged
    // chunk, the other carries a signature that can't be unpacked. The first calls for a new
    // download, the second for installing it by hand.
    write("setup_thornwake_bad.exe", Sample::EncodeInstaller({{"{app}\\ZAZ.IR", Data(9)}}, {.ChunkIsDamaged = true}));
    write("setup_thornwake_new.exe", Sample::EncodeInstaller({}, {.Signature = "Inno Setup Setup Data (6.0.0) (u)"}));
    // All four hold the same nine bytes, so the different notes can come from nothing but the file
    // names.
    for (const char* const name : {"orv.gog", "thornwake_1.02.sh", "game.rar", "notes.txt"})
        write(name, Data(9));
    const std::pair<const char*, const char*> cases[] = {
        {"damaged.zip", "Quillmere can't unpack this zip. Unzip it yourself and choose the folder. If that fails too, "
                        "it is damaged: download it again."},
        {"setup_thornwake_bad.exe", "This installer file is damaged. Download it again from your GOG library."},
        {"setup_thornwake_new.exe", "This is the installer, not the game files. Install it first, then choose the "
                                    "folder it installed to."},
        {"orv.gog", "This is the installer, not the game files. Install it first, then choose the folder it installed "
                    "to."},
        {"thornwake_1.02.sh", "This is the installer, not the game files. Install it first, then choose the folder it "
                              "installed to."},
        {"game.rar", "Quillmere reads .zip files only. Unzip it first, then choose the folder."},
        {"notes.txt", "No game files here."},
    };
    BeginToFind();
    for (const auto& [file, note] : cases) {
        hand->Click("Browse…");
        Frames(2);
        Choose({file});
        // Browse is enabled again once the source has been dealt with, and the note is not final
        // before that.
        PlayUntil([&] { return hand->Find("Browse…")->Enabled(); });
        EXPECT_EQ(Note(), note);
    }
    // Cancelling the browser must also clear the note of the last failure.
    hand->Click("Browse…");
    Frames(2);
    hand->Click("#cancel");
    EXPECT_EQ(Note(), "");
    EXPECT_TRUE(GameFilesCheck::Check(copy).AllOk());
    EXPECT_EQ(Leftovers(), std::vector<std::string>());
}

TEST_F(FirstStart, LeavesNothingBehindWhenTheWindowIsClosedHalfWay)
{
    const Path copy = SetupPicks::Original(places);
    WriteSmallCopy(copy, "before");
    std::filesystem::copy(Sold() / "setup_thornwake_1.02.exe", places.home);
    BeginToFind();
    hand->Click("Browse…");
    Frames(2);
    hand->Click("setup_thornwake_1.02.exe");
    Hand(game->services.Get<Ui::Panel>()).Click("#select"); // without a frame, in which much can be extracted
    EXPECT_TRUE(hand->Sees("Extracting… 0%"));
    // Ends the game in the middle of the extraction. The disk is examined right afterwards, so the
    // work has to be stopped and its .part files removed by the time the game is destroyed.
    End();
    EXPECT_EQ(Leftovers(), std::vector<std::string>());
    EXPECT_TRUE(GameFilesCheck::Check(copy).AllOk());
}

TEST_F(FirstStart, ShowsWhatACopyHasLostSinceTheLastTime)
{
    const Path old = places.home / "old";
    std::filesystem::copy(SampleGame(), old);
    std::filesystem::remove(old / "STARTUP.GAM");
    WriteSmallCopy(places.data / "Saves"); // something to keep
    // A remembered path that no longer holds up takes the player straight to the last step, where
    // the note names the lost file. The step line has no origin, because nothing was chosen in
    // this run.
    OrvResourceSettings::SetGamePath(old.string());
    Begin();
    EXPECT_TRUE(hand->Sees("Found 2 of 3."));
    EXPECT_EQ(hand->Find("#StepLine")->Text(), "STEP 3 OF 3");
    EXPECT_TRUE(Note().starts_with("STARTUP.GAM is missing. It sits"));
    EXPECT_FALSE(hand->Sees("Play"));

    std::filesystem::copy(SampleGame() / "STARTUP.GAM", old);
    hand->Click("Choose again");
    hand->Click("Browse…");
    Frames(2);
    Choose({"old"});
    EXPECT_TRUE(ReachesTheTitle());
    // Choosing a copy again must leave other folders in the data folder alone.
    EXPECT_TRUE(std::filesystem::exists(places.data / "Saves/ZAZ.IR"));
}

TEST_F(FirstStart, LooksAgainBeforeItPlays)
{
    std::filesystem::create_directories(places.home / "GOG Games");
    const Path disk = places.home / "GOG Games/Thornwake";
    std::filesystem::copy(SampleGame(), disk);
    BeginToFind();
    hand->Click("Use this");
    // The copy disappears between being accepted and being played, so the earlier result can't be
    // relied on when Play is clicked.
    std::filesystem::rename(disk, places.home / "unplugged");
    hand->Click("Play");
    EXPECT_EQ(Note(), "No game files here.");
    EXPECT_TRUE(hand->Sees("Folder: " + disk.string())) << "what was unplugged";
    std::filesystem::rename(places.home / "unplugged", disk);
    hand->Click("Choose again");
    hand->Click("Browse…");
    Frames(2);
    // The parent folder is chosen here, and the copy inside it has to be found once more.
    Choose({"GOG Games"});
    EXPECT_TRUE(ReachesTheTitle());
}

TEST_F(FirstStart, ANewCardIsReadFromItsTop)
{
    MetaMenu::PlatformForTest() = SetupPlatform::Android; // its help is the longest
    BeginToFind();
    // The reference is used across two cards, so it relies on #Body remaining the same scroll view
    // while its content changes.
    const auto& body = static_cast<const Ui::ScrollView&>(*hand->Find("#Body"));
    hand->Click("Get them on my phone");
    hand->PointAt("#Body");
    hand->Wheel(5);
    Frames(1);
    // Proves that the page did scroll. Without this the zero below would also hold for a card too
    // short to move.
    EXPECT_GT(body.Offset(), 0);
    hand->Click("Still stuck?");
    EXPECT_EQ(body.Offset(), 0);
}

TEST_F(FirstStart, HelpLeadsBackToWhereOneWas)
{
    BeginToFind();
    hand->Click("Where do I get them?");
    EXPECT_FALSE(hand->Sees("#StepLine"));
    hand->Click("Still stuck?");
    EXPECT_TRUE(hand->Sees("Click the version to copy it."));
    EXPECT_FALSE(hand->Sees("Ask on the forum")); // nobody has published it
    // Two help pages were opened, yet one step back returns to the choice of a folder and not to
    // the first help page.
    hand->Click("‹ Back");
    EXPECT_TRUE(hand->Sees("Choose your game folder"));
}

namespace {
/// Brings letters that nobody can read, in place of those of a mod.
struct BrokenMod : IAssetLocator, IAssetProvider {
    std::string_view Name() const override { return "OverrideResourceLocator"; }
    // Claims a single key, the font, and declines the others, so the rest of the game still loads
    // from the copy.
    std::optional<AssetLocation> Locate(std::string_view key, const TypeInfo* wanted) override
    {
        return key == "GAME.FNT" ? std::optional(AssetLocation{"GAME.FNT", "", std::string(Name()), wanted})
                                 : std::nullopt;
    }
    // Throws the same type of error that a damaged copy causes, so the start can't tell the two
    // apart by the type alone.
    Asset Provide(const AssetLocation&) override { throw Errors::InvalidData("no letters"); }
};
} // namespace

TEST_F(FirstStart, AModsWordsAreThereFromTheTitleOn)
{
    const TestFolder mod;
    std::filesystem::create_directories(mod / "JSON");
    WriteFile(mod / "JSON/uistrings.json", R"({"base:uistring:savegame.bookmark_name": "Dog-ear"})");
    OrvResourceSettings::SetGamePath(SampleGame().string());
    // Joining an empty name leaves a separator at the end of the path.
    OrvResourceSettings::SetOverridePath((mod / "").string());
    OrvResourceSettings::SetOverrideEnabled(true);
    game = std::make_unique<Game>(places, std::make_shared<HiddenWindow>(1600, 1200));
    game->services.Build();
    SoundBank::ReadFrom(SquareBank);
    // Finish is used here instead of Forget because a good copy is set, so no clicks are needed
    // and the words can be checked straight away.
    Finish(game->services.Share<StartSequence>()->RunAsync({.State = "MainMenuState"}));
    EXPECT_EQ(UiStrings::Get("base:uistring:savegame.bookmark_name"), "Dog-ear");
}

TEST_F(FirstStart, WhatAModBreaksIsNoReasonToForgetTheCopy)
{
    OrvResourceSettings::SetGamePath(SampleGame().string());
    game = std::make_unique<Game>(places, std::make_shared<HiddenWindow>(1600, 1200));
    game->services.Build();
    const auto mod = std::make_shared<BrokenMod>();
    auto& files = game->services.Get<Assets>();
    // The mod is added after Build, which the services need first, and before the start runs, so
    // the font is already claimed when it is loaded.
    files.locators.push_back(mod);
    files.providers.push_back(mod);
    SoundBank::ReadFrom(SquareBank);
    Finish(game->services.Share<StartSequence>()->RunAsync({.State = "MainMenuState"}));
    EXPECT_EQ(OrvResourceSettings::GamePath(), SampleGame().string());
    EXPECT_TRUE(std::dynamic_pointer_cast<MainMenu>(game->services.Get<ScreenNavigator>().Current()));
    // Comparing the first 20 characters is enough to recognise the message whatever follows them.
    const std::string words = UiTemplates::Format(UiTemplates::StartedWithoutMods).substr(0, 20);
    const auto begins = [&](const Ui::Element& one) { return one.Text().starts_with(words); };
    PlayUntil([&] { return !game->services.Get<Ui::Panel>().Root().FindAll(begins).empty(); });
}

TEST_F(FirstStart, SaysWhenTheChoiceCantBeKept)
{
    WriteFile(places.settings, ""); // no folder, so nothing can be written there
    // The store is made anew so that its file would lie below a path that is now a plain file, and
    // saving must fail.
    DeviceSettings() = PreferenceStore(places.settings / "options.json");
    std::filesystem::create_directories(places.home / "GOG Games");
    std::filesystem::create_directory_symlink(SampleGame(), places.home / "GOG Games/Thornwake");
    BeginToFind();
    hand->Click("Use this");
    hand->Click("Play");
    EXPECT_TRUE(Note().starts_with("Quillmere can't write into " + places.settings.string())) << Note();
    // The first click on Play brought up the note. ReachesTheTitle clicks it a second time, and
    // then the game has to start although the choice was not saved.
    EXPECT_TRUE(ReachesTheTitle()) << "this time it can be played";
}

/// The files look whole, and what is in them is not.
TEST_F(FirstStart, ACopyThatCantBeReadIsAskedForAgain)
{
    const Path copy = places.home / "copy", archive = copy / "VELMARK.001";
    std::filesystem::copy(SampleGame(), copy);
    const Data data = ReadFile(archive, 1 << 30);
    const std::string whole(reinterpret_cast<const char*>(data.data()), data.size());
    // The zero after the name is part of the search, so a longer name that merely begins with the
    // same letters doesn't match.
    const auto startOf = [&](std::string_view entry) { return whole.find(std::string(entry) + '\0'); };
    std::string noLetters = whole;
    // Skips the 17 bytes of the entry's header and wipes the 64 after them. The lengths in the
    // headers stay as they were, so the archive still adds up while the letters are ruined.
    constexpr std::size_t head = 17, start = 64;
    std::fill_n(noLetters.begin() + static_cast<std::ptrdiff_t>(startOf("GAME.FNT") + head), start, '\0');
    // The second archive is cut exactly where the font's entry begins. It ends on a border between
    // entries and looks complete, but has no font in it.
    for (const std::string& damaged : {noLetters, whole.substr(0, startOf("GAME.FNT"))}) {
        WriteFile(archive, damaged);
        // The point of the test rests on this: the quick check must pass, so that the damage comes
        // to light during the start.
        ASSERT_TRUE(GameFilesCheck::Check(copy).AllOk());
        OrvResourceSettings::SetGamePath(copy.string());
        Game played(places, std::make_shared<HiddenWindow>(1600, 1200));
        SoundBank::ReadFrom(SquareBank);
        constexpr int enough = 2000;
        EXPECT_THROW(played.Run({.State = "MainMenuState"}, enough), Errors::InvalidData);
        // The path is emptied as well as the error thrown, or the next start would fail on the
        // same copy again.
        EXPECT_EQ(OrvResourceSettings::GamePath(), "");
    }
}

TEST_F(FirstStart, ACopyIsForgottenOnlyWhenItIsToBlame)
{
    // Sets the path anew for each question, because an earlier answer may have emptied it.
    const auto isForgotten = [](const Path& copy, const std::exception_ptr& error) {
        OrvResourceSettings::SetGamePath(copy.string());
        StartFault::OfCopy(error);
        return OrvResourceSettings::GamePath().empty();
    };
    const auto damaged = std::make_exception_ptr(Errors::InvalidData());
    // The outer error looks like a missing asset, but its cause is a lack of memory, and the copy
    // is not at fault for that.
    const auto full = std::make_exception_ptr(Errors::NotFound("No title.", std::make_exception_ptr(std::bad_alloc())));
    const auto busy = std::make_exception_ptr(Errors::InputOutput("VELMARK.001", EIO));
    EXPECT_TRUE(isForgotten(SampleGame(), damaged));
    EXPECT_FALSE(isForgotten(SampleGame(), busy));
    EXPECT_FALSE(isForgotten(SampleGame(), full));
    // Even an error of the damaged kind must not cost the path when the folder isn't there, as
    // with a disk that is unplugged.
    EXPECT_FALSE(isForgotten(folder / "unplugged", damaged));
}

TEST_F(FirstStart, ObeysOnlyWordsThatMeanSomething)
{
    const std::string copy = SampleGame().string();
    OrvResourceSettings::SetGamePath("/before");
    // An unknown state, a folder without a game, and a good copy followed by an unknown state. The
    // last one shows that the words are understood as a whole before anything is applied: the good
    // copy must not be set either.
    const std::vector<std::string> senseless[] = {{"MainMenuu"}, {places.home.string()}, {copy, "MainMenuu"}};
    for (const auto& words : senseless) {
        EXPECT_THROW(StartRequest::Obey(words), Errors::NotFound) << words.back();
        EXPECT_EQ(OrvResourceSettings::GamePath(), "/before");
    }
    EXPECT_EQ(StartRequest::Obey({"-orv-load", "A", "3"}).SaveSlot, 3);
    std::filesystem::create_directories(places.home / "package");
    std::filesystem::copy(copy, places.home / "package/app"); // an installer that was unpacked
    StartRequest::Obey({(places.home / "package").string()});
    EXPECT_EQ(OrvResourceSettings::GamePath(), (places.home / "package/app").string());
    EXPECT_EQ(StartRequest::Obey({copy, "MainMenuState"}).State, "MainMenuState");
    EXPECT_EQ(OrvResourceSettings::GamePath(), copy);
    // A copy named in the words counts for this start, while the saved one is kept for the next.
    // Forgetting therefore uncovers "/before" again instead of leaving the path empty.
    EXPECT_EQ(OrvResourceSettings::NextStart().GamePath, "/before") << "his own copy";
    OrvResourceSettings::ForgetGamePath();
    EXPECT_EQ(OrvResourceSettings::GamePath(), "/before");

    // With no saved copy to protect, the one from the words is kept for the next start too.
    OrvResourceSettings::SetGamePath("");
    StartRequest::Obey({copy});
    EXPECT_EQ(OrvResourceSettings::NextStart().GamePath, copy) << "he has no other";
}
