#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/base/Signal.hpp"
#include "engine/ui/ElementPtr.hpp"

namespace Quillmere {

/// The element is for marks upon it.
struct WorldPicture {
    Ui::ElementPtr Element;
    Connection Shown;
};
/// Pieces of the travel screen for others. They keep themselves up to date.
class ITravelPieces {
public:
    virtual ~ITravelPieces() = default;

    /// What the world's camera sees, in the screen's old window or in a canonical rectangle.
    virtual WorldPicture ShowWorld(Ui::ElementPtr, std::optional<Rect>) { return {}; }
    virtual Connection ShowHeads(Ui::ElementPtr, int) { return {}; } // in the screen's places from this action id on
    virtual Connection ShowCompass(Ui::ElementPtr, Rect) { return {}; }
    virtual Connection ShowSpellStrip(Ui::ElementPtr) { return {}; }
    /// Round these heads, by place in the party, while the player wants rings. Null where there is none.
    virtual Connection ShowRings(std::vector<Ui::ElementPtr>) { return {}; }
};

} // namespace Quillmere
