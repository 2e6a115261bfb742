#pragma once

#include "game/records/state/Condition.hpp"
#include "game/records/state/Effect.hpp"

namespace Quillmere {

/// Turns the numbers by which old files speak of the story's state into conditions and effects.
namespace GlobalRef {

ConditionPtr DecodeCondition(int key, int min, std::optional<int> max = {});
/// The masks say what becomes of a byte of flags; the value is for everything else.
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
