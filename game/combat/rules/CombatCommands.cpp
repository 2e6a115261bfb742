#include "game/combat/rules/CombatCommands.hpp"

namespace Quillmere {

CombatCommand CombatCommands::For(int actionId)
{
    switch (actionId) {
    case EscapeId:
        return CombatCommand::Escape;
    case CapabilityLabelId:
        return CombatCommand::CapabilityLabel;
    case AbortGameId:
        return CombatCommand::AbortGame;
    case RestId:
        return CombatCommand::Rest;
    case CharacterScreenId:
        return CombatCommand::CharacterScreen;
    case AutoResolveId:
        return CombatCommand::AutoResolve;
    case ShootId:
        return CombatCommand::Shoot;
    case DefendId:
        return CombatCommand::Defend;
    case BackOrRetreatId:
        return CombatCommand::BackOrRetreat;
    case CastId:
        return CombatCommand::Cast;
    case InspectId:
        return CombatCommand::Inspect;
    default:
        return CombatCommand::None;
    }
}

std::optional<int> CombatCommands::HelpRecordFor(int actionId)
{
    // Those of the quarrels first, then the page of that menu.
    static constexpr int inOrder[] = {
        2, 3, 4, 5, 6, 8, 9, 7, 50, RestId, ShootId, CastId, DefendId, InspectId, AutoResolveId, BackOrRetreatId};
    constexpr int first = 254;
    const auto found = std::ranges::find(inOrder, actionId);
    return found == std::end(inOrder) ? std::nullopt : std::optional(first + static_cast<int>(found - inOrder));
}

} // namespace Quillmere
