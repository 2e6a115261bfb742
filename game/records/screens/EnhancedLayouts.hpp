#pragma once

/// Sizes and rates of the enhanced screens.
namespace Quillmere {

struct EnhancedFontLayout {
    float EmPerLinePitch = 0.757f; // size of the drawn letters beside the old font's lines
};

/// Moving, zooming and turning the map of a zone.
struct EnhancedMapLayout {
    float PanLimitFraction = 0.85f; // of the way from the middle to the picture's edge
    float ZoomEaseRate = 12;        // a second
    float PinchStepRatio = 1.25f;   // how much further apart the fingers are at each step
    float TurnPerViewWidth = 0.5f;  // full turns
};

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
