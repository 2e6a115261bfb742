/*
 * Turns key numbers into map actions, finds the dialogue for an action, and works out the camera's
 * height after a zoom.
 */
#include "game/world/model/rules/MapRules.hpp"

namespace Quillmere {

namespace {

using LocalMapScreen::MapAction;

struct Row {
    int actionId;
    MapAction action;
    int describedBy = 0;
};
// Searches take the first match. Close stands under two ids, so both rows need the same dialogue:
// DescribeDialogFor reads the first alone. ToggleNonRotating names none and gives 0.
constexpr Row Rows[] = {
    {1, MapAction::Close, 236},
    {50, MapAction::Close, 236},
    {18, MapAction::Encamp, 229},
    {19, MapAction::ToggleFollowRoad, 227},
    {33, MapAction::ShowFullMap, 235},
    {49, MapAction::ToggleNonRotating},
    {71, MapAction::ZoomUpFiveSteps, 234},
    {72, MapAction::MoveForward, 223},
    {73, MapAction::ZoomUpOneStep, 234},
    {75, MapAction::TurnLeft, 225},
    {77, MapAction::TurnRight, 226},
    {79, MapAction::ZoomDownFiveSteps, 233},
    {80, MapAction::MoveBackward, 224},
    {81, MapAction::ZoomDownOneStep, 233},
};

} // namespace

MapAction LocalMapScreen::ActionFor(int actionId)
{
    const auto* const row = std::ranges::find(Rows, actionId, &Row::actionId);
    return row == std::end(Rows) ? MapAction::None : row->action;
}

int LocalMapScreen::DescribeDialogFor(MapAction action)
{
    const auto* const row = std::ranges::find(Rows, action, &Row::action);
    return row == std::end(Rows) ? 0 : row->describedBy;
}

int LocalMapScreen::ZoomStepsFor(MapAction action)
{
    switch (action) {
    case MapAction::ZoomDownOneStep:
        return -1;
    case MapAction::ZoomUpOneStep:
        return 1;
    case MapAction::ZoomDownFiveSteps:
        return -5;
    case MapAction::ZoomUpFiveSteps:
        return 5;
    default:
        return 0;
    }
}

std::int64_t LocalMapScreen::CameraZAfter(MapAction action, std::int64_t height, std::int64_t step,
                                          std::int64_t minimum, std::int64_t maximum)
{
    const int steps = ZoomStepsFor(action);
    const std::int64_t after = height + steps * step;
    // Other actions have 0 steps and leave the height as it was. With height 1000, step 300 and
    // limits 500 and 2000, five steps down reach -500 and stop at 500, and five up reach 2500 and
    // stop at 2000.
    if (std::abs(steps) <= 1)
        return after;
    return after < minimum ? minimum : std::min(after, maximum);
}

} // namespace Quillmere
