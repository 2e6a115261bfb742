#pragma once

#include "engine/base/Geometry.hpp"
#include "game/records/RemapResource.hpp"

#include <span>

namespace Quillmere {

/// The colour that most pens get by the last table of `fog`. Grey without a table.
Rgba FogColorOf(const RemapResource* fog, std::span<const Rgba> palette);

} // namespace Quillmere
