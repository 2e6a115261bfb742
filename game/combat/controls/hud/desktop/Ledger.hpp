#pragma once

#include "game/combat/controls/hud/HudKit.hpp"
#include "game/combat/controls/hud/HudNeeds.hpp"

namespace Quillmere {

/// A page of the desktop display: the forecast of the chosen action, or else the fight's log.
class Ledger {
public:
    Ledger(Ui::Element& parent, const HudNeeds& needs);

    void Show(const CombatHudModel& model);

private:
    /// A label and one or two values.
    struct Row {
        Row() = default;
        Row(Ui::Element& table, std::string label);
        void Show(std::optional<std::string> first, std::optional<std::string> second = {});

        Ui::ElementPtr Root;
        std::array<HudKit::LabelPtr, 2> Cells;
    };
    using Forecasts = std::array<const CombatForecast*, 2>; // a thrust and a swing; either may be null

    void ShowTable(const CombatHudModel& model);
    void ShowComparison(const Forecasts& both, ForecastAction chosen);
    void ShowLog(HudKit::Rows<HudKit::LogLine>& rows, const CombatHudModel& model, std::size_t most) const;

    const EnhancedCombatLayout _layout;
    const std::shared_ptr<Devices> _hands;
    HudKit::LabelPtr _title, _endsTurn, _round;
    Ui::ElementPtr _body, _log, _table, _footer;
    Row _head, _hit, _damage, _cost, _walk;
    std::array<HudKit::Pips, 2> _pips;
    HudKit::LabelPtr _swingHint, _inspectHint, _reason;
    HudKit::Rows<HudKit::LogLine> _lines, _lastLines;
};

} // namespace Quillmere
