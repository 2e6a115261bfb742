#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/RemapResource.hpp"

namespace Quillmere::RemapExtractor {

/// Reads a .RMP file: tables that replace palette indices by others.
RemapResource Extract(std::string_view id, Stream& resourceStream);

} // namespace Quillmere::RemapExtractor
