#pragma once

namespace Quillmere {

/// Touch controls beside the old screen. Widths and sizes are parts of a side bar's width, all else of its height.
struct TouchControlsLayout {
    float PadSize = 0.8f;
    float PadCentreY = 0.55f;
    float PadGlyphSize = 0.8f; // how much of its button an arrow fills
    float ButtonWidth = 0.8f;
    float ButtonHeight = 0.12f;
    float ThrustY = 0.45f;
    float SwingY = 0.62f;
    float GridButtonSize = 0.25f;
    float GridButtonMargin = 0.04f;
    float MinBarWidth = 120; // in pixels; narrower bars stay empty
};

} // namespace Quillmere
