#pragma once

#include "engine/base/Geometry.hpp"
#include "game/records/RemapResource.hpp"

#include <span>

namespace Quillmere {

/// The fog has the colour into which the last table of `fog` turns most pens. Grey without a table.
Rgba FogColorOf(const RemapResource* fog, std::span<const Rgba> palette);

} // namespace Quillmere
