#include "game/world/play/WorldPicker.hpp"

#include "game/world/model/scene/BillboardSprite.hpp"

namespace Quillmere {

std::optional<Ray> WorldPicker::RayAt(Vec2 pointer) const
{
    if (!_view.Contains(pointer))
        return {};
    return _camera.Lens().ThroughView({(pointer.x - _view.x) / _view.width, (pointer.y - _view.y) / _view.height});
}

/// Pictures so near that they aren't drawn count only when nothing else is there.
ClickBox* WorldPicker::BoxOn(const Ray& ray, const Counts& counts) const
{
    const float far = _camera.Lens().farClip;
    const auto isSeen = [&](const ClickBox& box) {
        const auto* const picture = box.Object().FindInParents<BillboardSprite>();
        return (!counts || counts(box)) && (!picture || picture->IsSeenFrom(ray.from));
    };
    ClickBox* const seen = FirstClickBox(_camera.Object().In(), ray, far, isSeen);
    return seen ? seen : FirstClickBox(_camera.Object().In(), ray, far, counts);
}

std::optional<Vec3> WorldPicker::PickGroundPoint(Vec2 pointer) const
{
    const auto ray = RayAt(pointer);
    if (!ray || std::abs(ray->along.y) < 1e-6f)
        return {};
    const float distance = -ray->from.y / ray->along.y;
    return distance > 0 ? std::optional(ray->from + ray->along * distance) : std::nullopt;
}

std::optional<Vec2> WorldPicker::ScreenPointOf(Vec3 place) const
{
    const Vec3 seen = _camera.Lens().ToView(place);
    if (seen.z <= 0)
        return {};
    return Vec2{_view.x + seen.x * _view.width, _view.y + seen.y * _view.height};
}

} // namespace Quillmere
