#pragma once

#include "engine/graphics/ClickBox.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "game/world/play/WorldViewport.hpp"

namespace Quillmere {

/// Finds what lies under a point of the screen. `stage` is the part of the window where old screens show. Points and
/// `stage` are in the window's pixels, y upwards.
class WorldPicker {
public:
    WorldPicker(const WorldCamera& camera, const WorldViewport& viewport, Rect stage)
        : _camera(camera), _view(viewport.ToScreenRect(stage))
    {
    }

    /// Seen: something of a thing is drawn there. Near: only its click box is there, which makes small things easier to
    /// click. Vanished: so is that of a picture that stands too near to be drawn.
    enum class Hit { Seen, Near, Vanished };
    struct Found {
        Hit How;
        float Distance;
        const ClickBox* Box;
    };
    /// All that can be clicked there. What one sees comes first, of that what is nearest. The land hides what is
    /// behind.
    std::vector<Found> Under(Vec2 pointer) const;
    /// The first thing's component T, such as WorldEntity; null for none.
    template <class T>
    T* Pick(Vec2 pointer) const
    {
        const auto found = Under(pointer);
        return found.empty() ? nullptr : found.front().Box->Object().template FindInParents<T>();
    }

    /// The ground counts as flat, at height 0. None for a point in the sky or outside the view.
    std::optional<Vec3> PickGroundPoint(Vec2 pointer) const;
    /// Where a point of the world is seen; none behind the camera.
    std::optional<Vec2> ScreenPointOf(Vec3 place) const;

private:
    std::optional<Ray> RayAt(Vec2 pointer) const;
    float FarthestSeen(const Ray&) const;

    const WorldCamera& _camera;
    const Rect _view;
};

} // namespace Quillmere
