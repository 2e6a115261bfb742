#pragma once

#include <optional>
#include <span>

namespace Quillmere {

/// Whether the party can still stand.
enum class PartyDownState {
    Standing,
    Noticed,  // everyone is near death
    Asserted, // a dialogue says so
};

namespace PartyDownStates {

inline constexpr int NoticedDialogId = 325;

/// From the near-death rank of each active member. Without a list the party stands; an empty one reads as down.
PartyDownState Recompute(std::optional<std::span<const int>> nearDeathRanks);

/// Whether the walk through the world ends.
constexpr bool EndsTheLoop(PartyDownState state)
{
    return state != PartyDownState::Standing;
}
constexpr bool PlaysTheNoticedDialog(PartyDownState state)
{
    return state == PartyDownState::Noticed;
}
constexpr bool HotspotsStillFire(PartyDownState state)
{
    return state == PartyDownState::Standing;
}
/// Whether the party is told of hunger, plague and the like.
constexpr bool ConditionEventsSweep(PartyDownState state)
{
    return state == PartyDownState::Standing;
}

} // namespace PartyDownStates

} // namespace Quillmere
