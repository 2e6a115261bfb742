/*
 * Checks what the platform code leaves on disk and what it starts outside the program: the user's
 * folders, saved preferences, the lock on a data folder and the system's opener. Preferences
 * change in memory and reach the disk with Flush, after which a second store reads them back. The
 * lock and the opener involve another process, so those tests wait for a sign from it.
 */
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/platform/FolderLock.hpp"
#include "engine/platform/Folders.hpp"
#include "engine/platform/PreferenceStore.hpp"
#include "engine/platform/System.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/TestFolder.hpp"
#include "tests/support/Variable.hpp"

#include <csignal>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace Quillmere;

namespace {

TEST(Folders, FollowTheVariablesThatAreAbsolutePaths)
{
    const Variable home("HOME", "/home/tansy");
    // A relative path or an empty one counts as not set, so "games" leads to the default under
    // HOME just as nullptr does.
    const struct {
        const char* value;
        const char* data;
    } cases[] = {
        {nullptr, "/home/tansy/.local/share/quillmere"},
        {"/games", "/games/quillmere"},
        {"games", "/home/tansy/.local/share/quillmere"},
        {"", "/home/tansy/.local/share/quillmere"},
    };
    for (const auto& c : cases) {
        const Variable data("XDG_DATA_HOME", c.value);
        EXPECT_EQ(Folders::OfUser().data, c.data);
    }
    const Variable settings("XDG_CONFIG_HOME", "/etc/tansy");
    const Variable cache("XDG_CACHE_HOME", nullptr);
    EXPECT_EQ(Folders::OfUser().settings, "/etc/tansy/quillmere");
    EXPECT_EQ(Folders::OfUser().cache, "/home/tansy/.cache/quillmere");
}

TEST(PreferenceStore, KeepsWhatWasFlushedAndItsKind)
{
    const TestFolder folder;
    const Path file = folder / "quillmere/options.json";
    {
        PreferenceStore store(file);
        store.Set("combat speed", 2);
        store.Set("music volume", 1.f);
        store.Set("language", "xx");
        store.Set("no number", std::numeric_limits<float>::quiet_NaN()); // must not keep the others from being saved
        store.Set("old", 1);
        store.Flush();
        store.Delete("old");
        store.Flush();
        store.Set("combat speed", 3); // never flushed
    }
    struct stat made = {};
    ASSERT_EQ(stat((folder / "quillmere").c_str(), &made), 0);
    // The store has made the missing folder itself, open to its owner alone. The mask cuts off the
    // bits that tell the kind of file.
    EXPECT_EQ(made.st_mode & 0777, 0700u);

    const PreferenceStore store(file);
    EXPECT_EQ(store.Int("combat speed"), 2);
    EXPECT_EQ(store.Float("music volume"), 1.f);
    EXPECT_EQ(store.Text("language"), "xx");
    EXPECT_EQ(store.Int("old"), std::nullopt);
    // An Int isn't read as a Float, nor the other way round. The 1.f above must therefore be told
    // apart from a whole number in the file.
    EXPECT_EQ(store.Float("combat speed"), std::nullopt);
    EXPECT_EQ(store.Int("music volume"), std::nullopt);
}

TEST(PreferenceStore, AFileThatCannotBeReadIsKeptBesideIt)
{
    const TestFolder folder;
    const Path file = folder / "options.json";
    // The first is cut off; the second is sound JSON, but a list and no object. It also finds the
    // .failed of the first turn in place and must replace it.
    for (const std::string_view broken : {"{\"combat speed\": 2", "[1]"}) {
        const LogLines lines;
        WriteFile(file, broken);
        PreferenceStore store(file);
        EXPECT_EQ(store.Int("combat speed"), std::nullopt);
        EXPECT_EQ(lines.All().size(), 1u);
        EXPECT_TRUE(store.Flush());
        EXPECT_EQ(ReadText(file, 100), broken) << "nothing has changed yet";
        store.Set("combat speed", 1);
        EXPECT_TRUE(store.Flush());
        EXPECT_EQ(ReadText(folder / "options.json.failed", 100), broken);
        EXPECT_EQ(PreferenceStore(file).Int("combat speed"), 1);
    }
}

TEST(PreferenceStore, AFolderThatCannotBeReadIsNoReasonToStop)
{
    const TestFolder folder;
    // Fails for root as well, whom permission bits wouldn't stop.
    std::filesystem::create_symlink("round", folder / "round"); // leads to itself
    const LogLines lines;
    PreferenceStore store(folder / "round/options.json");
    EXPECT_EQ(lines.All().size(), 1u);
    store.Set("combat speed", 1);
    EXPECT_EQ(store.Int("combat speed"), 1);
    EXPECT_FALSE(store.Flush()); // a full disk looks the same
    EXPECT_FALSE(store.Flush());
    EXPECT_EQ(lines.All().size(), 2u); // and once that nothing can be written
    std::filesystem::remove(folder / "round");
    std::filesystem::create_directory(folder / "round");
    WriteFile(folder / "round/options.json", R"({"language": "xx"})"); // the file was there all the time
    // Takes in the language that is now found on disk and adds the unsaved speed, rather than
    // writing over the file.
    EXPECT_TRUE(store.Flush());
    const PreferenceStore read(folder / "round/options.json");
    EXPECT_EQ(read.Int("combat speed"), 1);
    EXPECT_EQ(read.Text("language"), "xx");
}

TEST(FolderLock, KeepsOthersOutUntilItsProgramEndsHoweverItEnds)
{
    const TestFolder folder;
    const Path data = folder / "data";
    int isHeld[2];
    ASSERT_EQ(pipe(isHeld), 0);
    const pid_t other = fork();
    if (other == 0) {
        const FolderLock lock(data);
        // One byte, the zero that ends the empty string, tells the parent that the lock is taken.
        // The child then keeps it until it is killed.
        if (write(isHeld[1], "", 1) == 1)
            pause();
        _exit(0);
    }
    char byte = 0;
    ASSERT_EQ(read(isHeld[0], &byte, 1), 1);
    EXPECT_TRUE(FolderLock(data).IsRefused());
    // Runs no destructors, so the lock has to go with the process. waitpid makes sure that the
    // process has ended before the folder is tried again.
    kill(other, SIGKILL);
    waitpid(other, nullptr, 0);
    EXPECT_FALSE(FolderLock(data).IsRefused());
    close(isHeld[0]);
    close(isHeld[1]);
}

/// What the system's opener was called with, by one of our own.
std::string OpenedBy(const std::function<bool()>& open)
{
    const TestFolder folder;
    // Puts a bar after each argument, so a single bar at the end means a single argument. The mv
    // makes the output appear in one piece, and the loop below can't read half of it.
    WriteFile(folder / "xdg-open",
              "#!/bin/sh\nprintf '%s|' \"$@\" > \"$OPENED.part\" && mv \"$OPENED.part\" \"$OPENED\"\n");
    chmod((folder / "xdg-open").c_str(), 0700);
    const Path opened = folder / "opened";
    const Variable path("PATH",
                        fmt::format("{}:{}", static_cast<const Path&>(folder).string(), std::getenv("PATH")).c_str());
    const Variable out("OPENED", opened.c_str());
    if (!open())
        return "not opened";
    for (int i = 0; i < 1000 && !std::filesystem::exists(opened); i++)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    return ReadText(opened, 1000);
}

TEST(System, OpensAddressesAndFoldersAsOneArgument)
{
    EXPECT_EQ(OpenedBy([] { return OpenAddress("https://example.org/a b?c=%20&d=`$(x)`#e"); }),
              "https://example.org/a%20b?c=%20&d=%60$(x)%60#e|");
    for (const char* refused : {"file:///etc/passwd", "javascript:1", "--help", ""})
        EXPECT_EQ(OpenedBy([&] { return OpenAddress(refused); }), "not opened") << refused;

    const TestFolder folder;
    const Path odd = folder / "a b #%'$(x)";
    EXPECT_FALSE(OpenFolder(odd));
    std::filesystem::create_directory(odd);
    // In a folder's name # and % are plain characters, so they become %23 and %25; left alone, #
    // would begin a fragment and cut the path short.
    EXPECT_EQ(OpenedBy([&] { return OpenFolder(odd); }),
              fmt::format("file://{}/a%20b%20%23%25%27%24%28x%29|", static_cast<const Path&>(folder).string()));

    // The folder exists by now, so it is the missing opener that makes this fail.
    const Variable path("PATH", "/nowhere");
    EXPECT_FALSE(OpenFolder(odd));
}

} // namespace
