#pragma once

#include "game/records/state/Condition.hpp"
#include "game/records/state/Effect.hpp"

/// Tests conditions and applies effects. Both speak of numbered values, which the caller reads and writes.
namespace Quillmere::Conditions {

/// A value that the reader doesn't know counts as 0.
using GlobalReader = std::function<std::optional<int>(int key)>;
using GlobalWriter = std::function<void(int key, int value)>;
/// Clears a flag after so many ticks of game time. A later call for the same flag replaces the earlier one.
using ClearLater = std::function<void(int flag, std::uint32_t ticks)>;

/// Whether a dialogue's condition holds. False for null.
bool Holds(const Condition* condition, const GlobalReader& read);

/// The key of the value that a condition tests. Some kinds of conditions have none.
std::optional<int> GlobalKeyOf(const Condition* condition);
/// Whether a trigger in the world can't act because the value of its `Requires` is 0. False without a key.
bool Unmet(const Condition* condition, const GlobalReader& read);
/// Whether a trigger in the world can't act because the value of its `Forbids` isn't 0. False without a key.
bool Forbidden(const Condition* condition, const GlobalReader& read);

/// Whether a hotspot of a town or a building shows. A key without a known meaning hides nothing.
bool GatePasses(const Condition* gate, const GlobalReader& read);

/// False for an effect of an unknown kind. Null changes nothing and gives true.
bool Apply(const Effect* effect, const GlobalWriter& write, const ClearLater& clearLater);

} // namespace Quillmere::Conditions
