#pragma once

#include "game/combat/staging/effects/SpellEffect.hpp"

namespace Quillmere::SpellEffects {

/// Plays one effect, once all that brings it has come down: no flow waits for a flight of its own. The next effect
/// begins when the flow has ended; an error costs this effect alone, with a line in the log.
using Flow = Task<> (*)(std::shared_ptr<SpellEffect> effect);

struct Kind {
    SpellVisualKind Visual{};
    Flow Play = nullptr;
    bool Moves = false; // the effect pushes, lifts or sinks a fighter: nobody walks before it is over
};
/// Null for a kind that shows nothing.
const Kind* Find(SpellVisualKind visual);

} // namespace Quillmere::SpellEffects
