#pragma once

#include "engine/base/Geometry.hpp"

namespace Quillmere {

namespace Ui {
struct PointerDown;
}

/// Begins when something appears. Until it is over, whoever presses something has meant what was there before.
class FirstSight {
public:
    void Begin() { _begin = Now(); }
    bool IsOver() const { return IsOverAt(Now()); }
    /// For what can't be taken back: presses in quick succession mean what the first one has met.
    bool IsOverForHasty() const;

    /// Somebody clicks, or presses the key that chooses. Where the pointer is then, in pixels.
    static void Press(Vec2 at);
    /// A click ends where it began, a drag elsewhere.
    static void LetGo(Vec2 at);
    /// Whoever goes elsewhere to click means what is there, however quick he is.
    static bool IsElsewhere(const Ui::PointerDown& press);
    /// Somebody moves the focus or a mark: what he presses next means what he sees.
    static void Steer();

private:
    /// None pass while a slow disk keeps the screen standing still.
    static double Now();
    bool IsOverAt(double time) const;

    double _begin = -1; // long over
};

} // namespace Quillmere
