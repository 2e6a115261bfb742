/*
 * Splits a file into tables of 256 bytes and keeps of each only the pens that change.
 */
#include "game/resources/RemapExtractor.hpp"

#include "engine/base/BinaryReader.hpp"

namespace Quillmere {

RemapResource RemapExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    RemapResource remap;
    remap.Id = id;
    // A rest of fewer than 256 bytes is ignored: 600 bytes give tables 0 and 1.
    for (int number = 0; reader.Left() >= 256; number++) {
        auto& mapping = remap.Mappings[number];
        for (int pen = 0; pen < 256; pen++) {
            if (const int to = reader.U8(); to != 0 && to != pen) // 0 means no change
                mapping[static_cast<std::uint8_t>(pen)] = static_cast<std::uint8_t>(to);
        }
    }
    return remap;
}

template const TypeInfo& TypeOf<RemapResource>();

} // namespace Quillmere
