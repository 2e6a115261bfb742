#pragma once

#include "engine/ui/PlaceAt.hpp"

/// Makes elements that ignore pointers: a click reaches their children, or what lies beneath.
namespace Quillmere::Ui {

template <std::derived_from<Element> T = Element, class... A>
std::shared_ptr<T> Inert(A&&... arguments)
{
    auto element = std::make_shared<T>(std::forward<A>(arguments)...);
    element->SetPicking(Picking::Ignore);
    return element;
}

/// An element with a class of the style sheets.
inline ElementPtr Box(std::string_view cls, std::string name = {})
{
    ElementPtr box = Inert(std::move(name));
    box->SetClass(cls);
    return box;
}

/// An element as large as its parent.
inline ElementPtr Layer(std::string name = {})
{
    ElementPtr layer = Inert(std::move(name));
    layer->Style().Position(Position::Absolute).Inset(Px(0));
    return layer;
}

} // namespace Quillmere::Ui
