/*
 * Checks how the player's game files get into the program's own folder, from a folder, a zip or an
 * installer, and how they are searched for and recognised beforehand. The fixture builds small
 * sources in a test folder, imports them into one destination and reads back which copy lies
 * there. An import answers in two ways: Error names what went wrong with the source or the disk,
 * while Report lists game files that are absent or damaged. Throughout, a whole copy that is
 * already there must survive an import that fails, is stopped or brings a worse one.
 */
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Log.hpp"
#include "game/content/import/GameFilesImport.hpp"
#include "game/content/import/GameFilesSearch.hpp"
#include "game/content/import/GogInstaller.hpp"
#include "game/content/names/GameFolder.hpp"
#include "game/records/creatures/CombatAffinityTables.hpp"
#include "game/records/saves/SaveGameOffsets.hpp"
#include "game/resources/GeneralResourceProvider.hpp"
#include "sample/sold/Installer.hpp"
#include "sample/sold/OldProgram.hpp"
#include "tests/support/Bytes.hpp"
#include "tests/support/SmallCopy.hpp"
#include "tests/support/TestFolder.hpp"

#include <atomic>
#include <cerrno>
#include <csignal>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <unistd.h>

using namespace Quillmere;
using Sample::InstalledFile;
using Sample::InstallerFaults;

namespace {

// Sets up the source and the destination of an import. Zip and Installer write to fixed names
// within the folder, so a later call replaces the file of an earlier one and its path must be used
// before that.
struct Import : testing::Test {
    const TestFolder folder;
    // Built from the folder, so it has to be declared after it. It isn't created here: a test may
    // start without any copy.
    const Path to = folder / "original";

    /// What lies in the destination, by name. A small copy tells which one it is.
    std::map<std::string, std::string> Imported() const
    {
        std::map<std::string, std::string> files;
        // With an error code a destination that doesn't exist counts as empty instead of throwing.
        std::error_code none;
        for (const auto& entry : std::filesystem::directory_iterator(to, none))
            files[entry.path().filename().string()] = ReadText(entry.path(), 1000);
        return files;
    }
    std::string CopyImported() const
    {
        const auto files = Imported();
        // The text of this file is "sounds " and the name of the copy, so the name starts at the
        // eighth character.
        return files.contains("ZAZ.IR") ? files.at("ZAZ.IR").substr(7) : "none";
    }

    Path Zip(const std::vector<std::pair<std::string, std::string>>& files) const
    {
        std::vector<std::pair<std::string, Path>> entries;
        for (const auto& [name, text] : files) {
            // The files on disk are numbered, because the names within the zip may hold folders
            // and separators that mustn't be followed here.
            const Path file = folder / fmt::format("entry{}", entries.size());
            WriteFile(file, text);
            entries.emplace_back(name, file);
        }
        WriteZip(folder / "game.zip", entries);
        return folder / "game.zip";
    }
    static std::vector<std::pair<std::string, std::string>> Copy(const std::string& within, std::string_view copy)
    {
        std::vector<std::pair<std::string, std::string>> files;
        for (const auto& [name, data] : SmallCopy(copy))
            files.emplace_back(within + name, std::string(reinterpret_cast<const char*>(data.data()), data.size()));
        return files;
    }
    Path Installer(const InstallerFaults& faults = {}, std::string_view copy = "installed") const
    {
        // The same file comes twice, and in other letters. The later one has to win, or
        // CopyImported would not find the name of the copy.
        std::vector<InstalledFile> files{{"{app}\\zaz.ir", Bytes("an older one")}};
        for (const auto& [name, data] : SmallCopy(copy))
            files.push_back({"{app}\\" + name, data});
        // The settings lie in a folder of their own and are expected beside the other files after
        // the import.
        files.push_back({"{app}\\__support\\save\\RESOURCE.CFG", Bytes("config")});
        WriteFile(folder / "setup_thornwake.exe", EncodeInstaller(files, faults));
        return folder / "setup_thornwake.exe";
    }
};

} // namespace

