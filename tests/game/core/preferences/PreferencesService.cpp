/*
 * Runs PreferencesService on a real folder of its own, where each new service object stands for
 * another start of the program. Settings go in through Apply, reach preferences.json and are
 * compared with what the next start reads. Defaults come from scripted resources that can be
 * changed or made to fail. Trouble with the disk is acted out by a link that leads to itself,
 * which can't be read, and by a folder in the place of the temporary file, which can't be written.
 */
#include "game/core/preferences/PreferencesService.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "game/assets/AddressableResourceProviderService.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/assets/ResourceManagementInitializer.hpp"
#include "sample/writer/Archive.hpp"
#include "tests/support/Bytes.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/ScriptedResources.hpp"
#include "tests/support/TestFolder.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {
class PreferencesOfPlayer : public testing::Test, public TestLoop {
protected:
    PreferencesOfPlayer()
    {
        // Small steps are the mark of these defaults: they tell settings seeded from the old game
        // from a plain Preferences object.
        defaults->Serve("DEFAULT.DAT", Preferences{.StepSize = StepSize::Small, .Id = "DEFAULT.DAT"});
    }

    /// A new start of the program.
    std::shared_ptr<PreferencesService> Start()
    {
        auto service = std::make_shared<PreferencesService>(folder, defaults);
        service->EnsureLoaded();
        return service;
    }

    TestFolder folder;
    const Path file = folder / "preferences.json";
    std::shared_ptr<ScriptedResources> defaults = std::make_shared<ScriptedResources>();
    LogLines log;
};
} // namespace

TEST_F(PreferencesOfPlayer, HoldOverARestart)
{
    int changes = 0;
    Preferences working;
    {
        const auto service = Start();
        // Connected after loading, so Apply alone is counted.
        const Connection counted = service->Changed.Connect([&] { changes++; });
        EXPECT_EQ(service->Current().StepSize, StepSize::Small);
        EXPECT_FALSE(std::filesystem::exists(file));

        working = service->GetDefaults();
        working.TextSpeed = TextSpeed::Fast;
        working.Sound = false;
        service->Apply(working);
        EXPECT_EQ(changes, 1);
    }
    EXPECT_EQ(working.Id, "DEFAULT.DAT");
    // Choices are written as numbers, Small as 0 and Fast as 2. The Id in the file is "USER",
    // although the object handed to Apply keeps its "DEFAULT.DAT"; it is set to "USER" below
    // before the two are compared.
    EXPECT_EQ(ReadText(file, 1000), R"({
  "StepSize": 0,
  "TurnSize": 1,
  "DetailLevel": 2,
  "TextSpeed": 2,
  "Sound": false,
  "GameMusic": true,
  "CombatMusic": true,
  "Introduction": true,
  "CdMusic": false,
  "Type": 5,
  "Id": "USER"
})");
    working.Id = "USER";
    EXPECT_EQ(Start()->Current(), working);
}

TEST_F(PreferencesOfPlayer, AreLoadedOnce)
{
    const auto service = std::make_shared<PreferencesService>(folder, defaults);
    EXPECT_EQ(service->Current(), Preferences{.Id = "FALLBACK"});
    int changes = 0;
    // The listener asks for loading again while the news of it is still going round. The service
    // must count as loaded before it raises Changed, or this would go in circles.
    const Connection counted = service->Changed.Connect([&] {
        changes++;
        service->EnsureLoaded();
    });
    service->EnsureLoaded();
    service->EnsureLoaded();
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(service->Current().Id, "USER");
}

TEST_F(PreferencesOfPlayer, MayChangeBeforeTheyAreLoaded)
{
    const auto first = std::make_shared<PreferencesService>(folder, defaults);
    Preferences mine = first->Current();
    mine.TextSpeed = TextSpeed::Fast;
    first->Apply(mine);
    // Loading after a change must not undo the change.
    first->EnsureLoaded();
    EXPECT_EQ(first->Current().TextSpeed, TextSpeed::Fast);

    const auto next = std::make_shared<PreferencesService>(folder, defaults); // the next start
    // With a file there, Current already shows what the last start saved, even before
    // EnsureLoaded: Fast comes from the first service.
    mine = next->Current();
    mine.Sound = false;
    next->Apply(mine);
    next->EnsureLoaded();
    EXPECT_EQ(next->Current(), mine);
    EXPECT_EQ(mine.TextSpeed, TextSpeed::Fast);
}

TEST_F(PreferencesOfPlayer, ASpoiltFileCostsOneLine)
{
    const Preferences fresh{.Id = "USER"};
    Preferences seeded = fresh;
    seeded.StepSize = StepSize::Small;
    // The first two can be read as objects, so they count as the player's file: what is absent or
    // doesn't fit takes the built-in value, not the old game's. The other four give no object, and
    // there the old game's defaults step in.
    const struct {
        const char* content;
        Preferences preferences;
        const char* line;
    } cases[] = {
        {"{}", fresh, "Information Quillmere.PreferencesService: Loaded preferences from {}."},
        {R"({"type": 9, "id": "ME", "stepsize": 7, "TextSpeed": "Slow", "Mood": 1})", fresh,
         "Information Quillmere.PreferencesService: Loaded preferences from {}."},
        {"", seeded,
         "Warning Quillmere.PreferencesService: Preferences file {} was empty/invalid; seeding from defaults."},
        {"null", seeded,
         "Warning Quillmere.PreferencesService: Preferences file {} was empty/invalid; seeding from defaults."},
        {"{\"Sound\": fal", seeded,
         "Error Quillmere.PreferencesService: Failed to read preferences {}; seeding from defaults."},
        {"[1]", seeded, "Error Quillmere.PreferencesService: Failed to read preferences {}; seeding from defaults."},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.content);
        const LogLines lines;
        WriteFile(file, std::string_view(c.content));
        EXPECT_EQ(Start()->Current(), c.preferences);
        // The whole log is compared, so one line more would fail too. The path is filled in here
        // because it differs from run to run.
        EXPECT_EQ(lines.Text(), fmt::format(fmt::runtime(c.line), file.string()));
    }
    // Two megabytes of blanks. Such a file must neither stop Apply nor survive it.
    WriteFile(file, std::string(2 << 20, ' '));
    Start()->Apply(fresh);
    EXPECT_EQ(Start()->Current(), fresh);
    std::filesystem::remove(file);
    std::filesystem::create_symlink(file.filename(), file); // leads to itself
    EXPECT_EQ(Start()->Current(), seeded);
}

