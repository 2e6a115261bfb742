#pragma once

#include "engine/base/Errors.hpp"
#include "engine/ui/Element.hpp"

namespace Quillmere::Ui {

/// Throws for a handler that holds its own element, which would never go then. A copy of such a handler holds it once
/// more.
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
