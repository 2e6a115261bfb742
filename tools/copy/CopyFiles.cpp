/*
 * Writes the sections that tell which files a copy has: Edition, Contents and Missing. Edition
 * measures the needed files and the programs, while Contents compares the names in the archive
 * with the loose files of the folder. Names that may be a player's own are replaced by counts,
 * endings or a fixed phrase before they reach a line. Contents and Missing shorten their lists
 * with ListNames, so that a badly damaged copy still gives a short page.
 */
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "game/content/import/Checksums.hpp"
#include "game/content/names/GameFilesCheck.hpp"
#include "game/content/names/GameFolder.hpp"
#include "game/resources/ExtractorFactory.hpp"
#include "game/resources/MissingFiles.hpp"
#include "game/resources/creatures/CombatAffinityReader.hpp"
#include "game/resources/screens/ScreenFiles.hpp"
#include "game/text/ExeStringManifest.hpp"
#include "tools/copy/CopySections.hpp"

#include <ranges>
#include <regex>
#include <set>

namespace Quillmere::Tools {

namespace {

using CopySections::Lines;

// The limit that ReadFile gets for a needed file: 1 << 30 is 1,073,741,824 bytes.
constexpr std::uint64_t MostBytes = 1 << 30;

// The checksum is padded to eight hexadecimal digits, so 0x1A2B is written as 00001A2B.
std::string Measure(std::string_view name, const Data& data)
{
    return fmt::format("{} {} bytes, CRC {:08X}", name, data.size(), Crc32(data));
}

// The line starts as the bare name and is replaced only once the file has been read and measured.
// A file that is absent or unreadable therefore still has its name in the line.
std::string DescribeNeeded(std::string_view name, const std::optional<Path>& file)
{
    std::string line(name);
    try {
        if (file)
            line = Measure(name, ReadFile(*file, MostBytes));
    } catch (const Error&) {
        return line + " can't be opened";
    }
    const GameFileState state = GameFilesCheck::StateOf(name, file);
    return state == GameFileState::Ok ? line : fmt::format("{}: {}", line, Lower(ToText(state)));
}

// The order of a directory_iterator is unspecified, so the paths are sorted to give the same page
// on each run. An entry whose type can't be asked counts as no regular file, but a folder that
// can't be opened throws.
std::vector<Path> FilesIn(const Path& folder)
{
    std::vector<Path> files;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (std::error_code unknown; entry.is_regular_file(unknown))
            files.push_back(entry.path());
    }
    std::ranges::sort(files);
    return files;
}

/// A line about each old program, by the number of our words that it lacks. Without their names: players put others
/// there.
std::multimap<std::size_t, std::string> DescribePrograms(const Path& folder)
{
    constexpr std::uint64_t most = 16 << 20; // what is larger is the store's installer
    const std::size_t words = ExeStringManifest::Tables().size() + ExeStringManifest::Singles().size();
    // The number of lacking words is the key, so the programs closest to ours come first and
    // Edition can take them from the front. A multimap keeps programs that lack equally many.
    std::multimap<std::size_t, std::string> programs;
    for (const Path& file : FilesIn(folder)) {
        if (!CombatAffinityReader::IsProgram(file.filename().string()))
            continue;
        try {
            const Data program = ReadFile(file, most);
            const std::string_view what =
                CombatAffinityReader::TryLoad(file) ? "The program that we know:" : "Another program:";
            const std::size_t lacks = ExeStringManifest::Problems(program).size();
            programs.emplace(lacks,
                             fmt::format("{}; it lacks {} of our {} words", Measure(what, program), lacks, words));
        } catch (const Error&) {
            continue; // the game doesn't read it either
        }
    }
    return programs;
}

/// "T011016.WLD" gives "T######.WLD".
std::string PatternOf(std::string name)
{
    std::ranges::replace_if(name, [](char letter) { return letter >= '0' && letter <= '9'; }, '#');
    return name;
}

// "README.TXT" gives "*.TXT", and a name without an ending gives "*".
std::string EndingOf(std::string name)
{
    return "*" + Path(name).extension().string();
}

} // namespace

