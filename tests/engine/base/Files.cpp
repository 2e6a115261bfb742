/*
 * Exercises path joining, case-blind lookup, whole-file writing, limited reading, text decoding
 * and embedded files. Tests that touch the disk build a scene in a TestFolder of their own, write
 * through WriteFile or ReplaceFile, and compare what ReadText gives back. NamesIn then lists the
 * folder, so a temporary file that stays behind fails a test just as wrong content does. One test
 * lowers a limit of the whole process and has to restore it before it checks anything.
 */
#include "engine/base/Files.hpp"

#include "engine/base/Errors.hpp"
#include "tests/support/Bytes.hpp"
#include "tests/support/TestFile.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>

#include <cerrno>
#include <csignal>
#include <fcntl.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <thread>
#include <unistd.h>

using namespace Quillmere;

// Sorted, because a directory iterator promises no order and the callers compare with fixed lists.
// It does not look into subfolders.
static std::vector<std::string> NamesIn(const Path& folder)
{
    std::vector<std::string> names;
    for (const auto& entry : std::filesystem::directory_iterator(folder))
        names.push_back(entry.path().filename());
    std::sort(names.begin(), names.end());
    return names;
}

TEST(Files, NamesFromOutsideStayBelowTheirRoot)
{
    // Dots are refused only as a whole part of the path: "..." and "..a" are ordinary names, and
    // so is a single space.
    for (const std::string_view name : {"a", "SCX/title.png", "SCX\\title.png", "..a/b..", "...", " /x"})
        EXPECT_TRUE(JoinInside("/mods/x", name)) << name;
    EXPECT_EQ(JoinInside("/mods/x", "SCX\\title.png"), "/mods/x/SCX/title.png");

    // One bad part refuses the whole name, even where it would cancel out, as in "a/..". The two
    // names with a zero byte carry their length, since a view made from the bare literal would end
    // at that byte: "a\0b" would become the acceptable "a".
    const std::string_view refused[] = {
        "",     "/",  "/etc/passwd", "\\\\host\\share", "..",       "../x",      "a/../../x", "a\\..\\x", "a/..", "./a",
        "a//b", "a/", "C:",          "C:\\x",           "a:stream", {"a\0b", 3}, {"..\0", 3}};
    for (const std::string_view name : refused)
        EXPECT_FALSE(JoinInside("/mods/x", name)) << name;
}

TEST(Files, AreFoundIgnoringCase)
{
    const TestFolder folder;
    std::filesystem::create_directories(folder / "Scx/sub");
    std::filesystem::create_directories(folder / "NAME.txt"); // a folder is no file
    // These names differ partly in case alone, so the test needs a file system that tells upper
    // from lower case.
    for (const char* name : {"Scx/Title.PNG", "Scx/sub/x.png", "name.TXT", "Name.Txt", "b.txt", "B.txt"})
        WriteFile(folder / name, "x");

    // An exact match wins over "name.TXT", which is equal but for case.
    EXPECT_EQ(FindFile(folder, "Name.Txt"), folder / "Name.Txt");
    EXPECT_EQ(FindFile(folder, "NAME.txt"), folder / "Name.Txt"); // the first in byte order
    EXPECT_EQ(FindFile(folder, "b.txt"), folder / "b.txt");
    // No name matches exactly here, and "B" (0x42) sorts before "b" (0x62).
    EXPECT_EQ(FindFile(folder, "B.TXT"), folder / "B.txt");
    EXPECT_EQ(FindFile(folder, "title.png"), std::nullopt); // in this folder only
    EXPECT_EQ(FindFile(folder, "Scx/Title.PNG"), std::nullopt);
    // A folder that does not exist is an ordinary miss, not an error.
    EXPECT_EQ(FindFile(folder / "none", "b.txt"), std::nullopt);
}

TEST(Files, AWriteReplacesTheWholeFileAndLeavesNothingBeside)
{
    const TestFolder folder;
    const Path file = folder / "save.gam";
    WriteFile(file, "a long first text");
    // The replaced file must pass its permissions on to the new one, or a private save would
    // become readable to others.
    std::filesystem::permissions(file, std::filesystem::perms(0600));
    // A leftover under the temporary name must neither stop the next write nor survive it.
    WriteFile(folder / "save.gam.tmp", "left behind by a program that was killed");
    // Shorter than the first text, so overwriting without cutting the file would leave a visible
    // tail.
    WriteFile(file, "second");
    EXPECT_EQ(ReadText(file, 100), "second");
    EXPECT_EQ(std::filesystem::status(file).permissions(), std::filesystem::perms(0600));
    EXPECT_EQ(NamesIn(folder), std::vector<std::string>{"save.gam"});

    EXPECT_THROW(WriteFile(folder / "none/save.gam", "x"), Errors::InputOutput);
    // The target is now a folder with something in it, which a file cannot replace. The listing
    // below shows that the failed write also took its temporary file away.
    std::filesystem::create_directories(folder / "folder/full");
    EXPECT_THROW(WriteFile(folder / "folder", "x"), Errors::InputOutput);
    EXPECT_EQ(NamesIn(folder), (std::vector<std::string>{"folder", "save.gam"}));
}

