/*
 * Wraps the table that CreatureColorSet reads from the stream in a record with the given id.
 */
#include "game/resources/ColorRemapTableExtractor.hpp"

#include "game/resources/CreatureColorSet.hpp"

namespace Quillmere {

ColorRemapTable ColorRemapTableExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    return {.Id = std::string(id), .Lut = CreatureColorSet::ReadLut(resourceStream)};
}

} // namespace Quillmere
