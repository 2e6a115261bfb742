#pragma once

#include <string_view>

namespace Quillmere {

/// Whether a name fits a pattern, such as "Z##SLOT*": '#' stands for a digit, '*' for any characters or none.
bool FitsPattern(std::string_view name, std::string_view pattern);

} // namespace Quillmere
