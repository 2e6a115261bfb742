#pragma once

#include "engine/graphics/ClickBox.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "game/world/play/WorldViewport.hpp"

namespace Quillmere {

/// What a place on the screen points at in the world. Places and the stage, which is all of the canonical screen, are
/// in pixels, y upwards.
class WorldPicker {
public:
    WorldPicker(const WorldCamera& camera, const WorldViewport& viewport, Rect stage)
        : _camera(camera), _view(viewport.ToScreenRect(stage))
    {
    }

    using Counts = std::function<bool(const ClickBox&)>;

    /// The T of the thing under the pointer, such as its WorldEntity; null for none. `counts` may leave things out.
    template <class T>
    T* Pick(Vec2 pointer, const Counts& counts = {}) const
    {
        const auto ray = RayAt(pointer);
        if (!ray)
            return nullptr;
        const ClickBox* const box = BoxOn(*ray, counts);
        return box ? box->Object().FindInParents<T>() : nullptr;
    }

    /// A point of the ground, at height 0.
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
