#pragma once

#include "engine/ui/ElementPtr.hpp"
#include "game/combat/controls/hud/HudNeeds.hpp"
#include "game/combat/controls/hud/ICombatHud.hpp"

namespace Quillmere {

/// What the displays share: one element that holds all, and the model that it shows.
struct CombatHud : ICombatHud {
    /// The world in a stone frame, and below it a band with pages and buttons.
    static std::shared_ptr<ICombatHud> ForDesktop(Ui::Element& parent, const HudNeeds& needs);
    /// For touch screens. Sizes are in points, which are equally large on every screen.
    static std::shared_ptr<ICombatHud> ForPhone(Ui::Element& parent, const HudNeeds& needs);

    CombatHud(Ui::Element& parent, const std::string& name, const HudNeeds& needs);

    void Show(std::shared_ptr<const CombatHudModel> model) final;
    void Hide() override;
    bool Shown() const final;
    std::vector<NavWidget> NavStones() override;

    virtual void Draw() = 0;

    const EnhancedCombatLayout Layout;
    const Ui::ElementPtr Root;
    std::shared_ptr<const CombatHudModel> Model;
};

} // namespace Quillmere
