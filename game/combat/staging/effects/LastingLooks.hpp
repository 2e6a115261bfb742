#pragma once

#include "game/combat/staging/effects/LingeringSpellVfx.hpp"

namespace Quillmere {

/// Shows spells that last, each on the fighter whom it holds. New ones show when the fight has been told so far.
/// Fighters in burning cells shake.
class LastingLooks final : public Component {
public:
    explicit LastingLooks(std::shared_ptr<const SpellEffect::Stage> stage) : _stage(std::move(stage)) {}

    void Update() override;

private:
    void Shake();

    const std::shared_ptr<const SpellEffect::Stage> _stage;
    std::vector<Handle<LingeringSpellVfx>> _looks;
    std::vector<CombatantPtr> _shaking;
    double _nextFrame = 0;
};

} // namespace Quillmere
