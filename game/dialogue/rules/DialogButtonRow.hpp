#pragma once

#include "game/records/Area.hpp"

/// Places the answers' buttons at the bottom of a panel: all as wide as the widest label, at equal distances.
namespace Quillmere::DialogButtonRow {

/// A button's area in pixels of 1600 x 1200. All other sizes are in pixels of 320 x 200.
Area ButtonRect(int buttonIndex, int panelWidth, int panelHeight, int buttonCount, int widestLabelWidth,
                int fontHeight);
/// ButtonRect for a panel whose size is in pixels of 1600 x 1200.
Area ButtonRectOnCanonicalPanel(int buttonIndex, int canonicalPanelWidth, int canonicalPanelHeight, int buttonCount,
                                int widestLabelWidth, int fontHeight);

} // namespace Quillmere::DialogButtonRow
