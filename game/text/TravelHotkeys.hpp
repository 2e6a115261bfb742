#pragma once

/// The keys of the travel screen.
namespace Quillmere::TravelHotkeys {

inline constexpr int NoAction = -1;

/// The action of a typed letter or digit, in capitals or not: 2 to 4 show a member of the party, the rest are the scan
/// codes of the old keys.
int ActionFor(char32_t letter);

} // namespace Quillmere::TravelHotkeys
