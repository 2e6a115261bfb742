/*
 * Checks mods from the text of a manifest up to the layers that the game plays. The first tests
 * work on values in memory: they parse manifests, resolve order, conflicts and dependencies, and
 * judge file names. The ModsFolder tests build real zips in a temporary folder, install them
 * directly or drop them into the mods folder, and mostly call ModLayers::Initialize as a start of
 * the game would. They then look at the disk, the log and ModLayers::Current, which is shared by
 * the whole process.
 */
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "game/content/mods/ModArchive.hpp"
#include "game/content/mods/ModItemCatalogSource.hpp"
#include "game/content/mods/ModLayers.hpp"
#include "game/content/mods/ModStateFile.hpp"
#include "game/content/mods/SaveModList.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/TestFolder.hpp"

#include <boost/algorithm/string/join.hpp>
#include <csignal>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace Quillmere;

namespace {

// Joins the parser's errors into one text. It also checks on each call that a manifest comes back
// exactly when there are no errors.
std::string Faults(std::string_view json)
{
    std::vector<std::string> errors;
    const auto manifest = ModManifest::Parse(json, errors);
    EXPECT_EQ(manifest.has_value(), errors.empty());
    return boost::algorithm::join(errors, "; ");
}

// Puts `more` inside the JSON object right after the version, so it has to begin with a comma.
// Nothing is escaped; doubled braces are how fmt writes a single one.
std::string Manifest(std::string_view id, std::string_view version, std::string_view more = "")
{
    return fmt::format(R"({{"schema": 1, "id": "{}", "name": "A mod", "version": "{}"{}}})", id, version, more);
}

// Makes a mod without touching the disk; its folder is just a path, named after the id unless one
// is given. A faulty manifest makes value() throw, so ids here need at least two characters.
InstalledMod Mod(std::string_view id, std::string_view version, std::string_view more = "",
                 std::string_view folder = "")
{
    std::vector<std::string> errors;
    return {ModManifest::Parse(Manifest(id, version, more), errors).value(),
            Path("mods") / (folder.empty() ? id : folder)};
}

std::string Ids(const std::vector<InstalledMod>& mods)
{
    std::vector<std::string> ids;
    for (const InstalledMod& mod : mods)
        ids.push_back(mod.Manifest.Id);
    return boost::algorithm::join(ids, " ");
}

} // namespace

TEST(ModManifest, SaysAllThatIsWrong)
{
    // The id pattern takes one character and then 1 to 47 more, which makes 2 to 48 in total: "a"
    // fails, 48 letters pass and 49 fail. Naming a mode twice is no fault, but an empty list of
    // modes is.
    const std::pair<std::string, std::string_view> cases[] = {
        {"{\"schema\": 1,}", "not valid JSON: "},
        {"[]", "mod.json must be a JSON object"},
        {"{}", "schema is missing or not a number; id is missing; name is missing; version is missing"},
        {Manifest("ab", "1.0.0"), ""},
        {Manifest("a", "1.0.0"), "id 'a' must match ^[a-z0-9][a-z0-9-]{1,47}\\z"},
        {Manifest(std::string(48, 'a'), "1.0.0"), ""},
        {Manifest(std::string(49, 'a'), "1"), "must match"},
        {R"({"schema": 2, "id": "a-1", "name": "   ", "version": "1.0.0"})",
         "schema 2 is newer than this game understands (1); name must not be empty"},
        {Manifest("ab", "1.0.0", R"(, "dependencies": {"B": "1.0.0", "cc": 3})"),
         "dependency id 'B' must match ^[a-z0-9][a-z0-9-]{1,47}\\z; dependency 'cc' has an invalid version range"},
        {Manifest("ab", "1.0.0", R"(, "conflicts": ["cc", "cc", "C"])"), "conflicts entry 'C' must match"},
        {Manifest("ab", "1.0.0", R"(, "kinds": ["maps", "language"], "modes": ["classic", "classic"])"), ""},
        {Manifest("ab", "1.0.0", R"(, "modes": [])"), "modes must not be empty"},
        {Manifest("ab", "1.0.0", R"(, "modes": ["Enhanced"])"), "unknown mode 'Enhanced'"},
    };
    for (const auto& [json, faults] : cases) {
        // An empty expectation needs its own branch, because find("") succeeds in any text and
        // would let every error through.
        EXPECT_TRUE(faults.empty() ? Faults(json).empty() : Faults(json).find(faults) != std::string::npos)
            << json << "\n"
            << Faults(json);
    }
}