TEST_F(Import, TakesWhatAFolderHolds)
{
    const Path from = folder / "from";
    WriteSmallCopy(from, "one");
    // The import has to find the file in small letters and still write it under its usual name,
    // which CopyImported asks for.
    std::filesystem::rename(from / "ZAZ.IR", from / "zaz.ir");
    WriteFile(from / "other.txt", "something");
    std::filesystem::create_directories(from / "__support/save");
    WriteFile(from / "__support/save/resource.cfg", "config");
    WriteSmallCopy(to, "before");
    WriteFile(to / "zaz.IR", "in other letters");     // would be found in place of the new one
    WriteFile(to / "ACT001.SCX", "the player's own"); // stays
    WriteFile(to / "act001.scx", "an older one");     // this, too

    const ImportResult result = GameFilesImport::FromFolder(from, to);
    EXPECT_EQ(result.Error, "");
    EXPECT_TRUE(result.Report.AllOk());
    EXPECT_EQ(CopyImported(), "one");
    // Three files of the copy, the settings and the two ACT001 files. "other.txt" wasn't taken and
    // "zaz.IR" is gone. The count needs a file system that tells capitals from small letters.
    EXPECT_EQ(Imported().size(), 6);
    EXPECT_EQ(Imported()["RESOURCE.CFG"], "config");
    EXPECT_EQ(Imported()["ACT001.SCX"], "the player's own");
    EXPECT_EQ(Imported()["act001.scx"], "an older one");

    // The closing separator makes the path look different though it is the same folder. Clearing
    // the destination first would delete the source with it.
    EXPECT_TRUE(GameFilesImport::FromFolder(to / "", to).Report.AllOk()); // onto itself
    EXPECT_EQ(CopyImported(), "one");

    std::filesystem::create_directory(folder / "part");
    WriteFile(folder / "part/ZAZ.IR", "sounds two");
    // The report judges the destination after the import, not the source: one file is fine here
    // because the other two are already there.
    EXPECT_TRUE(GameFilesImport::FromFolder(folder / "part", to).Report.AllOk())
        << "a phone may bring in one at a time";
    EXPECT_EQ(CopyImported(), "two");

    std::filesystem::create_directory(folder / "empty");
    const ImportResult nothing = GameFilesImport::FromFolder(folder / "empty", to);
    // Finding nothing is no error of the disk or the source, so it is told by the report alone,
    // and the copy stays.
    EXPECT_EQ(nothing.Report.Problems().size(), 3);
    EXPECT_EQ(nothing.Error, "");
    EXPECT_EQ(CopyImported(), "two");
}

TEST_F(Import, ReplacesALinkAndNotThePlayersFolderBehindIt)
{
    const Path own = folder / "own";
    WriteSmallCopy(own, "own");
    std::filesystem::create_directory_symlink(own, to);
    EXPECT_EQ(GameFilesImport::FromZip(Zip(Copy("", "new")), to).Error, "");
    EXPECT_EQ(CopyImported(), "new");
    // Had the import written through the link, the player's own folder would hold the new copy as
    // well.
    EXPECT_EQ(ReadText(own / "ZAZ.IR", 100).substr(7), "own");
}

TEST_F(Import, FindsTheGameInAZip)
{
    const auto join = [](std::vector<std::pair<std::string, std::string>> a, const auto& b) {
        a.insert(a.end(), b.begin(), b.end());
        return a;
    };
    const struct {
        const char* what;
        std::vector<std::pair<std::string, std::string>> files;
        const char* copy;
    } cases[] = {
        {"the folder nearest to the top", join(Copy("a/b/", "deep"), Copy("c/", "near")), "near"},
        {"the first by name of equal ones", join(Copy("b/", "second"), Copy("a/", "first")), "first"},
        {"capitals before small letters, as in folders", join(Copy("a/", "second"), Copy("Z/", "first")), "first"},
        {"the top itself", join(Copy("a/", "below"), Copy("", "top")), "top"},
        {"separators of the old system", Copy("Games\\Thornwake\\", "dos"), "dos"},
    };
    // All cases import into the same destination, so each has to replace the copy of the one
    // before. The last one, "dos", is still there for the check at the end.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(GameFilesImport::FromZip(Zip(c.files), to).Error, "");
        EXPECT_EQ(CopyImported(), c.copy);
    }
    auto scattered = Copy("a/", "x");
    // Files of different folders aren't put together into one copy: all three are reported as
    // problems and nothing is replaced.
    scattered[1].first = "b/ZAZ.IR";
    EXPECT_EQ(GameFilesImport::FromZip(Zip(scattered), to).Report.Problems().size(), 3);
    EXPECT_EQ(CopyImported(), "dos");
}

