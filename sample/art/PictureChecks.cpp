/*
 * Reads the sample's files back from the folder and looks for what would go wrong on screen:
 * missing files, pens in the wrong colours, fighters cut off, items of the wrong size. The
 * encoders turn loaded records into file data again, and OldPixels serves both them and the check
 * of fighters by bringing stored bytes into rows. A check goes on after a fault and adds a line to
 * found.faults, while pictures still to be drawn go to found.plain. No check leaves anything
 * behind for another. Sets asks for a file before loading it; others, such as Pens and
 * ItemPictures, count on the files that they name.
 */
#include "engine/base/Text.hpp"
#include "game/records/BackgroundImage.hpp"
#include "game/records/ColorRemapTable.hpp"
#include "game/records/ImageSet.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/records/RemapResource.hpp"
#include "game/records/creatures/Creatures.hpp"
#include "game/records/items/ObjectInfo.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "game/resources/PaletteMapping.hpp"
#include "game/resources/creatures/CreatureColorSet.hpp"
#include "game/resources/creatures/CreaturePalette.hpp"
#include "sample/art/Gallery.hpp"
#include "sample/art/Pens.hpp"
#include "sample/writer/Check.hpp"
#include "sample/writer/Fonts.hpp"
#include "sample/writer/Pictures.hpp"

#include <set>