TEST(ModResolver, LeavesOutWhatCantWork)
{
    // Writes the active ids in order of priority and then "; id detail" for each problem, so a
    // result that starts with "; " means that no mod is active. The game counts as version 1.4.0
    // here.
    const auto resolve = [](const std::vector<InstalledMod>& mods, const std::vector<ModStateEntry>& state = {},
                            ModMode mode = ModMode::Enhanced) {
        const ModResolution result = ModResolver::Resolve(mods, state, mode, SemVersion{1, 4, 0});
        std::string text = Ids(result.Active);
        for (const ModProblem& problem : result.Problems)
            text += fmt::format("; {} {}", problem.ModId, problem.Detail);
        return text;
    };
    // The state has no entry for aa, so it is on and goes first. Of the two entries for cc the
    // first counts, which leaves it on, while bb is off.
    EXPECT_EQ(resolve({Mod("aa", "1.0.0"), Mod("bb", "1.0.0"), Mod("cc", "1.0.0")},
                      {{"cc", "1.0.0", true}, {"bb", "1.0.0", false}, {"cc", "", false}}),
              "aa cc");
    EXPECT_EQ(resolve({Mod("aa", "1.0.0", "", "copy"), Mod("aa", "2.0.0")}),
              "aa; aa installed twice; 'copy' is ignored in favour of 'aa'");
    // The mod that comes first wins a conflict, so bb goes. Dependencies are judged by what is
    // still active, so losing bb takes cc with it although bb is installed.
    EXPECT_EQ(resolve({Mod("aa", "1.0.0", R"(, "conflicts": ["bb"])"), Mod("bb", "1.0.0"),
                       Mod("cc", "1.0.0", R"(, "dependencies": {"bb": "^1.0.0"})")}),
              "aa; bb conflicts with higher-priority 'aa'; cc needs 'bb', which is not active");
    // A caret range stays within its major version, so ^2.0.0 doesn't take 1.4.0. The mod that
    // needs it is dropped; the needed one stays active.
    EXPECT_EQ(resolve({Mod("aa", "1.0.0", R"(, "dependencies": {"bb": "^2.0.0"})"), Mod("bb", "1.4.0")}),
              "bb; aa needs 'bb' ^2.0.0, found 1.4.0");
    EXPECT_EQ(resolve({Mod("aa", "1.0.0", R"(, "dependencies": {"bb": "1.0.0"})"),
                       Mod("bb", "1.0.0", R"(, "dependencies": {"aa": "1.0.0"})")}),
              "aa bb")
        << "they may need each other";
    EXPECT_EQ(resolve({Mod("aa", "1.0.0", R"(, "game": ">=1.5.0")")}), "; aa needs game >=1.5.0, this is 1.4.0");
    // A manifest that names no modes is left out of Classic, and without a problem being reported.
    EXPECT_EQ(resolve({Mod("aa", "1.0.0")}, {}, ModMode::Classic), "");

    // A language mod is listed under Languages even when the state switches it off, and it doesn't
    // show up in Active.
    const auto languages = ModResolver::Resolve({Mod("fr", "1.0.0", R"(, "kinds": ["language"])")},
                                                {{"fr", "1.0.0", false}}, ModMode::Enhanced, {});
    EXPECT_EQ(Ids(languages.Languages), "fr") << "the chosen language picks among them";
    EXPECT_EQ(Ids(languages.Active), "");
}

