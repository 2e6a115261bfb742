/*
 * Chooses a picture's palette by its name alone, without opening a file. The name loses its
 * extension and is made upper case, then goes through the rules in turn: single icons, pictures of
 * a zone, the ACT pictures, and last the table of known names. Separate helpers join a key to the
 * palette of its host screen and take the two apart again at the separator.
 */
#include "game/resources/PaletteMapping.hpp"

#include "engine/base/Text.hpp"
#include "game/resources/NamePattern.hpp"

namespace Quillmere {

namespace {
struct PaletteOfImages {
    std::string_view palette;
    std::vector<std::string_view> images;
};

// Names here must be upper case and without extension, as they are compared with a name in that
// form. The first row that holds the name wins.
const PaletteOfImages KnownPalettes[] = {
    {"OPTIONS.PAL",
     {"BICONS1", "BICONS2", "CAST", "CASTFACE", "CFRAME", "COMPASS", "DIALOG", "ENCAMP", "FCOMBAT", "FRAME", "HEADS",
      "MAPICONS", "OPTIONS0", "OPTIONS1", "OPTIONS2", "PARCH", "POINTER", "POINTERG", "RIFTMAP"}},
    {"CREDITS.PAL", {"BLANK", "CREDITS"}},
    {"BOOK.PAL", {"BOOK", "BOOK_EVEN", "BOOK_ODD"}},
    {"C11B.PAL", {"C11", "C11B"}},
    {"C11A.PAL", {"C11A1", "C11A2"}},
    {"C12A.PAL", {"C12A", "C12A_ORV", "C12A_TEV", "C12A_MRK", "C12B_VOD"}},
    {"C12B.PAL", {"C12B_LUN", "C12B_BLG"}},
    {"C42.PAL", {"C42"}},
    {"C61B.PAL", {"C61A_HEB", "C61B_ORV"}},
    {"CHAPTER.PAL", {"CHAPTER"}},
    {"CONTENTS.PAL", {"CONT2", "CONTENTS"}},
    {"FULLMAP.PAL", {"FMAP_ICN", "FULLMAP"}},
    {"INT_TITL.PAL", {"INT_BOOK"}},
    {"INT_DYN.PAL", {"INT_BORD", "INT_BUNT", "INT_LGHT"}},
    {"INT_MENU.PAL", {"INT_MENU"}},
    {"INVENTOR.PAL", {"INVENTOR", "INVLOCK", "INVMISC", "INVSHP1", "INVSHP2"}},
    {"PUZZLE.PAL", {"PUZZLE"}},
};

/// Some icons of the common sets appear on screens with another palette.
std::optional<std::string> PaletteOfIcon(std::string_view set, int icon)
{
    if (set != "BICONS1" && set != "BICONS2")
        return {};
    switch (icon) {
    case 20:
        return "PUZZLE.PAL";
    case 60:
        return "FULLMAP.PAL";
    case 66:
        return "CONTENTS.PAL";
    default:
        return {};
    }
}

bool IsZoneStrip(std::string_view name)
{
    // Both sides have two digits, so comparing them as text orders them like numbers: "Z12L"
    // passes and "Z13L" doesn't.
    return FitsPattern(name, "Z##L") && name.substr(1, 2) >= "01" && name.substr(1, 2) <= "12";
}
} // namespace

std::string PaletteMapping::WithHostPalette(std::string_view key, std::string_view hostPalette)
{
    return hostPalette.empty() ? std::string(key) : fmt::format("{}{}{}", key, HostPaletteSeparator, hostPalette);
}

std::optional<std::string> PaletteMapping::HostPaletteOf(std::string_view key)
{
    const std::size_t at = key.find(HostPaletteSeparator);
    // A key that ends with the separator counts as one without a host palette.
    if (at == key.npos || at + 1 == key.size())
        return {};
    return std::string(key.substr(at + 1));
}

std::string PaletteMapping::StripHostPalette(std::string_view key)
{
    // Without a separator `find` returns npos, and `substr` then keeps the whole key.
    return std::string(key.substr(0, key.find(HostPaletteSeparator)));
}

std::string PaletteMapping::StripThreeLetterExtension(std::string_view fileName)
{
    // "CAST.BMX" becomes "CAST", while a bare ".BMX" or a name with a shorter extension stays as
    // it is.
    if (fileName.size() > 4 && fileName[fileName.size() - 4] == '.')
        fileName.remove_suffix(4);
    return std::string(fileName);
}

bool PaletteMapping::IsOfLand(std::string_view set)
{
    return FitsPattern(Upper(set), "Z##SLOT*");
}

std::optional<std::string> PaletteMapping::GetPaletteFor(std::string_view image, int subImage)
{
    const std::string name = Upper(StripThreeLetterExtension(image));
    // Icons must come first: their sets are also in the table under OPTIONS.PAL, which would
    // otherwise win for icon 20 too.
    if (const auto palette = PaletteOfIcon(name, subImage))
        return palette;
    // The first three characters name the zone, so "Z01SLOT2" gives "Z01.PAL".
    if (IsOfLand(name) || IsZoneStrip(name))
        return name.substr(0, 3) + ".PAL";
    // "ACT001A" gives "ACT001.PAL".
    if (FitsPattern(name, "ACT###A"))
        return name.substr(0, 6) + ".PAL";
    for (const auto& [palette, images] : KnownPalettes) {
        if (std::find(images.begin(), images.end(), name) != images.end())
            return std::string(palette);
    }
    return {};
}

} // namespace Quillmere
