#pragma once

namespace Quillmere {

/// Looking around with the mouse or a finger, and what stands beside the view.
struct EnhancedTravelLayout {
    float DragThresholdPx = 8; // a press that moves further drags the view
    float DegreesPerPixel = 0.25f;
    float PitchFraction = 0.5f; // up and down it turns by so much of that
    float PitchMaxDegrees = 89;
    float TouchPadBandTop = 0.75f; // of the screen's height, as is the next
    float StatusFontFraction = 0.024f;
};

} // namespace Quillmere
