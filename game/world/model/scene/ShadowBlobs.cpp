/*
 * Lays a flat quad under a thing as its child, on a layer that each camera can show or leave out.
 * Sprites and models differ only in how the shadow's size and place are found; Attach makes the
 * object for both. The blobs share one mesh and one material.
 */
#include "game/world/model/scene/ShadowBlobs.hpp"

#include "engine/base/ProcessWide.hpp"
#include "engine/graphics/ClickBox.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/scene/Scene.hpp"
#include "game/world/model/scene/WorldLayers.hpp"

namespace Quillmere {

namespace {

// A unit square lying flat around its origin, so the scale given to Attach is directly the
// shadow's width and depth in the thing's own space.
struct Look {
    std::shared_ptr<Mesh> quad = std::make_shared<Mesh>();
    std::shared_ptr<Material> material = std::make_shared<Material>(FindShader("Quillmere/EnhancedBlob"));

    Look()
    {
        quad->name = "ShadowBlob";
        quad->vertices = {{.place = {-0.5f, 0, -0.5f}, .uv0 = {0, 0}},
                          {.place = {0.5f, 0, -0.5f}, .uv0 = {1, 0}},
                          {.place = {-0.5f, 0, 0.5f}, .uv0 = {0, 1}},
                          {.place = {0.5f, 0, 0.5f}, .uv0 = {1, 1}}};
        quad->indices = {0, 2, 1, 1, 2, 3};
        quad->parts = {{0, 6}};
        quad->MeasureBounds();
    }
};
constinit ProcessWide<Look> _look;

void Attach(SceneObject& thing, Vec3 place, Vec3 scale)
{
    SceneObject& blob = thing.In().Create("ShadowBlob", &thing);
    blob.layer = WorldLayers::ShadowBlob;
    blob.SetPosition(place);
    blob.SetScale(scale);
    auto& shown = blob.Add<MeshRenderer>();
    shown.mesh = _look->quad;
    shown.materials = {_look->material};
    shown.castsShadow = false;
}

} // namespace

void ShadowBlobs::AttachToSprite(SceneObject& sprite)
{
    constexpr float footprint = 0.7f; // share of what is painted across
    const Vec3 scale = sprite.Scale();
    // A click box must be added before this call to count; without one the full width of the
    // sprite is used.
    const auto* const clicked = sprite.Find<ClickBox>(); // leaves out clear edges
    // With a scale of 2 and a box half 0.4 wide: 2 * 0.7 * 0.8 = 1.12.
    const float width = std::abs(scale.x) * footprint * (clicked ? 2 * clicked->box.half.x : 1);
    // The blob inherits the sprite's scale, so it is divided out again: 1.12 / 2 = 0.56 across.
    // The depth comes out equal to the width, and the lower limit avoids dividing by a depth scale
    // of zero. A scale.x of zero never gets here, as the width is then zero too.
    if (width > 0)
        Attach(sprite, {}, {width / scale.x, 1, width / std::max(std::abs(scale.z), 0.0001f)});
}

void ShadowBlobs::AttachToModel(SceneObject& model, const Box& bounds)
{
    constexpr float largest = 4; // scene units
    const float width = 2 * bounds.half.x, depth = 2 * bounds.half.z;
    // The shadow lies at the bottom of the bounds. Both sides must fit: 5 by 1 gets none, 4 by 4
    // does.
    if (width > 0 && depth > 0 && std::max(width, depth) <= largest)
        Attach(model, {bounds.centre.x, bounds.centre.y - bounds.half.y, bounds.centre.z}, {width, 1, depth});
}

void ShadowBlobs::Show(WorldCamera& camera, bool areSeen)
{
    constexpr LayerMask blobs = LayerMask{1} << WorldLayers::ShadowBlob;
    // Changes only the blobs' bit; the camera's other layers stay as they are.
    camera.sees = areSeen ? camera.sees | blobs : camera.sees & ~blobs;
}

} // namespace Quillmere
