#pragma once

#include "game/combat/staging/effects/GlowCloud.hpp"
#include "game/combat/staging/effects/GlowLines.hpp"
#include "game/combat/staging/effects/SpellEffect.hpp"

namespace Quillmere {

/// The look of a spell that lasts on a fighter: lightning over him, a box of wire, sparkles, or a halo. It goes with
/// him, and is drawn anew in each of the old game's frames.
class LingeringSpellVfx final : public Component {
public:
    LingeringSpellVfx(std::shared_ptr<const SpellEffect::Stage> stage, CombatantPtr who, LingeringVisual look)
        : Who(std::move(who)), Look(look), _stage(std::move(stage))
    {
    }
    /// Makes an object for the look.
    static LingeringSpellVfx& Add(SceneObject& parent, std::shared_ptr<const SpellEffect::Stage> stage,
                                  CombatantPtr who, LingeringVisual look);

    const CombatantPtr Who;
    const LingeringVisual Look;

    /// How far beside his place a fighter who shakes is drawn in this frame.
    static Vec3 ShakeOffset();

    void Update() override;

private:
    void DrawBolts(const CreatureFigure& figure);
    void DrawBox();
    void DrawSparkles(int pen);
    void DrawHalo(const CreatureFigure& figure);

    const std::shared_ptr<const SpellEffect::Stage> _stage;
    std::optional<GlowCloud> _sparkles, _halo;
    std::optional<GlowLines> _lines;
    double _nextFrame = 0;
    int _age = 0; // in frames
};

} // namespace Quillmere
