#pragma once

#include <optional>
#include <string>

namespace Quillmere {

/// Shows why the game ends, on systems without message boxes. Stays until any press, at most for `mostFrames`.
void ShowMessageWindow(const std::string& title, const std::string& text, std::optional<int> mostFrames);

} // namespace Quillmere
