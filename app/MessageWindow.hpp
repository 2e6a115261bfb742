#pragma once

#include <optional>
#include <string>

namespace Quillmere {

/// Shows why the game ends, on systems without message boxes. Closes at any press, or after `mostFrames`.
void ShowMessageWindow(const std::string& title, const std::string& text, std::optional<int> mostFrames);

} // namespace Quillmere
