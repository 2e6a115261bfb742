#pragma once

#include "game/combat/controls/hud/CombatHudText.hpp"
#include "game/combat/controls/hud/HudKit.hpp"
#include "game/combat/controls/hud/HudNeeds.hpp"
#include "game/combat/controls/hud/ICombatHud.hpp"

namespace Quillmere {

/// The commands, each a stone with its key. Pointing at one tells why it is refused.
class CommandStones {
public:
    /// The tip lies above everything else, in the display's root.
    CommandStones(Ui::Element& parent, Ui::Element& root, const HudNeeds& needs, ICombatHud& hud);
    CommandStones(const CommandStones&) = delete;

    void Show(const CombatHudModel& model);
    void Resize(float disc);
    /// To be called when the pointer comes and goes.
    void Hover(CombatCommand place, bool isOn);
    void HideTip();

    struct Stone {
        CombatCommand Place{}; // whose place the stone has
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
