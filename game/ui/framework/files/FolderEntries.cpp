/*
 * Reads a folder into a sorted list, passing its folders and regular files through the caller's
 * filter before ranking them. If reading fails midway, it throws and returns nothing of what it
 * found.
 */
#include "game/ui/framework/files/FolderEntries.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"

namespace Quillmere {

std::string FolderEntries::TextOf(const Path& name)
{
    return Utf8(CodePoints(name.string()));
}

std::vector<FolderEntry> FolderEntries::Read(const Path& folder, const std::function<bool(const FolderEntry&)>& filter)
{
    struct Ranked {
        int group = 0;
        std::string letters; // the name in lower case
        FolderEntry entry;
    };
    std::vector<Ranked> found;
    std::error_code error;
    std::filesystem::directory_iterator next(folder, error);
    for (; !error && next != std::filesystem::directory_iterator(); next.increment(error)) {
        std::error_code unknown; // links in a circle are neither folder nor file
        const bool isFolder = next->is_directory(unknown);
        if (!isFolder && !next->is_regular_file(unknown))
            continue;
        // Place keeps the path as the system gave it, while Name is text for showing.
        FolderEntry entry{next->path(), TextOf(next->path().filename()), isFolder};
        if (filter && !filter(entry))
            continue;
        // The groups are 0 to 3: folders, files, hidden folders, hidden files. Braces evaluate
        // from left to right, so the name is read before the entry is moved.
        found.push_back({(entry.IsHidden() ? 2 : 0) + (isFolder ? 0 : 1), Lower(entry.Name), std::move(entry)});
    }
    if (error)
        Errors::ThrowSystemError(error.value(), folder.string());
    // The exact name settles ties such as "Readme" and "README".
    std::ranges::sort(found, {}, [](const Ranked& one) { return std::tie(one.group, one.letters, one.entry.Name); });

    std::vector<FolderEntry> entries;
    entries.reserve(found.size());
    for (Ranked& one : found)
        entries.push_back(std::move(one.entry));
    return entries;
}

} // namespace Quillmere
