/*
 * Offers the choice of a spell's one-time and lingering visuals, with the palette indices that go
 * with them.
 */
#pragma once

#include "game/records/fights/SpellVisual.hpp"
#include "game/records/spells/Spells.hpp"

namespace Quillmere::SpellVisuals {

// Indices into the palette
inline constexpr int StormFlashColour = 3;
inline constexpr int CinderrainColour = 208;
inline constexpr int HaloSparkleColour = 208;

SpellVisual OneShot(int spellId, const Spell& spell, int magnitude);
LingeringVisual Lingering(const Spell& spell);

} // namespace Quillmere::SpellVisuals
