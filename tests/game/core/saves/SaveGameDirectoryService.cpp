/*
 * Runs the save directory service on real files under a test folder, mostly by laying out a tree
 * of saves and then asking for lists, free slots, writes and removals. The tests share one rule:
 * what can't be read, isn't recognised or belongs to somebody else must be neither offered as free
 * nor destroyed. Fake saves come from one helper that sets just the bytes the listing looks at,
 * and most results are read back through the service's own lists. Links, permissions, descriptor
 * limits and killed child processes stand in for the troubles of a real disk.
 */
#include "game/core/saves/SaveGameDirectoryService.hpp"

#include "engine/base/Files.hpp"
#include "game/records/saves/SaveGameOffsets.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/TestFolder.hpp"
#include "tests/support/TestLoop.hpp"

#include <csignal>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

namespace Quillmere {

namespace {
// Each test gets its own folder and service. The order of the members matters: the service is
// built from the folder, so the folder has to be declared first.
class SavesOnDisk : public testing::Test, public TestLoop {
protected:
    /// A save's head and nothing else.
    static constexpr std::size_t Whole = SaveGameOffsets::HeaderSize + SaveGameOffsets::BodySize;

    // The name is the start of the file: resizing pads it with zero bytes or cuts it to the wanted
    // size. It has to be shorter than 90 bytes, or the chapter byte lands in it, and the size must
    // be above 98 so that the version byte is inside.
    void Put(const std::string& file, std::string name, char version = 22, std::size_t size = Whole)
    {
        name.resize(size);
        name[98] = version;
        name[90] = 3; // chapter
        std::filesystem::create_directories((saves.SaveRoot() / file).parent_path());
        WriteFile(saves.SaveRoot() / file, name);
    }

    // Every name is followed by a space, the last one too, so expected texts end in a space and
    // also fix the order.
    std::string Listed()
    {
        std::string names;
        for (const SaveDirectoryInfo& directory : saves.ListDirectories())
            names += directory.Name + " ";
        return names;
    }

