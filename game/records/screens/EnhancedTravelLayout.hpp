#pragma once

namespace Quillmere {

/// Looking around with the mouse or a finger, and what stands beside the view.
struct EnhancedTravelLayout {
    float DragThresholdPx = 8; // a press that moves further drags the view
    float DegreesPerPixel = 0.25f;
    float PitchFraction = 0.5f; // a factor for looking up and down
    float PitchMaxDegrees = 89;
    float TouchPadBandTop = 0.75f;     // touch arrows stay below this height: 0 is the screen's top, 1 its bottom
    float StatusFontFraction = 0.024f; // as a part of the screen's height
};

} // namespace Quillmere
