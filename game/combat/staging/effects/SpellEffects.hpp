#pragma once

#include "game/combat/staging/effects/SpellEffect.hpp"

/// What each kind of effect shows.
namespace Quillmere::SpellEffects {

/// Plays one effect. It begins when all that brings it has come down: no flow waits for a flight of its own. The next
/// effect begins when the flow has ended; an error costs this one alone, with a line in the log.
using Flow = Task<> (*)(std::shared_ptr<SpellEffect> effect);

struct Kind {
    SpellVisualKind Visual{};
    Flow Play = nullptr;
    bool Moves = false; // it pushes, lifts or sinks a fighter: nobody walks before it is over
};
/// Null for what shows nothing.
const Kind* Find(SpellVisualKind visual);

} // namespace Quillmere::SpellEffects
