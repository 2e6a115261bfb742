#pragma once

#include "engine/ui/ElementPtr.hpp"
#include "game/combat/controls/hud/HudNeeds.hpp"
#include "game/combat/controls/hud/ICombatHud.hpp"

namespace Quillmere {

/// All controls under two thumbs, the world between them. Sizes are points, which are as large on every screen.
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
