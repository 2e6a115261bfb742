#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere {

class EnhancedArt;

namespace StoneButton {

inline constexpr std::string_view DiscName = "enhanced-stone-disc";

/// Shows a disc of stone in place of the button's own picture, and returns the disc.
Ui::ElementPtr Dress(Ui::Element& button, EnhancedArt& art);
void Undress(Ui::Element& button);

} // namespace StoneButton

} // namespace Quillmere
