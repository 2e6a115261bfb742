#pragma once

#include "engine/base/Stream.hpp"

#include <string_view>

namespace Quillmere {

struct FontResource;

/// Old letters at any size: each pixel of the font becomes a box in a TrueType file.
namespace FntTrueType {

inline constexpr int UnitsPerPixel = 128; // the width of a pixel; its height follows the font's proportions

/// Throws Argument for a font that has colours.
Data Build(const FontResource& font, std::string_view familyName);

} // namespace FntTrueType

} // namespace Quillmere
