#pragma once

#include "engine/base/Stream.hpp"

#include <map>
#include <optional>
#include <string>

/// Reads "aliases.json", in which a mod lets one picture stand for several. Names are "SCX/TITLE" or "BMX/HEADS/3".
namespace Quillmere::ModAliases {

inline constexpr std::string_view FileName = "aliases.json";

using Aliases = std::map<std::string, std::string>; // from a picture's name to the one that is shown for it

/// None when `json` isn't an object of texts.
std::optional<Aliases> Parse(std::string_view json);
/// Empty without a valid file. Leaves out pictures outside the folder.
Aliases Read(const Path& folder);

} // namespace Quillmere::ModAliases
