#pragma once

#include "game/combat/staging/effects/SpellEffect.hpp"

namespace Quillmere::SpellEffects {

/// Plays one effect. The next one begins when this task has ended. An error is logged, and ends only this effect.
using Flow = Task<> (*)(std::shared_ptr<SpellEffect> effect);

struct Kind {
    SpellVisualKind Visual{};
    Flow Play = nullptr;
    bool Moves = false; // the effect moves a fighter: nobody walks before it is over
};
/// Null for a kind that shows nothing.
const Kind* Find(SpellVisualKind visual);

} // namespace Quillmere::SpellEffects
