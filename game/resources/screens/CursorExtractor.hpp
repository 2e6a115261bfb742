#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/CursorSet.hpp"

namespace Quillmere::CursorExtractor {

/// The mouse pointers of a set of pictures, such as POINTER.BMX.
CursorSet Extract(std::string_view id, Stream& resourceStream);

} // namespace Quillmere::CursorExtractor
