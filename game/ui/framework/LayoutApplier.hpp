#pragma once

#include "engine/ui/Element.hpp"
#include "game/records/LayoutHint.hpp"

/// Designed places as inline styles. What the toolkit can't honour stands in the log, for the screen's designer; the
/// rest is applied all the same.
namespace Quillmere::LayoutApplier {

/// Size, place and padding. A width or height that is `Auto` stays as it is. The grid is for ApplyGridPlacement.
void Apply(Ui::Element& element, const LayoutHint& hint);

/// Needs cells of a given size.
void ApplyGridPlacement(Ui::Element& child, const LayoutGrid& grid, const LayoutGridPlacement& placement);

Ui::Length ToStyleLength(LayoutLength length);
/// A value that was worked out from a length, in the unit of that length.
Ui::Length Derived(float value, LayoutLength source);
constexpr bool IsDesignPx(LayoutLength length)
{
    return length.Unit != LayoutLengthUnit::Percent;
}

/// Where the shadow of a text begins. Nothing can be added to a percentage: that is told once, by `warned`.
Ui::Length ShadowInset(LayoutLength inset, float offset, std::string_view field, std::string_view consequence,
                       bool& warned);
/// Left and top of a hint. None, with a line in the log, when one is a percentage.
std::optional<Vec2> TryResolvePoint(const LayoutHint& hint, std::string_view field, std::string_view consequence);

} // namespace Quillmere::LayoutApplier
