/*
 * Makes materials and remembers them weakly, so that a change of look can swap their shaders in
 * place without keeping them alive. Create first follows the current option, so a new material
 * never differs from the older ones.
 */
#include "game/world/model/scene/WorldShaders.hpp"

#include "engine/base/ProcessWide.hpp"
#include "game/options/GameOptions.hpp"

namespace Quillmere {

using WorldShaders::Surface;

namespace {

struct Tracked {
    std::weak_ptr<Material> material;
    Surface surface{};
};
struct State {
    bool isEnhanced = false;
    std::vector<Tracked> tracked;
    std::size_t pruneAt = 256;
};
constinit ProcessWide<State> _state;

const Shader* ShaderOf(Surface surface, bool isEnhanced)
{
    // Indexed by Surface, so the order must match that enum.
    constexpr const char* names[] = {"Terrain", "Polygon", "Sprite", "SunnySprite", "TexturedPolygon", "Horizon"};
    return FindShader(
        fmt::format("Quillmere/{}{}", isEnhanced ? "Enhanced" : "Classic", names[static_cast<int>(surface)]));
}

void Prune()
{
    std::erase_if(_state->tracked, [](const Tracked& one) { return one.material.expired(); });
    // With 300 materials left, the next clearing waits for 600, which keeps its cost per new
    // material low.
    _state->pruneAt = std::max<std::size_t>(256, 2 * _state->tracked.size());
}

} // namespace

std::shared_ptr<Material> WorldShaders::Create(Surface surface)
{
    Follow(GameOptions::Enhanced());
    if (_state->tracked.size() >= _state->pruneAt)
        Prune();
    auto material = std::make_shared<Material>(ShaderOf(surface, _state->isEnhanced));
    _state->tracked.push_back({material, surface});
    return material;
}

void WorldShaders::Follow(bool isEnhanced)
{
    if (std::exchange(_state->isEnhanced, isEnhanced) == isEnhanced)
        return;
    // Expired entries must go first, because the loop uses lock() without a null check.
    Prune();
    for (const auto& [material, surface] : _state->tracked)
        material.lock()->SetShader(ShaderOf(surface, isEnhanced));
}

} // namespace Quillmere
