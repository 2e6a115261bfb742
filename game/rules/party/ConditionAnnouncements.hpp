#pragma once

#include "game/rules/party/ActorConditions.hpp"

#include <functional>
#include <optional>
#include <span>
#include <vector>

namespace Quillmere {

/// What the party is told when members fall ill: once for each condition, however many have it.
namespace ConditionAnnouncements {

inline constexpr int FlagBase = 7320;

struct Announcement {
    int DialogId = 0;
    int FirstActor = -1;
    int SecondActor = -1; // the last one, when several fell ill
    int Count = 0;
    int AuxValue = -1; // the ActorAttribute that has grown; -1: none

    bool operator==(const Announcement&) const = default;
};
BOOST_DESCRIBE_STRUCT(Announcement, (), (DialogId, FirstActor, SecondActor, Count, AuxValue))

/// This flag of the story is set when a character falls ill, and cleared when the party is told.
constexpr int FlagFor(int characterIndex, ActorCondition condition)
{
    return FlagBase + characterIndex * ActorConditions::Count + static_cast<int>(condition);
}
/// The dialogue that tells of a condition; none for one that is not announced.
std::optional<int> DialogFor(ActorCondition condition);

/// Clears the flags of the party's members, and returns what the party has to be told.
std::vector<Announcement> Drain(std::span<const std::uint8_t> activeParty, const std::function<bool(int key)>& isSet,
                                const std::function<void(int key)>& clear);

} // namespace ConditionAnnouncements

} // namespace Quillmere
