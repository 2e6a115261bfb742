#pragma once

#include "engine/ui/Element.hpp"
#include "game/records/LayoutHint.hpp"

/// Turns a designed layout into inline styles. The log names what the toolkit can't do, and the rest is applied.
namespace Quillmere::LayoutApplier {

/// A width or height that is `Auto` stays as it is.
void Apply(Ui::Element& element, const LayoutHint& hint);

/// The grid's cells need a given size, not `Auto`. Unused.
void ApplyGridPlacement(Ui::Element& child, const LayoutGrid& grid, const LayoutGridPlacement& placement);

Ui::Length ToStyleLength(LayoutLength length);
/// Gives `value` the unit of `source`.
Ui::Length Derived(float value, LayoutLength source);
constexpr bool IsDesignPx(LayoutLength length)
{
    return length.Unit != LayoutLengthUnit::Percent;
}

/// Adds a shadow's offset to a text's inset. A percentage stays as it is. The log says so once: `warned` remembers it.
/// Unused.
Ui::Length ShadowInset(LayoutLength inset, float offset, std::string_view field, std::string_view consequence,
                       bool& warned);
/// The hint's left and top. None, with a line in the log, when one of them is a percentage. Unused.
std::optional<Vec2> TryResolvePoint(const LayoutHint& hint, std::string_view field, std::string_view consequence);

} // namespace Quillmere::LayoutApplier
