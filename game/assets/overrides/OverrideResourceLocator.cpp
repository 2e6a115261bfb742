/*
 * Turns an asset's key and the type asked for into names of files that may replace it, and asks
 * _files for them. Locate leaves the naming to TryMapKey, and an empty list ends the search before
 * _files is asked. Keys goes the other way and rebuilds keys from the files at hand. Both follow
 * the same layout of folder and file name, so a change to one needs the same change in the other.
 */
#include "game/assets/overrides/OverrideResourceLocator.hpp"

#include "engine/base/Text.hpp"
#include "engine/graphics/Texture.hpp"
#include "game/assets/IndexedTexture.hpp"
#include "game/assets/ResourceFilename.hpp"
#include "game/assets/overrides/BuiltInFiles.hpp"
#include "game/assets/overrides/HdFrame.hpp"
#include "game/assets/overrides/OverrideResourceProvider.hpp"
#include "game/records/creatures/CreaturePackage.hpp"
#include "game/resources/PaletteMapping.hpp"

namespace Quillmere {

namespace {

constexpr std::string_view Creature = ".creature";

bool IsPicture(const TypeInfo& wanted)
{
    return wanted == TypeOf<Texture>() || wanted == TypeOf<Sprite>() || wanted == TypeOf<IndexedTexture>() ||
           wanted == TypeOf<HdFrame>();
}

std::vector<std::string_view> BuiltInEndings(const TypeInfo& wanted)
{
    if (wanted == TypeOf<FontFile>())
        return {".ttf", ".otf"};
    if (wanted == TypeOf<SoundBankFile>())
        return {".sf2"};
    return IsPicture(wanted) ? std::vector<std::string_view>{".png", ".jpg"} : std::vector<std::string_view>();
}

} // namespace

std::vector<std::string> OverrideResourceLocator::TryMapKey(std::string_view key, const TypeInfo& wanted)
{
    const std::string name = PaletteMapping::StripHostPalette(key);
    const std::size_t mark = name.find('#');
    if (ResourceFilename::IsBuiltInAddress(name)) {
        std::vector<std::string> files;
        for (const std::string_view ending : BuiltInEndings(wanted))
            files.push_back(fmt::format("Resources/{}{}", name, ending));
        return files;
    }
    if (wanted == TypeOf<CreaturePackage>()) {
        // The ending alone, without a creature's name, is refused, and so is a part after '#'.
        // "newt.creature" leads to "Creatures/newt/creature.json".
        if (mark != name.npos || name.size() <= Creature.size() || !Lower(name).ends_with(Creature))
            return {};
        return {fmt::format("Creatures/{}/creature.json", name.substr(0, name.size() - Creature.size()))};
    }
    // Without a '#', mark is npos and substr takes the whole name.
    const Path file = ResourceFilename::NormalizeImageExtension(name.substr(0, mark));
    const std::string ending = Upper(file.extension().string());
    // A name without an extension gives an empty text and a lone dot gives one character, so
    // neither names a folder.
    if (ending.size() < 2)
        return {};
    const bool isOldPicture = ending == ".SCX" || ending == ".BMX";
    if (isOldPicture != IsPicture(wanted)) // pictures are replaced as pictures, never as records
        return {};
    std::string path = ending.substr(1) + "/" + file.stem().string();
    if (mark != name.npos)
        path += "/" + name.substr(mark + 1);
    return {path + (isOldPicture ? ".png" : ".json")};
}

std::optional<AssetLocation> OverrideResourceLocator::Locate(std::string_view key, const TypeInfo* wanted)
{
    // The file's ending depends on the type, so without one there is nothing to look for.
    if (!wanted)
        return {};
    const std::vector<std::string> names = TryMapKey(key, *wanted);
    if (names.empty())
        return {};
    const auto file = _files->Find(names);
    if (!file) {
        _logger.LogDebug("Override for {Type} '{Key}' not found under {Directory}", wanted->name, key,
                         Path(names.front()).parent_path().string());
        return {};
    }
    return AssetLocation{std::string(key), file->string(), std::string(OverrideResourceProvider::ProviderId), wanted};
}

std::vector<std::string> OverrideResourceLocator::Keys() const
{
    std::set<std::string> keys;
    for (const Path name : _files->Names()) { // "bmx/heads/3.png"
        const std::string folder = name.begin()->string();
        if (!name.has_parent_path() || folder == "resources")
            continue;
        // The second part is a folder in "bmx/heads/3.png" but the file itself in "scx/title.png",
        // and stem() serves both: HEADS.BMX and TITLE.SCX. The set keeps one key for the many
        // pictures of a folder.
        const std::string file = std::next(name.begin())->stem().string();
        keys.insert(Upper(fmt::format("{}.{}", file, folder == "creatures" ? "creature" : folder)));
    }
    return {keys.begin(), keys.end()};
}

} // namespace Quillmere
