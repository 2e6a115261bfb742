#pragma once

#include "game/combat/staging/effects/LingeringSpellVfx.hpp"

namespace Quillmere {

/// Shows the lasting spells on fighters, and shakes those on burning cells. A new spell waits until nothing else shows.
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
