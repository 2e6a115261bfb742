#pragma once

namespace Quillmere {

/// Touch controls in the bars beside the old screen. Heights and Y are parts of a bar's height, all else of its width.
struct TouchControlsLayout {
    float PadSize = 0.8f;
    float PadCentreY = 0.55f;
    float PadGlyphSize = 0.8f; // how much of its button an arrow fills, or the grid's sign
    float ButtonWidth = 0.8f;
    float ButtonHeight = 0.12f;
    float ThrustY = 0.45f; // the button's top
    float SwingY = 0.62f;
    float GridButtonSize = 0.25f;
    float GridButtonMargin = 0.04f;
    float LetterSize = 0.4f;         // part of the button's height; words that are too long for it have smaller letters
    float MinBarWidth = 120;         // in pixels; narrower bars stay empty
    float MinBarWidthOverLand = 400; // the same where the land fills the window: the old arrows are large there
};

} // namespace Quillmere