TEST_F(Import, TakesTheFilesOutOfAnInstaller)
{
    std::vector<double> parts;
    const auto result = GameFilesImport::FromGogInstaller(Installer(), to, [&](double part) { parts.push_back(part); });
    EXPECT_EQ(result.Error, "");
    EXPECT_TRUE(result.Report.AllOk());
    EXPECT_EQ(CopyImported(), "installed");
    // Three files of the copy and the settings; the double entry has left no second file.
    EXPECT_EQ(Imported().size(), 4);
    ASSERT_FALSE(parts.empty());
    // The progress never runs backwards and ends at exactly 1, so a bar that follows it fills up
    // once.
    EXPECT_TRUE(std::ranges::is_sorted(parts));
    EXPECT_EQ(parts.back(), 1);
}

/// Only the old game's main program knows whom poison doesn't harm, and when monsters run. The others are of no use.
TEST_F(Import, TakesAlongTheOldProgram)
{
    CombatAffinityTables known = CombatAffinityTables::CreateShipped();
    // One value differs from the shipped tables. Without that, falling back to those tables would
    // look like having read the program.
    known.AiFleeThresholds[9] = 77;
    const Path own = folder / "own";
    WriteSmallCopy(own);
    WriteFile(own / "Game.exe", Sample::EncodeOldProgram(known));
    WriteFile(own / "SETUP.EXE", "MZ, but another one");
    std::vector<std::pair<std::string, Path>> zipped;
    // The older program comes first and isn't a readable one, so the import has to take the later
    // entry of the same name. The one in {tmp} is not for the game's folder at all.
    std::vector<InstalledFile> installed{{"{app}\\Game.exe", Bytes("an older one")}, {"{tmp}\\other.exe", {}}};
    for (const auto& entry : std::filesystem::directory_iterator(own)) {
        const std::string name = entry.path().filename().string();
        zipped.emplace_back("Old/" + name, entry.path());
        installed.push_back({"{app}\\" + name, ReadFile(entry.path(), 1 << 20)});
    }
    WriteZip(folder / "old.zip", zipped);
    WriteFile(folder / "setup.exe", EncodeInstaller(installed));

    const auto knows = [&](const Path& copy) {
        // No file of this name is ever written: the tables have to come out of the program in the
        // folder.
        return *GeneralResourceProvider(copy).GetResource<CombatAffinityTables>("AFFINITY.DAT") == known;
    };
    EXPECT_TRUE(knows(own)) << "a folder that is played where it lies";
    // Functions rather than results, so that each import runs in the loop below, after the
    // destination has been cleared.
    const std::function<ImportResult()> ways[] = {
        [&] { return GameFilesImport::FromFolder(own, to); },
        [&] { return GameFilesImport::FromZip(folder / "old.zip", to); },
        [&] { return GameFilesImport::FromGogInstaller(folder / "setup.exe", to); },
    };
    for (const auto& bringIn : ways) {
        std::filesystem::remove_all(to);
        EXPECT_EQ(bringIn().Error, "");
        EXPECT_TRUE(knows(to));
        EXPECT_FALSE(GameFolder::Find(to, "SETUP.EXE"));
    }
    // Without the program the altered value is gone, which proves that it was read from there
    // before.
    std::filesystem::remove(own / "Game.exe");
    EXPECT_FALSE(knows(own));
}

/// An installer's own names for its files lead nowhere else, and a program costs no more than itself.
TEST_F(Import, WritesAndDeletesNothingOutsideItsFolder)
{
    const Data program = Sample::EncodeOldProgram(CombatAffinityTables::CreateShipped());
    // It lies beside the destination, just where "../theirs.exe" leads from within it.
    const Path theirs = folder / "theirs.exe";
    WriteFile(theirs, "the player's own");
    std::vector<InstalledFile> files;
    for (const auto& [name, data] : SmallCopy("installed"))
        files.push_back({"{app}\\" + name, data});
    // 304 characters are more than the 255 that common file systems take for a name. Such an entry
    // must be passed over without failing the whole import.
    const std::string tooLong = std::string(300, 'a') + ".exe";
    // All four hold a valid program, so nothing but the name can decide which of them is kept.
    for (const std::string& name :
         {std::string("../theirs.exe"), std::string("../new.exe"), tooLong, std::string("old.exe")})
        files.push_back({"{app}\\" + name, program});
    WriteFile(folder / "setup.exe", EncodeInstaller(files));

    const ImportResult result = GameFilesImport::FromGogInstaller(folder / "setup.exe", to);
    EXPECT_EQ(result.Error, "");
    EXPECT_TRUE(result.Report.AllOk());
    EXPECT_EQ(ReadText(theirs, 100), "the player's own");
    EXPECT_FALSE(std::filesystem::exists(folder / "new.exe"));
    EXPECT_TRUE(GameFolder::Find(to, "old.exe"));
    // Three files of the copy and "old.exe". Anything else, such as a program under a temporary
    // name, would raise the count.
    EXPECT_EQ(std::ranges::distance(std::filesystem::directory_iterator(to), std::filesystem::directory_iterator()), 4);
}

