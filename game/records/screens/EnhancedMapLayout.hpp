#pragma once

namespace Quillmere {

/// Moving, zooming and turning the map of a zone.
struct EnhancedMapLayout {
    float PanLimitFraction = 0.85f; // how far towards the picture's edge the map can be moved
    float ZoomEaseRate = 12;        // how fast a zoom settles, per second
    float PinchStepRatio = 1.25f;   // fingers that are so much further apart zoom by a step
    float TurnPerViewWidth = 0.5f;  // full turns for a drag across the whole view
};

} // namespace Quillmere
