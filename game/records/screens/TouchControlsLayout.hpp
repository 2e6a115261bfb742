#pragma once

namespace Quillmere {

/// What fingers touch in the bars left and right of the old screen. Heights and places are parts of the screen's
/// height.
struct TouchControlsLayout {
    float PadSize = 0.8f; // of a third of the bar's width
    float PadCentreY = 0.55f;
    float PadGlyphSize = 0.8f; // of the pad
    float ButtonWidth = 0.8f;  // of the bar's width
    float ButtonHeight = 0.12f;
    float ThrustY = 0.45f;
    float SwingY = 0.62f;
    float GridButtonSize = 0.25f; // of the bar's width, as is the next
    float GridButtonMargin = 0.04f;
    float MinBarWidth = 120; // in panel pixels; narrower bars stay empty
};

} // namespace Quillmere
