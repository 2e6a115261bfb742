#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/ui/ElementPtr.hpp"

namespace Quillmere {

struct BookPage {
    Ui::ElementPtr Surface; // the element that shows the page
    TexturePtr Page;        // null: a loose sheet, drawn without a book
    TexturePtr Facing;      // the opposite page; null: the usual one
};
/// Draws an open book around a page, until the page's surface has left the screen.
class IBookSpreadBackdrop {
public:
    virtual ~IBookSpreadBackdrop() = default;

    virtual void Preload() {}
    virtual void Show(BookPage) {}
    virtual void Dim(const Ui::ElementPtr&, float) {} // a page's surface, and the book's light from 0 (dark) to 1
    virtual TexturePtr WithTearsOpen(TexturePtr page) { return page; }
    /// An element that draws the table beyond a page's torn edge. Null when there is nothing to draw.
    virtual Ui::ElementPtr BeyondTears(const TexturePtr&) { return nullptr; }
};

} // namespace Quillmere
