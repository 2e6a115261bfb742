/*
 * Builds its widgets once in the constructor and then reuses them, showing, hiding and refilling
 * them for each model given to Show. With a forecast, the body holds the table and its hints, and
 * the newest log lines go to the footer. Without one, the body holds the whole log and the footer
 * is hidden. ShowTable first clears the rows, then the forecast's action picks which come back,
 * and ShowComparison sets a thrust beside a swing.
 */
#include "game/combat/controls/hud/desktop/Ledger.hpp"

#include "game/combat/controls/hud/CombatHudText.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere {

using namespace HudKit;
using Texts = UiTemplates;

static constexpr std::string_view NoValue = "–";

Ledger::Row::Row(Ui::Element& table, std::string label) : Root(Add(table, "ec-desk-table__row"))
{
    Add<Ui::Label>(*Root, "ec-desk-table__cell ec-desk-table__label")->SetText(std::move(label));
    for (LabelPtr& cell : Cells)
        cell = Add<Ui::Label>(*Root, "ec-desk-table__cell ec-desk-table__col");
    Cells.back()->SetClass("ec-desk-table__last");
}

// An empty `first` hides the whole row, while an empty `second` hides just its cell, so one row
// type serves both single values and comparisons. An empty string still counts as a value and
// keeps the row visible. Hidden cells keep their old text.
void Ledger::Row::Show(std::optional<std::string> first, std::optional<std::string> second)
{
    ShowIf(*Root, first.has_value());
    ShowIf(*Cells[1], second.has_value());
    if (first)
        Cells[0]->SetText(std::move(*first));
    if (second)
        Cells[1]->SetText(std::move(*second));
}

Ledger::Ledger(Ui::Element& parent, const HudNeeds& needs) : _layout(needs.Layout), _hands(needs.Hands)
{
    const auto head = Add(parent, "ec-desk-row");
    _title = Add<Ui::Label>(*head, "ec-desk-title", "ec-desk-ledger-title");
    _endsTurn = Add<Ui::Label>(*head, "ec-desk-ends-turn", "ec-desk-ends-turn");
    _round = Add<Ui::Label>(*head, "ec-desk-small", "ec-desk-ledger-round");

    _body = Add(parent, "ec-desk-ledger-body", "ec-desk-ledger-body");
    const auto line = [](Ui::Element& in) { return LogLine(in, "ec-desk-log"); };
    _log = Add(*_body, "ec-desk-log-stack", "ec-desk-log-stack");
    _lines = Rows<LogLine>(_log, line);

    _table = Add(*_body, "ec-desk-table", "ec-desk-forecast");
    // Each row is appended to the table when it is built, so the order of these statements is the
    // order on the screen.
    _head = Row(*_table, {});
    _hit = Row(*_table, Texts::Format(Texts::HudHit));
    for (std::size_t i = 0; i < _pips.size(); i++) {
        _pips[i] = Pips(*_hit.Root);
        _pips[i].Root->SetClass("ec-desk-table__col");
        // The pips are added at the end of the row, then moved to the place of the value they can
        // replace. After the first pass the row holds label, pips, value, value, so the index is
        // read anew for the second column.
        _pips[i].Root->MoveTo(_hit.Cells[i]->Index());
    }
    _damage = Row(*_table, Texts::Format(Texts::HudDamage));
    _cost = Row(*_table, Texts::Format(Texts::HudCost));
    _walk = Row(*_table, Texts::Format(Texts::HudWalk));
    _swingHint = Add<Ui::Label>(*_body, "ec-desk-small", "ec-desk-swing-hint");
    _inspectHint = Add<Ui::Label>(*_body, "ec-desk-hint", "ec-desk-inspect-hint");
    _reason = Add<Ui::Label>(*_body, "ec-desk-reason", "ec-desk-reason");

    _footer = Add(parent, "ec-desk-ledger-footer", "ec-desk-ledger-footer");
    _lastLines = Rows<LogLine>(_footer, line);
}

void Ledger::Show(const CombatHudModel& model)
{
    const auto& forecast = model.Forecast;
    _title->SetClass("ec-desk-title--forecast", forecast.has_value());
    _body->SetClass("ec-desk-ledger-body--log", !forecast);
    ShowIf(*_log, !forecast);
    ShowIf(*_footer, forecast.has_value());
    SetOrHide(*_round, forecast ? std::string() : CombatHudText::Round(model.Round));
    SetOrHide(*_endsTurn, CombatHudText::EndsTurn(model));
    // Runs without a forecast too, because that is what clears the rows and hints of the previous
    // one.
    ShowTable(model);
    if (!forecast) {
        _title->SetText(Texts::Format(Texts::HudFightLog));
        ShowLog(_lines, model, model.LogLines.size());
        return;
    }
    // An action without a target has no foe to name, so its title is the action alone.
    const FoeRowModel* const target = CombatHudText::TargetOf(model);
    _title->SetText(target ? Texts::Format(Texts::HudForecastTitle, {{"action", CombatHudText::Verb(*forecast)},
                                                                     {"target", CombatHudText::Foe(*target)}})
                           : CombatHudText::Action(forecast->Action));
    ShowLog(_lastLines, model, static_cast<std::size_t>(_layout.LedgerLogLines));
}

