/*
 * Feeds arbitrary bytes to the indexed PNG reader; the seed's 600 indices are 30 times 20.
 */
#include "game/resources/IndexedPng.hpp"

#include "game/resources/PngEncoder.hpp"
#include "tools/fuzz/Fuzz.hpp"

using namespace Quillmere;

FUZZ(IndexedPng, "indexed png",
     {PngEncoder::Indexed({.Width = 30, .Height = 20, .Indices = Data(600), .Palette = std::vector<Color>(3)})})
{
    IndexedPng::TryRead(data);
}