TEST(ModRules, TellWhatAModMayHold)
{
    // Validate gets file names and a callback for their text. These two are the only texts on
    // offer: at() throws for other names, so asking for the text of an image would fail the test.
    const std::map<std::string, std::string, std::less<>> texts = {
        {"mod.json", Manifest("ab", "1.0.0", R"(, "modes": ["classic", "enhanced"])")},
        {"aliases.json", R"({"SCX/A": "SCX/TITLE", "SCX/B": "../TITLE", "SCX/C": "SCX/NONE"})"}};
    // Adds mod.json to the names, so a case lists just what it is about. The result is the errors,
    // then " !" and the first warning, if there is one.
    const auto judge = [&texts](std::vector<std::string> names) {
        names.emplace_back("mod.json");
        const ModValidation mod = ModRules::Validate(names, [&](const std::string& name) { return texts.at(name); });
        return boost::algorithm::join(mod.Errors, "; ") + (mod.Warnings.empty() ? "" : " !" + mod.Warnings[0]);
    };
    // Folder names are matched with their case, so scx/ is refused, but SCX/A.png and SCX/a.png
    // count as the same entry. A sun variant such as 3.front.png needs 3.png beside it. Aliases
    // leave out the file ending: SCX/A leads to SCX/TITLE, which SCX/TITLE.png satisfies, while
    // SCX/B climbs out of its folder and SCX/C names an image that isn't in the list.
    const std::pair<std::vector<std::string>, std::string_view> cases[] = {
        {{"SCX/", "SCX/TITLE.PNG", "DDX/A.json", "Lang/xx/xx.po"}, ""},
        {{"SCX/../../a.png"}, "unsafe path: SCX/../../a.png"},
        {{"C:/a.png"}, "unsafe path: C:/a.png"},
        {{"SCX\\a.png"}, "unsafe path: SCX\\a.png"},
        {{"SCX//a.png"}, "unsafe path: SCX//a.png"},
        {{"SCX/A.png", "scx/a.png"}, "not allowed at this location: scx/a.png"},
        {{"SCX/A.png", "SCX/a.png"}, "duplicate entry: SCX/A.png"},
        {{"readme.md"}, "not allowed at this location: readme.md"},
        {{"SCX/run.sh"}, "file type not allowed: SCX/run.sh"},
        {{"BMX/OAK/3.front.png"}, "sun variant has no 3.png next to it: BMX/OAK/3.front.png"},
        {{"BMX/OAK/3.front.png", "BMX/OAK/3.png"}, " !sun variants only apply in Enhanced"},
        {{"aliases.json", "SCX/TITLE.png"},
         "alias 'SCX/B' has an unsafe path; alias 'SCX/C' target is not an SCX/ or BMX/ image of this mod: SCX/NONE"},
    };
    for (const auto& [names, verdict] : cases) {
        const std::string found = judge(names);
        EXPECT_TRUE(verdict.empty() ? found.empty() : found.find(verdict) != std::string::npos)
            << names[0] << ": " << found;
    }
    // The folder around the files isn't stripped. The missing manifest is the sole error, although
    // ab/SCX/A.png is out of place as well.
    const auto packed = ModRules::Validate({"ab/mod.json", "ab/SCX/A.png"}, [](const std::string&) { return ""; });
    EXPECT_EQ(packed.Errors, (std::vector<std::string>{"mod.json is missing at the root"})) << "a zip of the folder";
}

namespace {

// Gives each test its own temporary folder. The mods folder inside it is only a path at first: a
// test creates it or lets an install do so, and one test relies on its absence.
class ModsFolder : public testing::Test {
protected:
    /// A zip of a mod with many files, each of which holds the version.
    Path Zip(std::string_view id, const std::string& version, int files = 3, std::string_view name = "")
    {
        const Path from = folder / fmt::format("{}-{}", id, version);
        std::filesystem::create_directories(from / "DDX");
        WriteFile(from / "mod.json", Manifest(id, version));
        std::vector<std::pair<std::string, Path>> entries{{"mod.json", from / "mod.json"}};
        for (int i = 0; i < files; i++) {
            const std::string file = fmt::format("DDX/{}.json", i);
            // The padding gives the files a known size, 5 + 5000 = 5005 bytes for "1.0.0", which
            // the tests of limits count on. It also puts a space after the version, which
            // VersionOf looks for.
            WriteFile(from / file, version + std::string(5000, ' '));
            entries.emplace_back(file, from / file);
        }
        // A given name is relative to the test folder, so "mods/ab.zip" drops the zip where the
        // game looks for new ones; that folder has to exist by then.
        const Path zip = folder / (name.empty() ? fmt::format("{}-{}.zip", id, version) : std::string(name));
        WriteZip(zip, entries);
        return zip;
    }
    /// The version that all files of a mod have, or what is wrong.
    std::string VersionOf(const std::string& id, int files)
    {
        const auto mod = ModArchive::ReadInstalled(mods / id);
        if (!mod)
            return "none";
        for (int i = 0; i < files; i++) {
            const Path file = mods / id / fmt::format("DDX/{}.json", i);
            // One file that is missing or belongs to another version is enough for "half". The
            // space after the version keeps 1.0.0 from matching 1.0.01.
            if (!std::filesystem::exists(file) ||
                !ReadText(file, 10000).starts_with(mod->Manifest.Version.ToText() + " "))
                return "half";
        }
        return mod->Manifest.Version.ToText();
    }

