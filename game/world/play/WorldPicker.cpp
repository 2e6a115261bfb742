/*
 * Turns a point of the screen into a ray and tests it against click boxes, drawn meshes and the
 * land. Under gathers the boxes that the ray hits, drops those beyond what FarthestSeen allows and
 * sorts the rest. PickGroundPoint uses the same ray on a flat plane, and ScreenPointOf goes the
 * other way, from the world to the screen.
 */
#include "game/world/play/WorldPicker.hpp"

#include "engine/graphics/MeshRenderer.hpp"
#include "game/world/model/scene/BillboardSprite.hpp"
#include "game/world/model/scene/WorldEntity.hpp"

namespace Quillmere {

std::optional<Ray> WorldPicker::RayAt(Vec2 pointer) const
{
    if (!_view.Contains(pointer))
        return {};
    // The ray wants shares of the view: in a view that starts at 100 and is 400 wide, a pointer at
    // 300 gives 0.5.
    return _camera.Lens().ThroughView({(pointer.x - _view.x) / _view.width, (pointer.y - _view.y) / _view.height});
}

/// Hills and cliffs hide what is behind them. Grass and flowers, which the old tables count among these, don't.
static bool HidesThings(const WorldEntity& thing)
{
    using enum WorldEntityType;
    return thing.IsLand() || ((thing.Type() == Landscape || thing.Type() == LandscapeAlt) && !thing.IsSprite);
}

float WorldPicker::FarthestSeen(const Ray& ray) const
{
    constexpr float againstWalls = 1.01f; // doors may lie in a wall's plane
    const float end = _camera.Lens().farClip;
    float far = end;
    for (const WorldEntity* const thing : WorldEntity::On(_camera.Object().In())) {
        if (!HidesThings(*thing))
            continue;
        const auto* const drawn = thing->Object().Find<MeshRenderer>();
        // Each hit shortens the reach for the next test, so the nearest land wins whatever the
        // order.
        if (const auto hit = HitDrawn(ray, thing->Object().World(), *drawn, far))
            far = hit->distance;
    }
    const bool isLevel = (ray.from + ray.along * far).y < 0.1f; // nothing is behind it, except for pits
    return isLevel ? end : far * againstWalls;
}

auto WorldPicker::Under(Vec2 pointer) const -> std::vector<Found>
{
    std::vector<Found> all;
    const auto ray = RayAt(pointer);
    if (!ray)
        return all;
    const Camera lens = _camera.Lens();
    for (const ClickBox* const box : ClickBox::On(_camera.Object().In())) {
        if (!box->enabled)
            continue;
        const auto* const picture = box->Object().Find<BillboardSprite>();
        const Affine place = picture ? picture->DrawnBy(lens) : box->Object().World();
        const auto near = HitBox(*ray, place, box->box, lens.farClip);
        if (!near)
            continue;
        const bool hasVanished = picture && !picture->IsSeenFrom(lens.position);
        const auto* const drawn = box->Object().Find<MeshRenderer>();
        auto seen = drawn && !hasVanished ? HitDrawn(*ray, place, *drawn, lens.farClip) : std::nullopt;
        for (std::size_t i = 0; !seen && !hasVanished && i < box->also.size(); i++)
            seen = HitDrawn(*ray, place, box->also[i], lens.farClip);
        const bool holdsTheEye = *near == 0; // it lies under every point of the screen
        // A box around the eye counts only if something of it is drawn under the pointer; else it
        // would turn up for every click.
        if (holdsTheEye && !seen)
            continue;
        using enum Hit;
        all.push_back({seen ? Seen : hasVanished ? Vanished : Near, seen ? seen->distance : *near, box});
    }
    if (!all.empty())
        std::erase_if(all, [far = FarthestSeen(*ray)](const Found& found) { return found.Distance > far; });
    // The kind of hit goes before the distance: a Seen at 90 comes before a Near at 10.
    std::ranges::sort(all, {}, [](const Found& found) { return std::pair(found.How, found.Distance); });
    return all;
}

std::optional<Vec3> WorldPicker::PickGroundPoint(Vec2 pointer) const
{
    const auto ray = RayAt(pointer);
    if (!ray || std::abs(ray->along.y) < 1e-6f)
        return {};
    // Solves for height 0: from height 10 with a slope of -0.5 the distance is 20. A negative
    // distance means the ground lies behind the ray.
    const float distance = -ray->from.y / ray->along.y;
    return distance > 0 ? std::optional(ray->from + ray->along * distance) : std::nullopt;
}

std::optional<Vec2> WorldPicker::ScreenPointOf(Vec3 place) const
{
    const Vec3 seen = _camera.Lens().ToView(place);
    if (seen.z <= 0)
        return {};
    // The result isn't limited to the view, so a place in front of the camera but off to the side
    // gives a point outside it.
    return Vec2{_view.x + seen.x * _view.width, _view.y + seen.y * _view.height};
}

} // namespace Quillmere
