#pragma once

namespace Quillmere {

// With these types, Assets finds a mod's replacement for a font or sound bank of the program:
//
//     if (const auto own = assets.Locate("Fonts/Alegreya/Alegreya-Medium", &TypeOf<FontFile>()))
//         ReadFile(own->id, ...);
struct FontFile {};
struct SoundBankFile {};

} // namespace Quillmere
