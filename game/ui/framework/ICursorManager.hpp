#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/base/Signal.hpp"

#include <string_view>

namespace Quillmere {

enum class GameCursor { Arrow, Wait, Examine };

class ICursorManager {
public:
    virtual ~ICursorManager() = default;

    virtual Connection Hide() { return {}; }
    // Positions are in units of old screens, which are 1600 by 1200.
    virtual void WarpTo(Vec2) {}
    virtual Vec2 CanonicalPosition() const { return {}; }

    /// Chooses the pictures for SetByIndex: "POINTER" or "POINTERG".
    virtual void SelectSet(std::string_view) {}
    /// An index below 0 gives the arrow.
    virtual void SetByIndex(int) {}
    /// Chooses a pointer, and the set that it belongs to.
    virtual void Set(GameCursor) {}
    /// Shows the word that tells what a touched button is for: a picture of a set, near a point of the panel.
    virtual void ShowTouchWord(std::string_view, int, Vec2) {}
    virtual void HideTouchWord() {}
};

} // namespace Quillmere
