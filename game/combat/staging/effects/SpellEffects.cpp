#include "game/combat/staging/effects/SpellEffects.hpp"

namespace Quillmere {

using enum SpellVisualKind;

static Task<> PoseAsync(std::shared_ptr<SpellEffect> effect)
{
    if (effect->Use->PoseAsync)
        co_await effect->Use->PoseAsync(effect->From, effect->To);
}

/// One row a kind.
static constexpr SpellEffects::Kind Kinds[] = {
    {.Visual = CasterPose, .Play = PoseAsync},
};

auto SpellEffects::Find(SpellVisualKind visual) -> const Kind*
{
    const auto* const found = std::ranges::find(Kinds, visual, &Kind::Visual);
    return found == std::end(Kinds) ? nullptr : found;
}

} // namespace Quillmere
