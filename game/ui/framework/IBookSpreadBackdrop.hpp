#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/tasks/Task.hpp"
#include "engine/ui/ElementPtr.hpp"

namespace Quillmere {

struct BookPage {
    Ui::ElementPtr Surface; // what shows the page
    TexturePtr Page;        // null: a single sheet
    TexturePtr Facing;      // null: the usual one
};
/// Lays the page that shows into an open book, until its surface has left the screen.
class IBookSpreadBackdrop {
public:
    virtual ~IBookSpreadBackdrop() = default;

    virtual Task<> PreloadAsync() { return {}; }
    virtual void Show(BookPage) {}
    virtual void Dim(const Ui::ElementPtr&, float) {} // 0 is dark
    virtual TexturePtr WithTearsOpen(TexturePtr page) { return page; }
    /// For pages that can't be open there: the table beyond their tears, to lay over them. Null: nothing.
    virtual Ui::ElementPtr BeyondTears(const TexturePtr&) { return nullptr; }
};

} // namespace Quillmere
