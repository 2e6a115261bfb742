#pragma once

#include "game/combat/staging/effects/GlowCloud.hpp"
#include "game/combat/staging/effects/GlowLines.hpp"
#include "game/combat/staging/effects/SpellEffect.hpp"

namespace Quillmere {

/// Draws a lasting spell on a fighter: lightning, a wire box, sparkles or a halo.
class LingeringSpellVfx final : public Component {
public:
    LingeringSpellVfx(std::shared_ptr<const SpellEffect::Stage> stage, CombatantPtr who, LingeringVisual look)
        : Who(std::move(who)), Look(look), _stage(std::move(stage))
    {
    }
    static LingeringSpellVfx& Add(SceneObject& parent, std::shared_ptr<const SpellEffect::Stage> stage,
                                  CombatantPtr who, LingeringVisual look);

    const CombatantPtr Who;
    const LingeringVisual Look;

    /// A random distance by which a shaking fighter is drawn beside his place.
    static Vec3 ShakeOffset();

    void LateUpdate() override;

private:
    void Draw(const CreatureFigure& figure);
    void DrawBolts(const CreatureFigure& figure);
    void DrawBox();
    void DrawSparkles(int pen);
    void DrawHalo(const CreatureFigure& figure);
    void MoveHalo(const CreatureFigure& figure);

    const std::shared_ptr<const SpellEffect::Stage> _stage;
    std::optional<GlowCloud> _sparkles, _halo;
    std::optional<GlowLines> _lines;
    double _nextFrame = 0;
    int _age = 0;
};

} // namespace Quillmere
