/*
 * Moves a panel next to its anchor by changing its left and top edges, while its size and other
 * settings stay.
 */
#include "game/dialogue/rules/DialogWorldAnchor.hpp"

namespace Quillmere {

namespace {
/// A panel that is too large keeps to the far end.
LayoutLength Centred(float anchor, float size, float min, float max)
{
    // A panel 400 wide at anchor 1500 would start at 1300, but is held at 1530 - 400 = 1130.
    return LayoutLength::Px(std::min(std::max(anchor - size / 2, min), max - size));
}
} // namespace

std::optional<LayoutHint> DialogWorldAnchor::Place(const LayoutHint& area, float anchorX, float anchorY)
{
    for (const LayoutLength& length : {area.Width, area.Height, area.Left, area.Top}) {
        if (length.Unit != LayoutLengthUnit::Px)
            return {};
    }
    LayoutHint placed = area;
    placed.Left = Centred(anchorX, area.Width.Value, MinLeft, MaxRight);
    placed.Top = Centred(anchorY, area.Height.Value, MinTop, MaxBottom);
    return placed;
}

} // namespace Quillmere
