/*
 * Finds the picture package for a creature and readies its sheet for drawing. A lookup runs from
 * Find through Search and Load to Read, which loads the package, composes the sheet when frames
 * come from old pictures, and settles whether the game palette can be used. Results are kept by
 * creature number and by package id, nulls included, so a rejected package isn't read or logged
 * again. SheetTexture stands apart from these maps and builds the texture from a finished package.
 */
#include "game/combat/creatures/CreaturePackages.hpp"

#include "engine/base/Text.hpp"
#include "game/assets/PremultipliedAlpha.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/records/creatures/Creatures.hpp"
#include "game/resources/creatures/CreatureExporter.hpp"
#include "game/resources/creatures/CreaturePackageComposer.hpp"

#include <bitset>

namespace Quillmere {

namespace {

constexpr std::string_view GamePalette = "Z01.PAL";

// Lets WhyNotAsPens ignore palette entries that no pixel uses, so that a stray colour doesn't rule
// a sheet out.
std::bitset<256> PensOf(const IndexedImage& sheet)
{
    std::bitset<256> pens;
    for (const std::byte pen : sheet.Indices)
        pens.set(std::to_integer<std::size_t>(pen));
    return pens;
}

/// What the names of a creature's picture sets have in common, such as "NEW" for "NEW0". Empty when it has none.
std::string SetOf(const CreatureBitmaps* bitmaps, int creatureNumber)
{
    if (bitmaps) {
        for (const CreatureSprite& creature : bitmaps->Creatures) {
            if (creature.CreatureId == creatureNumber && !creature.SpriteKeys.empty())
                return CreatureExporter::SetOf(creature.SpriteKeys.front());
        }
    }
    return {};
}

/// Turns a sheet upside down: the first row of a texture is the bottom one.
Image Painted(const IndexedImage& sheet, std::span<const Rgba> palette)
{
    // Pen 0 and pens past the end of the palette keep the zeroed pixel, as the loop starts at 1
    // and stops at the shorter of the two lengths.
    std::array<Pixel, 256> colors = {};
    for (std::size_t pen = 1; pen < std::min(palette.size(), colors.size()); pen++)
        colors[pen] = ToPixel(palette[pen]);
    Image image{.width = sheet.Width, .height = sheet.Height};
    image.pixels.reserve(sheet.Indices.size());
    // A sheet 4 wide and 3 high is copied from index 8, then 4, then 0.
    for (int row = sheet.Height - 1; row >= 0; row--) {
        const auto first = sheet.Indices.begin() + std::ptrdiff_t{row} * sheet.Width;
        std::transform(first, first + sheet.Width, std::back_inserter(image.pixels),
                       [&colors](std::byte pen) { return colors[std::to_integer<std::size_t>(pen)]; });
    }
    return image;
}

} // namespace

CreaturePackages::Package CreaturePackages::Find(int creatureNumber)
{
    const auto known = _byCreature.find(creatureNumber);
    return known != _byCreature.end() ? known->second
                                      : _byCreature.emplace(creatureNumber, Search(creatureNumber)).first->second;
}

CreaturePackages::Package CreaturePackages::Search(int creatureNumber)
{
    // An exception from either attempt ends here as null, which Find then keeps, so the creature
    // isn't tried again.
    try {
        // The creature's own number goes first, so its package wins over one for a picture set
        // that other creatures may share.
        if (Package own = Load(std::to_string(creatureNumber)))
            return own;
        const auto bitmaps = _resources->Load<const CreatureBitmaps>("BNAMES.DAT");
        const std::string set = SetOf(bitmaps.get(), creatureNumber);
        return set.empty() ? nullptr : Load(set);
    } catch (const std::exception& error) {
        _logger.LogError("Creature package for {Creature} not looked up, the original is drawn: {Error}",
                         creatureNumber, error.what());
    }
    return nullptr;
}

CreaturePackages::Package CreaturePackages::Load(const std::string& id)
{
    // "new" and "NEW" share one entry, though Read gets the spelling of the first request.
    const std::string key = Upper(id);
    const auto known = _byId.find(key);
    return known != _byId.end() ? known->second : _byId.emplace(key, Read(id)).first->second;
}

CreaturePackages::Package CreaturePackages::Read(const std::string& id)
{
    const Package read = _resources->Load<const CreaturePackage>(id + ".CREATURE");
    if (!read)
        return nullptr;
    for (const std::string& warning : read->Warnings)
        _logger.LogWarning("{Warning}", warning);

    // The loaded package is const, so the composed sheet and UsesOldPalette go into a copy.
    const auto package = std::make_shared<CreaturePackage>(*read);
    if (!package->FromOriginal.empty()) {
        package->IndexedSheet = Compose(*read);
        if (!package->IndexedSheet)
            return nullptr;
    }
    const auto palette = _resources->Load<const PaletteResource>(std::string(GamePalette));
    const std::string why = WhyNotAsPens(package->IndexedSheet.get(), palette.get());
    // Frames taken from old pictures can't fall back to full colour, so such a package is dropped
    // here. One with its own sheet goes on with UsesOldPalette false.
    if (!why.empty() && !package->FromOriginal.empty()) {
        _logger.LogError("Creature package '{Id}': {Why}; its FromOriginal frames need the game palette, so the "
                         "original is drawn.",
                         package->Id, why);
        return nullptr;
    }
    if (!why.empty())
        _logger.LogWarning("Creature sheet '{Id}' is drawn in full colour: {Why}, so it keeps its own colours (no "
                           "colour set, and in Classic no hit flash).",
                           package->Id, why);
    package->UsesOldPalette = why.empty();
    return package;
}

std::shared_ptr<const IndexedImage> CreaturePackages::Compose(const CreaturePackage& package)
{
    // The lambdas hand out raw pointers, so these maps must hold the sets and tables until the
    // composer returns. A set that didn't load stays null and is asked for again at the next use.
    std::map<std::string, std::shared_ptr<const ImageSet>> sets;
    std::map<int, std::shared_ptr<const ColorRemapTable>> colors;
    const auto imagesOf = [&](const std::string& set) {
        auto& loaded = sets[Upper(set)];
        if (!loaded)
            loaded = _resources->Load<const ImageSet>(set + ".BMX");
        return loaded.get();
    };
    const auto colorsOf = [&](int number) {
        auto& loaded = colors[number];
        if (!loaded)
            loaded = _resources->Load<const ColorRemapTable>(fmt::format("CS{}.DAT", number));
        return loaded ? &loaded->Lut : nullptr;
    };
    try {
        return CreaturePackageComposer::Compose(package, {.Images = imagesOf, .Colors = colorsOf});
    } catch (const Errors::InvalidData& error) {
        _logger.LogError("Creature package '{Id}': {Message}", package.Id, error.what());
        return nullptr;
    }
}

std::string CreaturePackages::WhyNotAsPens(const IndexedImage* sheet, const PaletteResource* palette)
{
    const std::string otherColors = fmt::format("it is not indexed with the game palette ({})", GamePalette);
    if (!sheet || !palette)
        return otherColors;
    const auto pens = PensOf(*sheet);
    // Pen 0 is left out because its colour isn't shown. A used pen past the end of the sheet's
    // palette counts as a mismatch, such as pen 20 with 16 colours.
    for (std::size_t pen = 1; pen < pens.size(); pen++) {
        const Color color = palette->Colors[pen];
        if (pens[pen] && (pen >= sheet->Palette.size() ||
                          Color::FromRgb(sheet->Palette[pen].R, sheet->Palette[pen].G, sheet->Palette[pen].B) !=
                              Color::FromRgb(color.R, color.G, color.B)))
            return otherColors;
    }
    // Alpha may be shorter than the palette, and pens past its end count as opaque. With the
    // alphas 0 and 128, pen 0 passes, and pen 1 fails if a pixel uses it.
    for (std::size_t pen = 0; sheet->Alpha && pen < pens.size(); pen++) {
        const int opacity = pen < sheet->Alpha->size() ? std::to_integer<int>((*sheet->Alpha)[pen]) : 255;
        if (pens[pen] && opacity != (pen == 0 ? 0 : 255))
            return "its tRNS makes other than pen 0 alone transparent, and drawn as game pens only pen 0 is";
    }
    return {};
}

TexturePtr CreaturePackages::SheetTexture(const CreaturePackage& package, std::span<const Rgba> palette)
{
    std::optional<Image> image;
    // Without a palette even an indexed sheet is decoded from its PNG and keeps its own colours.
    if (package.IndexedSheet && !palette.empty())
        image = Painted(*package.IndexedSheet, palette);
    else
        image = DecodeImage(package.SheetPng);
    if (!image)
        return nullptr;
    if (package.Scale > 1)
        return std::make_shared<Texture>(package.Id, PremultipliedAlpha::Smooth(std::move(*image)),
                                         TextureKind{.filter = Filter::Mipmaps, .isPremultiplied = true});
    PremultipliedAlpha::Apply(*image);
    return std::make_shared<Texture>(package.Id, std::move(*image), TextureKind{.isPremultiplied = true});
}

} // namespace Quillmere
