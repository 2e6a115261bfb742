#pragma once

#include "engine/base/Records.hpp"

namespace Quillmere {

/// What the game's clock does when a timer ends.
enum class TimerType : std::uint8_t { Light = 1, Spell = 2, SetFlag = 3, ClearFlag = 4 };
BOOST_DESCRIBE_ENUM(TimerType, Light, Spell, SetFlag, ClearFlag)

/// What a timer does to one of the same kind and key.
enum class TimerFlag : std::uint8_t { Overwrite = 64, Accumulate = 128 };
BOOST_DESCRIBE_ENUM(TimerFlag, Overwrite, Accumulate)
template <>
inline constexpr bool IsFlags<TimerFlag> = true;

} // namespace Quillmere