namespace Quillmere::Sample {

namespace {

// Gives the pixels by x and y, whichever way the bytes are stored. In a picture of 40 by 30, the
// pixel at x 2, y 5 is byte 2 * 30 + 5 = 65 by columns, but 5 * 40 + 2 = 202 by rows. A wrong
// `byColumns` still stays inside the data and only scrambles the picture.
Picture OldPixels(const ImageResource& image, bool byColumns)
{
    Picture picture(image.Columns(), image.Rows());
    for (int y = 0; y < picture.height; y++) {
        for (int x = 0; x < picture.width; x++) {
            const int at = byColumns ? x * picture.height + y : y * picture.width + x;
            picture.Set(x, y, std::to_integer<Pen>(image.BitMapData[at]));
        }
    }
    return picture;
}

Data Encode(const ImageSet& record)
{
    std::vector<SetPicture> pictures;
    for (const BmImage& image : record.Images) {
        const bool byColumns = image.Has(ImageFlags::ReversedRowColumn);
        // Both flags go along with the pixels, because OldPixels has already undone the order by
        // columns and nothing in the picture tells of it any more.
        pictures.push_back({OldPixels(image, byColumns), image.Has(ImageFlags::Compressed), byColumns});
    }
    return EncodeImageSet(pictures);
}

// Screens are read by rows without asking for a flag, unlike the pictures of a set.
Data Encode(const BackgroundImage& record)
{
    return EncodeScreen(OldPixels(record, false));
}

Data Encode(const PaletteResource& record)
{
    return EncodePalette(record.Colors);
}

Data Encode(const FontResource& record)
{
    return EncodeFont(record);
}

Data Encode(const ColorRemapTable& record)
{
    // A single table is passed as a span of one, so that it takes the same way as the many tables
    // of a RemapResource.
    return EncodePenTables(std::span(&record.Lut, 1));
}

Data Encode(const RemapResource& record)
{
    // The numbers of the mappings serve as places in the file, so they must run from 0 without a
    // gap: three mappings have to be 0, 1 and 2. With a number 3 among them, at() throws instead
    // of writing past the tables.
    std::vector<PenTable> tables(record.Mappings.size());
    for (const auto& [number, pens] : record.Mappings)
        for (const auto& [from, to] : pens)
            tables.at(static_cast<std::size_t>(number))[from] = to;
    return EncodePenTables(tables);
}

// Encodes picks the overload that takes its record type. The overloads can't be seen outside this
// file, so a new one does nothing until it has an entry here.
const EncoderAdded encoders[] = {
    Encodes<ImageSet>(Encode),     Encodes<BackgroundImage>(Encode), Encodes<PaletteResource>(Encode),
    Encodes<FontResource>(Encode), Encodes<ColorRemapTable>(Encode), Encodes<RemapResource>(Encode),
};

} // namespace

// Everything that the program asks for is there, with as many pictures as it counts on
CHECKS(Sets)
{
    // The numbers are the least that will do: a set with more pictures passes, one with fewer is a
    // fault.
    constexpr std::pair<std::string_view, std::size_t> sets[] = {
        {"BICONS1", 78},  {"BICONS2", 78}, {"POINTER", 2},   {"POINTERG", 20}, {"HEADS", 12},
        {"INVSHP1", 120}, {"INVSHP2", 27}, {"INVMISC", 12},  {"INVLOCK", 5},   {"CASTFACE", 7},
        {"CAST", 1},      {"COMPASS", 1},  {"MAPICONS", 16}, {"FMAP_ICN", 32}, {"TELEPORT", 21},
        {"ENCAMP", 4},    {"PUZZLE", 2},   {"Z01SLOT0", 16}, {"Z01SLOT1", 8},  {"Z02SLOT0", 12},
        {"Z01H", 4},      {"FIGS", 16},    {"BOOM", 3},      {"BOOK", 8},      {"PARCH", 1},
    };
    for (const auto& [name, count] : sets) {
        const std::string file = std::string(name) + ".BMX";
        // Being there is asked first, so that a missing set becomes a fault of its own and is
        // never loaded to be counted.
        if (!folder.files->CanProvideResource(file))
            found.faults.push_back(file + ": it is missing");
        else if (const auto set = folder.files->GetResource<ImageSet>(file); set->Images.size() < count)
            found.faults.push_back(
                fmt::format("{}: it has {} pictures instead of {}", file, set->Images.size(), count));
    }
    // Screens only have to be there; they aren't opened here, as there are no pictures to count.
    for (const std::string_view name :
         {"OPTIONS0", "OPTIONS1", "DIALOG", "FRAME",   "CFRAME",  "CAST", "ENCAMP", "BOOK", "BLANK",    "CREDITS",
          "CHAPTER",  "CONTENTS", "CONT2",  "RIFTMAP", "FULLMAP", "C42",  "Z01L",   "Z02L", "G2A",      "G2N",
          "G2B",      "G2C",      "G2D",    "G2E",     "G2F",     "G3A",  "G4A",    "G5A",  "INVENTOR", "PUZZLE"})
        if (!folder.files->CanProvideResource(std::string(name) + ".SCX"))
            found.faults.push_back(std::string(name) + ".SCX: it is missing");
}

// Each screen finds its palette, and each palette has a black of its own
CHECKS(Palettes)
{
    // From the text of a signature colour to the first palette that was found with it.
    std::map<std::string, std::string> signatures;
    for (const auto& [name, place] : folder.files->GetDictionary(ResourceExtraction::ResourceType::General)) {
        if (name.ends_with(".SCX") || name.ends_with(".BMX")) {
            const auto known = PaletteMapping::GetPaletteFor(name, -1);
            // Without an entry in the mapping, a file is taken to have a palette of its own name:
            // G2A.SCX would then need G2A.PAL.
            const std::string palette = known.value_or(PaletteMapping::StripThreeLetterExtension(name) + ".PAL");
            // A set without a known palette is let through, since it may get its colours from the
            // place where it is shown. A screen has no such excuse.
            if ((known || name.ends_with(".SCX")) && !folder.files->CanProvideResource(palette))
                found.faults.push_back(fmt::format("{}: its palette {} is missing", name, palette));
        } else if (name.ends_with(".PAL")) {
            const Color signature = folder.files->GetResource<PaletteResource>(name)->Colors[Pens::Signature];
            // try_emplace keeps the first name when the colour is taken, so the fault can name
            // both palettes. If three share a colour, the second and the third are each reported
            // against the first.
            const auto [first, isNew] = signatures.try_emplace(signature.ToText(), name);
            if (!isNew)
                found.faults.push_back(
                    fmt::format("{}: pen {} is the same as in {}", name, Pens::Signature, first->second));
        }
    }
}

// Portraits keep to the pens that are theirs on all screens
CHECKS(Portraits)
{
    for (const auto& [name, place] : folder.files->GetDictionary(ResourceExtraction::ResourceType::General)) {
        if (!name.starts_with("ACT") || !name.ends_with(".BMX"))
            continue;
        const auto set = folder.files->GetResource<ImageSet>(name);
        // Only the first picture of a portrait's file is looked at, and there has to be one.
        for (const std::byte byte : set->Images.front().BitMapData) {
            const auto pen = std::to_integer<Pen>(byte);
            // Both ends of the ramp are allowed. MovesIn hands out pens from the dark end upwards
            // without looking at the light end, so a portrait with more colours than the ramp has
            // pens is noticed here.
            if (pen != Pens::Clear && (pen < Pens::Portrait.dark || pen > Pens::Portrait.light)) {
                found.faults.push_back(fmt::format("{}: it has pen {}, which belongs to screens", name, pen));
                // One wrong pen is enough for a portrait; this leaves its bytes and goes on with
                // the next file.
                break;
            }
        }
    }
}

// Pens that stand side by side on one screen can be told apart
CHECKS(Pens)
{
    // Pens are compared within a row only, so two that look alike may stand in different rows. A
    // pen that a screen newly uses beside others belongs in that screen's row.
    const std::vector<int> together[] = {
        {0, 1, 4, 5, 6, 10, 11, 12, 13, 15},                                       // texts and dialogues
        {0, 1, 10, 11, 17, 105, 107, 108, 109, 110, 137, 139, 142, 143, 159, 168}, // packs, sheets, the spell book
        {131, 132, 133, 134, 135, 136, 137, 108, 111},                             // casting, maps
        {0, 16, 21, 28, 107, 145},                                                 // inn and camp
        {0, 1, 10, 15, 54, 61, 73, 216},                                           // flights
        {16, 22, 65, 119, 149, 177, 209},                                          // riddles
        {1, 10, 169, 170, 171, 174, 175},                                          // menus
        {3, 24, 44, 111, 129, 138, 139, 140, 141, 142, 143, 160, 175, 200, 208, 215, 232, 239}, // fights
    };
    constexpr int leastApart = 16;
    const auto colors = folder.files->GetResource<PaletteResource>("OPTIONS.PAL")->Colors;
    for (const auto& pens : together) {
        for (const int a : pens) {
            for (const int b : pens) {
                const Color& x = colors[a];
                const Color& y = colors[b];
                // The distance is that of the channel that differs most. Between (100, 50, 20) and
                // (110, 60, 36) it is 16, just enough; with 35 as the last blue it would be 15,
                // and a fault.
                const int apart = std::max({std::abs(x.R - y.R), std::abs(x.G - y.G), std::abs(x.B - y.B)});
                // The loops meet each pair in both orders, and `a < b` keeps one of them. It also
                // keeps a pen from being compared with itself, and the rows needn't be sorted.
                if (a < b && apart < leastApart)
                    found.faults.push_back(fmt::format("OPTIONS.PAL: pens {} and {} look alike", a, b));
            }
        }
    }
}

// Creatures keep to the pens whose colours are known outside zones
CHECKS(Creatures)
{
    constexpr int alike = 6; // how far colours may differ, for files keep fewer shades than the game's own list
    const auto& known = CreaturePalette::Colors();
    const auto colors = folder.files->GetResource<PaletteResource>("Z01.PAL")->Colors;
    for (const std::string name :
         {"TAN", "BOR", "SOR", "ANI", "TEA", "DIL", "MIN", "NEW", "MOT", "CRA", "PRI", "SLI"}) {
        // Pens are gathered from all three files of a creature first, so each is compared once,
        // however many pictures use it.
        std::set<std::size_t> pens;
        for (const char set : {'0', '1', '2'}) {
            const auto pictures = folder.files->GetResource<ImageSet>(name + set + ".BMX");
            for (const BmImage& image : pictures->Images)
                for (const std::byte pen : image.BitMapData)
                    pens.insert(std::to_integer<std::size_t>(pen));
        }
        // Clear pixels let the background through, so the colour at that pen doesn't matter.
        pens.erase(Pens::Clear);
        for (const std::size_t pen : pens) {
            const Color& x = known[pen];
            const Color& y = colors[pen];
            // A difference of 6 in a channel still passes, 7 doesn't. The fault names the
            // creature's first file, whichever of the three has the pen.
            if (std::max({std::abs(x.R - y.R), std::abs(x.G - y.G), std::abs(x.B - y.B)}) > alike)
                found.faults.push_back(fmt::format("{}0.BMX: pen {} is {}, but creatures have {} there", name, pen,
                                                   y.ToText(), x.ToText()));
        }
    }
}

// Nothing of a fighter is cut off: at the edge of a picture is at most an outline. And the fallen lie flat
CHECKS(WholeFighters)
{
    const auto bitmaps = folder.files->GetResource<CreatureBitmaps>("BNAMES.DAT");
    // Many sprite keys can lead to the same file, and the set has it checked once.
    std::set<std::string> sets;
    for (const CreatureSprite& creature : bitmaps->Creatures)
        for (const std::string& key : creature.SpriteKeys)
            sets.insert(CreatureColorSet::ParseVariantKey(key).first + ".BMX");
    for (const std::string& name : sets) {
        const auto set = folder.files->GetResource<ImageSet>(name);
        for (std::size_t i = 0; i < set->Images.size(); i++) {
            const BmImage& image = set->Images[i];
            const Picture picture = OldPixels(image, image.Has(ImageFlags::ReversedRowColumn));
            const auto isCut = [&](int x, int y) {
                return picture.At(x, y) != Pens::Clear && picture.At(x, y) != Pens::Outline;
            };
            // Corners are counted twice, which does no harm as only zero or more matters.
            int cut = 0;
            for (int x = 0; x < picture.width; x++)
                cut += isCut(x, 0) + isCut(x, picture.height - 1);
            for (int y = 0; y < picture.height; y++)
                cut += isCut(0, y) + isCut(picture.width - 1, y);
            if (cut > 0)
                found.faults.push_back(fmt::format("{}: picture {} is cut off", name, i));

            // Only these three pictures of a set whose name ends in 0 are held to lying flat.
            const bool hasFallen = name.ends_with("0.BMX") && (i == 18 || i == 22 || i == 26);
            std::set<int> columns, rows;
            for (int y = 0; hasFallen && y < picture.height; y++) {
                for (int x = 0; x < picture.width; x++) {
                    if (picture.At(x, y) != Pens::Clear) {
                        columns.insert(x);
                        rows.insert(y);
                    }
                }
            }
            // Counts columns and rows that have any pixel, not the size of the picture. A figure
            // over 40 columns and 12 rows lies; one of 20 by 20 is a fault, and so is an empty
            // picture with 0 and 0.
            if (hasFallen && columns.size() <= rows.size())
                found.faults.push_back(fmt::format("{}: the fallen one of picture {} stands on end", name, i));
        }
    }
}

// Pages turn: one side is straight, the other torn to black. And the book lies in the archive, or it isn't found
CHECKS(Pages)
{
    // Tells which share of the rows, from 0 to 1, has paper in the outermost pixel of one side.
    const auto paper = [&](const std::string& name, const std::string& palette, bool left) {
        const auto page = folder.files->GetResource<BackgroundImage>(name);
        const auto colors = folder.files->GetResource<PaletteResource>(palette)->Colors;
        const int columns = page->Columns();
        int rows = 0;
        for (int y = 0; y < page->Rows(); y++) {
            // In a page 320 wide, row 2 begins at byte 640 and ends at byte 959.
            const int at = y * columns + (left ? 0 : columns - 1);
            const Color& color = colors[std::to_integer<std::size_t>(page->BitMapData[at])];
            // Anything above pure black counts as paper. The signature that MAKES(Pictures) puts
            // into the lower right corner of screens 320 wide can thus add a row on the right,
            // which the limit of a tenth leaves room for.
            rows += std::max({color.R, color.G, color.B}) > 0;
        }
        return static_cast<double>(rows) / page->Rows();
    };
    const std::pair<std::string, std::string> pages[] = {{"DIALOG.SCX", "OPTIONS.PAL"},
                                                         {"BOOK.SCX", "BOOK.PAL"},
                                                         {"BLANK.SCX", "CREDITS.PAL"},
                                                         {"CREDITS.SCX", "CREDITS.PAL"}};
    // Of 200 rows, at least 180 must have paper on the left and at most 20 on the right. The
    // palette has to be the one the page is shown with, as black is judged by colour and not by
    // pen.
    for (const auto& [name, palette] : pages)
        if (paper(name, palette, true) < 0.9 || paper(name, palette, false) > 0.1)
            found.faults.push_back(name + ": a page is straight on its left and torn on its right");
    if (std::filesystem::exists(folder.path / "BOOK.SCX"))
        found.faults.push_back("BOOK.SCX: it must lie in the archive, not loose");
}

// An item's picture fills the places that it takes in a pack
CHECKS(ItemPictures)
{
    // Icons from this number on are in the second file, counted from 0 again: icon 130 is its
    // picture 10. It goes with the 120 pictures that Sets asks of INVSHP1.
    constexpr std::size_t secondSet = 120;
    const auto first = folder.files->GetResource<ImageSet>("INVSHP1.BMX");
    const auto second = folder.files->GetResource<ImageSet>("INVSHP2.BMX");
    const auto items = folder.files->GetResource<ObjectInfoSet>("OBJINFO.DAT");
    for (const ObjectInfo& item : items->Items) {
        // An item without an icon of its own is shown with the picture of its number.
        const auto icon = static_cast<std::size_t>(item.Icon != 0 ? item.Icon : item.Number);
        const auto& images = icon < secondSet ? first->Images : second->Images;
        const std::size_t number = icon < secondSet ? icon : icon - secondSet;
        // One slot takes 40 by 30, two take 80 by 30, and more take 80 by 60, all before scaling.
        // Sizes must match exactly, so a smaller picture is a fault too.
        const int width = AspectCorrection::ScaleVgaX(item.InventorySlots > 1 ? 80 : 40);
        const int height = AspectCorrection::ScaleVgaY(item.InventorySlots > 2 ? 60 : 30);
        // The number is tested first, which keeps the sizes from being read past the end of the
        // set. With 27 pictures in the second file, icon 147 is the first outside.
        if (number >= images.size() || images[number].Width != width || images[number].Height != height)
            found.faults.push_back(
                fmt::format("OBJINFO.DAT: picture {} doesn't fit item {} \"{}\"", icon, item.Number, item.Name));
    }
}

// Pictures that are still to be drawn
CHECKS(PlainPictures)
{
    // Draws everything anew instead of reading the files, because only a DrawnFile knows which of
    // its pictures are plain.
    for (const DrawnFile& file : DrawAll())
        if (!file.plain.empty())
            found.plain.push_back(fmt::format("{}: {} stones with their numbers", file.name, file.plain.size()));
}

} // namespace Quillmere::Sample
