#pragma once

namespace Quillmere::TravelHotkeys {

inline constexpr int NoAction = -1;

/// The action of a typed letter or digit, in capitals or not: the scan code of its key.
int ActionFor(char32_t letter);

} // namespace Quillmere::TravelHotkeys
