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
    std::set<std::string> palettes{"OPTIONS", "INVENTOR", "TELEPORT", "PUZZLE", "BOOK",
                                   "CHAPTER", "CREDITS",  "CONTENTS", "FULLMAP"};
    for (DrawnFile& file : DrawAll()) {
        palettes.insert(file.name);
        if (file.isScreen) {
            Picture& screen = file.pictures.front();
            screen.Set(screen.width - 1, screen.height - 1, Pens::Signature);
            files.Archive(file.name + ".SCX", EncodeScreen(screen));
        } else {
            files.Archive(file.name + ".BMX", EncodeSet(file.pictures));
        }
    }
    std::size_t number = 0;
    for (const std::string& name : palettes)
        files.Archive(name + ".PAL", EncodePalette(MakePalette(SignatureOf(number++))));
}

MAKES(Fonts, "font")
{
    for (const Block* block : sources.Of("font"))
        files.Archive(block->number + ".FNT", EncodeFont(ReadFont(*block)));
}

} // namespace Quillmere::Sample
