#pragma once

#include "game/combat/controls/hud/CombatHudText.hpp"
#include "game/combat/controls/hud/HudKit.hpp"
#include "game/combat/controls/hud/HudNeeds.hpp"
#include "game/combat/controls/hud/ICombatHud.hpp"

namespace Quillmere::Ui {
class Button;
}

namespace Quillmere {

/// Calls `press` for a tap, or already during a long press. A finger that has left the element does neither.
void OnTapOrHold(Ui::Element& element, const EnhancedCombatLayout& layout, std::function<void(bool isHeld)> press);

/// The buttons under the left thumb, which confirm or cancel the chosen action.
class PhoneConfirm {
public:
    /// `close` is called when the player cancels, to close open sheets.
    PhoneConfirm(Ui::Element& parent, const HudNeeds& needs, ICombatHud& hud, std::function<void()> close);

    void Show(const CombatHudModel& model);

private:
    std::shared_ptr<Ui::Button> _confirm;
    HudKit::LabelPtr _title, _detail;
};

/// The command buttons under the right thumb. A long press, or a tap on a disabled one, shows an explanation.
class PhoneTiles {
public:
    PhoneTiles(Ui::Element& parent, const HudNeeds& needs, ICombatHud& hud);
    PhoneTiles(const PhoneTiles&) = delete;

    void Show(const CombatHudModel& model);
    void HideTip();

private:
    struct Tile {
        CombatCommand UsualCommand{}; // `Now` can be Shoot in place of Cast
        CombatHudText::CommandButton Now;
        Ui::ElementPtr Root;
        std::shared_ptr<ArchiveImage> Picture;
        HudKit::LabelPtr Name, Off, Warned;
    };
    void Add(Ui::Element& row, Tile& tile, const HudNeeds& needs);
    void Press(const Tile& tile, bool isHeld);
    void ShowTip(std::string text);

    ICombatHud& _hud;
    const std::function<std::string(int)> _pictureOf;
    const std::chrono::milliseconds _tipTime;
    std::array<Tile, 6> _tiles;
    HudKit::LabelPtr _tip;
    Ui::TimerPtr _tipEnds;
};

} // namespace Quillmere