TEST(Files, OfTwoWritersEachReplacesTheWholeFile)
{
    const TestFolder folder;
    const Path file = folder / "save.gam";
    // Different letters and lengths make a mixed or half-written file recognisable.
    const std::string texts[] = {std::string(300'000, 'a'), std::string(200'000, 'b')};
    const auto write = [&](const std::string& text) {
        for (int i = 0; i < 30; i++)
            WriteFile(file, text);
    };
    // Written once before the second thread starts, so the file is there from the beginning.
    write(texts[0]);
    std::jthread other([&] { write(texts[0]); });
    for (int i = 0; i < 30; i++) {
        WriteFile(file, texts[1]);
        const std::string found = ReadText(file, 1'000'000);
        // Either writer may have come last, but the text must be entirely one or the other. Only
        // the size is printed, to keep a failure readable.
        EXPECT_TRUE(found == texts[0] || found == texts[1]) << found.size();
    }
    // The listing has to wait for the other writer, whose temporary file could still be there.
    other.join();
    EXPECT_EQ(NamesIn(folder), std::vector<std::string>{"save.gam"});
}

TEST(Files, ALinkStaysALink)
{
    const TestFolder folder;
    WriteFile(folder / "cloud.json", "old");
    // A relative target is resolved from the folder of the link, not from the working directory.
    std::filesystem::create_symlink("cloud.json", folder / "options.json");
    // Putting a new file in place of this name would destroy the link and leave cloud.json old, so
    // the write has to go to the target.
    WriteFile(folder / "options.json", "new");
    EXPECT_EQ(ReadText(folder / "cloud.json", 100), "new");
    EXPECT_TRUE(std::filesystem::is_symlink(folder / "options.json"));
}

/// Whoever writes to a device must not put a file in its place.
TEST(Files, APipeGetsWhatIsWrittenAndStaysAPipe)
{
    const TestFolder folder;
    const Path pipe = folder / "pipe";
    ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
    // The reader has to come first, since opening a pipe for writing normally waits for one.
    // O_NONBLOCK keeps this open from waiting for a writer in turn.
    const int reader = open(pipe.c_str(), O_RDONLY | O_NONBLOCK);
    WriteFile(pipe, "notes");
    char heard[10] = {};
    EXPECT_EQ(read(reader, heard, sizeof heard), 5);
    close(reader);
    EXPECT_TRUE(std::filesystem::is_fifo(pipe));
}

/// A zip or a tar of somebody's saves may hold links and pipes, also for what lies there only while a file is written.
TEST(Files, InABorrowedFolderNothingLeadsElsewhere)
{
    const TestFolder folder;
    const Path borrowed = folder / "borrowed", letter = folder / "letter", file = borrowed / "save.gam";
    // Unlike WriteFile, ReplaceFile must not follow what it finds. A link to nothing would create
    // "at-login" outside the borrowed folder, and a hard link shares its content with the letter,
    // so writing in place would change both.
    const std::pair<const char*, std::function<void(const Path&)>> traps[] = {
        {"link", [](const Path& trap) { std::filesystem::create_symlink("../letter", trap); }},
        {"link to nothing yet", [](const Path& trap) { std::filesystem::create_symlink("../at-login", trap); }},
        {"second name", [&](const Path& trap) { std::filesystem::create_hard_link(letter, trap); }},
        {"pipe", [](const Path& trap) { mkfifo(trap.c_str(), 0600); }}, // who writes into it waits for a reader
    };
    for (const auto& [what, lay] : traps) {
        // Each trap is laid once under the final name and once under the temporary one.
        for (const char* name : {"save.gam", "save.gam.tmp"}) {
            SCOPED_TRACE(fmt::format("{}: {}", name, what));
            std::filesystem::create_directories(borrowed);
            WriteFile(letter, "the player's own");
            lay(borrowed / name);
            ReplaceFile(file, "new");
            // symlink_status looks at the entry itself; plain status would follow a link and
            // accept it as a regular file.
            EXPECT_TRUE(std::filesystem::is_regular_file(std::filesystem::symlink_status(file)));
            EXPECT_EQ(ReadText(file, 100), "new");
            EXPECT_EQ(ReadText(letter, 100), "the player's own");
            EXPECT_EQ(NamesIn(folder), (std::vector<std::string>{"borrowed", "letter"}));
            EXPECT_EQ(NamesIn(borrowed), std::vector<std::string>{"save.gam"});
            // Clears the way for the next trap, which could not be created under a name still in
            // use. Links are removed without touching their targets.
            std::filesystem::remove_all(borrowed);
        }
    }
}

