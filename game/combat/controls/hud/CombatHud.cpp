/*
 * Shows and hides the display's root element, and redraws it only when a new model differs from
 * the one shown last.
 */
#include "game/combat/controls/hud/CombatHud.hpp"

#include "game/combat/controls/hud/HudKit.hpp"
#include "game/ui/framework/NavWidget.hpp"

namespace Quillmere {

CombatHud::CombatHud(Ui::Element& parent, const std::string& name, const HudNeeds& needs)
    : Layout(needs.Layout), Root(HudKit::Add(parent, name, name)), Model(std::make_shared<const CombatHudModel>())
{
    // Stays hidden until the first Show.
    HudKit::ShowIf(*Root, false);
}

void CombatHud::Show(std::shared_ptr<const CombatHudModel> model)
{
    HudKit::ShowIf(*Root, true);
    if (model && *model != *Model) {
        // Replaced before Draw, so that an override finds the new model there.
        Model = std::move(model);
        Draw();
    }
}

void CombatHud::Hide()
{
    HudKit::ShowIf(*Root, false);
}

bool CombatHud::Shown() const
{
    return Root->Resolved().display != Ui::Display::None;
}

std::vector<NavWidget> CombatHud::NavStones()
{
    return {};
}

} // namespace Quillmere
