#pragma once

#include <string_view>

namespace Quillmere {

/// Tells a screen's designer that a length can't be used as it is written, and what happens now.
void RefuseUnresolvable(std::string_view field, std::string_view authored, std::string_view consequence);

} // namespace Quillmere