TEST_F(PreferencesOfPlayer, AFileThatCantBeReadStaysUntilSomethingChangesAndIsKeptThen)
{
    Start()->Apply({.TextSpeed = TextSpeed::Fast});
    const Path moved = folder / "moved";
    std::filesystem::rename(file, moved);
    std::filesystem::create_symlink(file.filename(), file); // leads to itself
    const auto service = Start();
    // Nothing differs from what is in force, so nothing may be written and the unreadable file
    // stays.
    service->Apply(service->Current()); // "OK" without a change
    // A folder with something in it takes the name of the temporary file, so the save can't get as
    // far as replacing the link.
    const Path inTheWay = file.string() + ".tmp/full disk";
    std::filesystem::create_directories(inTheWay);
    service->Apply({.Sound = false});
    EXPECT_TRUE(std::filesystem::is_symlink(file));

    auto other = Start();
    other->Apply({.Sound = false});
    std::filesystem::remove_all(inTheWay.parent_path());
    std::filesystem::rename(moved, file); // the disk is back
    // Giving up the service is its last chance to save, and by now the file is back and the way is
    // free.
    other.reset();
    service->EnsureLoaded();
    // Only what was changed goes over the recovered file: Fast is still the one from the
    // beginning, the silence comes from the later Apply.
    const Preferences both{.TextSpeed = TextSpeed::Fast, .Sound = false, .Id = "USER"};
    EXPECT_EQ(service->Current(), both);
    EXPECT_EQ(Start()->Current(), both);

    WriteFile(file, std::string_view("[1]"));
    Start()->Apply({.Sound = false});
    EXPECT_FALSE(Start()->Current().Sound);
    EXPECT_EQ(ReadText(file.string() + ".failed", 100), "[1]") << "the player can mend it";
}

/// A friend's whole data folder may hold a link in the place of this file.
TEST_F(PreferencesOfPlayer, OfOthersLeadNowhere)
{
    const std::string bookmarks = R"({"soup": "https://soup.example"})";
    WriteFile(folder / "bookmarks", bookmarks);
    std::filesystem::create_symlink("bookmarks", file);
    Start()->Apply({.Sound = false});
    // The save puts a file in the place of the link. Writing through it would have overwritten the
    // bookmarks.
    EXPECT_EQ(ReadText(folder / "bookmarks", 100), bookmarks);
    EXPECT_FALSE(Start()->Current().Sound);
}

TEST_F(PreferencesOfPlayer, WithoutTheOldGamesDefaultsThereAreOurs)
{
    defaults->error = std::make_exception_ptr(Errors::InvalidData());
    EXPECT_EQ(Start()->Current(), Preferences{.Id = "USER"});
    // This one serves nothing at all, whereas the one before failed with an error. Both must end
    // in built-in values.
    defaults = std::make_shared<ScriptedResources>();
    const auto service = Start();
    EXPECT_EQ(service->GetDefaults(), Preferences{.Id = "DEFAULT"});
    // Two starts and one GetDefaults come to three lines together.
    EXPECT_EQ(log.All().size(), 3u);
}

TEST_F(PreferencesOfPlayer, CountAlsoWhenTheyCantBeSavedYet)
{
    auto service = Start();
    const Path inTheWay = file.string() + ".tmp";
    std::filesystem::create_directories(inTheWay / "full disk");
    service->Apply({.Sound = false});
    EXPECT_FALSE(service->Current().Sound);
    EXPECT_NE(log.Text().find("Failed to save preferences"), std::string::npos);
    std::filesystem::remove_all(inTheWay); // he has made room
    // Saves once more on its way out, so it has to go before the next start reads the file.
    service.reset();
    EXPECT_FALSE(Start()->Current().Sound);
}

TEST_F(PreferencesOfPlayer, ComeFromTheOldGamesFolder)
{
    WriteFile(folder / "VELMARK.001", Sample::EncodeArchive({{"DEFAULT.DAT", Bytes({0, 1, 9, 1, 14})}}));
    // The path is set before the assets are prepared from it. GetDefaults then works without
    // EnsureLoaded.
    OrvResourceSettings::SetGamePath(Path(folder).string());
    Assets assets;
    ResourceManagementInitializer::InitializeResourceManagement(assets);
    const auto service =
        std::make_shared<PreferencesService>(folder, std::make_shared<AddressableResourceProviderService>(assets));
    EXPECT_EQ(service->GetDefaults(),
              (Preferences{
                  .StepSize = StepSize::Small, .TextSpeed = TextSpeed::Medium, .Sound = false, .Id = "DEFAULT.DAT"}));
}

} // namespace Quillmere
