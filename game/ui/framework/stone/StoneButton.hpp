#pragma once

#include "engine/ui/Element.hpp"

namespace Quillmere {

class EnhancedArt;

/// Lays a disc of stone into a button, in place of the button's own picture.
namespace StoneButton {

inline constexpr std::string_view DiscName = "enhanced-stone-disc";

/// Gives the disc.
Ui::ElementPtr Dress(Ui::Element& button, EnhancedArt& art);
void Undress(Ui::Element& button);

} // namespace StoneButton

} // namespace Quillmere
