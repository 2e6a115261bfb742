#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/FixedObjectSet.hpp"

namespace Quillmere::ObjFixedExtractor {

/// OBJFIXED.DAT: containers in groups, each with its count.
FixedObjectSet Extract(std::string_view id, Stream& resourceStream);

} // namespace Quillmere::ObjFixedExtractor
