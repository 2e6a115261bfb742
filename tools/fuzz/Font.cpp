/*
 * Loads arbitrary bytes as a font face, then measures and rasterizes a few letters in plain and
 * emphasized form.
 */
#include "engine/ui/drawing/Font.hpp"
#include "tests/support/SquareFont.hpp"
#include "tools/fuzz/Fuzz.hpp"

using namespace Quillmere;

FUZZ(Font, "font", {SquareFontFile({{' ', 300}, {'a', 500}, {'b', 1000}})})
{
    const auto face = Ui::FontFace::Load({data.begin(), data.end()}, "fuzz");
    if (!face)
        return;
    // The seed font is given only the first three; the last two ask for letters outside it.
    for (const char32_t letter : {U' ', U'a', U'b', U'c', U'…'}) {
        face->Advance(letter);
        for (const bool isStrong : {false, true})
            face->Rasterize(letter, {.pixelsPerEm = 30, .shift = 0.25f, .emphasis = {isStrong, isStrong}});
    }
}
