#include "game/assets/overrides/OverrideFiles.hpp"

#include "engine/base/Text.hpp"
#include "game/content/mods/ModAliases.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

/// The files count without them.
static ModAliases::Aliases AliasesOf(const Path& root)
{
    try {
        return ModAliases::Read(root);
    } catch (const std::exception& error) {
        Logger("OverrideFiles").LogError("Aliases of {Path} skipped: {Reason}", root.string(), error.what());
        return {};
    }
}

OverrideFiles::OverrideFiles(std::vector<Path> roots) : _roots(std::move(roots))
{
    for (const Path& root : _roots) {
        try {
            Add(root);
        } catch (const std::exception& error) {
            Logger("OverrideFiles").LogError("Folder {Path} skipped: {Reason}", root.string(), error.what());
        }
    }
}

void OverrideFiles::Add(const Path& root)
{
    std::unordered_map<std::string, Path> own;
    std::unordered_map<std::string, std::vector<std::string>> byStem; // for aliases, which have no ending
    constexpr auto way = std::filesystem::directory_options::skip_permission_denied;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root, way)) {
        std::error_code unknown; // a link may lead nowhere
        if (!entry.is_regular_file(unknown))
            continue;
        const Path name = Lower(entry.path().lexically_relative(root).generic_string());
        own.emplace(name.string(), entry.path());
        byStem[Path(name).replace_extension().generic_string()].push_back(name.extension().string());
    }
    for (const auto& [alias, target] : AliasesOf(root)) {
        const std::string file = Lower(target);
        const auto endings = byStem.find(file);
        if (endings == byStem.end())
            continue;
        for (const std::string& ending : endings->second)
            own.emplace(Lower(alias) + ending,
                        own.at(file + ending)); // a file of that name is stronger, then the first
    }
    for (auto& [name, path] : own)
        _files[name].push_back(std::move(path));
}

const Path* OverrideFiles::Find(std::string_view name) const
{
    const auto found = _files.find(Lower(name));
    return found == _files.end() ? nullptr : &found->second.front();
}

std::vector<Path> OverrideFiles::FindAll(std::string_view name) const
{
    const auto found = _files.find(Lower(name));
    return found == _files.end() ? std::vector<Path>()
                                 : std::vector<Path>(found->second.rbegin(), found->second.rend());
}

void OverrideFiles::Skip(const Path& file)
{
    for (auto place = _files.begin(); place != _files.end();) {
        std::erase(place->second, file);
        place = place->second.empty() ? _files.erase(place) : std::next(place);
    }
}

std::vector<std::string> OverrideFiles::NamesBelow(std::string_view folder) const
{
    std::vector<std::string> names;
    const std::string start = Lower(folder) + "/";
    for (const auto& [name, files] : _files) {
        if (name.starts_with(start))
            names.push_back(name);
    }
    std::ranges::sort(names);
    return names;
}

} // namespace Quillmere
