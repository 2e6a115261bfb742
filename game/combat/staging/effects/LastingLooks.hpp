#pragma once

#include "game/combat/staging/effects/LingeringSpellVfx.hpp"

namespace Quillmere {

/// Shows lasting spells on fighters, and shakes fighters who stand on burning cells. The look of a new spell appears
/// once the fight's other effects and movements are over.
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