    TestFolder folder;
    // Built from `folder`, which must therefore be declared before it.
    Path mods = folder / "mods";
    LogLines log;
};

} // namespace

// Installs 2.0.0 over 1.0.0 in a child process and kills it a little later each round, from 0 to
// 49 * 400 = 19,600 microseconds. After recovery the mod must be wholly one version or the other.
TEST_F(ModsFolder, HasOneWholeVersionWheneverAnInstallIsCutShort)
{
    constexpr int files = 60;
    ModArchive::Install(Zip("ab", "1.0.0", files), mods);
    const Path newer = Zip("ab", "2.0.0", files);
    int cut = 0;
    for (int moment = 0; moment < 50; moment++) {
        const pid_t installer = fork();
        if (installer == 0) {
            ModArchive::Install(newer, mods);
            // Leaves without running destructors or the rest of the tests; otherwise the child
            // could clear away the folder that its parent still uses.
            _exit(0);
        }
        std::this_thread::sleep_for(std::chrono::microseconds(moment * 400));
        // A child that has already finished keeps its process id until waitpid, so this can't hit
        // some other process.
        kill(installer, SIGKILL);
        int status = 0;
        waitpid(installer, &status, 0);
        // Counts the rounds in which the signal came before the install was done. With none, the
        // loop would have proved nothing, hence the check after it.
        cut += WIFSIGNALED(status);
        EXPECT_TRUE(ModArchive::RecoverStrandedInstalls(mods).empty());
        const std::string version = VersionOf("ab", files);
        ASSERT_TRUE(version == "1.0.0" || version == "2.0.0") << version << " after moment " << moment;
    }
    EXPECT_GT(cut, 0);
    ModArchive::Install(newer, mods);
    EXPECT_EQ(VersionOf("ab", files), "2.0.0");
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(mods), {}), 1) << "nothing is left beside it";
}

// A limit on file size stands in for a full disk. The zip is built beforehand, since its own files
// would break the limit too.
TEST_F(ModsFolder, TriesAgainWhenAModFindsNoRoom)
{
    std::filesystem::create_directories(mods);
    const Path zip = Zip("ab", "1.0.0", 3, "mods/ab.zip");
    rlimit usual;
    getrlimit(RLIMIT_FSIZE, &usual);
    // Writing past the limit raises SIGXFSZ, which ends the process by default. Ignored, it lets
    // the write fail with an error that the installer can report.
    const auto wasHandled = std::signal(SIGXFSZ, SIG_IGN);
    // 1000 bytes is less than the 5005 of one entry. The hard limit stays as it was, so that the
    // soft one can be raised again afterwards.
    const rlimit small{1000, usual.rlim_max};
    setrlimit(RLIMIT_FSIZE, &small);
    ModLayers::Initialize(mods, ModMode::Enhanced, {});
    setrlimit(RLIMIT_FSIZE, &usual);
    std::signal(SIGXFSZ, wasHandled);
    EXPECT_NE(log.Text().find("ab.zip could not be installed: "), std::string::npos) << log.Text();
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(mods), {}), 1) << "nothing lies beside the zip";

    // The zip kept its name after the failed write, unlike an unreadable one, which is renamed to
    // .failed. So the next start finds it and succeeds.
    ModLayers::Initialize(mods, ModMode::Enhanced, {});
    EXPECT_EQ(VersionOf("ab", 3), "1.0.0");
}

