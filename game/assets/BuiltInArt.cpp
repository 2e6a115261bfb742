#include "game/assets/BuiltInArt.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"

namespace Quillmere {

auto BuiltInArt::Shipped() -> Files
{
    constexpr std::string_view Folder = "art/";
    Files files;
    for (const std::string_view name : EmbeddedNames("art")) {
        const Path key = Path(name.substr(Folder.size())).replace_extension();
        files.emplace(key.generic_string(), *FindEmbedded(name));
    }
    return files;
}

std::vector<std::string> BuiltInArt::Keys() const
{
    std::vector<std::string> keys;
    for (const auto& [key, file] : _files)
        keys.push_back(key);
    return keys;
}

std::optional<AssetLocation> BuiltInArt::Locate(std::string_view key, const TypeInfo* wanted)
{
    if ((wanted && *wanted != TypeOf<Texture>()) || !_files.contains(key))
        return {};
    return AssetLocation{std::string(key), std::string(key), std::string(Name()), &TypeOf<Texture>()};
}

Asset BuiltInArt::Provide(const AssetLocation& location)
{
    const auto image = DecodeImage(std::as_bytes(std::span(_files.find(location.id)->second)));
    if (!image)
        throw Errors::InvalidData(fmt::format("\"{}\" is no picture.", location.id));
    return std::make_shared<Texture>(location.id, *image, KindOf(location.id));
}

TextureKind BuiltInArt::KindOf(std::string_view key)
{
    constexpr std::string_view stones = "Enhanced/Stone/";
    constexpr std::string_view surfaces[] = {"slab", "marble", "parchment"}; // these join on all sides
    const bool standsAlone =
        key.starts_with("Enhanced/Sky/moon_") ||
        (key.starts_with(stones) && std::ranges::find(surfaces, key.substr(stones.size())) == std::end(surfaces));
    return {
        .holds = key.starts_with("Enhanced/Sky/clouds_") ? Holds::Data : Holds::Color,
        .filter = Filter::Mipmaps,
        .tiling = standsAlone ? Tiling::Clamp : Tiling::Repeat,
    };
}

} // namespace Quillmere
