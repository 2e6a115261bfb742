/*
 * Draws pictures, fonts and palettes of the old game into one PNG. The kind of record behind the
 * file name decides which of the Draw functions runs, and each returns a list of textures. LayOut
 * then puts the list on a sheet, or returns a single picture as it is. A name with a # skips the
 * lookup of the kind and goes straight to DrawOne.
 */
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "game/assets/FontGlyphConverter.hpp"
#include "game/assets/ImageConverter.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/assets/PenImage.hpp"
#include "game/records/FontResource.hpp"
#include "game/records/ImageSet.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/records/world/ZoneTable.hpp"
#include "game/resources/ExtractorFactory.hpp"
#include "game/resources/PaletteMapping.hpp"
#include "game/resources/creatures/CreaturePalette.hpp"
#include "game/world/model/meshes/TblMeshConverter.hpp"
#include "tools/dev/Canvas.hpp"
#include "tools/dev/Command.hpp"
#include "tools/dev/GameAssets.hpp"
#include "tools/dev/NewFile.hpp"

using namespace Quillmere;
using Tools::Canvas;
using Tools::GameAssets;

namespace {
constexpr Rgba Ink = {0.09f, 0.08f, 0.11f, 1};
constexpr Pixel Ground = {148, 144, 156, 255};

/// The texture's picture at the size at which it is drawn.
Image ImageOf(const Texture& picture)
{
    return Scaled(picture.Pixels(), picture.Width(), picture.Height());
}

/// Lays pictures in rows. A single one needs no sheet.
Image LayOut(const std::vector<TexturePtr>& pictures, int sheetWidth)
{
    constexpr int gap = 10;
    if (pictures.size() == 1)
        return ImageOf(*pictures[0]);

    std::vector<std::pair<int, int>> places;
    // The sheet is measured first and drawn afterwards, because its size is only known when all
    // places are.
    int width = 0, left = gap, top = gap, rowHeight = 0;
    for (const TexturePtr& picture : pictures) {
        // The first picture of a row is never moved on, so one that is wider than the sheet still
        // gets a row. On a sheet of 800, pictures 300 wide stand at 10 and 320; the third would
        // reach 940 and starts a new row.
        if (left > gap && left + picture->Width() + gap > sheetWidth) {
            left = gap;
            // Moves down by the tallest picture of the finished row and sets the height back to 0
            // for the next.
            top += std::exchange(rowHeight, 0) + gap;
        }
        places.emplace_back(left, top);
        left += picture->Width() + gap;
        // The sheet becomes as wide as its widest row, which may be less than sheetWidth or, for a
        // single wide picture, more.
        width = std::max(width, left);
        rowHeight = std::max(rowHeight, picture->Height());
    }
    Canvas sheet(width, top + rowHeight + gap, Ground);
    for (std::size_t i = 0; i < pictures.size(); i++)
        sheet.Draw(ImageOf(*pictures[i]), places[i].first, places[i].second);
    return sheet.Result();
}

/// Whether a picture is a thing in the land, such as a tree. The others of its set lie on models' faces.
bool IsThing(const GameAssets& assets, const std::string& key)
{
    // The first three letters of a picture's name lead to its zone's table: Z05TREE.BMX#2 belongs
    // to Z05.TBL.
    const std::string table = key.substr(0, 3) + ".TBL";
    if (!PaletteMapping::IsOfLand(key) || !assets.Locate(table))
        return false;
    // A thing is a picture that some entry of the table names as its standing sprite. Case doesn't
    // matter in the comparison.
    return std::ranges::any_of(assets.Get<ZoneTable>(table)->Entries, [&key](const ZoneTableEntry& entry) {
        const auto* const picture = TblMeshConverter::FindSpriteBFace(entry.Dat);
        return picture && SameIgnoringCase(picture->TextureBitmap.value_or(""), key);
    });
}

TexturePtr DrawOne(const GameAssets& assets, const std::string& key)
{
    // Other pictures come as the ready sprite for the key, which may also name a palette. Things
    // are converted here instead, so that pen 0 becomes clear around their outline.
    if (!IsThing(assets, key))
        return assets.Get<Sprite>(key)->texture;
    const std::string set = key.substr(0, key.find('#'));
    const int number = ImageConverter::ParseSubImageIndex(key);
    return ImageConverter::ConvertToTexture(assets.Get<ImageSet>(set)->GetSubResource(number),
                                            ImageConverter::LoadPalette(assets, set, number),
                                            ImageConverter::PenZero::Clear);
}

/// All pictures of a set. Those of creatures have no palette of their own: a fight gives them one.
std::vector<TexturePtr> DrawSet(const GameAssets& assets, const std::string& key)
{
    const auto set = assets.Get<ImageSet>(key);
    // A set has colours if a palette is assigned to it as a whole, for which -1 stands, or if a
    // .PAL file bears its name. Otherwise the creature palette is used for all its pictures.
    const bool hasColors = PaletteMapping::GetPaletteFor(key, -1) ||
                           assets.Locate(PaletteMapping::StripThreeLetterExtension(key) + ".PAL");
    const auto creatureColors = PaletteColors::ToEngineColors(CreaturePalette::Colors());
    std::vector<TexturePtr> pictures;
    for (std::size_t i = 0; i < set->Images.size(); i++) {
        if (set->Images[i].BitMapData.empty()) // it couldn't be read
            continue;
        // The number is the place in the set, not on the sheet. After a skipped picture the two no
        // longer agree.
        pictures.push_back(hasColors ? DrawOne(assets, fmt::format("{}#{}", key, i))
                                     : ImageConverter::ConvertToTexture(set->Images[i], creatureColors,
                                                                        ImageConverter::PenZero::Clear));
    }
    return pictures;
}

std::vector<TexturePtr> DrawFont(const GameAssets& assets, const std::string& key)
{
    std::vector<TexturePtr> pictures;
    const auto colors = assets.Get<PaletteResource>("OPTIONS.PAL"); // some signs have colours
    for (const auto& [character, sprite] :
         FontGlyphConverter::ToSprites(*assets.Get<FontResource>(key), Ink, colors.get()))
        pictures.push_back(sprite.texture);
    return pictures;
}

// Makes a plain square of 40 by 40 for each pen, in the palette's order.
std::vector<TexturePtr> DrawPalette(const GameAssets& assets, const std::string& key)
{
    constexpr int size = 40;
    std::vector<TexturePtr> pictures;
    for (const Rgba& color : PaletteColors::ToEngineColors(assets.Get<PaletteResource>(key)->Colors))
        pictures.push_back(std::make_shared<Texture>(
            "pen", Image{size, size, std::vector<Pixel>(std::size_t{size} * size, ToPixel(color))}));
    return pictures;
}
} // namespace

