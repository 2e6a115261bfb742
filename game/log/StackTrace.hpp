#pragma once

#include <string>

namespace Quillmere {

/// The functions that this one was called from, the innermost first, one a line.
std::string StackTrace();

} // namespace Quillmere
