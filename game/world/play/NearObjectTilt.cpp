/*
 * Works out how far the view must tilt down to bring near things with a behavior into sight.
 * Things out of reach or outside the horizontal view are passed over, and the greatest need among
 * the rest wins, from 0 to 35 degrees.
 */
#include "game/world/play/NearObjectTilt.hpp"

#include "game/world/model/scene/BillboardSprite.hpp"
#include "game/world/model/scene/WorldEntity.hpp"

#include <numbers>

namespace Quillmere {

float NearObjectTilt::DegreesFor(const WorldCamera& camera, float already)
{
    constexpr float degrees = 180 / std::numbers::pi_v<float>, margin = 6, most = 35, usualReach = 16;
    const Camera lens = camera.Lens();
    const Vec3 forward = lens.Forward();
    // The present tilt is taken off, or the result would feed on itself: 20 degrees down, 5 of
    // them tilt, count as 15.
    const float pitchDown = -std::asin(std::clamp(forward.y, -1.f, 1.f)) * degrees - already;
    const float halfVertical = lens.fieldOfView / 2;
    const float halfHorizontal = std::atan(std::tan(halfVertical / degrees) * lens.aspect) * degrees;
    const Vec2 ahead = Normalized(Vec2{forward.x, forward.z});
    float tilt = 0;
    for (const WorldEntity* const thing : WorldEntity::On(camera.Object().In())) {
        if (!thing->Entry->Behavior)
            continue;
        const auto* const picture = thing->Object().Find<BillboardSprite>();
        if (picture && !picture->IsSeenFrom(lens.position))
            continue;
        const Vec3 away = thing->Object().World().place - lens.position;
        const Vec2 ground{away.x, away.z};
        const float distance = Length(ground);
        const float reach = thing->DetectionRange > 0 ? static_cast<float>(thing->DetectionRange) / 100 : usualReach;
        if (distance > reach || distance < 0.001f)
            continue;
        const float aside = std::acos(std::clamp(Dot(ground * (1 / distance), ahead), -1.f, 1.f)) * degrees;
        // A thing 2 below and 2 away lies 45 degrees down. With a level view and a half height of
        // 30, the tilt is 45 + 6 - 30 = 21.
        if (aside <= halfHorizontal)
            tilt = std::max(tilt, std::atan2(-away.y, distance) * degrees + margin - (pitchDown + halfVertical));
    }
    return std::min(tilt, most);
}

} // namespace Quillmere
