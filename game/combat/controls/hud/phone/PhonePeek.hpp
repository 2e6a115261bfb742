/*
 * Declares the phone's forecast strip, which its owner builds once and then feeds with models
 * through Show and with the screen's orientation through Place. The two orders are independent, as
 * neither method reads what the other has set.
 */
#pragma once

#include "game/combat/controls/hud/HudKit.hpp"
#include "game/combat/controls/hud/HudNeeds.hpp"
#include "game/combat/controls/hud/ICombatHud.hpp"

namespace Quillmere::Ui {
class Button;
}

namespace Quillmere {

/// A strip of parchment between the buttons: the forecast of the chosen action, or else the fight's log.
class PhonePeek {
public:
    PhonePeek(Ui::Element& parent, const HudNeeds& needs, ICombatHud& hud);

    void Place(bool isUpright);
    void Show(const CombatHudModel& model);

    const Ui::ElementPtr Root;

private:
    struct Switch {
        // Lets the two members exist empty until the constructor's body has made the element that
        // holds them.
        Switch() = default;
        Switch(Ui::Element& parent, ForecastAction action, const EnhancedCombatLayout& layout, ICombatHud& hud);
        void Show(const CombatHudModel& model);

        ForecastAction Action{};
        std::shared_ptr<Ui::Button> Root;
        HudKit::LabelPtr Detail;
    };
    void ShowForecast(const CombatHudModel& model);
    void ShowChances(const CombatForecast& forecast);

    // A copy, because Place needs the measures long after the constructor's needs may be gone.
    const EnhancedCombatLayout _layout;
    Ui::ElementPtr _switches, _first, _second;
    Switch _thrust, _swing;
    HudKit::Rows<HudKit::LogLine> _log;
    HudKit::LabelPtr _target, _known, _reason, _hit, _about, _damage, _endsTurn, _hint;
    HudKit::Pips _pips;
    HudKit::Rows<HudKit::Pair> _abilities;
};

} // namespace Quillmere
