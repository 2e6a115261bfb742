#pragma once

#include "game/records/state/Condition.hpp"
#include "game/records/state/Effect.hpp"

/// What conditions and effects mean. They speak of numbered globals, which the caller reads and writes.
namespace Quillmere::Conditions {

/// A value without an answer counts as 0.
using GlobalReader = std::function<std::optional<int>(int key)>;
using GlobalWriter = std::function<void(int key, int value)>;
/// Clears a flag after so many ticks, in place of an earlier order for the same flag.
using ClearLater = std::function<void(int flag, std::uint32_t ticks)>;

/// For dialogues. Null doesn't hold.
bool Holds(const Condition* condition, const GlobalReader& read);

// For triggers in the world only the key counts, neither a range nor the state that is asked for. What has no key
// neither requires nor forbids.
std::optional<int> GlobalKeyOf(const Condition* condition);
bool Unmet(const Condition* condition, const GlobalReader& read);
bool Forbidden(const Condition* condition, const GlobalReader& read);

/// For hotspots of towns and buildings. A gate of an unknown kind is open.
bool GatePasses(const Condition* gate, const GlobalReader& read);

/// False for an effect of an unknown kind. Null does nothing.
bool Apply(const Effect* effect, const GlobalWriter& write, const ClearLater& clearLater);

} // namespace Quillmere::Conditions
