#pragma once

#include <optional>
#include <string>

namespace Quillmere {

/// Says why the game ends, on systems that show no box. Stays until the player closes it or presses anything, at most
/// for `mostFrames`.
void ShowMessageWindow(const std::string& title, const std::string& text, std::optional<int> mostFrames);

} // namespace Quillmere
