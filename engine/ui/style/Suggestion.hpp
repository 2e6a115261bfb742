#pragma once

#include <span>
#include <string>
#include <string_view>

namespace Quillmere::Ui {

/// `; did you mean "height"?` for a word that is nearly one of the known ones, else nothing.
std::string Suggestion(std::string_view word, std::span<const std::string_view> known);

} // namespace Quillmere::Ui
