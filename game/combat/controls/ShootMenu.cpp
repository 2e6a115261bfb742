/*
 * Lets the player pick a kind of quarrel, from two pages of buttons or from a single row over the
 * enhanced display. Open() sets the whole state before Appear(), because building the buttons
 * already calls ArrangeButtons(). Clicks, the row and known keys all end in PrimaryAction(), which
 * raises the choice or the cancel, or flips the page. The menu doesn't close itself on a choice;
 * it only raises the signal.
 */
#include "game/combat/controls/ShootMenu.hpp"

#include "game/combat/controls/hud/QuarrelRow.hpp"
#include "game/combat/rules/CombatCommands.hpp"
#include "game/ui/framework/ScreenDocument.hpp"
#include "game/ui/framework/input/LayerHost.hpp"

namespace Quillmere {

using namespace CombatMenuSlots;

static constexpr int BackActionId = CombatCommands::BackOrRetreatId;

ShootMenu::ShootMenu() : FightMenu("ShootMenu") {}
ShootMenu::~ShootMenu() = default;

void ShootMenu::Open(std::array<int, 8> countsByKind, int chosenKind, bool stopsOnly)
{
    // The row is made with the counts of one opening, so a new opening needs a new row.
    _row.reset();
    _counts = countsByKind;
    _chosen = chosenKind;
    _page = PageOfKind(chosenKind, countsByKind);
    _stopsOnly = stopsOnly;
    _hovered = -1;
    Appear();
}

void ShootMenu::Close()
{
    _row.reset();
    Disappear();
}

// Doesn't rearrange an open menu: the display changes when ArrangeButtons() next runs.
void ShootMenu::UseEnhancedDisplay(bool isEnhanced, std::function<bool()> leavesDirections)
{
    _isEnhanced = isEnhanced;
    Object().Find<MenuLayerHost>()->LeavesDirections = std::move(leavesDirections);
}

/// Empty cells show blank buttons. These are the buttons of kinds that have run out.
void ShootMenu::ArrangeButtons(UserInterfaceLoader& buttons)
{
    std::vector<Rect> places;
    std::vector<int> spare;
    const auto cells = PackCells(_counts);
    for (const int id : buttons.AuthoredActionIds()) {
        // Only quarrel buttons lend their places. The other entries stay where the layout has
        // them.
        if (!QuarrelKindFor(id))
            continue;
        if (const auto place = buttons.TryGetEntryRect(id))
            places.push_back(*place);
        // A button whose kind isn't among the packed cells is free to stand in for an empty cell.
        if (std::ranges::find(cells, id) == cells.end())
            spare.push_back(id);
    }
    if (places.empty())
        _logger.LogWarning("Shoot menu: the layout has no quarrel cells.");
    auto nextSpare = spare.begin();
    for (std::size_t cell = 0; cell < std::min(cells.size(), places.size()); cell++) {
        // Pages count from 1. If a page held 4 cells, cell 3 would be on page 3 / 4 + 1 = 1 and
        // cell 4 on page 2.
        const bool isOnPage = static_cast<int>(cell) / SlotsPerPage + 1 == _page;
        const bool isBlank = cells[cell] == NoAction;
        // Empty cells of the hidden page are skipped, so that they don't use up the spare buttons
        // which the visible page needs.
        if (isBlank && (!isOnPage || nextSpare == spare.end()))
            continue;
        const int id = isBlank ? *nextSpare++ : cells[cell];
        buttons.SetEntryPlace(id, places[cell]);
        buttons.SetEntryGate(id, isBlank);
        buttons.SetEntryState(id, isOnPage, isOnPage && !isBlank);
    }
    // Spare buttons that filled no cell are hidden, or they would stay at their old places.
    for (; nextSpare != spare.end(); ++nextSpare)
        buttons.SetEntryState(*nextSpare, false, false);
    // While the party fights by itself there are no pages to flip, so this button is blanked and
    // disabled.
    buttons.SetEntryGate(PageFlipActionId, _stopsOnly);
    buttons.SetEntryState(PageFlipActionId, true, !_stopsOnly);
    Watch(buttons);
    if (_isEnhanced)
        ShowRow(buttons);
    else
        ShowInstead(nullptr);
}

void ShootMenu::ShowRow(const UserInterfaceLoader& buttons)
{
    // An existing row is kept when the buttons are arranged again. While the menu only offers to
    // stop, no row is made.
    if (!_stopsOnly && !_row) {
        QuarrelRow::Needs needs{
            .Resources = _resources,
            .PictureOf =
                [&buttons](int id) {
                    const auto icon = buttons.TryGetIconBase(id);
                    return icon ? UiElement::IconKeyForCombined(*icon) : std::string();
                },
            .Press = [this](int id) { PrimaryAction(id); },
            .Describe = [this](int id) { Forget(SecondaryAction(id), _logger); },
            .Hover = [this](int id) { _hovered = id; },
        };
        _row = std::make_unique<QuarrelRow>(*Object().Find<ScreenDocument>()->Root(), _counts, std::move(needs));
        _row->Mark(_chosen);
    }
    const std::vector<NavWidget> places = _row ? _row->Buttons() : std::vector<NavWidget>();
    // The address is never null, so the old buttons are hidden even when the list is empty.
    ShowInstead(&places);
}

void ShootMenu::Watch(const UserInterfaceLoader& buttons)
{
    for (const NavWidget& button : buttons.CurrentNavWidgets()) {
        const int id = button.ActionId;
        // ArrangeButtons() runs at each refresh, so elements that already have handlers are
        // skipped. Otherwise they would gather a new pair each time.
        if (!button.Element || !QuarrelKindFor(id) || std::ranges::find(_watched, button.Element) != _watched.end())
            continue;
        _watched.push_back(button.Element);
        button.Element->On<Ui::PointerEnter>([this, id](Ui::PointerEnter&) { _hovered = id; });
        button.Element->On<Ui::PointerLeave>([this, id](Ui::PointerLeave&) {
            // The pointer may have entered the next button before it leaves this one. The newer id
            // must then stay.
            if (_hovered == id)
                _hovered = -1;
        });
    }
}

void ShootMenu::PrimaryAction(int actionId)
{
    // Only Escape is offered to KeyIntercept here. Clicks on quarrels, and the row's presses, go
    // straight on.
    if (actionId == CombatCommands::EscapeId && KeyIntercept && KeyIntercept(actionId))
        return;
    if (actionId == BackActionId) {
        _logger.LogInformation("Shoot menu: cancelled.");
        Cancelled.Raise();
    } else if (actionId == PageFlipActionId) {
        _page = _page == 1 ? 2 : 1;
        Refresh();
    } else if (const auto kind = QuarrelKindFor(actionId)) {
        // Moves the mark to the new choice before the listeners hear of it.
        if (_row)
            _row->Mark(*kind);
        _logger.LogInformation("Shoot menu: quarrel kind {Kind} (id {Id}).", *kind, actionId);
        QuarrelChosen.Raise(*kind);
    } else {
        _logger.LogDebug("Shoot menu: id {Id} is not a quarrel button.", actionId);
    }
}

Task<> ShootMenu::SecondaryAction(int actionId)
{
    if (const auto words = CombatCommands::HelpRecordFor(actionId))
        HelpRequested.Raise(*words);
    else
        _logger.LogDebug("Shoot menu: id {Id} has no describe record.", actionId);
    return {};
}

/// Keys work even when the menu's buttons can't be loaded.
bool ShootMenu::OnUnmatchedScancode(int code)
{
    if (KeyIntercept && KeyIntercept(code))
        return true;
    const auto kind = QuarrelKindFor(code);
    // A kind that has run out is refused and its key stays unhandled. With the empty counts of
    // OpenForAutoResolve(), this refuses all quarrel keys.
    const bool isKnown = code == BackActionId || (kind && _counts[*kind] > 0);
    if (isKnown)
        PrimaryAction(code);
    return isKnown;
}

} // namespace Quillmere
