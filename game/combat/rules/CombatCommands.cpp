/*
 * Translates between action ids and commands, and finds an id's place in the old menus and its
 * help dialogue. Ids and commands share one table, searched from either side, while the menu order
 * is a list of its own on which the help records depend.
 */
#include "game/combat/rules/CombatCommands.hpp"

namespace Quillmere {

namespace {

struct Row {
    int ActionId;
    CombatCommand Command;
};
// Each command needs a row here, even None, since ActionIdFor relies on finding one.
constexpr Row Table[] = {
    {0, CombatCommand::None},
    {CombatCommands::EscapeId, CombatCommand::Escape},
    {CombatCommands::CapabilityLabelId, CombatCommand::CapabilityLabel},
    {CombatCommands::AbortGameId, CombatCommand::AbortGame},
    {CombatCommands::RestId, CombatCommand::Rest},
    {CombatCommands::CharacterScreenId, CombatCommand::CharacterScreen},
    {CombatCommands::AutoResolveId, CombatCommand::AutoResolve},
    {CombatCommands::ShootId, CombatCommand::Shoot},
    {CombatCommands::DefendId, CombatCommand::Defend},
    {CombatCommands::BackOrRetreatId, CombatCommand::BackOrRetreat},
    {CombatCommands::CastId, CombatCommand::Cast},
    {CombatCommands::InspectId, CombatCommand::Inspect},
};

} // namespace

CombatCommand CombatCommands::For(int actionId)
{
    const auto found = std::ranges::find(Table, actionId, &Row::ActionId);
    return found == std::end(Table) ? CombatCommand::None : found->Command;
}

int CombatCommands::ActionIdFor(CombatCommand command)
{
    // The result isn't compared with the end of the table, so a command without a row would read
    // past it.
    return std::ranges::find(Table, command, &Row::Command)->ActionId;
}

std::optional<int> CombatCommands::MenuPositionOf(int actionId)
{
    // First the buttons of the quarrels, then the one that turns their page.
    static constexpr int inOrder[] = {
        2, 3, 4, 5, 6, 8, 9, 7, 50, RestId, ShootId, CastId, DefendId, InspectId, AutoResolveId, BackOrRetreatId};
    const auto found = std::ranges::find(inOrder, actionId);
    return found == std::end(inOrder) ? std::nullopt : std::optional(static_cast<int>(found - inOrder));
}

std::optional<int> CombatCommands::HelpRecordFor(int actionId)
{
    // The records follow the order of the menu: Rest is at position 9 and gets 263. Moving an
    // entry in that list also changes its dialogue.
    constexpr int first = 254;
    const auto position = MenuPositionOf(actionId);
    return position ? std::optional(first + *position) : std::nullopt;
}

} // namespace Quillmere