TEST_F(ModsFolder, TakesInWhatThePlayerDropsThere)
{
    std::filesystem::create_directories(mods);
    ModStateFile::Write(ModLayers::StatePath(mods), {{"zz", "1.0.0", true}, {"ab", "1.0.0", false}});
    ModArchive::Install(Zip("zz", "1.0.0"), mods);
    // Two versions of one mod, with the newer in the zip whose name sorts first: if the last one
    // simply won, 1.0.0 would be left.
    Zip("ab", "2.0.0", 3, "mods/a.zip");
    Zip("ab", "1.0.0", 3, "mods/b.zip");
    Zip("cc", "1.0.0", 3, "mods/c.zip");
    WriteFile(mods / "d.zip", "no zip");

    ModLayers::Initialize(mods, ModMode::Enhanced, {});
    EXPECT_EQ(Ids(ModLayers::Current().Mods.Active), "cc zz") << "a new one comes first, and ab stays off";
    EXPECT_EQ(VersionOf("ab", 3), "2.0.0") << "the newer of two";
    // The new mod is written at the front and switched on. The others keep their order and their
    // switch, and ab's entry takes the version now installed.
    EXPECT_EQ(ModStateFile::Read(ModLayers::StatePath(mods)),
              (std::vector<ModStateEntry>{{"cc", "1.0.0", true}, {"zz", "1.0.0", true}, {"ab", "2.0.0", false}}));
    EXPECT_TRUE(std::filesystem::exists(mods / "d.zip.failed"));
    EXPECT_FALSE(std::filesystem::exists(mods / "a.zip"));
    EXPECT_NE(log.Text().find("d.zip could not be installed: cannot read zip: "), std::string::npos) << log.Text();

    // One entry without an id makes the whole list unreadable. It is set aside as
    // mods.json.failed, and with it goes the note that ab was off.
    WriteFile(ModLayers::StatePath(mods), R"([{"version": "1.0.0"}])");
    WriteFile(mods / "d.zip", "another one that is no zip");
    ModLayers::Initialize(mods, ModMode::Enhanced, {});
    // The name d.zip.failed is taken since the first start, so the second bad zip gets a number
    // and the earlier file stays as it was.
    EXPECT_EQ(ReadText(mods / "d.zip.failed", 100), "no zip");
    EXPECT_EQ(ReadText(mods / "d.zip.failed1", 100), "another one that is no zip");
    EXPECT_EQ(Ids(ModLayers::Current().Mods.Active), "ab cc zz") << "without an order all are on";
    EXPECT_NE(log.Text().find("is unreadable (an entry has no id); using no mod order."), std::string::npos);
    EXPECT_TRUE(std::filesystem::exists(mods / "mods.json.failed"));
}

/// Players who unpack a zip here themselves get its links, too.
TEST_F(ModsFolder, OfOthersLeadsNowhere)
{
    std::filesystem::create_directories(mods);
    WriteFile(mods / "mods.json", "Exec=stir-the-soup");
    // The link's target doesn't exist, so exists(), which follows links, would call this name
    // free. Setting the list aside must replace the link and not write through it to a file
    // outside the mods folder.
    std::filesystem::create_symlink("../at-login.desktop", mods / "mods.json.failed");
    ModLayers::Initialize(mods, ModMode::Enhanced, {});
    EXPECT_FALSE(std::filesystem::exists(folder / "at-login.desktop"));
    EXPECT_EQ(ReadText(mods / "mods.json.failed", 100), "Exec=stir-the-soup");
}

