#pragma once

#include "game/records/fights/SpellVisual.hpp"
#include "game/records/spells/Spells.hpp"

/// What spells look like.
namespace Quillmere::SpellVisuals {

// Pens
inline constexpr int StormFlashColour = 3;
inline constexpr int CinderrainColour = 208;
inline constexpr int HaloSparkleColour = 208;

/// When it is cast, by how strong it is.
SpellVisual OneShot(int spellId, const Spell& spell, int magnitude);
/// While it lasts.
LingeringVisual Lingering(const Spell& spell);

} // namespace Quillmere::SpellVisuals
