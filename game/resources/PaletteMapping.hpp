#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Finds the palette of an old picture. A picture's key may end with the palette of the screen that shows it:
/// "CAST.BMX#3@OPTIONS.PAL".
namespace Quillmere::PaletteMapping {

inline constexpr std::string_view HostPaletteSeparator = "@";

/// Returns the key unchanged when the host palette is empty.
std::string WithHostPalette(std::string_view key, std::string_view hostPalette);
std::optional<std::string> HostPaletteOf(std::string_view key);
std::string StripHostPalette(std::string_view key);

std::string StripThreeLetterExtension(std::string_view fileName);

/// Whether a set holds pictures of the land, as "Z01SLOT2.BMX" does: faces of models, and things that are pictures.
bool IsOfLand(std::string_view set);

/// `subImage` is the picture's place in its set; -1 without a set. Returns none for a picture that isn't listed:
/// "FOO.SCX" then uses "FOO.PAL".
std::optional<std::string> GetPaletteFor(std::string_view image, int subImage);

} // namespace Quillmere::PaletteMapping
