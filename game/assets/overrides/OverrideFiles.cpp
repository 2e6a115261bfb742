/*
 * Keeps an index from names in small letters to the files that replace them. The constructor adds
 * the folders from the strongest to the weakest, so each name's list is sorted by folder, and the
 * searches rely on that. Find and FindAll read the index, but also look on the disk in the
 * developers' folder, where files may appear later. Skip takes a file out of the index and notes
 * its times, by which FindNew tells whether it has changed since.
 */
#include "game/assets/overrides/OverrideFiles.hpp"

#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "game/content/mods/ModAliases.hpp"
#include "game/log/Logger.hpp"
#include "game/resources/ExtractorFactory.hpp"

namespace Quillmere {

/// Returns none when they can't be read: the folder's files still count.
static ModAliases::Aliases AliasesOf(const Path& root)
{
    try {
        return ModAliases::Read(root);
    } catch (const std::exception& error) {
        Logger("OverrideFiles").LogError("Aliases of {Path} skipped: {Reason}", root.string(), error.what());
        return {};
    }
}

/// Whether a folder may hold replacements, such as "SCX" or "Creatures". Others aren't searched, which could take long:
/// a player may have chosen his home folder by mistake.
static bool IsOfReplacements(const Path& folder)
{
    constexpr std::string_view others[] = {"RESOURCES", "CREATURES", "JSON"};
    const std::string name = Upper(folder.filename().string());
    // The folder's name is looked for as an ending: "scx" becomes ".SCX" and is searched for in
    // the Files of each record type.
    return std::ranges::find(others, name) != std::end(others) ||
           std::ranges::any_of(ExtractorFactory::RecordTypes(), [ending = "." + name](const RecordType& type) {
               return type.Files.find(ending) != std::string_view::npos;
           });
}

// _roots is declared before _developers and so is filled first; the search needs that. When
// `developers` isn't among them, the index becomes _roots.size().
OverrideFiles::OverrideFiles(std::vector<Path> roots, const Path& developers)
    : _roots(std::move(roots)),
      _developers(static_cast<std::size_t>(std::ranges::find(_roots, developers) - _roots.begin()))
{
    for (std::size_t root = 0; root < _roots.size(); root++) {
        // One unreadable folder doesn't cost the others. Add fills _files only at its end, so a
        // walk that fails leaves nothing of its folder behind.
        try {
            Add(root);
        } catch (const std::exception& error) {
            Logger("OverrideFiles").LogError("Folder {Path} skipped: {Reason}", _roots[root].string(), error.what());
        }
    }
}

void OverrideFiles::Add(std::size_t place)
{
    const Path& root = _roots[place];
    std::unordered_map<std::string, Path> own;
    std::unordered_map<std::string, std::vector<std::string>> byStem; // for aliases, which have no ending
    const ModAliases::Aliases aliases = AliasesOf(root);
    // With an alias for "Art/Boat", the folder "Art" is searched as well.
    const auto isNamed = [&aliases](const Path& folder) { // an alias may lead into any folder
        const std::string start = Lower(folder.filename().string()) + "/";
        return std::ranges::any_of(aliases, [&](const auto& alias) { return Lower(alias.second).starts_with(start); });
    };
    constexpr auto way = std::filesystem::directory_options::skip_permission_denied;
    for (std::filesystem::recursive_directory_iterator entry(root, way), end; entry != end; ++entry) {
        // Tested at the top level only; whatever lies below an accepted folder is searched in
        // full. This stops the descent, not the entry itself, so files directly in the root still
        // count.
        if (entry.depth() == 0 && !IsOfReplacements(entry->path()) && !isNamed(entry->path()))
            entry.disable_recursion_pending();
        std::error_code unknown; // a link may lead nowhere
        if (!entry->is_regular_file(unknown))
            continue;
        // "SCX/Options0.PNG" gets the key "scx/options0.png", and its stem "scx/options0" leads to
        // the ending ".png". The path itself keeps its letters, which matter on some file systems.
        const Path name = Lower(entry->path().lexically_relative(root).generic_string());
        own.emplace(name.string(), entry->path());
        byStem[Path(name).replace_extension().generic_string()].push_back(name.extension().string());
    }
    for (const auto& [alias, target] : aliases) {
        const std::string file = Lower(target);
        const auto endings = byStem.find(file);
        if (endings == byStem.end())
            continue;
        // An alias "boat" for "SCX/Options0" adds "boat.png" with the path of that picture.
        // Aliases aren't entered in byStem, so one can't lead to another.
        for (const std::string& ending : endings->second)
            own.emplace(Lower(alias) + ending,
                        // This keeps a file that has the name itself. Of several endings, the first counts.
                        own.at(file + ending));
    }
    // Add runs in the order of the folders, so appending keeps the strongest in front.
    for (auto& [name, path] : own)
        _files[name].push_back({place, std::move(path)});
}

std::optional<Path> OverrideFiles::Find(const std::vector<std::string>& names) const
{
    const File* best = nullptr;
    for (const std::string& name : names) {
        const auto found = _files.find(Lower(name));
        // The comparison is strict, so of two names in the same folder the earlier one stays.
        // front() relies on lists never being empty, which Skip takes care of.
        if (found != _files.end() && (!best || found->second.front().Root < best->Root))
            best = &found->second.front();
    }
    // The disk is asked only if the developers' folder is stronger than the best find. With that
    // folder at 0 and a find in folder 2, a new file would win; a find in folder 0 needs no look.
    // Without a developers' folder the condition is never true.
    if (_developers < (best ? best->Root : _roots.size())) {
        if (auto file = FindNew(names))
            return file;
    }
    return best ? std::optional(best->Where) : std::nullopt;
}

// Looks at the disk on each call, which is how files added after the start are found. A name for
// which JoinInside gives no place is passed over.
std::optional<Path> OverrideFiles::FindNew(const std::vector<std::string>& names) const
{
    for (const std::string& name : names) {
        const auto place = JoinInside(_roots[_developers], name);
        auto file = place ? FindFile(place->parent_path(), place->filename().string()) : std::nullopt;
        if (!file)
            continue;
        // A skipped file is offered again as soon as its own time or that of its document differs
        // from the noted one.
        const auto skipped = _skipped.find(*file);
        if (skipped == _skipped.end() || skipped->second != ChangesOf(*file))
            return file;
    }
    return {};
}

std::vector<Path> OverrideFiles::FindAll(std::string_view name) const
{
    const auto found = _files.find(Lower(name));
    std::vector<File> all = found != _files.end() ? found->second : std::vector<File>();
    // Finds where the developers' folder belongs in the sorted list. With files from folders 0 and
    // 2 and a new one from 1, the list becomes 0, 1, 2 and the result 2, 1, 0.
    const auto developers = std::ranges::lower_bound(all, _developers, {}, &File::Root);
    if (_developers < _roots.size() && (developers == all.end() || developers->Root != _developers)) {
        if (auto file = FindNew({std::string(name)}))
            all.insert(developers, {_developers, std::move(*file)});
    }
    std::vector<Path> files;
    std::ranges::transform(all.rbegin(), all.rend(), std::back_inserter(files), &File::Where);
    return files;
}

void OverrideFiles::Skip(const Path& file)
{
    _skipped[file] = ChangesOf(file);
    // Aliases can put the same file under several names, so the whole index is searched. Empty
    // lists are removed, since Find reads the first entry without asking.
    for (auto place = _files.begin(); place != _files.end();) {
        std::erase_if(place->second, [&file](const File& one) { return one.Where == file; });
        place = place->second.empty() ? _files.erase(place) : std::next(place);
    }
}

auto OverrideFiles::ChangesOf(Path file) -> Changes
{
    // With an error code, a missing file gives a fixed time instead of an exception. Adding or
    // removing the document therefore counts as a change too.
    std::error_code missing;
    const auto own = std::filesystem::last_write_time(file, missing);
    // This replaces the ending in the function's own copy of the path, so the picture's time must
    // be taken before.
    return {own, std::filesystem::last_write_time(file.replace_extension(".json"), missing)};
}

std::vector<std::string> OverrideFiles::Names() const
{
    const auto names = std::views::keys(_files);
    return {names.begin(), names.end()};
}

} // namespace Quillmere
