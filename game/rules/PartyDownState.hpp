#pragma once

#include <optional>
#include <span>

namespace Quillmere {

enum class PartyDownState {
    Standing,
    Noticed,  // everyone is near death
    Asserted, // a dialogue has said so
};

namespace PartyDownStates {

inline constexpr int NoticedDialogId = 325;

/// Noticed when all members are near death, with ranks above 0. Otherwise Standing.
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
