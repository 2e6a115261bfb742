/*
 * Declares a single function that puts the texts of a label set on a stage.
 */
#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere {

class GameFontText;
struct LabelSet;

namespace MenuLabelRenderer {

void BuildLabels(const LabelSet& set, Ui::Element& stage, int canvasWidth, const GameFontText& letters);

} // namespace MenuLabelRenderer

} // namespace Quillmere
