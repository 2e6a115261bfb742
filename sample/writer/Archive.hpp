#pragma once

#include "engine/base/Stream.hpp"

#include <map>

namespace Quillmere::Sample {

/// The files of an archive by name, such as "GAME.FNT". A name has at most 12 letters.
using ArchivedFiles = std::map<std::string, Data>;

/// The file VELMARK.001: names, sizes and data, one after the other.
Data EncodeArchive(const ArchivedFiles&);

} // namespace Quillmere::Sample
