/*
 * Builds and fills the strip on the phone's fight screen that tells what the chosen action would
 * do. The constructor lays out the fixed elements; Show then takes a model and changes texts,
 * classes and visibility. With a forecast, Show fills two lines of words through ShowForecast and
 * ShowChances, and for a blow also the two switches for thrust and swing; without one it shows the
 * log. Presses on a switch leave through the HUD's SwitchPressed event, so the strip itself never
 * changes the choice.
 */
#include "game/combat/controls/hud/phone/PhonePeek.hpp"

#include "engine/ui/widgets/Button.hpp"
#include "game/combat/controls/hud/CombatHudText.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere {

using namespace HudKit;
using Texts = UiTemplates;

PhonePeek::Switch::Switch(Ui::Element& parent, ForecastAction action, const EnhancedCombatLayout& layout,
                          ICombatHud& hud)
    : Action(action),
      Root(Add<Ui::Button>(parent, "ec-phone-switch", fmt::format("ec-phone-switch-{}", ToText(action))))
{
    Root->SetPicking(Ui::Picking::Position);
    SetSize(*Root, layout.PhoneConfirmWidthPt * 0.66f, layout.FoeChipPt);
    // The handler keeps a reference to hud, so the HUD has to outlive the button. The action is
    // copied.
    Root->OnClick([&hud, action](Ui::Click&) { hud.SwitchPressed.Raise(action); });
    Add<Ui::Label>(*Root, "ec-phone-strong")->SetText(CombatHudText::Action(action));
    Detail = Add<Ui::Label>(*Root, "ec-phone-tiny");
}

void PhonePeek::Switch::Show(const CombatHudModel& model)
{
    // Either forecast of the model may be the one for this switch, so both are searched. Forecast
    // comes last and wins should both match. The pointer leads into the model and is not kept
    // after this call.
    const CombatForecast* own = nullptr;
    for (const auto& forecast : {&model.Alternative, &model.Forecast})
        if (*forecast && (*forecast)->Action == Action)
            own = &**forecast;
    const bool isAllowed = own && own->Allowed;
    // Needs a forecast: PhonePeek::Show calls this only when the chosen action is a blow.
    Root->SetClass("ec-phone-switch--on", model.Forecast->Action == Action);
    Root->SetEnabled(isAllowed);
    if (!isAllowed)
        return SetOrHide(*Detail, {});
    // An empty cost is written out as free, so that the player doesn't have to guess why no cost
    // is there.
    const std::string cost = CombatHudText::ShortCost(*own);
    SetOrHide(*Detail,
              CombatHudText::Join({CombatHudText::Damage(*own), cost.empty() ? Texts::Format(Texts::HudFree) : cost}));
}

PhonePeek::PhonePeek(Ui::Element& parent, const HudNeeds& needs, ICombatHud& hud)
    : Root(Add(parent, "ec-phone-peek", "ec-phone-peek")), _layout(needs.Layout)
{
    Root->SetPicking(Ui::Picking::Position);
    SetArt(*Root, *needs.Art, "parchment");
    Root->Style().MaxHeight(Ui::Px(_layout.PhonePeekHeightPt));
    // Gives the strip a valid position before the first call from outside.
    Place(false);
    const auto row = Add(*Root, "ec-phone-row");
    _switches = Add(*row, "ec-phone-col", "ec-phone-switch");
    // The switches are built as temporaries and assigned. This works because the click handler
    // captures hud and the action, not the Switch, whose address changes here.
    _thrust = Switch(*_switches, ForecastAction::Thrust, _layout, hud);
    _swing = Switch(*_switches, ForecastAction::Swing, _layout, hud);

    const auto info = Add(*row, "ec-phone-col", "ec-phone-peek-info");
    _log = Rows<LogLine>(Add(*info, "ec-phone-col", "ec-phone-log-stack"),
                         [](Ui::Element& in) { return LogLine(in, "ec-phone-log"); });
    _first = Add(*info, "ec-phone-row ec-phone-words");
    _target = Add<Ui::Label>(*_first, "ec-phone-strong");
    _known = Add<Ui::Label>(*_first, "ec-phone-dim ec-phone-tiny");
    _second = Add(*info, "ec-phone-row ec-phone-words");
    _reason = Add<Ui::Label>(*_second, "ec-phone-reason", "ec-phone-reason");
    _hit = Add<Ui::Label>(*_second, "ec-phone-hit");
    _about = Add<Ui::Label>(*_second, "ec-phone-hit");
    _pips = Pips(*_second);
    _damage = Add<Ui::Label>(*_second, {});
    _endsTurn = Add<Ui::Label>(*_second, "ec-phone-ends");
    _hint = Add<Ui::Label>(*info, "ec-phone-hint ec-phone-tiny", "ec-phone-inspect-hint");
    _abilities = Rows<Pair>(Add(*info, "ec-phone-row", "ec-phone-glyphs"), [](Ui::Element& in) {
        Pair pair(in, "ec-phone-glyph");
        pair.Label->SetClass("ec-phone-dim");
        pair.Value->SetClass("ec-phone-strong");
        return pair;
    });
}

