#pragma once

#include "engine/base/Geometry.hpp"

#include <array>

namespace Quillmere {

/// The shape of a page while it turns over the spine.
struct TurningPage {
    static constexpr int Segments = 48; // strips between the spine and the free edge

    struct Column {
        float X = 0, Top = 0, Bottom = 0;
        float Along = 0; // distance from the spine on the flat page, from 0 to 1
        float Light = 1;
        float Landed = 0;    // 1 where the page lies on the other side
        bool IsBack = false; // the strip just before this column shows the page's back
    };
    std::array<Column, Segments + 1> Columns;

    /// The page's shadow on the page beneath: darkest at `From`.
    struct {
        float From = 0, To = 0, Dark = 0;
    } Shadow;

    /// `part` is how much of the turn is done, from 0 to 1. The page lands lower than it began, by `drop`.
    static TurningPage At(float part, const Rect& page, bool isSpineLeft, float drop);
};

} // namespace Quillmere
