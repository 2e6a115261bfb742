#pragma once

#include "engine/base/Geometry.hpp"

#include <cstdint>
#include <map>
#include <vector>

/// Colours that are mixed into a fighter's picture while a spell is on him, as strongly as their alpha says.
namespace Quillmere::SpellTints {

inline constexpr Rgba Red{0.8f, 0.36f, 0.14f, 0.6f};
inline constexpr Rgba White{1, 1, 1, 0.45f};

/// The colour for a SpellVisual::Tint. It is the average of the new colours in `remaps[tint]`.
Rgba For(int tint, const std::vector<Rgba>& palette, const std::vector<std::map<std::uint8_t, std::uint8_t>>& remaps);

} // namespace Quillmere::SpellTints
