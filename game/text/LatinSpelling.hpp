#pragma once

#include <string>

namespace Quillmere {

/// A letter or digit of any script in plain Latin ones: 'Ж' gives "Zh", '２' "2". Empty when it has no such spelling.
/// The first call takes some hundredths of a second.
std::string LatinSpelling(char32_t letter);

} // namespace Quillmere
