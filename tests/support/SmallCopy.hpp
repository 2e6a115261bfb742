#pragma once

#include "engine/base/Stream.hpp"

#include <map>
#include <string>

namespace Quillmere {

/// The smallest files that pass for a copy of the old game. `copy` tells one copy from another.
std::map<std::string, Data> SmallCopy(std::string_view copy = "");
/// Makes the folder if it isn't there.
void WriteSmallCopy(const Path& folder, std::string_view copy = "");

} // namespace Quillmere
