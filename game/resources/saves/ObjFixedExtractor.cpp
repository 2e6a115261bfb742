/*
 * Reads groups of containers, each led by a 16-bit count, into one flat list that doesn't keep the
 * borders of the groups.
 */
#include "game/resources/saves/ObjFixedExtractor.hpp"

#include "engine/base/BinaryReader.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"

namespace Quillmere {

FixedObjectSet ObjFixedExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    FixedObjectSet set{.Id = std::string(id)};
    while (reader.Left() > 1) { // a single byte at the end is ignored
        // The count is read once, and 0 leads straight to the next group.
        for (int left = reader.U16(); left > 0; left--)
            set.Containers.push_back(SaveGameExtractor::ParseContainer(reader));
    }
    return set;
}

} // namespace Quillmere
