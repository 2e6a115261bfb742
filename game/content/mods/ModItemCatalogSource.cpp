/*
 * Builds lists of changed items from the JSON files below the content roots. FromLayers walks the
 * roots from the lowest to the highest priority and carries a map of the items as they stand so
 * far; each file is merged onto that map and then updates it. The order of roots and files
 * therefore decides the result. A faulty file or entry is logged and skipped, and the rest goes
 * on.
 */
#include "game/content/mods/ModItemCatalogSource.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "game/assets/overrides/OverrideJsonMerge.hpp"
#include "game/content/mods/ModLayers.hpp"
#include "game/content/names/ContentKey.hpp"

namespace Quillmere {

namespace {

using Items = std::map<int, ObjectInfo>;

constexpr std::uint64_t LongestText = 16 << 20;
constexpr int MostNumber = 255; // packs store an item's number in one byte

// Fields with one byte in old files. All other numbers have two.
constexpr std::string_view OneByte[] = {"SoundId", "SoundRepeat", "MaxAmount", "MaxCharges"};
constexpr std::string_view Signed[] = {"SwingBaseDamage", "ThrustBaseDamage", "SwingAccuracy_ArmorMod_BowAccuracy",
                                       "ThrustAccuracy", "EquipModifierAmount"};

void CheckWidths(const ObjectInfo& item)
{
    // Going through JSON gives each field its name, by which the two tables are searched, so a
    // field renamed in the record must be renamed there too.
    const Json fields = ToJson(item);
    for (const auto& [name, value] : fields.Members()) {
        if (value.Is() != Json::Kind::Integer)
            continue;
        const bool isSigned = std::ranges::find(Signed, name) != std::end(Signed);
        const bool isSmall = std::ranges::find(OneByte, name) != std::end(OneByte);
        // One-byte fields allow 0 to 255, signed ones -32768 to 32767 and the others 0 to 65535. A
        // SoundId of 256 is refused, though 256 would do for a field of two bytes.
        const std::int64_t most = isSmall ? 255 : isSigned ? 32767 : 65535, least = isSigned ? -32768 : 0;
        if (value.AsInteger() < least || value.AsInteger() > most)
            throw Errors::Serialization(
                fmt::format("{} is {}, which is not from {} to {}", name, value.AsInteger(), least, most));
    }
}

/// Throws Serialization for values that old files couldn't hold.
ObjectInfo Merged(const Json& document, int number, const Items& known)
{
    const auto before = known.find(number);
    ObjectInfo item = before == known.end() ? ObjectInfo() : before->second;
    ReadInto(item, OverrideJsonMerge::OntoBaseline(document.Write(), ToJson(item), TypeOf<ObjectInfo>()));
    item.Number = number;
    CheckWidths(item);
    return item;
}

/// Each document in the file changes the item as it was before this file.
std::vector<ObjectInfo> ItemsIn(const Path& file, const Items& known, const Logger& logger)
{
    Json root;
    try {
        root = Json::Parse(ReadText(file, LongestText));
    } catch (const Error& error) {
        logger.LogWarning("Item override {File} is not valid JSON ({Reason}); skipped.", file.string(), error.what());
        return {};
    }
    // A file may hold a single object instead of a list.
    if (root.Is() != Json::Kind::Array)
        root = Json::Array({root});
    std::vector<ObjectInfo> items;
    for (const Json& document : root.Items()) {
        if (document.Is() != Json::Kind::Object)
            continue;
        const Json* const number = document.Find("Number");
        if (!number || number->Is() != Json::Kind::Integer) {
            logger.LogWarning("Item override in {File} has no integer Number; skipped.", file.string());
            continue;
        }
        try {
            // Checked on the 64-bit value, because the cast to int below could turn a huge number
            // into one that looks valid.
            if (number->AsInteger() < 0 || number->AsInteger() > MostNumber)
                throw Errors::Serialization(fmt::format("there is no item {}", number->AsInteger()));
            items.push_back(Merged(document, static_cast<int>(number->AsInteger()), known));
        } catch (const Errors::Serialization& error) {
            logger.LogWarning("Item override {Number} in {File} skipped: {Reason}", number->AsInteger(), file.string(),
                              error.what());
        }
    }
    return items;
}

std::vector<Path> DocumentsOf(const Path& root)
{
    std::vector<Path> files;
    std::error_code none;
    // A root without this folder gives an empty range, because the error goes into the error code
    // instead of being thrown.
    for (const auto& entry : std::filesystem::directory_iterator(root / "ObjectInfo", none)) {
        if (SameIgnoringCase(entry.path().extension().string(), ".json"))
            files.push_back(entry.path());
    }
    std::ranges::sort(files);
    return files;
}

} // namespace

auto ModItemCatalogSource::FromLayers(const ObjectInfoSet& baseline, const Logger& logger)
    -> std::vector<ContentSource<ObjectInfo>>
{
    Items known;
    for (const ObjectInfo& item : baseline.Items)
        known[item.Number] = item;
    std::vector<ContentSource<ObjectInfo>> sources;
    auto roots = ModLayers::ContentRoots();
    // ContentRoots puts the highest priority first, but a mod's changes must build on those below
    // it.
    std::ranges::reverse(roots);
    for (const Path& root : roots) {
        ContentSource<ObjectInfo> source{.SourceName = fmt::format("mod:{}:objinfo", root.filename().string())};
        for (const Path& file : DocumentsOf(root)) {
            for (ObjectInfo& item : ItemsIn(file, known, logger)) {
                source.Entries.push_back({ContentKey::ForBase("objinfo", item.Number), item});
                // Updated only once the whole file has been read. Two documents for item 7 in one
                // file both become entries, and the second is what the next file builds on. The
                // move must follow the copy above.
                known[item.Number] = std::move(item);
            }
        }
        if (!source.Entries.empty())
            sources.push_back(std::move(source));
    }
    return sources;
}

} // namespace Quillmere
