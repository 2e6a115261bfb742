#pragma once

#include "engine/base/Records.hpp"

namespace Quillmere {

enum class CombatCommand {
    None,
    Rest,
    Shoot,
    Cast,
    AutoResolve,
    BackOrRetreat,
    CapabilityLabel, // the blank button of a member who neither shoots nor casts
    AbortGame,
    CharacterScreen,
    Defend,
    Inspect,
    Escape,
};
BOOST_DESCRIBE_ENUM(CombatCommand, None, Rest, Shoot, Cast, AutoResolve, BackOrRetreat, CapabilityLabel, AbortGame,
                    CharacterScreen, Defend, Inspect, Escape)

/// A thrust may begin with a walk to the target. A swing costs stamina, and only reaches a foe beside the fighter.
enum class MeleeAttack { None, Thrust, Swing };
BOOST_DESCRIBE_ENUM(MeleeAttack, None, Thrust, Swing)

/// Action ids of buttons in the old menus of a fight. Each is also the scan code of its key.
namespace CombatCommands {

inline constexpr int EscapeId = 1;
inline constexpr int CapabilityLabelId = 14;
inline constexpr int AbortGameId = 16;
inline constexpr int RestId = 19;
inline constexpr int CharacterScreenId = 22;
inline constexpr int AutoResolveId = 30;
inline constexpr int ShootId = 31;
inline constexpr int DefendId = 32;
inline constexpr int BackOrRetreatId = 33;
inline constexpr int CastId = 46;
inline constexpr int InspectId = 47;

inline constexpr int AbortGameDialogId = 331;

CombatCommand For(int actionId);
/// 0 for CombatCommand::None.
int ActionIdFor(CombatCommand command);
/// The place of an action's button in the old menus, from 0: the quarrels come first. None for other actions.
std::optional<int> MenuPositionOf(int actionId);
/// The dialogue that explains an action's button, if there is one.
std::optional<int> HelpRecordFor(int actionId);

/// Whether a command always ends the member's turn. Unused.
constexpr bool SpendsTheTurn(CombatCommand command)
{
    return command == CombatCommand::Rest || command == CombatCommand::Defend || command == CombatCommand::AutoResolve;
}

} // namespace CombatCommands

namespace CombatRetreat {

inline constexpr int EscapeDialog = 34;
constexpr int RefusalDialog(bool anyMemberDead)
{
    return anyMemberDead ? 35 : 303;
}
/// `roll` is from 0 to 99.
constexpr bool Succeeds(int roll, bool escapeAllowed, bool anyMemberDead)
{
    return roll < 50 && escapeAllowed && !anyMemberDead;
}

} // namespace CombatRetreat

} // namespace Quillmere
