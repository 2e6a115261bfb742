#pragma once

#include "game/records/dialogue/Dialog.hpp"
#include "game/records/party/Preferences.hpp"

#include <optional>
#include <string_view>

/// How long a text stays before it closes by itself.
namespace Quillmere::DialogTextSpeed {

inline constexpr double TicksPerSecond = 59.17385770019177;

std::int64_t AutoDismissTicks(int characters, TextSpeed speed);
/// After how many seconds a text closes by itself; none when it waits for the reader.
std::optional<double> AutoDismissSeconds(int characters, TextSpeed speed, DialogEntryFlags flags, int chapter);
/// After how many seconds a page turns by itself; none when it waits for the reader.
std::optional<double> PageDeadlineSeconds(int pageCharacters, TextSpeed speed, DialogEntryFlags flags, int chapter,
                                          bool lastPage, bool paged);
/// How many characters the reader sees. Codes for emphasis, tags such as "<i>", line ends and tabs don't count.
int DrawnCharacters(std::string_view text);

} // namespace Quillmere::DialogTextSpeed
