#pragma once

/// How much a camera sees, in degrees from its lower to its upper edge.
namespace Quillmere::WorldProjection {

/// Throws ArgumentOutOfRange for a length that isn't above 0.
double VerticalFovDegrees(double viewHeight, double focalLength);
/// Wide enough that a picture of this aspect holds all of the view, both its height and its width.
double CoverVerticalFovDegrees(double viewWidth, double viewHeight, double focalLength, double aspect);

} // namespace Quillmere::WorldProjection
