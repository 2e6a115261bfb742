#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Which palette draws which old picture. A key may name the palette of the screen around it: "CAST.BMX#3@OPTIONS.PAL".
namespace Quillmere::PaletteMapping {

inline constexpr std::string_view HostPaletteSeparator = "@";

/// The key unchanged when the host palette is empty.
std::string WithHostPalette(std::string_view key, std::string_view hostPalette);
std::optional<std::string> HostPaletteOf(std::string_view key);
std::string StripHostPalette(std::string_view key);

/// "FRAME.SCX" gives "FRAME". Other endings stay.
std::string StripThreeLetterExtension(std::string_view fileName);

/// The palette file for a picture, or for a picture of a set. None for pictures that bring a palette of their own name.
std::optional<std::string> GetPaletteFor(std::string_view image, int subImage);

} // namespace Quillmere::PaletteMapping
