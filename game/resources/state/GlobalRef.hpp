#pragma once

#include "game/records/state/Condition.hpp"
#include "game/records/state/Effect.hpp"

namespace Quillmere {

/// Turns the numbers with which old files refer to the story's variables into conditions and effects.
namespace GlobalRef {

ConditionPtr DecodeCondition(int key, int min, std::optional<int> max = {});
/// The masks are for keys that stand for a byte of flags, `value` for all others.
EffectPtr DecodeEffect(int key, int andMask, int orMask, int xorMask, int value);
EffectPtr DecodeTemporaryEffect(int key, std::uint32_t durationTicks);
/// Bit 0 is chapter 1.
std::vector<int> ChaptersFromMask(int mask);

} // namespace GlobalRef

namespace DefEffect {

/// Null for the key 0.
EffectPtr ForKey(int key, bool set);

} // namespace DefEffect

} // namespace Quillmere