/// Whatever is wrong has a name of its own, and the copy of before stays as it was.
TEST_F(Import, KeepsTheCopyOfBeforeWhenTheNewOneIsDamaged)
{
    WriteSmallCopy(to, "before");
    // The copy has three files, which is just allowed, so it is the long name in their text that
    // breaks the limit of 30 bytes. The case with two entries fails by number instead.
    const ZipLimits small{.Entries = 3, .EntryBytes = 30};
    const Path zip = Zip(Copy("", "a longer name than the limit allows"));
    WriteFile(folder / "text.zip", "no zip at all");
    const auto installed = [&](const InstallerFaults& faults) {
        return GameFilesImport::FromGogInstaller(Installer(faults), to).Error;
    };
    // The imports run while the table is filled, all against the same copy of before. The loopback
    // device's speed is a file that opens but can't be read. Sizes are told apart at 64 MiB: a
    // claim of 60 MiB is allowed and then found to be untrue, while one byte over 64 MiB is
    // refused for its size.
    const struct {
        const char* what;
        std::string error, expected;
    } cases[] = {
        {"no zip", GameFilesImport::FromZip(folder / "text.zip", to).Error, "corrupt-zip"},
        {"no file", GameFilesImport::FromZip(folder / "gone.zip", to).Error, "io"},
        {"a file that the disk doesn't give", GameFilesImport::FromZip("/sys/class/net/lo/speed", to).Error, "io"},
        {"a large file", GameFilesImport::FromZip(zip, to, {}, small).Error, "too-large"},
        {"many files", GameFilesImport::FromZip(zip, to, {}, {.Entries = 2}).Error, "too-large"},
        {"no installer", GameFilesImport::FromGogInstaller(zip, to).Error, "not-installer"},
        {"one of another version", installed({.Signature = "Inno Setup Setup Data (5.5.7) (u)"}), "not-installer"},
        {"one packed otherwise", installed({.Compression = 2}), "not-installer"},
        {"a damaged header", installed({.HeaderIsDamaged = true}), "not-installer"},
        {"a damaged chunk", installed({.ChunkIsDamaged = true}), "corrupt"},
        {"half a download", installed({.EndIsMissing = true}), "corrupt"},
        {"files that claim more than there is", installed({.ClaimedSize = 60 << 20}), "corrupt"},
        {"files that claim to be huge", installed({.ClaimedSize = (64 << 20) + 1}), "too-large"},
        {"encrypted files", installed({.DataFlags = GogInstaller::ChunkEncrypted}), "corrupt"},
        {"a dictionary larger than memory", installed({.DictionaryProperty = 29}), "corrupt"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(c.error, c.expected) << c.what;
    EXPECT_EQ(CopyImported(), "before");
    EXPECT_EQ(Imported().size(), 3);
    // The value just below the refused 29 works, so it was the dictionary's size that was refused,
    // and not the way the test packs it.
    EXPECT_EQ(installed({.DictionaryProperty = 28}), ""); // it just fits
    EXPECT_EQ(CopyImported(), "installed");
}

/// The player only learns that it can't be read. Whoever helps him must know which one he has.
TEST_F(Import, LogsTheVersionOfAnInstallerThatIsRefused)
{
    std::string reason;
    // The sink takes the text of the exception, since the caller gets no more than a short error
    // name.
    SetLogSink(
        [&](LogLevel, std::string_view, std::string_view, const std::exception_ptr& error) { reason = TextOf(error); });
    GameFilesImport::FromGogInstaller(Installer({.Signature = "Inno Setup Setup Data (5.6.2) (u)"}), to);
    // The sink refers to a local variable and has to be taken out before that goes.
    SetLogSink({});
    EXPECT_EQ(reason, "Not Inno Setup data 5.5.0 (u), but \"Inno Setup Setup Data (5.6.2) (u)\".");
}

/// The zip is sound; what was zipped is not.
TEST_F(Import, ReplacesAWholeCopyOnlyByAWholeOne)
{
    auto cutOff = Copy("", "cut off");
    // One byte less in a single file is enough to make the copy incomplete.
    for (auto& [name, text] : cutOff)
        text.resize(name == "VELMARK.001" ? text.size() - 1 : text.size());
    const Path zip = Zip(cutOff);
    // There is no copy yet, so the damaged one is taken, and the report still names the problem.
    EXPECT_FALSE(GameFilesImport::FromZip(zip, to).Report.AllOk());
    EXPECT_EQ(CopyImported(), "cut off") << "a part is better than nothing";

    WriteSmallCopy(to, "before");
    // The same zip is now refused, because it would replace a whole copy. The report is about the
    // zip and not about the copy that stays.
    const ImportResult result = GameFilesImport::FromZip(zip, to);
    EXPECT_EQ(result.Report.Problems(), std::vector<std::string>{"VELMARK.001"}) << "the player is told";
    EXPECT_EQ(CopyImported(), "before");

    std::filesystem::resize_file(to / "STARTUP.GAM", SaveGameOffsets::BodySize);
    const ImportResult shorter = GameFilesImport::FromZip(Zip(Copy("", "without a new game")), to);
    EXPECT_EQ(shorter.Report.Problems(), std::vector<std::string>{"STARTUP.GAM"});
    EXPECT_EQ(std::filesystem::file_size(to / "STARTUP.GAM"), SaveGameOffsets::BodySize);
}

/// The player has copied it there himself, and CDs give no right to write.
TEST_F(Import, ReplacesAWriteProtectedCopyAgainAndAgain)
{
    constexpr uid_t nobody = 65534;
    // Root may write in spite of permissions, and the test would prove nothing. The folder is
    // given away first, because after the change of user it could no longer be written to.
    if (getuid() == 0) // who may write everywhere
        ASSERT_TRUE(chown(Path(folder).c_str(), nobody, nobody) == 0 && seteuid(nobody) == 0);
    WriteSmallCopy(to, "from a CD");
    std::filesystem::create_directory(to / "notes");
    WriteFile(to / "notes/wood.txt", "Two logs a night");
    // Without the right to write, entries of a folder can't be removed or renamed, not even by its
    // owner. The inner folder is closed too, since the player's notes have to come along.
    for (const Path& closed : {to / "notes", to})
        std::filesystem::permissions(closed, std::filesystem::perms::owner_write,
                                     std::filesystem::perm_options::remove);
    std::string errors;
    // Twice, because the first import must not leave a folder that blocks the next one.
    for (const char* copy : {"first", "second"})
        errors += GameFilesImport::FromZip(Zip(Copy("", copy)), to).Error;
    // Only the effective user was changed, so the real one can be taken back. For anybody but root
    // this changes nothing.
    EXPECT_EQ(seteuid(getuid()), 0);
    EXPECT_EQ(errors, "");
    EXPECT_EQ(ReadText(to / "ZAZ.IR", 100).substr(7), "second");
    EXPECT_EQ(ReadText(to / "notes/wood.txt", 100), "Two logs a night");
    // The destination is called "original"; no half-made folder may stay beside it.
    EXPECT_FALSE(std::filesystem::exists(folder / "original.part"));
}

TEST_F(Import, SaysWhenTheDestinationIsClosed)
{
    WriteSmallCopy(folder / "from");
    WriteFile(folder / "file", "");
    // A plain file stands where a folder would be needed, so the destination can't be created.
    // This has a name other than "io", which stands for failures of reading or writing.
    EXPECT_EQ(GameFilesImport::FromFolder(folder / "from", folder / "file/original").Error, "closed");
}

TEST_F(Import, LeavesNothingBehindWhenItIsStoppedOrTheDiskIsFull)
{
    WriteSmallCopy(to, "before");
    // 0 stops at the first report of progress, 1 at the last, when the files have been unpacked.
    // Even then the old copy must not have been replaced.
    for (const double end : {0.0, 1.0}) {
        std::stop_source stop;
        const auto stopAtEnd = [&](double done) {
            if (done >= end)
                stop.request_stop();
        };
        EXPECT_THROW(GameFilesImport::FromGogInstaller(Installer(), to, stopAtEnd, stop.get_token()),
                     Errors::Cancelled);
        EXPECT_EQ(CopyImported(), "before");
    }
    EXPECT_EQ(Imported().size(), 3);

    rlimit usual;
    getrlimit(RLIMIT_FSIZE, &usual);
    // A write beyond the limit sends this signal, which ends the process by default. When it is
    // ignored, the write fails with an error that the import can handle.
    const auto wasHandled = std::signal(SIGXFSZ, SIG_IGN);
    // Has to be written before the limit is set, or the installer itself could not grow.
    const Path installer = Installer();
    // Only the soft limit is lowered. The hard one stays, so that the usual limit can be set again
    // without special rights.
    const rlimit small{10, usual.rlim_max};
    setrlimit(RLIMIT_FSIZE, &small); // no file can grow: as good as a full disk
    EXPECT_EQ(GameFilesImport::FromGogInstaller(installer, to).Error, "io");
    setrlimit(RLIMIT_FSIZE, &usual);
    std::signal(SIGXFSZ, wasHandled);
    EXPECT_EQ(CopyImported(), "before");
    EXPECT_EQ(Imported().size(), 3);
    // A full disk is told apart by its error number; other failures of input and output must not
    // be taken for one.
    EXPECT_TRUE(GameFilesImport::IsDiskFull(Errors::InputOutput("", ENOSPC)));
    EXPECT_FALSE(GameFilesImport::IsDiskFull(Errors::InputOutput("", EIO)));
}

TEST_F(Import, FindsAnInstalledGame)
{
    const auto found = [&](int depth) {
        const auto place = GameFilesSearch::FindGameFolder(folder, depth);
        return place ? place->lexically_relative(folder).string() : "none";
    };
    WriteSmallCopy(folder / "a/b/c");
    std::filesystem::create_directory_symlink(folder / "a/b/c", folder / "link");
    // The link lies at depth 1 and leads to a whole copy, so finding nothing shows that links
    // aren't followed. The folder itself is three levels down and appears with a depth of 3.
    EXPECT_EQ(found(2), "none");
    EXPECT_EQ(found(3), "a/b/c");
    WriteSmallCopy(folder / "a/b/a");
    std::filesystem::resize_file(folder / "a/b/a/VELMARK.001", 5);
    EXPECT_EQ(found(3), "a/b/a") << "also a damaged one";
    WriteSmallCopy(folder / "z/y");
    WriteSmallCopy(folder / "Z/y"); // before small letters
    EXPECT_EQ(found(3), "Z/y");
    WriteSmallCopy(folder / "");
    // A depth of 0 looks at the given folder alone, which is "." relative to itself.
    EXPECT_EQ(found(0), ".");
    // An empty path or a folder that isn't there gives no result and doesn't throw.
    EXPECT_FALSE(GameFilesSearch::FindGameFolder({}, 2));
    EXPECT_FALSE(GameFilesSearch::FindGameFolder(folder / "gone", 2));
}

TEST(GameFilesSearch, KnowsWhatWasPicked)
{
    using enum PickKind;
    // All three game files together go before a zip, whatever their letters, folders or
    // separators. If one is absent, as in the second row, the zip is chosen. An installer goes
    // before a zip as well, but its .bin part alone is of no use.
    const struct {
        std::vector<std::string> names;
        PickKind kind;
    } cases[] = {
        {{"x.zip", "velmark.001", "/home/a/ZAZ.IR", "C:\\b\\Startup.gam"}, GameFiles},
        {{"x.zip", "VELMARK.001", "ZAZ.IR"}, Zip},
        {{"x.zip", "SETUP_THORNWAKE_1.02.EXE"}, GogInstaller},
        {{"setup_thornwake.bin"}, Nothing},
        {{"ORV.GOG"}, CdImage},
        {{}, Nothing},
    };
    for (const auto& c : cases)
        EXPECT_EQ(GameFilesSearch::Classify(c.names), c.kind) << (c.names.empty() ? "nothing" : c.names.back());
}

// The sums are the well-known test values of the algorithm. A million letters fill exactly 15625
// blocks of 64 bytes, so the padding needs a block of its own, while "abc" shares one with it.
TEST(Sha1, KnowsItsOwn)
{
    const auto sum = [](std::string_view text) {
        Sha1 sum;
        sum.Add(std::as_bytes(std::span(text)));
        std::string digits;
        for (const std::byte byte : sum.Result())
            digits += fmt::format("{:02x}", std::to_integer<int>(byte));
        return digits;
    };
    EXPECT_EQ(sum(""), "da39a3ee5e6b4b0d3255bfef95601890afd80709");
    EXPECT_EQ(sum("abc"), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_EQ(sum(std::string(1'000'000, 'a')), "34aa973cd4c4daa4f61eeb2bdbad27316534016f");
}
