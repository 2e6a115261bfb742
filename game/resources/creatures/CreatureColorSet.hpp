#pragma once

#include "game/records/ColorRemapTable.hpp"
#include "game/records/ImageSet.hpp"

/// Recolours creatures. A colour set is a table that replaces the palette indices of their pictures.
namespace Quillmere::CreatureColorSet {

using Lut = decltype(ColorRemapTable::Lut);

/// "GOBLIN_CS2" gives "GOBLIN" and 2; a key without a colour set gives itself and -1.
std::pair<std::string, int> ParseVariantKey(std::string_view key);
Lut ReadLut(Stream&);
void Apply(ImageSet&, const Lut&);

} // namespace Quillmere::CreatureColorSet
