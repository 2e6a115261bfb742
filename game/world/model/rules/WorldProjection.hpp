#pragma once

/// How much a camera sees, in degrees from its lower to its upper edge.
namespace Quillmere::WorldProjection {

/// Throws ArgumentOutOfRange for a length that isn't above 0.
double VerticalFovDegrees(double viewHeight, double focalLength);
/// The angle at which a picture of this aspect shows at least the whole view.
double CoverVerticalFovDegrees(double viewWidth, double viewHeight, double focalLength, double aspect);

} // namespace Quillmere::WorldProjection
