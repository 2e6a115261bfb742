#include "game/resources/PaletteMapping.hpp"
#include "sample/art/Gallery.hpp"
#include "sample/art/Letters.hpp"
#include "sample/art/Pens.hpp"
#include "sample/writer/Fonts.hpp"
#include "sample/writer/GameFiles.hpp"
#include "sample/writer/Pictures.hpp"

#include <set>

namespace Quillmere::Sample {

namespace {

Data EncodeSet(std::span<const Picture> pictures)
{
    std::vector<SetPicture> stored;
    for (const Picture& picture : pictures)
        stored.push_back({.picture = picture, .packed = true});
    return EncodeImageSet(stored);
}

/// Each palette has a nearly black of its own, so that a picture can tell with which one it was drawn.
Color SignatureOf(std::size_t number)
{
    const auto level = [&](std::size_t digit) { return static_cast<std::uint8_t>((number >> (3 * digit) & 7) << 2); };
    return Color::FromRgb(level(0), level(1), level(2));
}

} // namespace

MAKES(Pictures)
{
    // Some palettes belong to screens, not to a picture of their own.
    std::set<std::string> palettes{"CHAPTER.PAL", "CREDITS.PAL", "INVENTOR.PAL", "TELEPORT.PAL", "Z01.PAL", "Z02.PAL"};
    for (DrawnFile& file : DrawAll()) {
        for (int number = 0; number < static_cast<int>(file.pictures.size()); number++) {
            const auto palette = PaletteMapping::GetPaletteFor(file.name, number);
            palettes.insert(palette ? *palette : PaletteMapping::StripThreeLetterExtension(file.name) + ".PAL");
        }
        if (file.isScreen) {
            Picture& screen = file.pictures.front();
            screen.Set(screen.width - 1, screen.height - 1, Pens::Signature);
            files.Archive(file.name, EncodeScreen(screen));
        } else {
            files.Archive(file.name, EncodeSet(file.pictures));
        }
    }
    std::size_t number = 0;
    for (const std::string& name : palettes) {
        const Color signature = SignatureOf(number++);
        const bool isZone = name.starts_with("Z0");
        files.Archive(
            name, EncodePalette(isZone ? MakeZonePalette(signature, name == "Z02.PAL" ? Ground::Mine : Ground::Valley)
                                       : MakePalette(signature)));
    }
}

MAKES(Fonts, "font")
{
    for (const Block* block : sources.Of("font"))
        files.Archive(block->number + ".FNT", EncodeFont(ReadFont(*block)));
}

} // namespace Quillmere::Sample
