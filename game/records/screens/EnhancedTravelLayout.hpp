#pragma once

namespace Quillmere {

/// Looking around with the mouse or a finger, and what stands beside the view.
struct EnhancedTravelLayout {
    float DegreesPerPixel = 0.25f;
    float PitchMaxDegrees = 89;
    float TouchPadBandTop = 0.75f; // of the screen's height, as is the next
    float StatusFontFraction = 0.024f;
};

} // namespace Quillmere
