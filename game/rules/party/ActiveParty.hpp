#pragma once

namespace Quillmere::ActiveParty {

inline constexpr int Slots = 3; // the most members that menus show

/// The member whose portrait an action is; -1 for another action.
constexpr int SlotForAction(int actionId, int firstActionId)
{
    const int slot = actionId - firstActionId;
    return slot >= 0 && slot < Slots ? slot : -1;
}

} // namespace Quillmere::ActiveParty
