#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/locations/GdsScene.hpp"

namespace Quillmere::GdsSceneExtractor {

inline constexpr int LabelLength = 13; // bytes of the animation's name

GdsScene Extract(std::string_view id, Stream& resourceStream);

} // namespace Quillmere::GdsSceneExtractor
