#pragma once

#include "engine/ui/drawing/Font.hpp"

#include <span>

namespace Quillmere::DialogTextFormatter {

/// Replaces tabs by blanks, and removes white space at the end. `blankWidth` is the width of a blank in the old font,
/// in pixels of 320 x 200.
std::string Prepare(std::string_view raw, bool centered, int blankWidth);

/// Splits a text into runs of one colour and slant. Pens are colours of the palette, and `bodyPen` is the usual one.
std::vector<Ui::TextRun> Format(std::string_view text, std::span<const Rgba> palette, int bodyPen);

} // namespace Quillmere::DialogTextFormatter
