/*
 * Declares the desktop display's six command buttons and their shared tip. The owner passes each
 * new model to Show and new sizes to Resize, while the buttons' own pointer events call Hover.
 */
#pragma once

#include "game/combat/controls/hud/CombatHudText.hpp"
#include "game/combat/controls/hud/HudKit.hpp"
#include "game/combat/controls/hud/HudNeeds.hpp"
#include "game/combat/controls/hud/ICombatHud.hpp"

namespace Quillmere {

/// The command buttons of the desktop display. Pointing at one tells why its command can't be given.
class CommandButtons {
public:
    /// `root` gets the tip.
    CommandButtons(Ui::Element& parent, Ui::Element& root, const HudNeeds& needs, ICombatHud& hud);
    // Event handlers hold this object's address, so it must stay where it was built.
    CommandButtons(const CommandButtons&) = delete;

    void Show(const CombatHudModel& model);
    void Resize(float disc);
    void Hover(CombatCommand usualCommand, bool isOn);
    void HideTip();

    struct Button {
        // Never changes after construction, whereas Now may hold another command after any Show.
        CombatCommand UsualCommand{};
        CombatHudText::CommandButton Now;
        Ui::ElementPtr Root, Disc;
        std::shared_ptr<ArchiveImage> Picture;
        HudKit::LabelPtr Key, Name;
    };
    const std::array<Button, 6>& All() const { return _buttons; }
    const HudKit::LabelPtr Tip;

private:
    void ShowTip();
    std::string KeyText(char english) const;

    const std::shared_ptr<Devices> _devices;
    const std::shared_ptr<GameActions> _keys;
    const std::function<std::string(int)> _pictureOf;
    std::array<Button, 6> _buttons;
    // Points into _buttons; null when the pointer is on none of them.
    const Button* _hovered = nullptr;
};

} // namespace Quillmere
