#pragma once

#include "engine/base/Stream.hpp"
#include "engine/ui/drawing/Font.hpp"

#include <map>

namespace Quillmere {

/// A TrueType file of 1000 units an em, 800 above the baseline and 200 below it. Each letter is a square of half an em
/// that stands at the start of its advance; a blank is blank.
Data SquareFontFile(const std::map<char32_t, int>& advances);

std::shared_ptr<Ui::FontFace> SquareFont(const std::map<char32_t, int>& advances);

/// Gives each letter of a text the same advance.
std::map<char32_t, int> Advances(std::string_view letters, int advance);

} // namespace Quillmere
