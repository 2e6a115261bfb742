#pragma once

#include "game/combat/staging/Telling.hpp"
#include "game/combat/staging/effects/SpellEffects.hpp"

#include <deque>

namespace Quillmere {

/// Plays the effects of a fight one after the other, each when its turn in the telling has come. Effects that still
/// wait when the fight is left are never seen.
class EffectQueue final : public Component {
public:
    explicit EffectQueue(std::shared_ptr<const SpellEffect::Stage> stage) : _stage(std::move(stage)) {}

    void Enqueue(SpellVisual visual, CombatantPtr from, CombatantPtr to);

    void OnDestroy() override;

private:
    struct Waiting {
        Telling::Place Place;
        const SpellEffects::Kind* Kind;
        SpellVisual Visual;
        CombatantPtr From, To;
        BoardCell Struck; // where `To` stood then: he may walk on
    };
    Task<> PlayAllAsync();
    Task<> PlayAsync(SpellEffects::Flow play, std::shared_ptr<SpellEffect> effect) const;

    const std::shared_ptr<const SpellEffect::Stage> _stage;
    std::deque<Waiting> _waiting; // the first one plays
    bool _isPlaying = false;
};

} // namespace Quillmere
