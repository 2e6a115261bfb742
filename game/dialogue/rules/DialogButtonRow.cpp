/*
 * Works out button areas in the old screen's pixels and scales them only at the end, by 5 across
 * and 6 down, so that they keep to the old pixel grid.
 */
#include "game/dialogue/rules/DialogButtonRow.hpp"

namespace Quillmere::DialogButtonRow {

static constexpr int CanonicalScaleX = 5, CanonicalScaleY = 6;

Area ButtonRect(int buttonIndex, int panelWidth, int panelHeight, int buttonCount, int widestLabelWidth, int fontHeight)
{
    constexpr int labelPadding = 10, rowInset = 4, heightPadding = 4, bottomMargin = 11;
    const int width = widestLabelWidth + labelPadding;
    // Two buttons on a panel 300 wide are centred near 100 and 200. With a widest label of 30, the
    // first is 40 wide and begins at 100 - 20 + 4 = 84, which is 420 after scaling.
    const int spacing = buttonCount + 1 != 0 ? panelWidth / (buttonCount + 1) : 0;
    const int x = spacing * (buttonIndex + 1) - width / 2 + rowInset;
    const int y = panelHeight - fontHeight - bottomMargin;
    return {CanonicalScaleX * x, CanonicalScaleY * y, CanonicalScaleX * width,
            CanonicalScaleY * (fontHeight + heightPadding)};
}

Area ButtonRectOnCanonicalPanel(int buttonIndex, int canonicalPanelWidth, int canonicalPanelHeight, int buttonCount,
                                int widestLabelWidth, int fontHeight)
{
    return ButtonRect(buttonIndex, canonicalPanelWidth / CanonicalScaleX, canonicalPanelHeight / CanonicalScaleY,
                      buttonCount, widestLabelWidth, fontHeight);
}

} // namespace Quillmere::DialogButtonRow
