#pragma once

#include "engine/base/Stream.hpp"

#include <array>
#include <optional>
#include <string_view>

/// The folder with the player's copy of the old game. Letter case never matters in it.
namespace Quillmere::GameFolder {

/// What a usable copy must hold. Reports and imports keep this order and these names.
inline constexpr std::array<std::string_view, 3> Required = {"VELMARK.001", "ZAZ.IR", "STARTUP.GAM"};
inline constexpr std::string_view ResourceConfig = "RESOURCE.CFG";

/// Looks in this folder only, not below it. Of a name with folders only the last part counts.
std::optional<Path> Find(const Path& directory, std::string_view fileName);
/// Looks in the folder itself, then in __support/save.
std::optional<Path> FindResourceConfig(const Path& directory);

} // namespace Quillmere::GameFolder
