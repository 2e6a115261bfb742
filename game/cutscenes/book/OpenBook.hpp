#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/ui/ElementPtr.hpp"
#include "game/records/books/PageSpine.hpp"

namespace Quillmere {

/// How far a page reaches from its spine to its torn edge, as a part of its width: for each row of its picture, the top
/// one first.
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

    /// Lays the facing page and the crease around a page. The facing one may lie a little lower, by a part of its
    /// height.
    void Spread(float drop);
    /// Whether a page that turned away from that book comes to lie on this one.
    bool LiesLike(const OpenBook&) const;
};

} // namespace Quillmere
