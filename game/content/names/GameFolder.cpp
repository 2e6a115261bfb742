/*
 * Looks up files of the old game by their bare names through FindFile; only the resource settings
 * have a second folder to fall back on.
 */
#include "game/content/names/GameFolder.hpp"

#include "engine/base/Files.hpp"

namespace Quillmere {

std::optional<Path> GameFolder::Find(const Path& directory, std::string_view fileName)
{
    return FindFile(directory, Path(fileName).filename().string());
}

std::optional<Path> GameFolder::FindResourceConfig(const Path& directory)
{
    if (const auto found = Find(directory, ResourceConfig))
        return found;
    return Find(directory / "__support" / "save", ResourceConfig);
}

} // namespace Quillmere
