#pragma once

/// How much a camera sees, in degrees from its lower to its upper edge.
namespace Quillmere::WorldProjection {

/// Throws ArgumentOutOfRange for a length that isn't above 0.
double VerticalFovDegrees(double viewHeight, double focalLength);
/// The smallest angle that shows the whole view in a picture of this aspect.
double CoverVerticalFovDegrees(double viewWidth, double viewHeight, double focalLength, double aspect);

} // namespace Quillmere::WorldProjection
