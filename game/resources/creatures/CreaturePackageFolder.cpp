/*
 * Loads a creature package from a folder. It picks the one sheet .json beside creature.json, finds
 * the PNG that the sheet names, tries to read it as an indexed picture, and hands both texts and
 * the picture to CreaturePackageReader::Read, which does the real checking.
 */
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "game/resources/IndexedPng.hpp"
#include "game/resources/creatures/AsepriteDocument.hpp"
#include "game/resources/creatures/CreaturePackageReader.hpp"

namespace Quillmere {

namespace {

constexpr std::string_view CreatureFile = "creature.json";
constexpr std::uint64_t LongestText = 32 << 20, LargestPicture = 128 << 20;

// Looks only in the folder itself, not in subfolders. The order of the result is unspecified, so
// the callers insist on a single match.
std::vector<Path> FilesOf(const Path& folder, std::string_view ending)
{
    std::vector<Path> files;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.is_regular_file() && SameIgnoringCase(entry.path().extension().string(), ending))
            files.push_back(entry.path());
    }
    return files;
}

Path SheetImage(const Path& folder, std::string name)
{
    // The sheet may hold a path from another computer, so only its last part counts:
    // "C:\art\bear.png" becomes "bear.png" on systems where a backslash doesn't separate folders,
    // too.
    std::ranges::replace(name, '\\', '/');
    if (const std::string file = Path(name).filename().string(); !file.empty()) {
        if (const auto found = FindFile(folder, file))
            return *found;
    }
    // A renamed picture is still found if it is the only PNG. With several there is no way to
    // choose.
    const auto pictures = FilesOf(folder, ".png");
    if (pictures.size() != 1)
        throw Errors::InvalidData(fmt::format("the sheet image '{}' is not there and the folder has {} PNGs, not one",
                                              name, pictures.size()));
    return pictures.front();
}

} // namespace

CreaturePackage CreaturePackageReader::ReadFolder(std::string_view id, const Path& folder)
{
    auto documents = FilesOf(folder, ".json");
    std::erase_if(documents, [](const Path& file) { return SameIgnoringCase(file.filename().string(), CreatureFile); });
    if (documents.size() != 1)
        throw Errors::InvalidData(
            fmt::format("it needs exactly one Aseprite sheet .json beside creature.json, found {}", documents.size()));
    const std::string sheet = ReadText(documents.front(), LongestText);
    Data png = ReadFile(SheetImage(folder, AsepriteReader::Read(sheet).Image), LargestPicture);
    std::shared_ptr<const IndexedImage> indexed;
    // Without an indexed picture `indexed` stays null, which Read accepts unless creature.json has
    // FromOriginal entries.
    if (auto image = IndexedPng::TryRead(png))
        indexed = std::make_shared<IndexedImage>(std::move(*image));
    const auto creature = FindFile(folder, CreatureFile);
    if (!creature)
        throw Errors::NotFound(fmt::format("{} is missing.", CreatureFile));
    return Read(id, ReadText(*creature, LongestText), sheet, std::move(indexed), std::move(png));
}

} // namespace Quillmere
