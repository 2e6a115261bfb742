/*
 * Splits colour-set numbers off sprite keys, and reads and applies the tables that replace palette
 * indices.
 */
#include "game/resources/creatures/CreatureColorSet.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"

namespace Quillmere {

std::pair<std::string, int> CreatureColorSet::ParseVariantKey(std::string_view key)
{
    constexpr std::string_view mark = "_CS";
    std::size_t at = key.size();
    // Searches from the end, so the last mark counts: "A_CS1_CS2" gives "A_CS1" and 2.
    while (at > 0 && !SameIgnoringCase(key.substr(at, mark.size()), mark))
        at--;
    try {
        if (SameIgnoringCase(key.substr(at, mark.size()), mark))
            return {std::string(key.substr(0, at)), ParseInt(key.substr(at + mark.size()))};
    } catch (const Error&) { // the mark is part of the name
    }
    // Reached without a mark, or when no number follows it, as in "ORC_CSX".
    return {std::string(key), -1};
}

CreatureColorSet::Lut CreatureColorSet::ReadLut(Stream& stream)
{
    Lut lut;
    if (stream.Read(std::as_writable_bytes(std::span(lut))) < lut.size())
        throw Errors::EndOfStream("CSx.DAT shorter than 256 bytes");
    return lut;
}

void CreatureColorSet::Apply(ImageSet& set, const Lut& lut)
{
    for (BmImage& image : set.Images) {
        // Changes the pixels in place, so a second call would map them twice.
        for (std::byte& pen : image.BitMapData)
            pen = std::byte{lut[std::to_integer<std::size_t>(pen)]};
    }
}

} // namespace Quillmere
