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
    // The place counts on the stage of old screens.
    virtual void WarpTo(Vec2) {}
    virtual Vec2 CanonicalPosition() const { return {}; }

    /// "POINTER" or "POINTERG": the set from which the pictures are taken.
    virtual void SelectSet(std::string_view) {}
    /// An index below 0 counts as 0.
    virtual void SetByIndex(int) {}
    /// Chooses a pointer by its meaning. Its set is the chosen one from then on.
    virtual void Set(GameCursor) {}
    /// Says near a finger what a place is for: a picture of that set, at a point of the panel.
    virtual void ShowTouchWord(std::string_view, int, Vec2) {}
    virtual void HideTouchWord() {}
};

} // namespace Quillmere
