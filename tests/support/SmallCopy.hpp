#pragma once

#include "engine/base/Stream.hpp"

#include <map>
#include <string>

namespace Quillmere {

/// The least that passes for a copy of the old game: its files are sound, and tell which copy they are from.
std::map<std::string, Data> SmallCopy(std::string_view copy = "");
/// Makes the folder if it isn't there.
void WriteSmallCopy(const Path& folder, std::string_view copy = "");

} // namespace Quillmere
