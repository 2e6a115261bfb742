#pragma once

#include "game/combat/staging/Telling.hpp"
#include "game/combat/staging/effects/SpellEffects.hpp"

#include <deque>

namespace Quillmere {

/// Plays the effects of spells one after the other. The component Telling decides when each may begin. What happens to
/// a fighter on his way, or comes from him there, waits until one sees him come to that cell.
class EffectQueue final : public Component {
public:
    explicit EffectQueue(std::shared_ptr<const SpellEffect::Stage> stage) : _stage(std::move(stage)) {}

    void Enqueue(SpellVisual visual, CombatantPtr from, CombatantPtr to);

    /// To be called when fighters have come to where something may wait for them.
    void Continue();

    void OnDestroy() override;

private:
    struct Waiting {
        Telling::Place Place;
        const SpellEffects::Kind* Kind;
        SpellVisual Visual;
        CombatantPtr From, To;
        BoardCell Struck; // where `To` stood when he was hit; he may walk on
    };
    struct Ahead {
        CombatantPtr Walker;
        BoardCell Cell;
        Waiting Effect;
    };
    void Play(Waiting effect);
    Task<> PlayAllAsync();
    Task<> PlayAsync(SpellEffects::Flow play, std::shared_ptr<SpellEffect> effect) const;

    const std::shared_ptr<const SpellEffect::Stage> _stage;
    std::vector<Ahead> _ahead;
    std::deque<Waiting> _waiting; // the first one is playing
    bool _isPlaying = false;
};

} // namespace Quillmere
