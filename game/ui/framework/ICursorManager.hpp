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
    /// Shows the pointer, whoever hides it.
    virtual Connection Show() { return {}; }
    // Positions are in pixels of 1600 x 1200.
    virtual void WarpTo(Vec2) {}
    virtual Vec2 CanonicalPosition() const { return {}; }
    /// False where there is no mouse, until a pad or a key leads the pointer.
    virtual bool IsPresent() const { return true; }

    /// Chooses the pictures for SetByIndex: "POINTER" or "POINTERG".
    virtual void SelectSet(std::string_view) {}
    /// An index below 0 gives the arrow.
    virtual void SetByIndex(int) {}
    /// Chooses a pointer, and the set that it belongs to.
    virtual void Set(GameCursor) {}
    /// Shows a word that tells what the touched button is for. Takes the set and the number of the word's picture, and
    /// the finger's place in the UI panel.
    virtual void ShowTouchWord(std::string_view, int, Vec2) {}
    virtual void HideTouchWord() {}
};

} // namespace Quillmere
