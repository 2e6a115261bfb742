#pragma once

#include <cstdint>
#include <optional>
#include <utility>

/// The map that shows the party from above. Heights are in world units, and 65536 is a full turn.
namespace Quillmere {

namespace LocalMapScreen {

enum class MapAction {
    None,
    MoveForward,
    MoveBackward,
    TurnLeft,
    TurnRight,
    ZoomDownOneStep,
    ZoomUpOneStep,
    ZoomDownFiveSteps,
    ZoomUpFiveSteps,
    ToggleFollowRoad,
    ToggleNonRotating,
    ShowFullMap,
    Encamp,
    Close,
};

inline constexpr int TopDownPitch = -0x4000;

/// `actionId` is the old game's number of a key or its button.
MapAction ActionFor(int actionId);
/// The dialogue that tells what a button is for; 0 for none.
int DescribeDialogFor(MapAction action);
constexpr bool HasButton(MapAction action) // unused
{
    using enum MapAction;
    return action != None && action != ZoomDownFiveSteps && action != ZoomUpFiveSteps && action != ToggleNonRotating;
}

constexpr bool CanZoomDown(std::int64_t height, std::int64_t step, std::int64_t minimum)
{
    return height - step >= minimum;
}
constexpr bool CanZoomUp(std::int64_t height, std::int64_t step, std::int64_t maximum)
{
    return height + step <= maximum;
}
/// How many steps an action zooms; up is positive.
int ZoomStepsFor(MapAction action);
/// Zooming by five steps stops at the limits. A single step doesn't: ask `CanZoomUp` or `CanZoomDown` first.
std::int64_t CameraZAfter(MapAction action, std::int64_t height, std::int64_t step, std::int64_t minimum,
                          std::int64_t maximum);

} // namespace LocalMapScreen

namespace OverheadMapMarker {

/// The nearest of 16 directions, anticlockwise from up.
constexpr int DirectionFor(int yaw)
{
    return static_cast<int>((static_cast<unsigned>(yaw) + 2048u) >> 12 & 15);
}
/// When the map turns with the party, the arrow doesn't.
constexpr int IconIndexFor(int yaw, bool isNorthUp)
{
    return isNorthUp ? DirectionFor(yaw) : 0;
}

inline constexpr std::pair ImpliedIconSize{8, 7}; // in pixels of 320 x 200
/// The corner of an icon in the middle of the view. Unused.
constexpr std::pair<int, int> TopLeftFor(int viewportX, int viewportY, int viewportWidth, int viewportHeight,
                                         int iconWidth, int iconHeight)
{
    return {viewportX + viewportWidth / 2 - iconWidth / 2, viewportY + viewportHeight / 2 - iconHeight / 2};
}

} // namespace OverheadMapMarker

} // namespace Quillmere
