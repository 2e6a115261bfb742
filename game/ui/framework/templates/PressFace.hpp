#pragma once

#include "engine/ui/Element.hpp"

/// The look of a button that is held down.
namespace Quillmere::PressFace {

void Register(Ui::Element& element, std::function<void(bool isPressed)> setPressed);

} // namespace Quillmere::PressFace
