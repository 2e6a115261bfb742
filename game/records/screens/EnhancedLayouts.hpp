#pragma once

/// Sizes and rates of the enhanced screens.
namespace Quillmere {

struct EnhancedFontLayout {
    float EmPerLinePitch = 0.757f; // size of the smooth letters, as a part of the old font's line height
};

/// Moving, zooming and turning the map of a zone.
struct EnhancedMapLayout {
    float PanLimitFraction = 0.85f; // how far the party can get from the picture's middle; 1: to its edge
    float ZoomEaseRate = 12;        // how fast a zoom settles, per second
    float PinchStepRatio = 1.25f;   // the map zooms by a step when the fingers' distance changes by this factor
    float TurnPerViewWidth = 0.5f;  // full turns for a drag across the whole view
};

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
