#pragma once

#include "engine/ui/ElementPtr.hpp"
#include "game/combat/controls/hud/HudNeeds.hpp"
#include "game/combat/controls/hud/ICombatHud.hpp"

namespace Quillmere {

/// The enhanced display for desktops: the world in a stone frame, and below it a band with pages and buttons.
class DesktopCombatHud final : public ICombatHud {
public:
    DesktopCombatHud(const Ui::ElementPtr& parent, const HudNeeds& needs);
    ~DesktopCombatHud() override;

    void Show(std::shared_ptr<const CombatHudModel> model) override;
    void Hide() override;
    bool Shown() const override;
    std::vector<NavWidget> NavStones() override;

private:
    struct Parts;

    std::unique_ptr<Parts> _parts;
};

} // namespace Quillmere
