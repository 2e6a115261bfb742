/*
 * Draws a cloud of dots as one mesh of squares, shown by a scene object that the cloud creates and
 * destroys. The constructor adds a renderer for each material of the chosen kind, and they share
 * the mesh, so one Draw changes them all. Draw replaces the whole content, while Move only places
 * the object. That object may go earlier, together with its parent, so the handle is tested before
 * each use after construction.
 */
#include "game/combat/staging/effects/GlowCloud.hpp"

#include "engine/base/ProcessWide.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/scene/Scene.hpp"

namespace Quillmere {

namespace {

Pixel Faint(float share)
{
    return ToPixel({1, 1, 1, std::clamp(share, 0.f, 1.f)});
}

TexturePtr DotTexture()
{
    constexpr int size = 32;
    constexpr float middle = 15.5f;
    Image image{size, size, {}};
    for (int y = 0; y < size; y++) {
        for (int x = 0; x < size; x++) {
            // The middle lies between pixels 15 and 16. Eight pixels away the share is 0.5, which
            // squared gives an alpha of 0.25. The corners are about 22 pixels away and would be
            // negative, and squaring would make them visible again, so the share is cut at 0
            // first.
            const float share =
                std::max(0.f, 1 - std::hypot(static_cast<float>(x) - middle, static_cast<float>(y) - middle) / 16);
            image.pixels.push_back(Faint(share * share));
        }
    }
    return std::make_shared<Texture>("GlowDot", std::move(image), TextureKind{.filter = Filter::Smooth});
}

// One pixel wide: alpha rises from 0.0625 in the outer rows to 0.9375 in rows 7 and 8.
TexturePtr LineTexture()
{
    constexpr int size = 16;
    Image image{1, size, {}};
    for (int y = 0; y < size; y++)
        image.pixels.push_back(Faint(1 - std::abs(static_cast<float>(y) - 7.5f) / 8));
    return std::make_shared<Texture>("GlowLine", std::move(image), TextureKind{.filter = Filter::Smooth});
}

std::shared_ptr<Material> Make(const TexturePtr& texture, std::initializer_list<std::pair<const char*, float>> values)
{
    auto material = std::make_shared<Material>(FindShader("Quillmere/SpellGlow"));
    material->Set(Name("_MainTex"), texture);
    for (const auto& [name, value] : values)
        material->Set(Name(name), value);
    return material;
}

/// Dots with `Covers` keep their colour on bright ground; the others add light to it.
struct Materials {
    static constexpr std::pair<const char*, float> Dot{"_Billboard", 1}, Bright{"_Gain", 2}, Covers{"_DstBlend", 10};
    // Must stay above the materials, because members are initialised in the order of declaration
    // and four of them use this texture.
    const TexturePtr dot = DotTexture();
    const std::shared_ptr<Material> sparks = Make(dot, {Dot, Bright, Covers});
    const std::shared_ptr<Material> aroundSparks = Make(dot, {Dot, {"_Wider", 1.5f}, {"_Gain", -0.65f}});
    const std::shared_ptr<Material> haze = Make(dot, {Dot, Bright});
    const std::shared_ptr<Material> shadows = Make(dot, {Dot, Covers});
    const std::shared_ptr<Material> line = Make(LineTexture(), {});
};
constinit ProcessWide<Materials> _materials;

} // namespace

std::shared_ptr<Material> GlowCloud::LineMaterial()
{
    return _materials->line;
}

GlowCloud::GlowCloud(SceneObject& parent, std::string name, Of kind) : _root(&parent.In().Create(name, &parent))
{
    // The name may be moved only here, after the initialiser has given it to the scene object.
    _mesh->name = std::move(name);
    const auto show = [this](const std::shared_ptr<Material>& material) {
        auto& shown = _root->Add<MeshRenderer>();
        shown.mesh = _mesh;
        shown.materials = {material};
        shown.castsShadow = false;
    };
    // Sparks get two renderers, and this wider one is added first.
    if (kind == Of::Sparks)
        show(_materials->aroundSparks);
    show(kind == Of::Sparks ? _materials->sparks : kind == Of::Haze ? _materials->haze : _materials->shadows);
}

GlowCloud::~GlowCloud()
{
    if (_root)
        _root->In().Destroy(_root.Get());
}

// Replaces all earlier dots. An empty list hides the renderers until a later call brings dots
// again.
void GlowCloud::Draw(const std::vector<Dot>& dots)
{
    constexpr float unit = 100;
    constexpr Vec2 corners[] = {{-1, -1}, {1, -1}, {1, 1}, {-1, 1}};
    _mesh->vertices.clear();
    _mesh->indices.clear();
    float widest = 0;
    for (const auto& [place, color, size] : dots) {
        const float half = static_cast<float>(size) / unit / 2;
        widest = std::max(widest, half);
        // Read before the corners are added, because the indices count from it: the second dot
        // starts at 4 and gets 4, 5, 6 and 4, 6, 7.
        const auto first = static_cast<std::uint32_t>(_mesh->vertices.size());
        // All four corners lie at the dot's middle, and their distance from it travels in uv1. A
        // dot of size 40 has a half of 0.2, so its corners carry -0.2 or 0.2 each way.
        for (const Vec2 corner : corners)
            _mesh->vertices.push_back(
                {.place = {static_cast<float>(place.Across) / unit, static_cast<float>(place.Height) / unit,
                           static_cast<float>(place.Depth) / unit},
                 .color = ToPixel(color),
                 .uv0 = {(corner.x + 1) / 2, (corner.y + 1) / 2},
                 .uv1 = {corner.x * half, corner.y * half}});
        for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3})
            _mesh->indices.push_back(first + corner);
    }
    _mesh->parts = {{0, static_cast<std::uint32_t>(_mesh->indices.size())}};
    _mesh->MeasureBounds();
    const float around = widest * std::numbers::sqrt2_v<float>; // the corners are spread when it is drawn
    // The measured box encloses just the middles, so a single dot would have a box without size.
    // It grows by the distance to a corner, about 0.28 for a half of 0.2, so that dots at the rim
    // aren't left out as out of view.
    _mesh->bounds.half = _mesh->bounds.half + Vec3{around, around, around};
    _mesh->Changed();
    if (!_root)
        return;
    for (MeshRenderer* const shown : _root->FindAll<MeshRenderer>())
        shown->shown = !dots.empty();
}

// Sets both place and turn, so a call without `turn` resets an earlier one.
void GlowCloud::Move(Vec3 place, const Quaternion& turn)
{
    if (!_root)
        return;
    _root->SetWorldPosition(place);
    _root->SetWorldRotation(turn);
}

} // namespace Quillmere
