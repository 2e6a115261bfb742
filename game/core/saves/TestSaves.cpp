/*
 * Copies prepared saves from a folder beside the game's own into a save folder, overwriting files
 * of the same name. A missing source ends the work quietly, and a failure is logged without
 * reaching the caller.
 */
#include "game/core/saves/TestSaves.hpp"

#include "engine/base/Files.hpp"
#include "engine/base/Log.hpp"
#include "engine/platform/Folders.hpp"

namespace Quillmere {

Path TestSaves::ExtrasOf(const Path& gameFolder)
{
    // The empty name adds a trailing separator if there is none, and `parent_path` then removes
    // just that. Both "games/sample" and "games/sample/" thus lead to "sample-extras".
    Path extras = std::filesystem::absolute(gameFolder / "").lexically_normal().parent_path();
    return extras += "-extras";
}

void TestSaves::Seed(const Path& gameFolder, const Path& dataFolder)
{
    constexpr std::uint64_t largest = 1 << 20;
    const Path saves = dataFolder / "Saves";
    try {
        // `absolute` would turn an empty folder into the working directory, so it is replaced by
        // an empty path, which doesn't exist.
        const Path prepared = gameFolder.empty() ? Path() : ExtrasOf(gameFolder) / "TestSaves";
        if (!std::filesystem::exists(prepared))
            return;
        const Path kit = saves / "TESTKIT.G20";
        MakePrivateFolder(kit);
        int count = 0;
        for (const auto& save : std::filesystem::directory_iterator(prepared)) {
            ReplaceFile(kit / save.path().filename(), ReadFile(save.path(), largest));
            count++;
        }
        Log("").Write(LogLevel::Information, fmt::format("Seeded {} test saves into {}.", count, kit.string()));
    } catch (const std::exception& error) {
        Log("").Write(LogLevel::Error,
                      fmt::format("Failed to seed the test saves under {}: {}", saves.string(), error.what()));
    }
}

} // namespace Quillmere
