/*
 * Searches the disk for a folder with the game's files and tells what kind of thing a set of
 * picked names is. FindGameFolder goes down one level at a time and asks CountFound about each
 * folder it reaches, so a nearer match wins over a deeper one. Classify works on the names alone
 * and doesn't touch the disk.
 */
#include "game/content/import/GameFilesSearch.hpp"

#include "engine/base/Text.hpp"

namespace Quillmere {

namespace {

constexpr std::string_view InstallerStart = "setup_thornwake", InstallerEnd = ".exe";
constexpr std::string_view CdImages[] = {"orv.gog", "orv.inst"};

/// Skips links, and folders that can't be read.
void AddSubfolders(const Path& folder, std::vector<Path>& to)
{
    // `error` ends the walk, while `unknown` only makes the two tests answer false, so one
    // unreadable entry is passed over and its neighbours are still seen.
    std::error_code error, unknown;
    for (std::filesystem::directory_iterator entry(folder, error), end; !error && entry != end;
         entry.increment(error)) {
        if (!entry->is_symlink(unknown) && entry->is_directory(unknown))
            to.push_back(entry->path());
    }
}

} // namespace

std::optional<Path> GameFilesSearch::FindGameFolder(const Path& root, int maximumDepth, const std::stop_token& stop,
                                                    int least)
{
    std::error_code unknown;
    if (root.empty() || !std::filesystem::is_directory(root, unknown))
        return {};
    std::vector<Path> level{root};
    for (int depth = 0; depth <= maximumDepth && !level.empty(); depth++) {
        // Directory order is unspecified; sorting makes the choice between equally near folders
        // repeatable.
        std::ranges::sort(level, {}, [](const Path& folder) { return folder.string(); });
        std::vector<Path> next;
        for (const Path& folder : level) {
            if (stop.stop_requested())
                return {};
            if (CountFound(folder) >= least)
                return folder;
        }
        // With a depth of 2, the root and two levels below it are tested, and the last level isn't
        // opened for more.
        if (depth < maximumDepth) {
            for (const Path& folder : level)
                AddSubfolders(folder, next);
        }
        level = std::move(next);
    }
    return {};
}

int GameFilesSearch::CountFound(const Path& folder)
{
    return static_cast<int>(std::ranges::count_if(
        GameFolder::Required, [&](std::string_view name) { return GameFolder::Find(folder, name).has_value(); }));
}

PickKind GameFilesSearch::Classify(std::span<const std::string> names)
{
    std::vector<std::string> files;
    for (const std::string& name : names)
        files.push_back(Lower(name.substr(name.find_last_of("/\\") + 1))); // npos + 1 is 0
    const auto any = [&](const auto& test) { return std::ranges::any_of(files, test); };
    const auto isAmong = [&](std::string_view name) { return std::ranges::find(files, Lower(name)) != files.end(); };

    // The order decides mixed picks: a complete set of files beats an installer, and a zip counts
    // last.
    if (std::ranges::all_of(GameFolder::Required, isAmong))
        return PickKind::GameFiles;
    if (any([](const std::string& file) { return file.starts_with(InstallerStart) && file.ends_with(InstallerEnd); }))
        return PickKind::GogInstaller;
    if (std::ranges::any_of(CdImages, isAmong))
        return PickKind::CdImage;
    return any([](const std::string& file) { return file.ends_with(".zip"); }) ? PickKind::Zip : PickKind::Nothing;
}

} // namespace Quillmere
