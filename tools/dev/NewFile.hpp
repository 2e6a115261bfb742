#pragma once

#include <string>

namespace Quillmere::Tools {

/// Throws when a file is there already: somebody may have painted or written in it.
void CheckIsNew(const std::string& file);

} // namespace Quillmere::Tools
