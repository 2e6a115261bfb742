/*
 * Wraps the table that CreatureColorSet::ReadLut reads from the stream in a record under the given
 * id.
 */
#include "game/resources/creatures/ColorRemapTableExtractor.hpp"

#include "game/resources/creatures/CreatureColorSet.hpp"

namespace Quillmere {

ColorRemapTable ColorRemapTableExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    return {.Id = std::string(id), .Lut = CreatureColorSet::ReadLut(resourceStream)};
}

template const TypeInfo& TypeOf<ColorRemapTable>();

} // namespace Quillmere
