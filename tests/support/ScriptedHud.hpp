#pragma once

#include "game/combat/controls/hud/CombatHudModel.hpp"
#include "game/combat/controls/hud/ICombatHud.hpp"
#include "game/ui/framework/NavWidget.hpp"

namespace Quillmere {

/// The display of an enhanced fight, for a test that gives commands on it:
/// hud.StoneActivated.Raise(CombatCommand::Rest).
class ScriptedHud final : public ICombatHud {
public:
    void Show(std::shared_ptr<const CombatHudModel> shownModel) override
    {
        model = shownModel ? std::move(shownModel) : model;
        isShown = true;
    }
    void Hide() override { isShown = false; }
    std::vector<NavWidget> NavStones() override { return {}; }
    bool Shown() const override { return isShown; }

    std::shared_ptr<const CombatHudModel> model;
    bool isShown = false;
};

} // namespace Quillmere
