#pragma once

#include "engine/ui/drawing/Font.hpp"

#include <span>

/// Turns a dialogue's text, as the running game has it, into what a label shows.
namespace Quillmere::DialogTextFormatter {

/// Cleans a page up: tabs become blanks, and nothing follows the last word. Lines of blanks at the end stay, since they
/// keep the page's height; centred texts have neither them nor blanks before them. `blankWidth` is that of the old
/// letters, in old pixels.
std::string Prepare(std::string_view raw, bool centered, int blankWidth);

/// Gives the text with its emphasis, in the colours of its pens.
std::vector<Ui::TextRun> Format(std::string_view text, std::span<const Rgba> palette, int bodyPen);

} // namespace Quillmere::DialogTextFormatter
