/*
 * Finds camera angles from the arctangent of half a size over the focal length, doubled.
 */
#include "game/world/model/rules/WorldProjection.hpp"

#include "engine/base/Errors.hpp"

#include <numbers>

namespace Quillmere {

static double Positive(double value, const char* name)
{
    // Written this way, the test rejects NaN too.
    if (!(value > 0))
        throw Errors::ArgumentOutOfRange(name);
    return value;
}

static double AngleAcross(double size, double focalLength)
{
    return 2 * std::atan(size / 2 / focalLength) * 180 / std::numbers::pi;
}

double WorldProjection::VerticalFovDegrees(double viewHeight, double focalLength)
{
    Positive(viewHeight, "viewHeight");
    return AngleAcross(viewHeight, Positive(focalLength, "focalLength"));
}

double WorldProjection::CoverVerticalFovDegrees(double viewWidth, double viewHeight, double focalLength, double aspect)
{
    Positive(aspect, "aspect");
    // Width over aspect is the height that makes the width fit: 4 by 2 at focal length 1 and
    // aspect 1 needs about 127 degrees for the width, not the 90 of the height.
    return std::max(VerticalFovDegrees(viewHeight, focalLength), AngleAcross(viewWidth / aspect, focalLength));
}

} // namespace Quillmere