Lines CopySections::Edition(const Path& folder)
{
    constexpr std::size_t mostPrograms = 4;
    Lines lines;
    for (const std::string_view name : GameFolder::Required)
        lines.push_back(DescribeNeeded(name, GameFolder::Find(folder, name)));
    // The map is in ascending order, so these are the programs that lack the fewest words.
    for (const auto& [lacks, line] : DescribePrograms(folder) | std::views::take(mostPrograms))
        lines.push_back(line);
    return lines;
}

Lines CopySections::Contents(const Path& folder, const IResourceProvider& files)
{
    using enum IResourceProvider::Kind;
    const auto archived = files.GetDictionary(General);
    std::set<std::string> ofScreens; // may have any name
    for (const auto& [screen, taken] : FindScreenFiles(files))
        ofScreens.insert({taken.Template, taken.Form});
    // The whole name must match: one to eight characters, a dot and one to three more. Any other
    // name is listed as "no name", so that no text of the copy gets onto the page.
    static const std::regex properName(R"([A-Z0-9_]{1,8}\.[A-Z0-9]{1,3})"); // a torn archive has texts in their place
    std::vector<std::string> unknown, replaced;
    for (const auto& [name, place] : archived) {
        if (!ExtractorFactory::FindByFile(name) && !ofScreens.contains(name))
            unknown.push_back(std::regex_match(name, properName) ? name : "no name");
    }
    std::map<std::string, int> beside; // without their names: players put others there
    for (const Path& file : FilesIn(folder)) {
        // Loose files may be in lower case on disk, so the name is raised before it is looked up
        // among the archive's names.
        const std::string name = Upper(file.filename().string());
        // A loose file with an archived name counts as its replacement. One of a known kind that
        // isn't archived goes to `beside`, unless it is a program or a needed file, which Edition
        // tells of.
        if (archived.contains(name))
            replaced.push_back(name);
        else if (ExtractorFactory::FindByFile(name) && !CombatAffinityReader::IsProgram(name) &&
                 std::ranges::find(GameFolder::Required, name) == GameFolder::Required.end())
            beside[EndingOf(name)]++;
    }
    Lines lines{fmt::format("{} files, {} sounds", archived.size(), files.GetDictionary(Audio).size())};
    if (!unknown.empty())
        lines.push_back("Of an unknown kind: " + ListNames(unknown, 24));
    if (!replaced.empty())
        lines.push_back("Replaced by loose files: " + ListNames(replaced, 24));
    if (!beside.empty())
        lines.emplace_back("Only beside the archive, where no search finds them:");
    // The loop runs only when `beside` has entries, and then the last line is the heading just
    // added, so the counts continue that line.
    for (const auto& [ending, count] : beside)
        lines.back() += fmt::format(" {} ({})", ending, count);
    return lines;
}

Lines CopySections::Missing(const IResourceProvider& files)
{
    const auto missing = FindMissingFiles(files);
    // An empty result must stay without lines, because an empty string would count as a line and
    // hide the page's "nothing".
    return missing.empty() ? Lines() : Lines{ListNames(missing, 100)};
}

// Up to eight names are written as they are. More are grouped, and a group of one keeps its full
// name. Grouping also joins equal names: twelve times "no name" becomes "no name (12)".
std::string CopySections::ListNames(const std::vector<std::string>& names, std::size_t most)
{
    constexpr std::size_t few = 8;
    if (names.size() <= few)
        return fmt::format("{}", fmt::join(names, ", "));
    std::map<std::string, std::vector<std::string>> alike;
    // Patterns are tried first as they tell more. If there are more than `most` of them, the
    // groups are made again by ending, and those stay even when they are too many as well.
    for (const auto nameAll : {PatternOf, EndingOf}) {
        alike.clear();
        for (const std::string& name : names)
            alike[nameAll(name)].push_back(name);
        if (alike.size() <= most)
            break;
    }
    std::vector<std::string> list;
    for (const auto& [shared, members] : alike | std::views::take(most))
        list.push_back(members.size() == 1 ? members.front() : fmt::format("{} ({})", shared, members.size()));
    // With 30 groups and a limit of 24, the list ends in "and 6 kinds more".
    if (alike.size() > most)
        list.push_back(fmt::format("and {} kinds more", alike.size() - most));
    return fmt::format("{}", fmt::join(list, ", "));
}

} // namespace Quillmere::Tools
