#include "engine/graphics/Image.hpp"
#include "sample/art/screens/Menus.hpp"
#include "sample/writer/GameFiles.hpp"

// Pictures as mods bring them. The names of these mods stand in mods/.

namespace Quillmere::Sample {

namespace {

/// Gives a picture colours of its own; each pen becomes a block of pixels. When it `stands` in a zone, pen 0 is clear.
Data ColoredPng(const Picture& picture, int across, int down, bool stands)
{
    const Palette colors = MakePalette({});
    Image image{picture.width * across, picture.height * down, {}};
    for (int y = image.height - 1; y >= 0; y--) {
        for (int x = 0; x < image.width; x++) {
            const Pen pen = picture.At(x / across, y / down);
            const Color& color = colors[pen];
            image.pixels.push_back(stands && pen == Pens::Clear ? Pixel() : Pixel{color.R, color.G, color.B, 255});
        }
    }
    return EncodePng(image);
}

} // namespace

MAKES(FirstLight)
{
    files.Mod("first-light/SCX/OPTIONS1.png", [](const GameFiles&) {
        Picture dawn(320, 200);
        TitleMenu(dawn, Hour::Dusk);
        return ColoredPng(dawn, 5, 6, false);
    });
}

// The first picture of Z01SLOT0, twice as fine, and as the sun lights it from each side
MAKES(FinerOak)
{
    const std::pair<std::string_view, Vec3> lights[] = {{"", View().light},
                                                        {".front", {0, 0.5f, 1}},
                                                        {".left", {-1, 0.45f, 0.2f}},
                                                        {".right", {1, 0.45f, 0.2f}},
                                                        {".back", {0, 0.6f, -1}}};
    for (const auto& [side, light] : lights) {
        files.Mod(fmt::format("finer-oak/BMX/Z01SLOT0/0{}.png", side), [light](const GameFiles&) {
            constexpr int finer = 4;
            Picture picture(64 * finer, 84 * finer);
            FineOak(3).DrawOn(picture, {.foot = {32 * finer, 81 * finer}, .scale = 11.3f * finer, .light = light});
            return ColoredPng(picture, 1, 1, true);
        });
    }
}

} // namespace Quillmere::Sample
