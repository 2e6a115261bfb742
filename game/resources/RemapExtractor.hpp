#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/RemapResource.hpp"

namespace Quillmere::RemapExtractor {

/// Any .RMP: tables that turn pens into other pens.
RemapResource Extract(std::string_view id, Stream& resourceStream);

} // namespace Quillmere::RemapExtractor