void Ledger::ShowLog(Rows<LogLine>& rows, const CombatHudModel& model, std::size_t most) const
{
    const auto& lines = model.LogLines;
    rows.Show(std::span(lines).last(std::min(most, lines.size())), [&](LogLine& row, const std::string& line) {
        row.Root->SetRuns(CombatHudText::LogLine(line, model.Party, _layout));
    });
}

/// Hides all rows that the forecast doesn't need.
void Ledger::ShowTable(const CombatHudModel& model)
{
    // Rows are reused between calls, so all are hidden first and each case below brings back just
    // its own.
    for (Row* row : {&_head, &_hit, &_damage, &_cost, &_walk})
        row->Show({});
    std::string swingHint, inspectHint, reason;
    if (const auto& forecast = model.Forecast) {
        reason = CombatHudText::Reason(*forecast);
        switch (forecast->Action) {
        case ForecastAction::Move:
            _walk.Show(CombatHudText::Walk(*forecast));
            break;
        case ForecastAction::Thrust:
        case ForecastAction::Swing: {
            const CombatForecast* const other = model.Alternative ? &*model.Alternative : nullptr;
            const bool thrusts = forecast->Action == ForecastAction::Thrust;
            // The thrust goes first whichever of the two was chosen, so the columns don't swap
            // when the player changes over. A chosen swing without an alternative gives {null,
            // swing}, and the left column then shows dashes.
            const Forecasts both{thrusts ? &*forecast : other, thrusts ? other : &*forecast};
            ShowComparison(both, forecast->Action);
            // The hint is about the swing even when the thrust is chosen: how to do it, or why it
            // can't be done. `_hands` must not be null once an allowed swing is shown.
            if (both[1])
                swingHint = both[1]->Allowed ? CombatHudText::SwingHint(*_hands) : CombatHudText::Reason(*both[1]);
            break;
        }
        case ForecastAction::Inspect:
            if (forecast->Allowed)
                inspectHint = Texts::Format(Texts::HudInspectHint);
            break;
        default:
            // The remaining actions show their cost alone, in the first column.
            _cost.Show(CombatHudText::Cost(*forecast));
        }
        _reason->SetClass("ec-desk-reason--warn", forecast->Allowed);
    }
    // The three texts stay empty unless a case above has set them, and an empty text hides its
    // label.
    SetOrHide(*_swingHint, std::move(swingHint));
    SetOrHide(*_inspectHint, std::move(inspectHint));
    SetOrHide(*_reason, std::move(reason));
}

void Ledger::ShowComparison(const Forecasts& both, ForecastAction chosen)
{
    // Must keep the order of Forecasts, as the same index picks the action, its forecast and its
    // column.
    constexpr std::array actions{ForecastAction::Thrust, ForecastAction::Swing};
    // Fills both cells of a row with the same text function. A forecast that is null or not
    // allowed gives a dash, so `words` is called just for allowed ones.
    const auto compare = [&](Row& row, std::string words(const CombatForecast&)) {
        const auto cell = [&](const CombatForecast* forecast) {
            return forecast && forecast->Allowed ? words(*forecast) : std::string(NoValue);
        };
        row.Show(cell(both[0]), cell(both[1]));
    };
    _head.Show(CombatHudText::Action(actions[0]), CombatHudText::Action(actions[1]));
    // A forecast without a percentage gives an empty string rather than no value, which keeps the
    // row visible for the pips.
    compare(_hit, [](const CombatForecast& forecast) { return CombatHudText::HitAbout(forecast).value_or(""); });
    compare(_damage, CombatHudText::Damage);
    compare(_cost, CombatHudText::Cost);
    compare(_walk, CombatHudText::Walk);
    for (std::size_t i = 0; i < both.size(); i++) {
        const bool isAllowed = both[i] && both[i]->Allowed;
        _head.Cells[i]->SetClass("ec-desk-table__head");
        _head.Cells[i]->SetClass("ec-desk-table__head--chosen", actions[i] == chosen);
        _head.Cells[i]->SetClass("ec-desk-off", !isAllowed);
        // Pips stand in for a missing percentage. If the thrust is allowed without one and the
        // swing is not allowed, the left column shows pips and the right a dash.
        const bool showsPips = isAllowed && !both[i]->HitPercentAbout;
        ShowIf(*_pips[i].Root, showsPips);
        // Has to come after the hit row is filled, since Row::Show makes the second cell visible
        // again.
        ShowIf(*_hit.Cells[i], !showsPips);
        _pips[i].Show(isAllowed ? both[i]->HitPips : 0);
    }
}

} // namespace Quillmere
