/*
 * Puts a flat picture in place of the zone behind an arena, and counts how much of an underground
 * board would lie on floor in such a picture. TakePicture and HangPainting each work out a texture
 * and the part of it to show, then leave the rest to Replace, which hides the zone, hangs a quad
 * and returns the connection that undoes both. TakePicture and FloorCells share the camera shift
 * of BelowCeiling, so the count fits the picture. The picture has to be drawn before Replace hides
 * the zone.
 */
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/scene/Scene.hpp"
#include "game/assets/Canonical.hpp"
#include "game/combat/staging/ArenaSteps.hpp"
#include "game/combat/staging/effects/WorldFlash.hpp"
#include "game/log/Logger.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/world/model/scene/DungeonAutomapView.hpp"
#include "game/world/model/scene/ShadowBlobs.hpp"
#include "game/world/model/scene/WorldLayers.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "game/world/play/WorldViewport.hpp"

namespace Quillmere {

using ArenaSteps::Ground;

namespace {

/// From where the walls of the room can be seen. `camera` is above its ceiling, and takes its floor to be at height 0.
Vec3 BelowCeiling(const Ground& ground, Vec3 camera)
{
    // The camera goes up by the true height of the floor under the party, then down by this
    // distance in scene units. With a floor at 3 and `lower` at 5, height 20 would become 18; x
    // and z stay.
    constexpr float lower = 612 / OrvCoordinateConverter::WorldScale;
    const Vec3 floor = ground.World->Scene()->GroundAt(ground.Board.PartyX, ground.Board.PartyY);
    return camera + Vec3{0, floor.y - lower, 0};
}

/// Hangs a picture behind everything else in the view.
SceneObject& HangUp(const TexturePtr& picture, const Rect& part, const WorldCamera& camera)
{
    const Camera lens = camera.Lens();
    // Short of the far plane, or the quad would be clipped. Far clip 100, HalfHeight 0.5 and
    // aspect 2 give depth 90, up 45 and across 90, which just fills the view.
    const float depth = 0.9f * lens.farClip, up = depth * lens.HalfHeight(), across = up * lens.aspect;
    auto quad = std::make_shared<Mesh>();
    quad->name = "ArenaBackdrop";
    quad->vertices = {{.place = {-across, -up, depth}, .uv0 = {part.x, part.y}},
                      {.place = {across, -up, depth}, .uv0 = {part.Right(), part.y}},
                      {.place = {across, up, depth}, .uv0 = {part.Right(), part.Bottom()}},
                      {.place = {-across, up, depth}, .uv0 = {part.x, part.Bottom()}}};
    quad->indices = {0, 2, 1, 0, 3, 2};
    quad->parts = {{0, 6}};
    quad->MeasureBounds();
    SceneObject& object = camera.Object().In().Create(quad->name, &camera.Object());
    auto& shown = object.Add<MeshRenderer>();
    shown.mesh = quad;
    shown.castsShadow = false;
    shown.materials = {std::make_shared<Material>(FindShader("Quillmere/Backdrop"))};
    shown.materials[0]->Set(Name("_MainTex"), Value(picture));
    return object;
}

/// Shows a part of a picture in place of the zone.
Connection Replace(const Ground& ground, const TexturePtr& picture, const Rect& part)
{
    const ZoneScene& zone = *ground.World->Scene();
    std::vector<Handle<SceneObject>> hidden;
    for (const auto& each : {zone.Terrain, zone.Entities, zone.Sky}) {
        // Only what is active now gets remembered, so undoing this can't switch on something that
        // was off before.
        if (each && each->IsActiveSelf())
            hidden.push_back(each);
    }
    for (const auto& each : hidden)
        each->SetActive(false);
    // No darkness: the camera is so far above the party that it would hide everything
    static const NameId dark = Name("_OrvSpriteFogEnd");
    const Vec4 usual = Globals::Get(dark);
    Globals::Set(dark, {});
    // The captures are set up right here, so the backdrop hangs before this returns. Handles are
    // tested when it is undone, since their objects may be gone by then.
    return GiveBack([hidden = std::move(hidden), backdrop = Handle(&HangUp(picture, part, *ground.World->Camera())),
                     usual, near = std::make_shared<Connection>(ArenaSteps::ShowNearSprites())] {
        near->End();
        Globals::Set(dark, usual);
        for (const auto& each : hidden) {
            if (each)
                each->SetActive(true);
        }
        if (backdrop)
            backdrop->In().Destroy(backdrop.Get());
    });
}

} // namespace

Connection ArenaSteps::HangPainting(const Ground& ground, const Sprite& painting)
{
    const auto [x, y, width, height] = ground.Viewport->CanonicalRect();
    // The viewport counts y from the top, the texture from the bottom. On a canvas 200 high, y 0
    // and height 150 give the range 0.25 to 1.
    Rect seen{x / Canonical::Width, 1 - (y + height) / Canonical::Height, width / Canonical::Width,
              height / Canonical::Height};
    // How much wider the view is than the viewport. Aspect 2 and a viewport of 300 by 200 give
    // 1.33, so share is {1, 0.75}: full width, with the upper quarter cut off. A narrower view
    // loses the same on both sides instead.
    const float wider = ground.World->Camera()->Lens().aspect * height / width;
    const Vec2 share{std::min(wider, 1.f), std::min(1 / wider, 1.f)}; // never stretched
    seen = {seen.x + seen.width * (1 - share.x) / 2, seen.y, seen.width * share.x, seen.height * share.y};
    const Rect& part = painting.part;
    return Replace(ground, painting.texture,
                   {part.x + seen.x * part.width, part.y + seen.y * part.height, seen.width * part.width,
                    seen.height * part.height});
}

Connection ArenaSteps::TakePicture(const Ground& ground, Renderer& renderer)
{
    WorldCamera& camera = *ground.World->Camera();
    const auto view = ViewOf(ground);
    if (!camera.target || !view)
        return {};
    // Only the position changes for the picture. Angle and lens are those the camera has now,
    // which is why TakeCamera has to come before.
    const Camera arena = camera.Lens();
    const auto picture =
        std::make_shared<Target>("ArenaBackdrop", camera.target->Width(), camera.target->Height(), Target::For::World);
    Camera lower = arena;
    lower.position = BelowCeiling(ground, view->position);
    camera.SetLens(lower);
    const LayerMask sees = camera.sees;
    ShadowBlobs::Show(camera, false);
    WorldFlash::End(); // a spell's flash must not get into the picture
    renderer.DrawView(camera, picture.get());
    camera.sees = sees;
    camera.SetLens(arena);

    return Replace(ground, picture, {0, 0, 1, 1});
}

int ArenaSteps::FloorCells(const Ground& ground)
{
    constexpr int all = CombatGrid::Width * CombatGrid::Height;
    // A slope of 45 degrees has normal.y 0.71 and still counts as floor; one of 50 degrees has
    // 0.64 and doesn't.
    constexpr float flat = 0.7f;
    const auto upper = ViewOf(ground);
    if (!upper || ground.Board.CellSize < 1)
        return all;
    const auto& zone = ground.World->Scene();
    const Connection land = zone->Automap ? zone->Automap->ShowZone() : Connection();
    Camera lower = *upper;
    lower.position = BelowCeiling(ground, upper->position);

    const float reach = static_cast<float>(17 * ground.Board.CellSize + CombatArenaPlacement::ForwardOffset) /
                        OrvCoordinateConverter::WorldScale;
    struct Near {
        const MeshRenderer* Shown;
        Box Bounds;
    };
    std::vector<Near> nearby;
    for (const MeshRenderer* const shown : MeshRenderer::On(zone->Root->In())) {
        if (!shown->shown || !shown->mesh || shown->Object().layer == WorldLayers::ShadowBlob)
            continue;
        const Box bounds = shown->WorldBounds();
        const Vec3 way = bounds.centre - lower.position;
        // From the camera to the nearest point of the box, axis by axis: 10 away from the centre
        // with a half size of 4 leaves 6, and within the box's span it is 0.
        const Vec3 gap{std::max(0.f, std::abs(way.x) - bounds.half.x), std::max(0.f, std::abs(way.y) - bounds.half.y),
                       std::max(0.f, std::abs(way.z) - bounds.half.z)};
        if (Dot(gap, gap) <= reach * reach)
            nearby.push_back({shown, bounds});
    }
    int floor = 0, offScreen = 0, nothing = 0, other = 0;
    for (const BoardCell cell : CombatGrid::ByColumn) {
        const auto [x, y] = ground.Board.CentreOf(cell);
        // Where the upper camera sees the cell on the screen, with the floor at height 0. The
        // lower camera then looks through the same point, since that is where its picture will be
        // seen.
        const Vec3 seen =
            upper->ToView(OrvCoordinateConverter::ConvertPosition(static_cast<int>(x), static_cast<int>(y), 0));
        if (seen.z <= 0 || seen.x < 0 || seen.x > 1 || seen.y < 0 || seen.y > 1) {
            offScreen++;
            continue;
        }
        const Ray ray = lower.ThroughView({seen.x, seen.y});
        // A zero normal means that nothing has been hit. Each hit brings the distance down, so
        // farther boxes drop out early.
        MeshHit nearest{.distance = lower.farClip, .normal = {}};
        for (const auto& [shown, bounds] : nearby) {
            if (!HitBox(ray, Affine(), bounds, nearest.distance))
                continue;
            if (const auto hit = HitDrawn(ray, shown->Object().World(), *shown, nearest.distance))
                nearest = *hit;
        }
        (nearest.normal == Vec3() ? nothing : nearest.normal.y > flat ? floor : other)++;
    }
    Logger("Arena").LogDebug(
        "Underground room probe: {0} of {1} cells show floor (off screen {2}, nothing hit {3}, not "
        "floor {4}).",
        floor, all, offScreen, nothing, other);
    return floor;
}

} // namespace Quillmere
