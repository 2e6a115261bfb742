#pragma once

namespace Quillmere {

/// Moving, zooming and turning the map of a zone.
struct EnhancedMapLayout {
    float PanLimitFraction = 0.85f; // how far the party can get from the picture's middle; 1: to its edge
    float ZoomEaseRate = 12;        // how fast a zoom settles, per second
    float PinchStepRatio = 1.25f;   // the map zooms by a step when the fingers' distance changes by this factor
    float TurnPerViewWidth = 0.5f;  // full turns for a drag across the whole view
};

} // namespace Quillmere
