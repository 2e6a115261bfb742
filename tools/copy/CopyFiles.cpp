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

#include <set>

namespace Quillmere::Tools {

namespace {

using CopySections::Lines;

constexpr std::uint64_t MostBytes = 1 << 30;

std::string Measure(std::string_view name, const Data& data)
{
    return fmt::format("{} {} bytes, CRC {:08X}", name, data.size(), Crc32(data));
}

std::vector<Path> FilesIn(const Path& folder)
{
    std::vector<Path> files;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.is_regular_file())
            files.push_back(entry.path());
    }
    std::ranges::sort(files);
    return files;
}

std::string DescribeProgram(const Path& file)
{
    const Data program = ReadFile(file, MostBytes);
    const bool isKnown = CombatAffinityReader::TryLoad(file).has_value();
    return fmt::format("{}, {}; it lacks {} of our {} words", Measure(Upper(file.filename().string()), program),
                       isKnown ? "the program that we know" : "no program that we know",
                       ExeStringManifest::Problems(program).size(),
                       ExeStringManifest::Tables().size() + ExeStringManifest::Singles().size());
}

/// "T011016.WLD" gives "T######.WLD".
std::string PatternOf(std::string name)
{
    std::ranges::replace_if(name, [](char letter) { return letter >= '0' && letter <= '9'; }, '#');
    return name;
}

std::string EndingOf(std::string name)
{
    return "*" + Path(name).extension().string();
}

} // namespace

Lines CopySections::Edition(const Path& folder)
{
    Lines lines;
    for (const std::string_view name : GameFolder::Required) {
        const auto file = GameFolder::Find(folder, name);
        const GameFileState state = GameFilesCheck::StateOf(name, file);
        lines.push_back(file ? Measure(name, ReadFile(*file, MostBytes)) : std::string(name));
        if (state != GameFileState::Ok)
            lines.back() += fmt::format(": {}", Lower(ToText(state)));
    }
    constexpr std::uint64_t mostOfProgram = 16 << 20; // what is larger is the store's installer
    for (const Path& file : FilesIn(folder)) {
        if (CombatAffinityReader::IsProgram(file.filename().string()) && file_size(file) <= mostOfProgram)
            lines.push_back(DescribeProgram(file));
    }
    return lines;
}

Lines CopySections::Contents(const Path& folder, const IResourceProvider& files)
{
    using enum IResourceProvider::Kind;
    const auto archived = files.GetDictionary(General);
    std::set<std::string> templates; // may have any name
    for (const auto& [screen, taken] : FindScreenFiles(files))
        templates.insert(taken.Template);
    std::vector<std::string> unknown, replaced;
    for (const auto& [name, place] : archived) {
        if (!ExtractorFactory::FindByFile(name) && !templates.contains(name))
            unknown.push_back(name);
    }
    for (const Path& file : FilesIn(folder)) {
        if (const std::string name = Upper(file.filename().string()); archived.contains(name))
            replaced.push_back(name);
    }
    Lines lines{fmt::format("{} files, {} sounds", archived.size(), files.GetDictionary(Audio).size())};
    if (!unknown.empty())
        lines.push_back("Of an unknown kind: " + ListNames(unknown, 24));
    if (!replaced.empty())
        lines.push_back("Replaced by loose files: " + ListNames(replaced, 24));
    return lines;
}

Lines CopySections::Missing(const IResourceProvider& files)
{
    const auto missing = FindMissingFiles(files);
    return missing.empty() ? Lines() : Lines{ListNames(missing, 100)};
}

std::string CopySections::ListNames(const std::vector<std::string>& names, std::size_t most)
{
    constexpr std::size_t few = 8;
    if (names.size() <= few)
        return fmt::format("{}", fmt::join(names, ", "));
    std::map<std::string, std::vector<std::string>> alike;
    for (const auto nameAll : {PatternOf, EndingOf}) {
        alike.clear();
        for (const std::string& name : names)
            alike[nameAll(name)].push_back(name);
        if (alike.size() <= most)
            break;
    }
    std::vector<std::string> list;
    for (const auto& [shared, members] : alike)
        list.push_back(members.size() == 1 ? members.front() : fmt::format("{} ({})", shared, members.size()));
    return fmt::format("{}", fmt::join(list, ", "));
}

} // namespace Quillmere::Tools
