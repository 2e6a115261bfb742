#pragma once

namespace Quillmere {

/// Moving, zooming and turning the map of a zone.
struct EnhancedMapLayout {
    float PanLimitFraction = 0.85f; // of the way from the middle to the picture's edge
    float ZoomEaseRate = 12;        // a second
    float PinchStepRatio = 1.25f;   // how much further apart the fingers are at each step
    float TurnPerViewWidth = 0.5f;  // full turns
};

} // namespace Quillmere
