#pragma once

#include <optional>
#include <string>

namespace Quillmere {

/// Says why the game ends, until somebody closes it or presses anything. For systems that show no box. At most so many
/// frames, if any are given.
void ShowMessageWindow(const std::string& title, const std::string& text, std::optional<int> mostFrames);

} // namespace Quillmere
