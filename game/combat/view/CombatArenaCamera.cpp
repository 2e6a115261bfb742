#include "game/combat/view/CombatArenaCamera.hpp"

namespace Quillmere {

auto CombatArenaCamera::PoseFor(const StartData& start, bool underground) -> std::optional<Pose>
{
    constexpr int raised = 612; // underground the camera is this much higher than the file says
    const Pose pose = underground
                          ? Pose{start.CombatCameraHeightUnderground + raised, start.CombatCameraPitchUnderground}
                          : Pose{start.CombatCameraHeightAboveGround, start.CombatCameraPitchAboveGround};
    return pose.Height > 0 ? std::optional(pose) : std::nullopt;
}

} // namespace Quillmere
