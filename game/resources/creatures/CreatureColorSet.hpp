#pragma once

#include "game/records/ColorRemapTable.hpp"
#include "game/records/ImageSet.hpp"

/// Creatures come in several colours: one set of pictures whose pens pass through a table, the colour set.
namespace Quillmere::CreatureColorSet {

using Lut = decltype(ColorRemapTable::Lut);

/// "GOBLIN_CS2" gives "GOBLIN" and 2; a key without a colour set gives itself and -1.
std::pair<std::string, int> ParseVariantKey(std::string_view key);
/// Reads the first 256 bytes.
Lut ReadLut(Stream&);
void Apply(ImageSet&, const Lut&);

} // namespace Quillmere::CreatureColorSet
