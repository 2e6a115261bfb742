#pragma once

#include "engine/ui/ElementPtr.hpp"
#include "game/combat/controls/hud/HudNeeds.hpp"
#include "game/combat/controls/hud/ICombatHud.hpp"

namespace Quillmere {

/// The enhanced display for touch screens. Sizes are in points, which are equally large on every screen.
class PhoneCombatHud final : public ICombatHud {
public:
    PhoneCombatHud(const Ui::ElementPtr& parent, const HudNeeds& needs);
    ~PhoneCombatHud() override;

    void Show(std::shared_ptr<const CombatHudModel> model) override;
    void Hide() override;
    bool Shown() const override;
    std::vector<NavWidget> NavStones() override;

private:
    struct Parts;

    std::unique_ptr<Parts> _parts;
};

} // namespace Quillmere
