#include "game/combat/staging/effects/GlowCloud.hpp"

#include "engine/base/ProcessWide.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/scene/Scene.hpp"

namespace Quillmere {

// ---- Materials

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
            const float share =
                std::max(0.f, 1 - std::hypot(static_cast<float>(x) - middle, static_cast<float>(y) - middle) / 16);
            image.pixels.push_back(Faint(share * share));
        }
    }
    return std::make_shared<Texture>("GlowDot", std::move(image), TextureKind{.filter = Filter::Smooth});
}

TexturePtr LineTexture()
{
    constexpr int size = 16;
    Image image{1, size, {}};
    for (int y = 0; y < size; y++)
        image.pixels.push_back(Faint(1 - std::abs(static_cast<float>(y) - 7.5f) / 8));
    return std::make_shared<Texture>("GlowLine", std::move(image), TextureKind{.filter = Filter::Smooth});
}

std::shared_ptr<Material> Make(const TexturePtr& texture, bool isDot)
{
    constexpr float gain = 2; // of dots: by day, too, one wants to see them
    auto material = std::make_shared<Material>(FindShader("Quillmere/SpellGlow"));
    material->Set(Name("_MainTex"), texture);
    material->Set(Name("_Billboard"), isDot ? 1.f : 0.f);
    material->Set(Name("_Gain"), isDot ? gain : 0);
    return material;
}

struct Materials {
    const TexturePtr dot = DotTexture();
    const std::shared_ptr<Material> light = Make(dot, true), shadow = Make(dot, true),
                                    line = Make(LineTexture(), false);

    Materials()
    {
        constexpr float oneMinusAlpha = 10; // lies over what is there, and adds nothing
        shadow->Set(Name("_DstBlend"), oneMinusAlpha);
    }
};
constinit ProcessWide<Materials> _materials;

} // namespace

std::shared_ptr<Material> GlowCloud::LineMaterial()
{
    return _materials->line;
}

// ---- A cloud

GlowCloud::GlowCloud(SceneObject& parent, std::string name, Of kind) : _root(&parent.In().Create(name, &parent))
{
    _mesh->name = std::move(name);
    auto& shown = _root->Add<MeshRenderer>();
    shown.mesh = _mesh;
    shown.materials = {kind == Of::Light ? _materials->light : _materials->shadow};
    shown.castsShadow = false;
}

GlowCloud::~GlowCloud()
{
    if (_root)
        _root->In().Destroy(_root.Get());
}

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
        const auto first = static_cast<std::uint32_t>(_mesh->vertices.size());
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
    _mesh->bounds.half = _mesh->bounds.half + Vec3{around, around, around};
    _mesh->Changed();
    if (_root)
        _root->Find<MeshRenderer>()->shown = !dots.empty();
}

void GlowCloud::Move(Vec3 place, const Quaternion& turn)
{
    if (!_root)
        return;
    _root->SetWorldPosition(place);
    _root->SetWorldRotation(turn);
}

} // namespace Quillmere
