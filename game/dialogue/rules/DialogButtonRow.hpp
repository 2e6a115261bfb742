#pragma once

#include "game/records/Area.hpp"

/// The buttons at the bottom of a panel, for answers: as wide as the widest label, at equal distances.
namespace Quillmere::DialogButtonRow {

/// All in old pixels; the result is canonical.
Area ButtonRect(int buttonIndex, int panelWidth, int panelHeight, int buttonCount, int widestLabelWidth,
                int fontHeight);
Area ButtonRectOnCanonicalPanel(int buttonIndex, int canonicalPanelWidth, int canonicalPanelHeight, int buttonCount,
                                int widestLabelWidth, int fontHeight);

} // namespace Quillmere::DialogButtonRow
