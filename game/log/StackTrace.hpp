#pragma once

#include <string>

namespace Quillmere {

/// The functions that lead to this call, the innermost first, one a line.
std::string StackTrace();

} // namespace Quillmere
