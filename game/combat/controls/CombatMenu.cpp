/*
 * Turns button clicks and keys into combat commands and raises them for whoever runs the fight.
 * Clicks reach PrimaryAction() directly, and keys without a button come to it through
 * OnUnmatchedScancode(). KeyIntercept is asked first, then Takes() decides whether the menu
 * listens at all. The setters only store their state and call Refresh(), which leads to
 * ArrangeButtons() once the buttons are built.
 */
#include "game/combat/controls/CombatMenu.hpp"

#include "game/combat/rules/CombatCommands.hpp"
#include "game/combat/view/CombatMenuSlots.hpp"
#include "game/ui/framework/input/LayerHost.hpp"

namespace Quillmere {

using namespace CombatCommands;

void CombatMenu::OnCreate()
{
    FightMenu::OnCreate();
    Object().Find<MenuLayerHost>()->MustBeSeen = [this] { return Asked() == 1; }; // the first turn begins in the dark
}

void CombatMenu::SetCapabilities(bool canShoot, bool canCast)
{
    _canShoot = canShoot;
    _canCast = canCast;
    Refresh();
}

void CombatMenu::SetBlank(bool blank)
{
    _isBlank = blank;
    Refresh();
}

void CombatMenu::GiveWay(std::shared_ptr<const std::vector<NavWidget>> places, std::function<bool()> leavesDirections)
{
    // Kept in a member because ArrangeButtons() passes the list on again at each refresh.
    _others = std::move(places);
    Object().Find<MenuLayerHost>()->LeavesDirections = std::move(leavesDirections);
    Refresh();
}

void CombatMenu::ArrangeButtons(UserInterfaceLoader& buttons)
{
    const int capability = CombatMenuSlots::CapabilitySlot(_canShoot, _canCast);
    // Three entries compete for one place and only the one for the current capability shows. The
    // label shows without being enabled, for it stands for no command.
    for (const int id : {ShootId, CastId, CapabilityLabelId})
        buttons.SetEntryState(id, id == capability, id == capability && id != CapabilityLabelId);
    for (const int id :
         {ShootId, CastId, CapabilityLabelId, BackOrRetreatId, DefendId, InspectId, RestId, AutoResolveId})
        buttons.SetEntryGate(id, _isBlank);
    ShowInstead(_others.get());
}

/// Escape always works, for it gives up a shot or a spell that waits for its target.
bool CombatMenu::Takes(int actionId) const
{
    return actionId == EscapeId || (!_isBlank && !(IgnoresButtons && IgnoresButtons()));
}

void CombatMenu::PrimaryAction(int actionId)
{
    const CombatCommand command = For(actionId);
    // Asked before Takes(), so it also gets ids that a blank menu would refuse.
    if (KeyIntercept && KeyIntercept(actionId))
        return;
    if (!Takes(actionId) || command == CombatCommand::CapabilityLabel)
        return;
    if (command == CombatCommand::None) {
        _logger.LogDebug("Combat menu: id {Id} is not a combat command.", actionId);
        return;
    }
    _logger.LogInformation("Combat menu: {Command} (id {Id}).", command, actionId);
    CommandIssued.Raise(command);
}

Task<> CombatMenu::SecondaryAction(int actionId)
{
    if (!Takes(actionId))
        return {};
    if (const auto words = HelpRecordFor(actionId))
        HelpRequested.Raise(*words);
    else
        _logger.LogDebug("Combat menu: id {Id} has no describe record.", actionId);
    return {};
}

bool CombatMenu::OnUnmatchedScancode(int code)
{
    if (KeyIntercept && KeyIntercept(code))
        return true;
    if (For(code) == CombatCommand::None)
        return false;
    PrimaryAction(code);
    // The key counts as handled even if PrimaryAction() refused it, as it does while the menu is
    // blank.
    return true;
}

} // namespace Quillmere
