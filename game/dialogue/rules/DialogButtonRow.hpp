#pragma once

#include "game/records/Area.hpp"

/// Places the answers' buttons at the bottom of a panel: all as wide as the widest label, at equal distances.
namespace Quillmere::DialogButtonRow {

/// Takes pixels of the old 320 x 200 screen, and returns those of a 1600 x 1200 one.
Area ButtonRect(int buttonIndex, int panelWidth, int panelHeight, int buttonCount, int widestLabelWidth,
                int fontHeight);
Area ButtonRectOnCanonicalPanel(int buttonIndex, int canonicalPanelWidth, int canonicalPanelHeight, int buttonCount,
                                int widestLabelWidth, int fontHeight);

} // namespace Quillmere::DialogButtonRow
