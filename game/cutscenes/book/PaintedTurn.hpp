#pragma once

#include "game/cutscenes/book/OpenBook.hpp"

namespace Quillmere {

namespace Ui {
class Painter;
}

struct PaintedTurn {
    TexturePtr Before; // the whole window, with the old page
    Rect Window;
    const OpenBook& From;
    const OpenBook& To; // has the next page
    TexturePtr Crease;
};

/// `part` is how far the page has turned, from 0 to 1.
void PaintTurn(Ui::Painter& painter, const PaintedTurn& turn, float part);

} // namespace Quillmere