TEST_F(ModsFolder, KeepsWhatSomebodyPaintsThere)
{
    const Path painted = mods / "ab/DDX/0.json", zip = mods / "ab.zip";
    const auto start = [&] { ModLayers::Initialize(mods, ModMode::Enhanced, {}); };
    // Changes a file of the installed mod and sets its time; a negative `ago` puts that time in
    // the future.
    const auto paint = [&](std::string_view hat, std::chrono::hours ago) {
        WriteFile(painted, hat);
        std::filesystem::last_write_time(painted, std::filesystem::file_time_type::clock::now() - ago);
    };
    constexpr std::chrono::hours day(24);
    ModArchive::Install(Zip("ab", "2.0.0"), mods);

    Zip("ab", "1.0.0", 3, "mods/ab.zip");
    paint("a new hat", -day);
    // The painted file is dated tomorrow and the zip a day after that. Even so, a zip of 1.0.0
    // doesn't replace the installed 2.0.0.
    std::filesystem::last_write_time(zip, std::filesystem::last_write_time(painted) + day);
    start();
    EXPECT_EQ(ReadText(painted, 100), "a new hat") << "although the zip was fetched later";
    EXPECT_TRUE(std::filesystem::exists(mods / "ab.zip.failed")) << log.Text();

    // These changes are dated before the install, so a later file time can't be what gives them
    // away. Both rounds bring 3.0.0: the second replaces a painted mod of the same version, and
    // each painted folder is kept under the next free number.
    for (const char* hat : {"an old hat", "an older hat"}) {
        paint(hat, day);
        std::filesystem::create_symlink("0.json", mods / "ab/DDX/hat.json");
        Zip("ab", "3.0.0", 3, "mods/ab.zip");
        start();
        EXPECT_EQ(VersionOf("ab", 3), "3.0.0") << log.Text();
    }
    EXPECT_EQ(ReadText(mods / "ab.own1/DDX/0.json", 100), "an old hat");
    EXPECT_EQ(ReadText(mods / "ab.own2/DDX/0.json", 100), "an older hat");
    EXPECT_THROW(ModArchive::Pack(mods / "ab", mods), Errors::InvalidData) << "it would be installed over itself";

    const char* const copies[] = {"ab.old", "ab.before", "ab.unfinished", "ab.tmp"}; // the player's, no rests of ours
    for (const char* copy : copies)
        std::filesystem::copy(mods / "ab.own1", mods / copy, std::filesystem::copy_options::recursive);
    // With ab gone, a start must not take one of the copies for the rest of a broken install and
    // bring it back, nor clear the copies away.
    ModArchive::DeleteInstalled(mods / "ab");
    start();
    EXPECT_FALSE(std::filesystem::exists(mods / "ab"));
    for (const char* copy : copies)
        EXPECT_EQ(ReadText(mods / copy / "DDX/0.json", 100), "an old hat") << copy;
}

TEST_F(ModsFolder, KeepsItsOrderWhenTheDiskHesitates)
{
    ModArchive::Install(Zip("ab", "1.0.0"), mods);
    const Path list = ModLayers::StatePath(mods);
    std::filesystem::create_symlink(list.filename(), list); // it leads to itself: no list can be read
    Zip("cc", "1.0.0", 3, "mods/c.zip");
    // This list can't be read at all, whereas a malformed one is set aside. Nothing is installed
    // meanwhile, so no new list is written without the player's order.
    ModLayers::Initialize(mods, ModMode::Enhanced, {});
    EXPECT_TRUE(std::filesystem::exists(mods / "c.zip")) << "it waits for the next start";

    std::filesystem::remove(list);
    ModStateFile::Write(list, {{"ab", "1.0.0", false}});
    ModLayers::Initialize(mods, ModMode::Enhanced, {});
    // Shows both that the waiting zip was taken in and that the list written since then was
    // respected.
    EXPECT_EQ(Ids(ModLayers::Current().Mods.Active), "cc") << "ab stays off";
}

TEST_F(ModsFolder, KeepsTheOthersWhenOneCantBeRead)
{
    ModArchive::Install(Zip("ab", "1.0.0"), mods);
    ModArchive::Install(Zip("cd", "1.0.0"), mods);
    std::filesystem::create_symlink("ring", mods / "ring");
    std::filesystem::create_directories(mods / "folder.zip");
    // Opening a pipe to read normally blocks until somebody writes to it, so a start that tried
    // would hang here.
    mkfifo((mods / "pipe.zip").c_str(), 0600);
    std::filesystem::create_directories(mods / "bc" / "mod.json");
    // Replaces a good manifest by 2 MiB of spaces, so cd drops out while ab stays.
    WriteFile(mods / "cd" / "mod.json", std::string(2 << 20, ' '));
    ModLayers::Initialize(mods, ModMode::Enhanced, {});
    EXPECT_EQ(Ids(ModLayers::Current().Mods.Active), "ab") << log.Text();
    EXPECT_TRUE(std::filesystem::exists(mods / "folder.zip")) << "it is no mod, and keeps its name";
}

