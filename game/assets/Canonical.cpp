/*
 * Turns a screen position into the stage's own units. Without a stage on a panel it only flips y;
 * for a stage that has no place yet it stops at panel units.
 */
#include "game/assets/Canonical.hpp"

#include "engine/ui/Panel.hpp"

namespace Quillmere {

Vec2 CanonicalConversion::ScreenToCanonical(Vec2 screenPos, Vec2 screenSize, const Ui::Element* stage)
{
    if (!stage || !stage->Host())
        return {screenPos.x, screenSize.y - screenPos.y};
    const Vec2 onPanel = stage->Host()->FromScreen(screenPos);
    const Rect bound = stage->Bound();
    return std::isnan(bound.x) || std::isnan(bound.y) ? onPanel : stage->ToLocal(onPanel);
}

} // namespace Quillmere
