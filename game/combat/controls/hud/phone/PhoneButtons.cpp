/*
 * Turns touches into commands and explanations for the two thumbs. OnTapOrHold tells a tap from a
 * long press for each tile, and PhoneTiles::Press then raises the tile's command, shows a tip, or
 * both clears the old tip and raises. Show replaces each tile's current button data, which the
 * next press reads. PhoneConfirm reports its presses straight to the display's events and draws
 * its state from the forecast. Both classes keep references to the display, which must outlive
 * their handlers.
 */
#include "game/combat/controls/hud/phone/PhoneButtons.hpp"

#include "engine/ui/widgets/Button.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/ArchiveImage.hpp"

namespace Quillmere {

using namespace HudKit;
using Texts = UiTemplates;

// Rounds to the nearest millisecond instead of cutting off: 0.0026 seconds gives 3.
static std::chrono::milliseconds Milliseconds(float seconds)
{
    return std::chrono::milliseconds(std::lround(seconds * 1000));
}

void OnTapOrHold(Ui::Element& element, const EnhancedCombatLayout& layout, std::function<void(bool isHeld)> press)
{
    struct Touch {
        Ui::TimerPtr Hold;
        bool IsSpent = false; // it was long or has left the element, so it is no tap
    };
    // Shared by the handlers below, which outlive this call.
    const auto touch = std::make_shared<Touch>();
    const auto letGo = [touch](auto&) {
        if (touch->Hold)
            touch->Hold->Cancel();
    };
    const auto hold = Milliseconds(layout.LongPressSeconds);
    // The timer's callback holds a plain pointer, because Touch owns the timer and a shared one
    // could keep both alive in a circle. The copy in `letGo` keeps the state alive as long as this
    // handler exists.
    element.On<Ui::PointerDown>([&element, touch = touch.get(), letGo, hold, press](Ui::PointerDown& down) {
        // A new touch drops a timer still running from an earlier one, which would otherwise
        // report a second hold.
        letGo(down);
        touch->IsSpent = false;
        touch->Hold = element.After(hold, [touch, press] {
            // Marks the touch before reporting it, so the click that follows when the finger lifts
            // isn't taken for a tap as well.
            touch->IsSpent = true;
            press(true);
        });
    });
    element.On<Ui::PointerLeave>([touch, letGo](Ui::PointerLeave& leave) {
        letGo(leave);
        touch->IsSpent = true;
    });
    // Lifting the finger stops the timer but leaves IsSpent as it is, since the click handler
    // still has to read it.
    element.On<Ui::PointerUp>(letGo);
    element.On<Ui::PointerCancel>(letGo);
    element.OnClick([touch, press = std::move(press)](Ui::Click&) {
        if (!touch->IsSpent)
            press(false);
    });
}

PhoneConfirm::PhoneConfirm(Ui::Element& parent, const HudNeeds& needs, ICombatHud& hud, std::function<void()> close)
{
    const EnhancedCombatLayout& layout = needs.Layout;
    _confirm = HudKit::Add<Ui::Button>(parent, "ec-phone-confirm", "ec-phone-confirm");
    _confirm->SetPicking(Ui::Picking::Position);
    SetSize(*_confirm, layout.PhoneConfirmWidthPt, layout.PhoneConfirmHeightPt);
    _confirm->OnClick([&hud](Ui::Click&) { hud.ConfirmPressed.Raise(); });
    _title = HudKit::Add<Ui::Label>(*_confirm, "ec-phone-strong", "ec-phone-confirm-title");
    _title->Style().FontSize(Ui::Px(layout.PhoneHeadTextPt));
    _detail = HudKit::Add<Ui::Label>(*_confirm, "ec-phone-tiny", "ec-phone-confirm-detail");

    const auto cancel = HudKit::Add<Ui::Button>(parent, "ec-phone-button", "ec-phone-cancel");
    cancel->SetPicking(Ui::Picking::Position);
    // Places the cancel button above the confirm button: its bottom edge lies at that button's
    // height plus the gap.
    cancel->Style().Bottom(Ui::Px(layout.PhoneConfirmHeightPt + layout.ConfirmCancelGapPt));
    SetSize(*cancel, layout.FoeChipPt, layout.FoeChipPt);
    cancel->OnClick([&hud, close = std::move(close)](Ui::Click&) {
        // Sheets are closed first, so whoever handles the event finds them closed already.
        close();
        hud.CancelPressed.Raise();
    });
    HudKit::Add(*cancel, "ec-phone-cross ec-phone-cross--a");
    HudKit::Add(*cancel, "ec-phone-cross ec-phone-cross--b");
}

void PhoneConfirm::Show(const CombatHudModel& model)
{
    const auto& forecast = model.Forecast;
    // In the foes' turn the button is disabled, but an allowed forecast still shows its action and
    // cost.
    const bool isAllowed = forecast && forecast->Allowed && !model.TheirTurn;
    _confirm->SetEnabled(isAllowed);
    _confirm->SetClass("ec-phone-confirm--empty", !forecast);
    _confirm->SetClass("ec-phone-confirm--warned", isAllowed && forecast->Warned);
    if (!forecast) {
        _title->SetText("—");
        SetOrHide(*_detail, Texts::Format(Texts::HudConfirmEmpty));
        return;
    }
    _title->SetText(Texts::Format(Texts::HudConfirm, {{"action", CombatHudText::Action(forecast->Action)}}));
    const std::string ends = forecast->EndsTurn ? Texts::Format(Texts::HudEndsTurnShort) : std::string();
    SetOrHide(*_detail, forecast->Allowed ? CombatHudText::Join({CombatHudText::ShortCost(*forecast), ends})
                                          : CombatHudText::Reason(*forecast));
}

PhoneTiles::PhoneTiles(Ui::Element& parent, const HudNeeds& needs, ICombatHud& hud)
    : _hud(hud), _pictureOf(needs.ButtonImage), _tipTime(Milliseconds(needs.Layout.PhoneTipSeconds))
{
    const EnhancedCombatLayout& layout = needs.Layout;
    // Three tiles across with two gaps, and two down with one. Tiles of 60 by 50 with gaps of 8
    // would make 196 by 108.
    const float width = 2 * layout.PhoneGapPt + 3 * layout.TileWidthPt;
    const float height = layout.PhoneGapPt + 2 * layout.TileHeightPt;
    const auto grid = HudKit::Add(parent, "ec-phone-grid", "ec-phone-grid");
    grid->SetPicking(Ui::Picking::Position);
    SetSize(*grid, width, height);
    SetArt(*grid, *needs.Art, "marble");
    Ui::ElementPtr row;
    for (std::size_t i = 0; i < _tiles.size(); i++) {
        // Tiles 0 and 3 each start a row.
        if (i % 3 == 0)
            row = HudKit::Add(*grid, "ec-phone-grid__row");
        // Set before Add, which names the element after the command. `Now` gets it too, so that a
        // press before the first Show already has the right command.
        _tiles[i].UsualCommand = _tiles[i].Now.Command = CombatHudText::PhoneGrid[i];
        Add(*row, _tiles[i], needs);
    }

    _tip = HudKit::Add<Ui::Label>(parent, "ec-phone-tip", "ec-phone-tip");
    SetArt(*_tip, *needs.Art, "parchment");
    // As wide as the grid and one gap above it.
    _tip->Style().Width(Ui::Px(width)).Bottom(Ui::Px(height + layout.PhoneGapPt));
    HideTip();
}

// This name hides the free function Add inside the class, so the calls here have to write
// HudKit::Add.
void PhoneTiles::Add(Ui::Element& row, Tile& tile, const HudNeeds& needs)
{
    const EnhancedCombatLayout& layout = needs.Layout;
    tile.Root = HudKit::Add(row, "ec-phone-tile", fmt::format("ec-tile-{}", ToText(tile.UsualCommand)));
    tile.Root->SetPicking(Ui::Picking::Position);
    SetSize(*tile.Root, layout.TileWidthPt, layout.TileHeightPt);
    tile.Picture = AddImage(*tile.Root, "ec-phone-tile__icon", needs.Resources, "ec-tile-icon");
    SetSize(*tile.Picture, layout.TileHeightPt / 2, layout.TileHeightPt / 2);
    if (tile.UsualCommand == CombatCommand::CharacterScreen)
        AddImage(*tile.Picture, "ec-stone__satchel", needs.Resources)->SetAddress(PackBag);
    tile.Name = HudKit::Add<Ui::Label>(*tile.Root, "ec-phone-tile__name ec-phone-tiny", "ec-tile-name");
    tile.Off = HudKit::Add<Ui::Label>(*tile.Root, "ec-phone-badge--off ec-phone-tiny", "ec-tile-off");
    tile.Warned = HudKit::Add<Ui::Label>(*tile.Root, "ec-phone-badge--warn ec-phone-tiny", "ec-tile-warn");
    for (const LabelPtr& badge : {tile.Off, tile.Warned}) {
        badge->SetText("!");
        SetSize(*badge, layout.MinTextPt * 1.6f, layout.MinTextPt * 1.6f);
    }

    // The handler keeps the tile's address. That holds because tiles live in the array `_tiles`
    // and PhoneTiles can't be copied or moved.
    OnTapOrHold(*tile.Root, layout, [this, &tile](bool isHeld) { Press(tile, isHeld); });
}

void PhoneTiles::Show(const CombatHudModel& model)
{
    for (Tile& tile : _tiles) {
        // The lookup uses the usual command, not the current one, so a tile that was replaced for
        // one actor can return to its own.
        tile.Now = CombatHudText::ButtonFor(model, tile.UsualCommand);
        tile.Root->SetClass("ec-phone-tile--off", tile.Now.IsOff);
        tile.Root->SetClass("ec-phone-tile--warned", tile.Now.IsWarned);
        // With actor slot 0 the tile still looks disabled, but the badge is left out.
        ShowIf(*tile.Off, tile.Now.IsOff && model.ActorSlot != 0);
        ShowIf(*tile.Warned, tile.Now.IsWarned);
        tile.Name->SetText(tile.Now.Name);
        tile.Picture->SetAddress(_pictureOf(tile.Now.ActionId));
    }
}

void PhoneTiles::Press(const Tile& tile, bool isHeld)
{
    const std::string help = isHeld ? CombatHudText::HelpFor(tile.Now.Command) : std::string();
    // A disabled tile explains itself and raises nothing. Its reason comes before the general
    // help, and a tap without a reason just clears the tip.
    if (tile.Now.IsOff)
        return ShowTip(tile.Now.Reason.empty() ? help : tile.Now.Reason);
    // For a tap the help is empty, so this takes down a tip left by an earlier press.
    ShowTip(help);
    if (!isHeld)
        _hud.StoneActivated.Raise(tile.Now.Command);
}

void PhoneTiles::ShowTip(std::string text)
{
    // Without this, the timer of the previous tip would hide the new one too early.
    if (_tipEnds)
        _tipEnds->Cancel();
    if (!text.empty())
        _tipEnds = _tip->After(_tipTime, [this] { HideTip(); });
    SetOrHide(*_tip, std::move(text));
}

void PhoneTiles::HideTip()
{
    // An empty text stops the timer and hides the label. The timer's own callback also comes
    // through here, so Cancel can be called on the timer that is just firing.
    ShowTip({});
}

} // namespace Quillmere
