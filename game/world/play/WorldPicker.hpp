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

    using Counts = std::function<bool(const ClickBox&)>;

    /// The thing's component T, such as WorldEntity; null for none. Ignores boxes for which `counts` is false.
    template <class T>
    T* Pick(Vec2 pointer, const Counts& counts = {}) const
    {
        const auto ray = RayAt(pointer);
        if (!ray)
            return nullptr;
        const ClickBox* const box = BoxOn(*ray, counts);
        return box ? box->Object().FindInParents<T>() : nullptr;
    }

    /// The ground counts as flat, at height 0. None for a point in the sky or outside the view.
    std::optional<Vec3> PickGroundPoint(Vec2 pointer) const;
    /// Where a point of the world is seen; none behind the camera.
    std::optional<Vec2> ScreenPointOf(Vec3 place) const;

private:
    std::optional<Ray> RayAt(Vec2 pointer) const;
    ClickBox* BoxOn(const Ray&, const Counts&) const;

    const WorldCamera& _camera;
    const Rect _view;
};

} // namespace Quillmere