void PhonePeek::Place(bool isUpright)
{
    // Upright, the strip spans the width above the confirm button; otherwise it lies at the
    // bottom, between the confirm button and three tiles with their gaps. With a confirm height of
    // 60, gaps of 8 and a chip of 40, below is 108 and the strip starts at 116.
    const float below = _layout.PhoneConfirmHeightPt + _layout.ConfirmCancelGapPt + _layout.FoeChipPt;
    Root->Style()
        .MaxWidth(isUpright ? Ui::Percent(100) : Ui::Px(_layout.PhonePeekWidthPt))
        .Left(Ui::Px(isUpright ? 0 : _layout.PhoneConfirmWidthPt + _layout.PhoneGapPt))
        .Right(Ui::Px(isUpright ? 0 : 3 * _layout.TileWidthPt + 3 * _layout.PhoneGapPt))
        .Bottom(Ui::Px(isUpright ? below + _layout.PhoneGapPt : 0));
}

void PhonePeek::Show(const CombatHudModel& model)
{
    const auto& forecast = model.Forecast;
    // Words and log take turns: these rows need a forecast, while the log gets an empty list as
    // long as there is one, which clears its earlier lines.
    for (const Ui::ElementPtr& row : {_first, _second})
        ShowIf(*row, forecast.has_value());
    _log.Show(forecast ? std::vector<std::string>() : model.LogLines, [&](LogLine& row, const std::string& line) {
        row.Root->SetRuns(CombatHudText::LogLine(line, model.Party, _layout));
    });
    const bool isBlow = forecast && IsBlow(forecast->Action);
    ShowIf(*_switches, isBlow);
    if (isBlow) {
        _thrust.Show(model);
        _swing.Show(model);
    }
    const FoeRowModel* const target = CombatHudText::TargetOf(model);
    _abilities.Show(target ? target->Rows : std::vector<FoeStatRow>(),
                    [](Pair& row, const FoeStatRow& ability) { row.Set(ability.ShortLabel, ability.Value); });
    const bool canInspect = forecast && forecast->Action == ForecastAction::Inspect && forecast->Allowed;
    SetOrHide(*_hint, canInspect ? Texts::Format(Texts::HudInspectHintTouch) : std::string());
    if (forecast)
        ShowForecast(model);
}

void PhonePeek::ShowForecast(const CombatHudModel& model)
{
    const CombatForecast& forecast = *model.Forecast;
    const FoeRowModel* const target = CombatHudText::TargetOf(model);
    _target->SetText(target ? CombatHudText::Foe(*target) : CombatHudText::Action(forecast.Action));
    std::string seen, hold;
    if (target && target->Seen > 0)
        seen = Texts::Format(Texts::EnhancedCombatSeen, {{"count", target->Seen}});
    // The advice to hold is left out while Inspect itself is chosen, and for a foe that has been
    // inspected already.
    if (target && forecast.Action != ForecastAction::Inspect && !target->Inspected)
        hold = Texts::Format(Texts::HudHoldToInspect);
    SetOrHide(*_known, CombatHudText::Join({seen, hold}));

    // An allowed action can still carry a warning, so the reason has two styles. Exactly one of
    // the two classes is on after each call, and none is left over from the forecast before.
    const bool tellsReason = !forecast.Allowed || forecast.Warned;
    SetOrHide(*_reason, tellsReason ? CombatHudText::Reason(forecast) : std::string());
    _reason->SetClass("ec-phone-reason", !forecast.Allowed);
    _reason->SetClass("ec-phone-warn", forecast.Allowed);
    ShowChances(forecast);
    SetOrHide(*_endsTurn,
              forecast.Allowed && forecast.EndsTurn ? Texts::Format(Texts::HudEndsTurnShort) : std::string());
}

void PhonePeek::ShowChances(const CombatForecast& forecast)
{
    const bool isBlow = forecast.Allowed && IsBlow(forecast.Action);
    // A text from HitAbout takes the place of the pips, so an allowed blow shows one or the other.
    // Refused blows and other actions show neither.
    const auto about = CombatHudText::HitAbout(forecast);
    SetOrHide(*_hit, isBlow ? Texts::Format(Texts::HudHit) : std::string());
    SetOrHide(*_about, isBlow ? about.value_or("") : std::string());
    ShowIf(*_pips.Root, isBlow && !about);
    _pips.Show(forecast.HitPips);
    SetOrHide(*_damage,
              isBlow ? Texts::Format(Texts::HudDamage) + " " + CombatHudText::Damage(forecast) : std::string());
}

} // namespace Quillmere
