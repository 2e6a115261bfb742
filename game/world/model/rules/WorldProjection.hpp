#pragma once

/// How much a camera sees, in degrees from its lower to its upper edge.
namespace Quillmere::WorldProjection {

/// Throws ArgumentOutOfRange for a length that isn't above 0.
double VerticalFovDegrees(double viewHeight, double focalLength);
/// At least the whole height, and at this aspect the whole width, too.
double CoverVerticalFovDegrees(double viewWidth, double viewHeight, double focalLength, double aspect);

} // namespace Quillmere::WorldProjection
