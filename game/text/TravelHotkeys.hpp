#pragma once

namespace Quillmere::TravelHotkeys {

inline constexpr int NoAction = -1;

/// The travel screen's action for a typed letter or digit: its key's scan code. Capitals and small letters do the same.
int ActionFor(char32_t letter);

} // namespace Quillmere::TravelHotkeys
