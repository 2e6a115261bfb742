#pragma once

#include "game/cutscenes/book/OpenBook.hpp"

namespace Quillmere {

namespace Ui {
class Painter;
}

/// What one sees while a page turns over the spine.
struct PaintedTurn {
    TexturePtr Before; // the whole window, with the old page
    Rect Window;
    const OpenBook& From;
    const OpenBook& To; // on which it lands
    TexturePtr Crease;
};

/// At a part of the way, from 0 to 1.
void PaintTurn(Ui::Painter& painter, const PaintedTurn& turn, float part);

} // namespace Quillmere
