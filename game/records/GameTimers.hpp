#pragma once

#include "engine/base/Records.hpp"

namespace Quillmere {

/// What a timer ends or changes when its time is over.
enum class TimerType : std::uint8_t { Light = 1, Spell = 2, SetFlag = 3, ClearFlag = 4 };
BOOST_DESCRIBE_ENUM(TimerType, Light, Spell, SetFlag, ClearFlag)

/// What becomes of a running timer when another one of its type and key is set.
enum class TimerFlag : std::uint8_t { Overwrite = 64, Accumulate = 128 };
BOOST_DESCRIBE_ENUM(TimerFlag, Overwrite, Accumulate)
template <>
inline constexpr bool IsFlags<TimerFlag> = true;

} // namespace Quillmere
