#include "game/core/saves/BookmarkSave.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "game/content/import/Checksums.hpp"
#include "game/records/saves/SaveGameOffsets.hpp"
#include "game/resources/BinaryReaderExtensions.hpp"

namespace Quillmere {

constexpr std::string_view Prefix = "SAVE";
constexpr std::string_view Ending = ".GAM";

std::string BookmarkSave::SignOf(const Path& game, std::span<const std::byte> bytes)
{
    return fmt::format("{} {:08X}", game.filename().string(), Crc32(bytes));
}

std::string BookmarkSave::SignOf(const Path& game)
{
    try {
        return SignOf(game, ReadFile(game, MostBytes));
    } catch (const Error&) {
        return {};
    }
}

std::string BookmarkSave::NameWithGame(std::string_view name, std::string_view signOfGame)
{
    return fmt::format("{}{}{}", name, '\0', signOfGame);
}

auto BookmarkSave::GameOf(const Path& save, std::span<const std::byte> bytes) -> SignedGame
{
    if (ParseSlot(save.filename().string()) == Slot) {
        const auto head = bytes.first(std::min<std::size_t>(bytes.size(), SaveGameOffsets::HeaderNameLength));
        const auto end = std::ranges::find(head, std::byte{0});
        const std::string sign = GetZeroTerminatedString(head, static_cast<std::size_t>(end - head.begin()) + 1);
        const std::string name = sign.substr(0, sign.find(' '));
        const Path game = save.parent_path() / name;
        if (ParseSlot(name) && SignOf(game) == sign)
            return {game, sign};
    }
    return {save, SignOf(save, bytes)};
}

std::string BookmarkSave::FileNameForSlot(int slot)
{
    return fmt::format("{}{:02}{}", Prefix, slot, Ending);
}

std::optional<int> BookmarkSave::ParseSlot(std::string_view fileName)
{
    constexpr std::string_view blanks = " \t\r\n\v\f";
    const std::size_t start = std::min(fileName.find_first_not_of(blanks), fileName.size());
    const std::string_view name = fileName.substr(start, fileName.find_last_not_of(blanks) + 1 - start);
    if (name.size() != Prefix.size() + 2 + Ending.size() || !SameIgnoringCase(name.substr(0, Prefix.size()), Prefix) ||
        !SameIgnoringCase(name.substr(Prefix.size() + 2), Ending))
        return {};
    const int tens = name[Prefix.size()] - '0';
    const int ones = name[Prefix.size() + 1] - '0';
    if (tens < 0 || tens > 9 || ones < 0 || ones > 9)
        return {};
    return 10 * tens + ones;
}

} // namespace Quillmere