TEST(Files, AWriteThatIsCutOffLeavesTheOldFile)
{
    const TestFolder folder;
    const Path file = folder / "save.gam";
    WriteFile(file, "old");

    // No file may grow beyond 1000 bytes: the first write ends short, the next one fails, as on a full disk.
    rlimit limit = {};
    getrlimit(RLIMIT_FSIZE, &limit);
    // Only the soft limit drops. A process without privileges could not raise a lowered hard limit
    // again.
    const rlimit small{1000, limit.rlim_max};
    // By default this signal ends the process; when it is ignored, the write fails with EFBIG
    // instead.
    const auto oldHandler = std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &small);
    int code = 0;
    try {
        WriteFile(file, std::string(5000, 'x'));
    } catch (const Errors::InputOutput& error) {
        code = error.Code();
    }
    // Restored before the checks, so that neither their output nor later tests run under the small
    // limit.
    setrlimit(RLIMIT_FSIZE, &limit);
    std::signal(SIGXFSZ, oldHandler);

    EXPECT_EQ(code, EFBIG);
    EXPECT_EQ(ReadText(file, 100), "old");
    EXPECT_EQ(NamesIn(folder), std::vector<std::string>{"save.gam"});
}

TEST(Files, ReadingStopsAtTheLimitAndNamesTheFile)
{
    const TestFolder folder;
    WriteFile(folder / "a.txt", "12345");
    // The limit itself is still allowed: five bytes pass with 5 and fail with 4 below.
    EXPECT_EQ(ReadFile(folder / "a.txt", 5), Bytes("12345"));
    // Three ways to fail: a file too long, a missing one and a folder. The message must name the
    // path in all of them.
    for (const Path& file : {folder / "a.txt", folder / "none.txt", Path(folder)}) {
        try {
            ReadFile(file, 4);
            ADD_FAILURE() << file;
        } catch (const Errors::InputOutput& error) {
            EXPECT_NE(std::string_view(error.what()).find(file.string()), std::string_view::npos) << error.what();
        }
    }
}

TEST(Files, AMarkTellsHowATextIsWritten)
{
    // Without a mark the bytes are read as UTF-8, and what does not fit becomes U+FFFD. The UTF-32
    // mark FF FE 00 00 begins with the UTF-16 mark FF FE, so the longer one has to be tried first.
    // A character cut off at the end gives one U+FFFD, however many bytes are left of it.
    const struct {
        Data bytes;
        std::string_view text;
    } cases[] = {
        {Bytes("h\u00E9"), "h\u00E9"},
        {Bytes({0xEF, 0xBB, 0xBF, 'a'}), "a"},
        {Bytes({0xFF, 0xFE, 'a', 0, 0x3D, 0xD8, 0x00, 0xDE}), "a\U0001F600"},
        {Bytes({0xFE, 0xFF, 0, 'a', 0xD8, 0x3D, 0xDE, 0x00}), "a\U0001F600"},
        {Bytes({0xFF, 0xFE, 0x00, 0xDE, 0x3D, 0xD8, 'a'}), "\uFFFD\uFFFD"}, // a second half, a first half cut off
        {Bytes({0xFF, 0xFE, 0, 0, 0, 0xF6, 1, 0}), "\U0001F600"},
        {Bytes({0, 0, 0xFE, 0xFF, 0, 1, 0xF6, 0, 0}), "\U0001F600\uFFFD"},
        {Bytes({'a', 0xE9, 'b'}), "a\uFFFDb"},
        {{}, ""},
    };
    for (const auto& c : cases)
        EXPECT_EQ(DecodeText(c.bytes), c.text);
}

TEST(Files, EmbeddedFilesAreFoundByTheEndOfTheirName)
{
    const Path data = TestFile("engine").parent_path().parent_path() / "data";
    const auto names = EmbeddedNames("shaders");
    // With an empty list the loop below would check nothing and still pass.
    ASSERT_FALSE(names.empty());
    EXPECT_TRUE(std::ranges::is_sorted(names));
    for (const std::string_view name : names) {
        EXPECT_TRUE(name.starts_with("shaders/")) << name;
        EXPECT_EQ(*FindEmbedded(name), ReadText(data / name, 1 << 20)) << name;
    }
    // A folder has to be named in full; the beginning of its name finds nothing.
    EXPECT_TRUE(EmbeddedNames("shader").empty());
    EXPECT_EQ(FindEmbedded("no such file"), std::nullopt);
}
