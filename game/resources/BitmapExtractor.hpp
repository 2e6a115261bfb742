#pragma once

#include "game/records/ImageSet.hpp"

namespace Quillmere::BitmapExtractor {

/// Reads a .BMX file: a set of small pictures.
ImageSet Extract(std::string_view id, Stream& resourceStream);

/// "FOO.BMX[2]", the id of a picture, gives "FOO.BMX" and 2; any other key gives itself and 0. Throws Format when the
/// brackets hold no number. Unused.
std::pair<std::string, int> GetNameAndIndex(std::string_view key);

} // namespace Quillmere::BitmapExtractor
