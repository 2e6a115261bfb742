#pragma once

#include "game/records/RemapResource.hpp"

#include <string_view>
#include <vector>

/// The remap files that tint whoever is hit by a spell.
namespace Quillmere::SpellRemap {

std::string_view FileFor(int remapNumber);
/// The pens that mapping 0 leads to, in its order. Empty when there is no such mapping, or no resource.
std::vector<int> TargetPens(const RemapResource*);

} // namespace Quillmere::SpellRemap