    TestFolder folder;
    LogLines log;
    SaveGameDirectoryService saves{folder};
};
} // namespace

TEST_F(SavesOnDisk, AreFoundByTheirOldNames)
{
    EXPECT_EQ(saves.EnsureDefaultDirectory(), "SAVES.G01");
    EXPECT_EQ(saves.CreateDirectory("Supper"), "Supper.G02");
    // The number after .G decides the order and the name settles a tie, so A.g05 comes before
    // b.G05 and OLD.G42 is last. The letter case of the ending doesn't matter. A folder without
    // such an ending, or with a colon in its name, isn't listed.
    for (const char* name : {"b.G05", "A.g05", "OLD.G42", "notes", "a:b.G06"})
        std::filesystem::create_directories(saves.SaveRoot() / name);
    EXPECT_EQ(Listed(), "SAVES.G01 Supper.G02 A.g05 b.G05 OLD.G42 ");
    EXPECT_EQ(saves.ListDirectories()[1].DisplayName, "SUPPER");

    // Seventeen more folders fit beside those above; the next request gets an empty result.
    for (int i = 0; i < 17; i++)
        EXPECT_TRUE(saves.CreateDirectory("more"));
    EXPECT_FALSE(saves.CreateDirectory("more"));
}

TEST_F(SavesOnDisk, WhatCantBeReadHoldsNothingAndIsTold)
{
    // A plain file stands where the root folder should be, so listing, creating and writing all
    // fail, and they do so by their results and the log instead of an exception.
    std::filesystem::create_directories(Path(folder));
    WriteFile(saves.SaveRoot(), std::string_view("no folder"));
    EXPECT_EQ(saves.ListDirectories().size(), 0u);
    EXPECT_FALSE(saves.CreateDirectory("Supper"));
    EXPECT_FALSE(saves.WriteSlot(*saves.SlotFullPath("A.G01", 1), Data(Whole)));
    // Nothing can exist below a plain file, so the slot is known to be free. Compare the link that
    // leads to itself further down, where nothing is known and the answer is -1.
    EXPECT_EQ(saves.LowestFreeSlotIndex("A.G01"), 1);
    EXPECT_NE(log.Text().find("Failed to enumerate save directories under"), std::string::npos);
    EXPECT_NE(log.Text().find("Failed to write save"), std::string::npos);
}

TEST_F(SavesOnDisk, ListEachGameWithAHead)
{
    // An empty name is fine in slot 0, which is shown as Bookmark anyway; the blank name in slot 7
    // below keeps that file off the list.
    Put("A.G01/SAVE00.GAM", "");
    Put("A.G01/save02.gam", "By the boat");
    // A leading space makes this another file name, so it neither replaces slot 2 nor adds a
    // second entry for it.
    Put("A.G01/ SAVE02.GAM", "somebody's copy");
    Put("A.G01/SAVE03.GAM", "newer", 23);
    Put("A.G01/SAVE04.GAM", "cut short", 22, SaveGameOffsets::HeaderSize); // listed, so that it can be removed
    Put("A.G01/SAVE05.GAM", "no head", 22, SaveGameOffsets::HeaderSize - 1);
    Put("A.G01/SAVE07.GAM", "   ");
    Put("A.G01/SAVE123.GAM", "no slot");
    std::string listed;
    for (const SaveSlotInfo& slot : saves.ListSlots("A.G01"))
        listed += fmt::format("{} {}, {}; ", slot.SlotIndex, slot.DisplayName, slot.ChapterNumber);
    EXPECT_EQ(listed, "0 Bookmark, 3; 2 By the boat, 3; 4 cut short, 3; ");
    EXPECT_EQ(saves.LowestFreeSlotIndex("A.G01"), 1);
    // A file that exists keeps its own spelling, so that a write replaces it instead of adding a
    // twin in other letters. A slot without a file gets the name in capitals.
    EXPECT_EQ(saves.SlotFullPath("A.G01", 2)->filename(), "save02.gam");
    EXPECT_EQ(saves.SlotFullPath("A.G01", 6)->filename(), "SAVE06.GAM");
}

TEST_F(SavesOnDisk, APlaceWithAGameIsNeverFree)
{
    Put("A.G01/SAVE01.GAM", "Soup");
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    // With no descriptors left a folder can't be opened for listing, while asking about a single
    // path still works. The hard limit is kept, because a process without privileges couldn't
    // raise it again.
    const rlimit none{.rlim_cur = 0, .rlim_max = files.rlim_max};
    setrlimit(RLIMIT_NOFILE, &none); // a network disk that can't list the folder at the moment
    // Results are stored now and compared after the limit is restored, since listing needs
    // descriptors again. Slot 1 is still seen as taken, giving 2, but no new folder is made while
    // the numbers in use can't be listed.
    const int free = saves.LowestFreeSlotIndex("A.G01");
    const auto made = saves.CreateDirectory("B");
    saves.EnsureDefaultDirectory();
    setrlimit(RLIMIT_NOFILE, &files);
    EXPECT_EQ(free, 2);
    EXPECT_FALSE(made);
    EXPECT_EQ(Listed(), "A.G01 ");
}

TEST_F(SavesOnDisk, ANewGameTakesNoPlaceThatNobodyCanLookAt)
{
    std::filesystem::create_directories(saves.SaveRoot());
    std::filesystem::create_symlink("A.G01", saves.SaveRoot() / "A.G01"); // leads to itself
    EXPECT_EQ(saves.LowestFreeSlotIndex("A.G01"), -1);
}

/// The disk may be asleep, the old game may still play its own saves, and players keep copies and notes.
TEST_F(SavesOnDisk, StayWhileTheyHoldWhatNoListShows)
{
    Put("A.G01/SAVE01.GAM", "Soup");
    const Path folder = saves.SaveRoot() / "A.G01";
    // Each entry names something that the slot list doesn't show separately, and how to put it
    // there. The folder must survive a removal as long as one of them is in it.
    const std::pair<const char*, std::function<void(const char*)>> hidden[] = {
        {"SAVE02.GAM", [&](const char* file) { std::filesystem::create_symlink(file, folder / file); }}, // to itself
        {"SAVE02.GAM", [&](const std::string& file) { Put("A.G01/" + file, "Older soup", 21); }},
        {"save01.gam", [&](const std::string& file) { Put("A.G01/" + file, "Soup of another letter case"); }},
        {"SAVE01 (copy).GAM", [&](const std::string& file) { Put("A.G01/" + file, "Soup"); }},
        {"OLD.G01/SAVE01.GAM", [&](const std::string& file) { Put("A.G01/" + file, "Soup of long ago"); }},
        {"SAVE01.GAM.bak", [&](const std::string& file) { Put("A.G01/" + file, "Soup"); }},
        {"before the mill.gam", [&](const std::string& file) { Put("A.G01/" + file, "Soup"); }},
        {"notes/wood.txt", [&](const std::string& file) { Put("A.G01/" + file, "Two logs a night"); }},
    };
    for (const auto& [file, hide] : hidden) {
        hide(file);
        saves.DeleteDirectory("A.G01");
        EXPECT_EQ(saves.ListSlots("A.G01").size(), 1u);
        // Just the first part of the path is removed, so notes/wood.txt takes the whole notes
        // folder with it. A count above zero proves that the removal before had left the hidden
        // thing alone.
        EXPECT_GT(std::filesystem::remove_all(folder / *Path(file).begin()), 0u) << file;
    }
    EXPECT_TRUE(saves.WriteSlot(*saves.SlotFullPath("A.G01", 1), Data(Whole))); // with its list of mods
    Put("A.G01/SAVE01.GAM", "Soup");
    Put("A.G01/SAVE01.GAM.tmp", "Sou"); // a write that was cut off
    Put("A.G01/SAVE02.GAM.tmp", "Bre"); // that of a new game
    Put("A.G01/SAVE03.MODS.json", "");  // a removal that was cut off
    // Now the folder holds nothing but saves, lists of mods and unfinished files of the service's
    // own naming, and none of these may keep it from going.
    saves.DeleteDirectory("A.G01");
    EXPECT_EQ(Listed(), "");
}

TEST_F(SavesOnDisk, OfALinkedFolderOnlyTheLinkGoes)
{
    Put("../elsewhere/SAVE01.GAM", "Soup");
    std::filesystem::create_directories(saves.SaveRoot());
    // A relative link is resolved from the folder it lies in, so this one leads out of the save
    // root to the folder beside it.
    std::filesystem::create_directory_symlink("../elsewhere", saves.SaveRoot() / "A.G01");
    EXPECT_EQ(saves.ListSlots("A.G01").size(), 1u);
    EXPECT_TRUE(saves.DeleteDirectory("A.G01"));
    EXPECT_EQ(Listed(), "");
    EXPECT_TRUE(std::filesystem::exists(folder / "elsewhere/SAVE01.GAM"));
}

/// Zips keep links, and players play on from each other's folders.
TEST_F(SavesOnDisk, OfOthersLeadNowhere)
{
    Put("A.G01/SAVE01.GAM", "the player's own");
    const Data own = ReadFile(saves.SaveRoot() / "A.G01/SAVE01.GAM", Whole);
    Put("PERDITA.G07/SAVE01.GAM", "Soup");
    // One link takes the place of the save itself, the other that of the list of mods written
    // beside slot 2. Both writes have to replace the link; following it would overwrite the
    // player's own save.
    for (const auto& [link, slot] : {std::pair("SAVE00.GAM", 0), std::pair("SAVE02.MODS.json", 2)}) {
        std::filesystem::create_symlink("../A.G01/SAVE01.GAM", saves.SaveRoot() / "PERDITA.G07" / link);
        EXPECT_TRUE(saves.WriteSlot(*saves.SlotFullPath("PERDITA.G07", slot), Data(Whole)));
        EXPECT_EQ(ReadFile(saves.SaveRoot() / "A.G01/SAVE01.GAM", Whole), own) << link;
    }
}

TEST_F(SavesOnDisk, AWriteProtectedGameStays)
{
    Put("A.G01/SAVE01.GAM", "Soup");
    const Path slot = *saves.SlotFullPath("A.G01", 1);
    // Renaming a new file over an old one needs rights on the folder, not on the file, so the
    // protection holds only if the service looks at the file's own permissions.
    std::filesystem::permissions(slot, std::filesystem::perms::owner_read);
    EXPECT_FALSE(saves.WriteSlot(slot, Data(Whole)));
    EXPECT_EQ(saves.ListSlots("A.G01").size(), 1u);
}

TEST_F(SavesOnDisk, OtherFoldersAreNeverTouched)
{
    Put("A.G01/SAVE01.GAM", "kept");
    WriteFile(Path(folder) / "kept.G02", std::string_view("a file of somebody"));
    // Some of these would lead to the save root or above it once joined to its path, and notes
    // lacks the numbered ending. None may yield a slot path.
    for (const char* name : {"", ".", "..", "../kept.G02", "A.G01/..", "/", "notes"}) {
        saves.DeleteDirectory(name);
        EXPECT_FALSE(saves.SlotFullPath(name, 1)) << name;
    }
    EXPECT_TRUE(std::filesystem::exists(Path(folder) / "kept.G02"));
    EXPECT_EQ(saves.ListSlots("A.G01").size(), 1u);
    saves.DeleteSlot(*saves.SlotFullPath("A.G01", 1));
    EXPECT_EQ(saves.ListSlots("A.G01").size(), 0u);
    saves.DeleteDirectory("A.G01");
    EXPECT_EQ(Listed(), "");
}

TEST_F(SavesOnDisk, PlayersNameThemInAFewLetters)
{
    // Length is counted in letters, not bytes, with eight as the most. Device names such as con
    // and Lpt9 are refused in any letter case, but com without a digit is no device.
    for (const char* name : {"GAME2", "Küche", "zwölfe", "com"})
        EXPECT_TRUE(saves.IsValidDirectoryName(name)) << name;
    for (const char* name : {"", "ninechars", "a b", "con", "Lpt9", "a/b", "a."})
        EXPECT_FALSE(saves.IsValidDirectoryName(name)) << name;
}

// The program may die at any moment: the slot then has the old save or the new one, whole.
TEST_F(SavesOnDisk, ASaveIsNeverHalfWritten)
{
    saves.CreateDirectory("A");
    const Path slot = *saves.SlotFullPath("A.G01", 1);
    // Old and new save have the same size but differ in every byte, so any mixture or shortened
    // file equals neither.
    const Data before(334605, std::byte{1});
    const Data after(334605, std::byte{2});
    int replaced = 0;
    for (int moment = 0; moment < 50; moment++) {
        ASSERT_TRUE(saves.WriteSlot(slot, before));
        const pid_t writer = fork();
        if (writer == 0) {
            saves.WriteSlot(slot, after);
            // Leaves without running destructors or exit handlers, so the child doesn't clean up
            // what the parent still uses.
            _exit(0);
        }
        if (moment < 49) { // the last one may finish
            // The delays grow from 0 to 4.8 milliseconds in steps of 0.1, so that the kill strikes
            // at different stages of the write.
            usleep(static_cast<unsigned>(moment * 100));
            kill(writer, SIGKILL);
        }
        // Waits until the child is gone; otherwise it could still be writing while the slot is
        // read.
        waitpid(writer, nullptr, 0);
        const Data found = ReadFile(slot, 1 << 20);
        ASSERT_TRUE(found == before || found == after) << moment;
        replaced += found == after;
    }
    EXPECT_GT(replaced, 0);
    // The slot's own file is missing from the list too: its version byte is 1 or 2, not 22.
    EXPECT_EQ(saves.ListSlots("A.G01").size(), 0u); // what is left of killed writers is no slot
}

} // namespace Quillmere
