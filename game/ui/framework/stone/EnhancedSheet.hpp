#pragma once

#include "engine/ui/Element.hpp"
#include "game/records/FieldFit.hpp"

namespace Quillmere::EnhancedSheet {

/// Scales and moves the sheet so that a region of it fits into the middle of a field.
inline void Fit(Ui::Element& sheet, const Rect& field, const Rect& region)
{
    if (!(field.width > 0) || !(field.height > 0))
        return;
    const FieldFit fit = FieldFit::Fit(region, field);
    sheet.Style()
        .TransformOrigin(Ui::Px(0), Ui::Px(0))
        .Translate(Ui::Px(fit.Offset.x), Ui::Px(fit.Offset.y))
        .Scale(Vec2{fit.Scale, fit.Scale});
}

/// The smallest rectangle that holds both. If `a` has no size, only `b` counts.
inline Rect Union(const Rect& a, const Rect& b)
{
    if (a.width <= 0 && a.height <= 0)
        return b;
    const Vec2 from{std::min(a.x, b.x), std::min(a.y, b.y)};
    return {from.x, from.y, std::max(a.Right(), b.Right()) - from.x, std::max(a.Bottom(), b.Bottom()) - from.y};
}

} // namespace Quillmere::EnhancedSheet
