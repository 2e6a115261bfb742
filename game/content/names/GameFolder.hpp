#pragma once

#include "engine/base/Stream.hpp"

#include <array>
#include <optional>
#include <string_view>

/// Finds files in the player's copy of the old game, whatever the case of their names.
namespace Quillmere::GameFolder {

/// The files that a copy must have. Reports list them in this order, and imports give them these names.
inline constexpr std::array<std::string_view, 3> Required = {"VELMARK.001", "ZAZ.IR", "STARTUP.GAM"};
inline constexpr std::string_view ResourceConfig = "RESOURCE.CFG";
inline constexpr std::int64_t MostBytes = 1 << 30; // larger files aren't read

/// Looks in this folder only. Folders in `fileName` are ignored.
std::optional<Path> Find(const Path& directory, std::string_view fileName);
/// Looks in the folder itself, then in __support/save.
std::optional<Path> FindResourceConfig(const Path& directory);

} // namespace Quillmere::GameFolder
