#pragma once

#include "engine/base/Errors.hpp"
#include "engine/ui/Element.hpp"

namespace Quillmere::Ui {

/// Throws when a handler holds an ElementPtr to its own element, which then would never be freed.
void RefuseToHoldItself(const Element& element, const auto& handler)
{
    const auto self = element.weak_from_this();
    const long holders = self.use_count();
    const auto copy = handler;
    if (self.use_count() > holders)
        throw Errors::InvalidOperation(fmt::format("A handler of the {} \"{}\" holds the element itself, which would "
                                                   "never go then. Capture a plain reference to it.",
                                                   element.Kind(), element.Name()));
}

} // namespace Quillmere::Ui
