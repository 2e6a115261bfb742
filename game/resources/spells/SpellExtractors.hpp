/*
 * Declares the spell extractors, one namespace for each layout, so that functions of the same name
 * can be told apart when a row takes them as template arguments.
 */
#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/spells/Spells.hpp"

namespace Quillmere {

namespace SpellExtractor {
SpellList Extract(std::string_view id, Stream& resourceStream);
}
namespace SpellDocExtractor {
SpellDescriptions Extract(std::string_view id, Stream& resourceStream);
}
namespace SpellAffinityExtractor {
SpellAffinityTable Extract(std::string_view id, Stream& resourceStream);
}
namespace SpellBookPageExtractor {
SpellBookPage Extract(std::string_view id, Stream& resourceStream);
}
namespace SpellSymbolExtractor {
// The id must be the file's name, since the category is taken from its number.
SpellSymbolLayout Extract(std::string_view id, Stream& resourceStream);
}
namespace CastRingExtractor {
CastRing Extract(std::string_view id, Stream& resourceStream);
}

} // namespace Quillmere
