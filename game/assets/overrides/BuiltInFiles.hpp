#pragma once

namespace Quillmere {

// Files of the game's own that a mod may replace as a whole. Whoever needs one asks Assets where it lies:
//
//     if (const auto own = assets.Locate("Fonts/Alegreya/Alegreya-Medium", &TypeOf<FontFile>()))
//         ReadFile(own->id, ...);
struct FontFile {};
struct SoundBankFile {};

} // namespace Quillmere
