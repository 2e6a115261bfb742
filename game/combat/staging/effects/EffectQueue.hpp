#pragma once

#include "game/combat/staging/Telling.hpp"
#include "game/combat/staging/effects/SpellEffects.hpp"

#include <deque>

namespace Quillmere {

/// Plays the effects of spells one after the other. The component Telling decides when each may begin.
class EffectQueue final : public Component {
public:
    explicit EffectQueue(std::shared_ptr<const SpellEffect::Stage> stage) : _stage(std::move(stage)) {}

    void Enqueue(SpellVisual visual, CombatantPtr from, CombatantPtr to);
    /// Plays an effect at once, while the others wait. `struck` is where `to` stood when it hit him.
    Task<> PlayAsync(SpellVisual visual, CombatantPtr from, CombatantPtr to, BoardCell struck);

    /// To be called when all fighters have finished walking. Effects that come from them or hit them wait for that.
    void Continue();

    void OnDestroy() override;

private:
    struct Waiting {
        Telling::Place Place;
        SpellVisual Visual;
        CombatantPtr From, To;
        BoardCell Struck;
    };
    void Play(Waiting effect);
    Task<> PlayAllAsync();

    const std::shared_ptr<const SpellEffect::Stage> _stage;
    std::vector<Waiting> _ahead;  // of fighters who still walk
    std::deque<Waiting> _waiting; // the first one is playing
    bool _isPlaying = false;
};

} // namespace Quillmere
