#pragma once

namespace Quillmere {

// Files of the game's own that a mod may replace as a whole. Assets says where one lies:
//
//     if (const auto own = assets.Locate("Fonts/Alegreya/Alegreya-Medium", &TypeOf<FontFile>()))
//         ReadFile(own->id, ...);
struct FontFile {};
struct SoundBankFile {};

} // namespace Quillmere
