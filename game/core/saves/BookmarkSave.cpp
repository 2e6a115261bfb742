/*
 * Translates between slot numbers and save file names, and holds small helpers for keys, compass
 * icons and file times.
 */
#include "game/core/saves/BookmarkSave.hpp"

#include "engine/base/Text.hpp"
#include "game/records/screens/MenuClickButton.hpp"

namespace Quillmere {

constexpr std::string_view Prefix = "SAVE";
constexpr std::string_view Ending = ".GAM";

bool BookmarkSave::VerifyAccepts(int scanCode)
{
    using MenuClickButton::PrimaryScanCodes;
    return scanCode == LeftClickScanCode || std::ranges::find(PrimaryScanCodes, scanCode) != PrimaryScanCodes.end();
}

int BookmarkSave::CompassIconFor(int normalisedYaw)
{
    // The shift comes first and yields 0 to 31 for one turn; clearing two bits leaves multiples of
    // 4. So 16384 gives 8, and 8191 gives 3, which becomes 0.
    return normalisedYaw >> 11 & ~3;
}

std::optional<std::filesystem::file_time_type> BookmarkSave::WrittenAt(const Path& save)
{
    std::error_code error;
    const auto at = std::filesystem::last_write_time(save, error);
    return error ? std::nullopt : std::optional(at);
}

std::string BookmarkSave::FileNameForSlot(int slot)
{
    // Pads to two digits. A slot above 99 would get a longer name, which ParseSlot rejects.
    return fmt::format("{}{:02}{}", Prefix, slot, Ending);
}

std::optional<int> BookmarkSave::ParseSlot(std::string_view fileName)
{
    constexpr std::string_view blanks = " \t\r\n\v\f";
    // With blanks only, start is the full length and the name comes out empty, so the length check
    // refuses it.
    const std::size_t start = std::min(fileName.find_first_not_of(blanks), fileName.size());
    const std::string_view name = fileName.substr(start, fileName.find_last_not_of(blanks) + 1 - start);
    if (name.size() != Prefix.size() + 2 + Ending.size() || !SameIgnoringCase(name.substr(0, Prefix.size()), Prefix) ||
        !SameIgnoringCase(name.substr(Prefix.size() + 2), Ending))
        return {};
    // " save07.gam" passes the checks above and gives 0 and 7, so slot 7.
    const int tens = name[Prefix.size()] - '0';
    const int ones = name[Prefix.size() + 1] - '0';
    if (tens < 0 || tens > 9 || ones < 0 || ones > 9)
        return {};
    return 10 * tens + ones;
}

} // namespace Quillmere
