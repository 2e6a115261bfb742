#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/ui/ElementPtr.hpp"
#include "game/records/books/PageSpine.hpp"

namespace Quillmere {

/// How far each row of a page reaches from the spine to the torn edge, as a part of the width. The top row comes first.
using PageEdge = std::shared_ptr<const std::vector<float>>;

/// A page of the book that lies open on the table, and what lies around it. Places are on the panel.
struct OpenBook {
    Ui::ElementPtr Surface; // shows the page
    Rect Page;
    SpineSide Spine{};     // NotAPage: a single sheet
    PageEdge Edge;         // of the page
    Rect Facing;           // the page beyond the spine
    TexturePtr FacingPage; // null: there is none
    bool IsFacingMirrored = false;
    Rect Crease; // over the spine
    float Light = 1;

    bool operator==(const OpenBook&) const = default;

    /// Places the facing page and the crease beside the page. `drop` is how much lower the facing one lies, as a part
    /// of its height.
    void Spread(float drop);
    /// Whether a page that is turned in that book comes to lie on this one.
    bool LiesLike(const OpenBook&) const;
};

} // namespace Quillmere
