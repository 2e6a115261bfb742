#pragma once

#include "engine/base/Stream.hpp"

#include <map>
#include <optional>
#include <string>

/// "aliases.json" in a folder of replacements: one picture stands for several. Names are "SCX/TITLE" or "BMX/HEADS/3".
namespace Quillmere::ModAliases {

inline constexpr std::string_view FileName = "aliases.json";

using Aliases = std::map<std::string, std::string>; // the picture that stands for each name

/// None when it isn't an object of texts.
std::optional<Aliases> Parse(std::string_view json);
/// Empty without a file that can be read. What would lead out of the folder is left out.
Aliases Read(const Path& folder);

} // namespace Quillmere::ModAliases
