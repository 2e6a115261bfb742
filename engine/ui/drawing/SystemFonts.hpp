#pragma once

#include "engine/ui/drawing/Font.hpp"

namespace Quillmere::Ui::SystemFonts {

/// A font of this computer that draws the letter, by the order that the player's system prefers. Null if there is none.
/// The fonts are looked for at the first call, which may take a moment, and a file is read when a letter of it is
/// needed. Main thread only; a face lasts as long as the process does.
const FontFace* FindFace(char32_t);

} // namespace Quillmere::Ui::SystemFonts
