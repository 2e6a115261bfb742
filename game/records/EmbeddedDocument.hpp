#pragma once

#include <string_view>

namespace Quillmere {

/// A text file that is compiled into the program. Throws InvalidOperation for an unknown name.
std::string_view EmbeddedDocument(std::string_view name);

} // namespace Quillmere
