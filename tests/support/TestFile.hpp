#pragma once

#include "engine/base/Stream.hpp"

#include <string_view>

namespace Quillmere {

/// A file below tests/, found from any folder of the project: TestFile("engine/ui/layout-cases.json").
Path TestFile(std::string_view name);

} // namespace Quillmere
