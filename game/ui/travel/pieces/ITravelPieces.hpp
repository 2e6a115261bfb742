#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/base/Signal.hpp"
#include "engine/ui/ElementPtr.hpp"

namespace Quillmere {

/// The world on a screen while `Shown` is kept. Marks may be added to the element.
struct WorldPicture {
    Ui::ElementPtr Element;
    Connection Shown;
};
/// Shows pieces of the travel screen on other screens, while the connection is kept. All are always up to date.
class ITravelPieces {
public:
    virtual ~ITravelPieces() = default;

    /// What the world's camera sees, in the screen's old window or in a canonical rectangle.
    virtual WorldPicture ShowWorld(Ui::ElementPtr, std::optional<Rect>) { return {}; }
    virtual Connection ShowHeads(Ui::ElementPtr, int) { return {}; } // in its places from this action id on
    virtual Connection ShowCompass(Ui::ElementPtr, Rect) { return {}; }
    virtual Connection ShowSpellStrip(Ui::ElementPtr) { return {}; }
    /// Rings round heads, while the player wants rings. The heads are by place in the party; null for a missing one.
    virtual Connection ShowRings(std::vector<Ui::ElementPtr>) { return {}; }
};

} // namespace Quillmere
