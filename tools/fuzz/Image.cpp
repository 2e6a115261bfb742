/*
 * Feeds arbitrary bytes to the image decoder, starting from a tiny PNG.
 */
#include "engine/graphics/Image.hpp"
#include "tools/fuzz/Fuzz.hpp"

using namespace Quillmere;

FUZZ(Image, "image", {EncodePng({3, 2, std::vector<Pixel>(6, Pixel{10, 20, 30, 255})})})
{
    DecodeImage(data);
}
