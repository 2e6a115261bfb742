/*
 * Serves pictures compiled into the program as textures. Keys and Locate look only at the file
 * map; Provide decodes a picture when asked, unless PreloadAsync has already decoded it on a
 * worker and left it in a second map. KindOf decides from the key alone how each texture is
 * filtered and tiled.
 */
#include "game/assets/BuiltInArt.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/graphics/Levels.hpp"
#include "engine/tasks/OnWorker.hpp"

namespace Quillmere {

auto BuiltInArt::Shipped() -> Files
{
    constexpr std::string_view Folder = "art/";
    Files files;
    for (const std::string_view name : EmbeddedNames("art")) {
        // "art/Enhanced/Stone/slab.png" becomes "Enhanced/Stone/slab". If two files differ only in
        // their extension, emplace keeps the first.
        const Path key = Path(name.substr(Folder.size())).replace_extension();
        files.emplace(key.generic_string(), *FindEmbedded(name));
    }
    return files;
}

std::vector<std::string> BuiltInArt::Keys() const
{
    const auto keys = std::views::keys(_files);
    return {keys.begin(), keys.end()};
}

std::optional<AssetLocation> BuiltInArt::Locate(std::string_view key, const TypeInfo* wanted)
{
    if ((wanted && *wanted != TypeOf<Texture>()) || !_files.contains(key))
        return {};
    return AssetLocation{std::string(key), std::string(key), std::string(Name()), &TypeOf<Texture>()};
}

Asset BuiltInArt::Provide(const AssetLocation& location)
{
    // Taken out of the map, so a preloaded picture is moved just once; the next call for its key
    // decodes the file again.
    if (auto read = _read.extract(location.id))
        return std::make_shared<Texture>(location.id, std::move(read.mapped()), KindOf(location.id));
    auto image = DecodeImage(std::as_bytes(std::span(_files.find(location.id)->second)));
    if (!image)
        throw Errors::InvalidData(fmt::format("\"{}\" is no picture.", location.id));
    return std::make_shared<Texture>(location.id, std::move(*image), KindOf(location.id));
}

Task<> BuiltInArt::PreloadAsync()
{
    // The worker gets its own copy of the map and never touches _read, which is set only after the
    // wait.
    const auto read = co_await OnWorker([files = _files](const std::stop_token& stop) {
        const auto read = std::make_shared<decltype(_read)>(); // awaiting a task copies its value
        for (const auto& [key, file] : files) {
            if (stop.stop_requested())
                break;
            // What can't be decoded is left out, so that the error comes from Provide.
            if (auto image = DecodeImage(std::as_bytes(std::span(file))))
                (*read)[key] = KindOf(key).holds == Holds::Color ? WithLevels(std::move(*image)) : std::vector{*image};
        }
        return read;
    });
    _read = std::move(*read);
}

TextureKind BuiltInArt::KindOf(std::string_view key)
{
    constexpr std::string_view stones = "Enhanced/Stone/";
    constexpr std::string_view surfaces[] = {"slab", "marble", "parchment"}; // these are seamless on all sides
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