COMMAND(Png, "png", "FOLDER NAME.EXT[#n[@NAME.PAL]] OUT.png",
        "draws a picture, in its own colours or over those of a screen, or a set, a font or a palette")
{
    if (arguments.size() != 3)
        throw Tools::WrongUse();
    // Checked before the folder is opened, so a name already in use costs no work.
    Tools::CheckIsNew(arguments[2]);
    const GameAssets assets(arguments[0]);
    const std::string& key = arguments[1];
    const bool isOneOfSet = key.find('#') != key.npos;
    // Null for one picture of a set and for files of unknown kind. Both fall through to DrawOne.
    const RecordType* const type = isOneOfSet ? nullptr : ExtractorFactory::FindByFile(key);
    int sheetWidth = 1600;
    std::vector<TexturePtr> pictures;
    if (type && type->Record == TypeOf<FontResource>()) {
        pictures = DrawFont(assets, key);
        sheetWidth = 800;
    } else if (type && type->Record == TypeOf<PaletteResource>()) {
        pictures = DrawPalette(assets, key);
        // Sixteen squares of 40 with gaps of 10 fill a row exactly: the last stands at 760 and
        // ends with its gap at 810, so each row shows 16 pens.
        sheetWidth = 16 * 50 + 10;
    } else if (type && type->Record == TypeOf<ImageSet>()) {
        pictures = DrawSet(assets, key);
    } else {
        pictures = {DrawOne(assets, key)};
    }
    WriteFile(arguments[2], EncodePng(LayOut(pictures, sheetWidth)));
    return 0;
}
