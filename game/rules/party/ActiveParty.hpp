#pragma once

namespace Quillmere::ActiveParty {

inline constexpr int Slots = 3; // how many members menus show

/// The member whose portrait sends this action; -1 for another action.
constexpr int SlotForAction(int actionId, int firstActionId)
{
    const int slot = actionId - firstActionId;
    return slot >= 0 && slot < Slots ? slot : -1;
}

} // namespace Quillmere::ActiveParty
