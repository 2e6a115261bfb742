#pragma once

#include "engine/base/Geometry.hpp"
#include "game/records/RemapResource.hpp"

#include <span>

namespace Quillmere {

/// The colour that the last table of `fog` gives most often. Grey without a table.
Rgba FogColorOf(const RemapResource* fog, std::span<const Rgba> palette);

} // namespace Quillmere
