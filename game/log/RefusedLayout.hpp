#pragma once

#include <string_view>

namespace Quillmere {

/// Logs that a length in a screen's layout can't be used as written, and what happens instead.
void RefuseUnresolvable(std::string_view field, std::string_view authored, std::string_view consequence);

} // namespace Quillmere
