#pragma once

namespace Quillmere {

// These types ask Assets for a mod's replacement of a file of our own:
//
//     if (const auto own = assets.Locate("Fonts/Alegreya/Alegreya-Medium", &TypeOf<FontFile>()))
//         ReadFile(own->id, ...);
struct FontFile {};
struct SoundBankFile {};

} // namespace Quillmere
