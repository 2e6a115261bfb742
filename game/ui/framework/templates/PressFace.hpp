#pragma once

#include "engine/ui/Element.hpp"

/// The look of a button that is held down.
namespace Quillmere::PressFace {

void Register(Ui::Element& element, std::function<void(bool isPressed)> setPressed);
/// By the class "text-button--pressed", unless the button can't be used.
void RegisterText(Ui::Element& button, std::function<bool()> isGated);

} // namespace Quillmere::PressFace
