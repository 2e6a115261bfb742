#pragma once

#include "engine/ui/Element.hpp"

/// Tells a button when it is pressed and let go, so that it can change its look.
namespace Quillmere::PressFace {

void Register(Ui::Element& element, std::function<void(bool isPressed)> setPressed);

} // namespace Quillmere::PressFace
