#pragma once

#include "engine/ui/drawing/DrawList.hpp"

#include <functional>

namespace Quillmere::Ui {

class Element;

/// An element's paint function and what it painted last.
struct Painting {
    std::function<void(Painter&)> run;
    bool isOld = true;

    /// Draws what was painted, in the element's space. Runs the function again when `isOld` is set, or when the
    /// element's size or one of its colours has changed.
    void Draw(DrawList&, const Element&);

    std::vector<std::function<void(DrawList&)>> strokes; // also fills, pictures and meshes
    std::vector<float> seen;                             // size and colours when it was painted
};

} // namespace Quillmere::Ui
