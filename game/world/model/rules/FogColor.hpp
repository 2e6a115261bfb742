#pragma once

#include "engine/base/Geometry.hpp"
#include "game/records/RemapResource.hpp"

#include <span>

namespace Quillmere {

/// The fog of a zone has the colour that most pens of its last remap table turn into. Grey without one.
Rgba FogColorOf(const RemapResource* fog, std::span<const Rgba> palette);

} // namespace Quillmere
