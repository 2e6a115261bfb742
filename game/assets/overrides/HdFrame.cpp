/*
 * Loads a mod's picture, its four sun-lit versions and the variation given in the document beside
 * it. The lit versions count only as a complete set, so testing one of them is enough to know
 * about all. An incomplete set costs a warning, whereas a picture that can't be decoded ends the
 * loading with an exception.
 */
#include "game/assets/overrides/HdFrame.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "game/assets/PremultipliedAlpha.hpp"
#include "game/assets/overrides/ImageDisplay.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

namespace {

// 128 MiB, the limit given to ReadFile for each picture.
constexpr std::uint64_t LargestFrame = 128 << 20;

TexturePtr Build(const Path& file)
{
    auto image = DecodeImage(ReadFile(file, LargestFrame));
    if (!image)
        throw Errors::InvalidData(fmt::format("'{}' is not a decodable PNG.", file.string()));
    return std::make_shared<Texture>(file.filename().string(), PremultipliedAlpha::Smooth(std::move(*image)),
                                     TextureKind{.filter = Filter::Mipmaps, .anisotropy = 4, .isPremultiplied = true});
}

} // namespace

HdFrame HdFrame::Load(const Path& file)
{
    constexpr std::pair<std::string_view, TexturePtr HdFrame::*> sides[] = {
        {"front", &HdFrame::Front}, {"left", &HdFrame::Left}, {"right", &HdFrame::Right}, {"back", &HdFrame::Back}};
    constexpr float mostVariation = 0.9f;
    const auto litFrom = [&file](std::string_view side) {
        return file.parent_path() / fmt::format("{}.{}.png", file.stem().string(), side);
    };
    // Counted before anything is loaded, so an incomplete set isn't decoded in vain.
    const auto count =
        std::ranges::count_if(sides, [&](const auto& side) { return std::filesystem::exists(litFrom(side.first)); });
    if (count > 0 && count < std::ssize(sides))
        Logger("HdFrames")
            .LogWarning("HD frame {Path} has {Count} of the four sun-lit versions; drawn without them.", file.string(),
                        count);
    HdFrame frame{.Base = Build(file)};
    for (const auto& [side, texture] : sides) {
        if (count == std::ssize(sides))
            frame.*texture = Build(litFrom(side));
    }
    // Only the base picture's document is read; it holds for the lit versions too.
    if (const auto display = ImageDisplay::Read(file)) {
        // The limit of 0.9 leaves a copy at least a tenth of its size, and a negative number
        // counts as 0.
        frame.VarySize = std::clamp(display->VarySize, 0.f, mostVariation);
        frame.VaryColor = std::clamp(display->VaryColor, 0.f, mostVariation);
    }
    return frame;
}

} // namespace Quillmere
