#pragma once

#include <string_view>

namespace Quillmere {

/// The text of a table that is compiled in. Throws InvalidOperation when there is none of that name.
std::string_view EmbeddedDocument(std::string_view name);

} // namespace Quillmere
