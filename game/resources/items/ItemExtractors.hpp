/*
 * Declares the extractors for object kinds and object names, each in a namespace of its own.
 */
#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/items/ObjectInfo.hpp"

namespace Quillmere {

namespace ObjectInfoSetExtractor {
ObjectInfoSet Extract(std::string_view id, Stream& resourceStream);
}
namespace OnamesExtractor {
ObjectNames Extract(std::string_view id, Stream& resourceStream);
}

} // namespace Quillmere
