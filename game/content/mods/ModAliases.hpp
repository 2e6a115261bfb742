#pragma once

#include "engine/base/Stream.hpp"

#include <map>
#include <optional>
#include <string>

/// "aliases.json" in a folder of replacements: one picture stands for several. Names are "SCX/TITLE" or "BMX/HEADS/3".
namespace Quillmere::ModAliases {

inline constexpr std::string_view FileName = "aliases.json";

using Aliases = std::map<std::string, std::string>; // the picture that stands for each name

/// None when `json` isn't an object of texts.
std::optional<Aliases> Parse(std::string_view json);
/// Empty when there is no file that can be read. Leaves out names that would lead out of the folder.
Aliases Read(const Path& folder);

} // namespace Quillmere::ModAliases
