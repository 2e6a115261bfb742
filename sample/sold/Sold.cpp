/*
 * Packs the files of a finished game folder into a zip and an installer, and writes a damaged twin
 * of each beside them. The game's files must be on disk before this runs.
 */
#include "sample/sold/Sold.hpp"

#include "engine/base/Files.hpp"
#include "engine/base/Zip.hpp"
#include "game/content/names/GameFolder.hpp"
#include "sample/sold/Installer.hpp"

namespace Quillmere::Sample {

void WriteSold(const Path& game, const Path& folder)
{
    constexpr std::uint64_t most = 256 << 20;
    std::vector<std::pair<std::string, Path>> zipped;
    // The manual goes into the installer but not into the zip.
    std::vector<InstalledFile> installed{{"{app}\\manual.txt", Data(3000, std::byte{'m'})}};
    std::vector<std::string_view> files(GameFolder::Required.begin(), GameFolder::Required.end());
    files.push_back("THORN.EXE");
    for (const std::string_view name : files) {
        zipped.emplace_back(fmt::format("Old games/Thornwake/{}", name), game / name);
        installed.push_back({fmt::format("{{app}}\\{}", name), ReadFile(game / name, most)});
    }
    std::filesystem::create_directories(folder);
    WriteZip(folder / "thornwake.zip", zipped);
    Data damaged = ReadFile(folder / "thornwake.zip", most);
    // The length stays the same: in a zip of 10000 bytes, bytes 5000 to 5099 become zero. The zip
    // must be long enough to have 100 bytes after its middle.
    std::ranges::fill(std::span(damaged).subspan(damaged.size() / 2, 100), std::byte{});
    WriteFile(folder / "damaged.zip", damaged);
    WriteFile(folder / "setup_thornwake_1.02.exe", EncodeInstaller(installed));
    WriteFile(folder / "setup_thornwake_damaged.exe", EncodeInstaller(installed, {.ChunkIsDamaged = true}));
}

} // namespace Quillmere::Sample
