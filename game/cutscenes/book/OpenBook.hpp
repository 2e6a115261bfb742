#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/ui/ElementPtr.hpp"
#include "game/records/books/PageSpine.hpp"

namespace Quillmere {

/// How far the paper reaches from the spine to the torn edge, as a share of the page's width: a value for each row of
/// pixels, the top row first.
using PageEdge = std::shared_ptr<const std::vector<float>>;

/// The visible page of an open book, and what is drawn around it. Rectangles are in units of Ui::Panel.
struct OpenBook {
    Ui::ElementPtr Surface; // the element that shows the page
    Rect Page;
    SpineSide Spine{}; // NotAPage: a loose sheet, which has none
    PageEdge Edge;
    Rect Facing;           // the page beyond the spine
    TexturePtr FacingPage; // null when there is none
    bool IsFacingMirrored = false;
    Rect Crease;
    float Light = 1;

    bool operator==(const OpenBook&) const = default;

    /// Places Facing and Crease beside the page. The facing page lies lower by `drop`, a part of its height.
    void Spread(float drop);
    /// Whether the page can turn to that of `other`: both have the same place, and the spine on the same side.
    bool LiesLike(const OpenBook& other) const;
};

} // namespace Quillmere
