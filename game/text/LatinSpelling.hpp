#pragma once

#include <string>

namespace Quillmere {

/// A letter of any script in plain Latin ones: 'Ж' gives "Zh", '東' "dong". Empty when it has no such spelling.
/// The first call takes some hundredths of a second.
std::string LatinSpelling(char32_t letter);

} // namespace Quillmere
