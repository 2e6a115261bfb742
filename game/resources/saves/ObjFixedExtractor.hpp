#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/FixedObjectSet.hpp"

namespace Quillmere::ObjFixedExtractor {

/// Reads OBJFIXED.DAT.
FixedObjectSet Extract(std::string_view id, Stream& resourceStream);

} // namespace Quillmere::ObjFixedExtractor