TEST_F(ModsFolder, PlaysTheNewestOfCopiesMadeByHand)
{
    // The newest version is in the middle folder, so taking the first or the last one found would
    // fail. Inside the loop, `folder` is the name from the pair and hides the fixture's member.
    for (const auto& [folder, version] : {std::pair("soup-a", "1.0.0"), {"soup-b", "2.0.0"}, {"soup-c", "1.5.0"}}) {
        std::filesystem::create_directories(mods / folder);
        WriteFile(mods / folder / "mod.json", Manifest("soup", version));
    }
    ModLayers::Initialize(mods, ModMode::Enhanced, {});
    ASSERT_EQ(Ids(ModLayers::Current().Mods.Active), "soup");
    EXPECT_EQ(ModLayers::Current().Mods.Active[0].Manifest.Version.ToText(), "2.0.0");
}

TEST_F(ModsFolder, AsksForTheGamesVersionInReleasesOnly)
{
    std::filesystem::create_directories(mods / "ab");
    WriteFile(mods / "ab/mod.json", Manifest("ab", "1.0.0", R"(, "game": ">=1.5.0")"));
    ModLayers::Initialize(mods, ModMode::Enhanced, {.version = "1.4.0"});
    EXPECT_EQ(Ids(ModLayers::Current().Mods.Active), "");
    // The same mod and version as before, but a development build skips the check of the game's
    // range and says so in the log.
    ModLayers::Initialize(mods, ModMode::Enhanced, {.version = "1.4.0", .development = true});
    EXPECT_EQ(Ids(ModLayers::Current().Mods.Active), "ab");
    EXPECT_NE(log.Text().find("not checked: this is a development build (1.4.0)."), std::string::npos) << log.Text();
}

TEST_F(ModsFolder, RefusesZipsThatAreTooLarge)
{
    const Path zip = Zip("ab", "1.0.0");
    const auto verdict = [&](ZipLimits limits) {
        return boost::algorithm::join(ModArchive::ValidateZip(zip, limits).Errors, "; ");
    };
    EXPECT_EQ(verdict({}), "");
    // Three files and mod.json make four entries.
    EXPECT_EQ(verdict({.Entries = 3}), "archive has 4 entries; the limit is 3");
    EXPECT_EQ(verdict({.EntryBytes = 5000}),
              "entry 'DDX/0.json' is 5005 bytes uncompressed; the limit is 5000 per entry");
    // The three files alone come to 3 * 5005 = 15,015 bytes, so the total is exceeded though each
    // entry is small enough by itself.
    EXPECT_NE(verdict({.TotalBytes = 9000}).find("the limit is 9000"), std::string::npos);
    EXPECT_EQ(verdict({.TextBytes = 10}), "mod.json is larger than 10 bytes");
    EXPECT_THROW(ModArchive::Install(zip, mods, {.TotalBytes = 9000}), Errors::InvalidData);
    // The limits are checked before anything is created, even the mods folder.
    EXPECT_FALSE(std::filesystem::exists(mods));
}

TEST_F(ModsFolder, IsPackedAsItIsInstalled)
{
    const InstalledMod mod = ModArchive::Install(Zip("ab", "1.2.0"), mods);
    const Path zip = ModArchive::Pack(mod.Folder, folder / "out");
    EXPECT_EQ(zip.filename(), "ab-1.2.0.zip");
    for (int time = 0; time < 2; time++) // it may have gone
        ModArchive::DeleteInstalled(mod.Folder);
    ModArchive::Install(zip, mods);
    EXPECT_EQ(VersionOf("ab", 3), "1.2.0");
    // The target lies inside the folder being packed, so the zip would end up among its own
    // contents.
    EXPECT_THROW(ModArchive::Pack(mod.Folder, mod.Folder / "SCX"), Errors::InvalidData);
}

