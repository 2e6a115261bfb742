#pragma once

#include "game/combat/controls/hud/CombatHudText.hpp"
#include "game/combat/controls/hud/HudKit.hpp"
#include "game/combat/controls/hud/HudNeeds.hpp"
#include "game/combat/controls/hud/ICombatHud.hpp"

namespace Quillmere {

/// The command buttons of the desktop display. Pointing at one tells why its command can't be given.
class CommandStones {
public:
    /// `root` gets the tip, which lies above everything else there.
    CommandStones(Ui::Element& parent, Ui::Element& root, const HudNeeds& needs, ICombatHud& hud);
    CommandStones(const CommandStones&) = delete;

    void Show(const CombatHudModel& model);
    void Resize(float disc);
    void Hover(CombatCommand place, bool isOn);
    void HideTip();

    struct Stone {
        CombatCommand Place{}; // the button's usual command; `Now` has the current one
        CombatHudText::Stone Now;
        Ui::ElementPtr Root, Disc;
        std::shared_ptr<ArchiveImage> Picture;
        HudKit::LabelPtr Name;
    };
    const std::array<Stone, 6>& All() const { return _stones; }
    const HudKit::LabelPtr Tip;

private:
    void ShowTip();

    const std::function<std::string(int)> _pictureOf;
    std::array<Stone, 6> _stones;
    const Stone* _hovered = nullptr;
};

} // namespace Quillmere
