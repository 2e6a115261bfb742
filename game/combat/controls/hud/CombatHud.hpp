/*
 * Keeps the root element and the model shown last, and leaves the drawing to derived displays,
 * whose Draw is called by Show when the model has changed.
 */
#pragma once

#include "engine/ui/ElementPtr.hpp"
#include "game/combat/controls/hud/HudNeeds.hpp"
#include "game/combat/controls/hud/ICombatHud.hpp"

namespace Quillmere {

/// The base of the desktop and the phone display.
struct CombatHud : ICombatHud {
    static std::shared_ptr<ICombatHud> ForDesktop(Ui::Element& parent, const HudNeeds& needs);
    /// For touch screens.
    static std::shared_ptr<ICombatHud> ForPhone(Ui::Element& parent, const HudNeeds& needs);

    CombatHud(Ui::Element& parent, const std::string& name, const HudNeeds& needs);

    void Show(std::shared_ptr<const CombatHudModel> model) final;
    void Hide() override;
    bool Shown() const final;
    std::vector<NavWidget> NavStones() override;

    virtual void Draw() = 0;

    const EnhancedCombatLayout Layout;
    const Ui::ElementPtr Root;
    // Starts as a default model and not as null, because Show dereferences it to compare.
    std::shared_ptr<const CombatHudModel> Model;
};

} // namespace Quillmere
