#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere::Ui {

/// Puts an element at a place in its parent, whatever else lies there. Returns its style, to set more.
inline InlineStyle& PlaceAt(Element& element, float left, float top)
{
    return element.Style().Position(Position::Absolute).Left(Px(left)).Top(Px(top));
}

inline InlineStyle& PlaceAt(Element& element, const Rect& place)
{
    return PlaceAt(element, place.x, place.y).Width(Px(place.width)).Height(Px(place.height));
}

} // namespace Quillmere::Ui