TEST_F(ModsFolder, IsRememberedBesideASave)
{
    const Path save = folder / "SAVE03.GAM";
    EXPECT_TRUE(SaveModList::Read(save).empty());
    SaveModList::Write(save, {Mod("aa", "1.4.0"), Mod("bb", "1.0.0"), Mod("cc", "1.0.0", R"(, "modes": ["classic"])")});
    EXPECT_TRUE(std::filesystem::exists(folder / "SAVE03.MODS.json"));
    // Going from 1.4.0 to 2.0.0 changes the major version and is reported, while 1.9.2 below is
    // not. The mod cc is for Classic alone, so its absence doesn't matter in Enhanced.
    EXPECT_EQ(SaveModList::Compare(SaveModList::Read(save), {Mod("aa", "2.0.0")}, ModMode::Enhanced),
              (std::vector<SaveModIssue>{{"aa", "1.4.0", "2.0.0", SaveModIssueKind::MajorVersion},
                                         {"bb", "1.0.0", {}, SaveModIssueKind::Missing}}));
    EXPECT_TRUE(
        SaveModList::Compare(SaveModList::Read(save), {Mod("aa", "1.9.2"), Mod("bb", "1.0.0")}, ModMode::Enhanced)
            .empty());
    // Of these three entries one is kept; the others are skipped without an exception and without
    // losing the whole list.
    WriteFile(SaveModList::SidecarPath(save), R"({"mods": [{"id": "aa", "version": "1.0.0", "modes": ["3"]}, null,
        {"id": "bb", "version": "1.0.0", "modes": ["Enhanced"]}]})");
    EXPECT_EQ(SaveModList::Read(save).size(), 1u);
}

TEST_F(ModsFolder, ItemsAreChangedAndAdded)
{
    const auto write = [&](const std::string& mod, std::string_view items) {
        std::filesystem::create_directories(folder / mod / "ObjectInfo");
        WriteFile(folder / mod / "ObjectInfo/items.json", items);
    };
    // Two entries are usable, numbers 1 and 200. The rest are dropped one by one: no object, a
    // number as text or with a fraction, a number out of range, and an amount that is too large.
    write("strong", R"([3, {"Number": 1, "Price": 120}, {"Number": "1"}, {"Number": 1.0}, {"Number": 300},
        {"Number": 2, "MaxAmount": 256}, {"Number": 200, "Name": "Whisk"}])");
    write("weak", R"({"Number": 1, "Price": 7, "Icon": 5, "Updated": 20261229})");
    write("bad", "{");
    // Only the folder is set, so the name in "mod:weak:objinfo" comes from there. The first mod
    // has the highest priority, and its source comes last in the result; the one with broken JSON
    // yields none.
    for (const char* mod : {"strong", "bad", "weak"})
        ModLayers::Current().Mods.Active.push_back({.Folder = folder / mod});
    const ObjectInfoSet base{.Items = {{.Name = "Spoon", .Price = 1, .Number = 1}, {.Name = "Fork", .Number = 2}}};
    const auto sources = ModItemCatalogSource::FromLayers(base, Logger("Items"));
    ASSERT_EQ(sources.size(), 2u) << log.Text();
    EXPECT_EQ(sources[0].SourceName, "mod:weak:objinfo");
    ASSERT_EQ(sources[1].Entries.size(), 2u) << log.Text();
    const ObjectInfo& spoon = sources[1].Entries[0].Value;
    // Each layer changes just the fields it names: the base gives the name, weak sets price 7 and
    // icon 5, and strong then raises the price to 120.
    EXPECT_EQ(std::tuple(spoon.Name, spoon.Price, spoon.Icon), std::tuple("Spoon", 120, 5));
    // The base has no item 200, so this one is added under a key of the same form as the base's.
    EXPECT_EQ(sources[1].Entries[1].Key, "base:objinfo:200");
    EXPECT_NE(log.Text().find("MaxAmount is 256"), std::string::npos) << log.Text();
}
