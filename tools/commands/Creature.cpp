/*
 * Draws a creature's frames on one page. The command gets a package either from a folder, where
 * Completed may compose the sheet from the game's files, or by exporting the creature from them.
 * It then asks whether the sheet can be drawn with the game's pens, which decides whether ColorsOf
 * supplies the colours. DrawAll measures the frames before it draws any, so that all cells have
 * one size, and cuts them out of the sheet with Part.
 */
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "game/combat/creatures/CreaturePackages.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/records/creatures/CreatureAnimationResolver.hpp"
#include "game/records/creatures/Creatures.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/resources/creatures/CreatureExporter.hpp"
#include "game/resources/creatures/CreaturePackageComposer.hpp"
#include "game/resources/creatures/CreaturePackageReader.hpp"
#include "tools/dev/Canvas.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

namespace {

/// The palette in which a creature is drawn.
std::vector<Rgba> ColorsOf(const IResourceProvider& files, int creature)
{
    std::vector<Rgba> colors;
    const auto palette = files.GetResource<PaletteResource>("Z01.PAL");
    for (const Color& color : palette->Colors)
        colors.push_back({color.R / 255.f, color.G / 255.f, color.B / 255.f, 1});
    const auto bitmaps = files.GetResource<CreatureBitmaps>("BNAMES.DAT");
    const auto found = std::ranges::find(bitmaps->Creatures, creature, &CreatureSprite::CreatureId);
    // A creature without a sprite, or one whose variant names no colour set, gets the plain
    // palette.
    if (found == bitmaps->Creatures.end() || found->SpriteKeys.empty())
        return colors;
    const int colorSet = CreatureColorSet::ParseVariantKey(found->SpriteKeys.front()).second;
    if (colorSet < 0)
        return colors;
    const auto table = files.GetResource<ColorRemapTable>(fmt::format("CS{}.DAT", colorSet));
    std::vector<Rgba> own;
    // The table leads from one pen to another: if Lut[5] is 40, own[5] is colors[40]. The palette
    // must reach as far as the highest pen in the table, since the index isn't checked.
    for (const std::uint8_t pen : table->Lut)
        own.push_back(colors[pen]);
    return own;
}

CreaturePackage Completed(CreaturePackage package, const IResourceProvider& files)
{
    if (package.FromOriginal.empty())
        return package;
    // These maps own what Compose gets as bare pointers, so they must live until it returns. They
    // also spare a second reading when a set or table is asked for again.
    std::map<std::string, std::shared_ptr<ImageSet>> sets;
    std::map<int, std::shared_ptr<ColorRemapTable>> colors;
    package.IndexedSheet = CreaturePackageComposer::Compose(
        package, {
                     .Images = [&](const std::string& set) -> const ImageSet* {
                         auto& images = sets[set];
                         if (!images)
                             images = files.GetResource<ImageSet>(set + ".BMX");
                         return images.get();
                     },
                     .Colors = [&](int number) -> const CreatureColorSet::Lut* {
                         auto& table = colors[number];
                         if (!table)
                             table = files.GetResource<ColorRemapTable>(fmt::format("CS{}.DAT", number));
                         return &table->Lut;
                     },
                 });
    return package;
}

/// Cuts a frame out of the sheet. Parts beside the sheet are left out.
Image Part(const Image& sheet, const SheetRect& rect)
{
    const auto inside = [](std::int64_t from, int size, int whole) {
        // With from = 90, size = 20 and whole = 100 this gives 100 - 90 = 10; a frame that starts
        // at 120 would give -20, and gets 0.
        return std::max<std::int64_t>(std::min<std::int64_t>(from + size, whole) - from, 0);
    };
    Tools::Canvas part(inside(rect.X, rect.W, sheet.width), inside(rect.Y, rect.H, sheet.height), {});
    // Widened first, so that the minus sign can't overflow a smaller type.
    part.Draw(sheet, -std::int64_t{rect.X}, -std::int64_t{rect.Y});
    return part.Result();
}

/// Draws a row for each action and side; all figures in it stand on one line.
Image DrawAll(const CreaturePackage& package, const Image& sheet)
{
    using namespace CreatureAnimationResolver;
    constexpr int gap = 4;
    std::vector<PackageRun> rows;
    std::int64_t left = 0, above = 0, right = 0, below = 0; // how far pictures reach from their anchors
    std::size_t columns = 0;
    for (const char* kind : {"Idle", "Death", "Swing", "Thrust", "Crossbow", "Windup", "Cast"}) {
        for (int octant = 0; octant <= 4; octant++) {
            auto run = TryRunFor(package, FromJson<CreatureAnimationKind>(Json(kind)), octant);
            // Leaves out runs that are mirrored or tagged with another octant's number, so that a
            // row shows only pictures made for its own side.
            if (!run || run->Mirrored || !run->Tag.ends_with(std::to_string(octant)))
                continue;
            columns = std::max(columns, run->FrameIndices.size());
            for (const int i : run->FrameIndices) {
                const PackageFrame& frame = package.Frames[i];
                const std::int64_t x = frame.AnchorInFrame.X, y = frame.AnchorInFrame.Y;
                // Frames 30 wide with the anchor at 10 and 24 wide with the anchor at 14 give left
                // = 14 and right = 20, so a cell is 14 + 20 + 4 = 38 wide.
                left = std::max(left, x);
                above = std::max(above, y);
                right = std::max(right, frame.SourceSize.W - x);
                below = std::max(below, frame.SourceSize.H - y);
            }
            // Moved only now, since the loop above still reads the run's frames.
            rows.push_back(std::move(*run));
        }
    }
    const std::int64_t width = left + right + gap, height = above + below + gap;
    Tools::Canvas page(static_cast<std::int64_t>(columns) * width + gap, std::ssize(rows) * height + gap,
                       {150, 145, 155, 255});
    for (std::size_t row = 0; row < rows.size(); row++) {
        for (std::size_t column = 0; column < rows[row].FrameIndices.size(); column++) {
            const PackageFrame& frame = package.Frames[rows[row].FrameIndices[column]];
            const SheetPoint anchor = frame.AnchorInFrame;
            // Taking off the anchor brings it to the same spot in each cell. SpriteSourceSize then
            // moves the cut part to its place in the whole frame, whose size was used for
            // measuring.
            page.Draw(Part(sheet, frame.SheetRect),
                      gap + static_cast<std::int64_t>(column) * width + left - anchor.X + frame.SpriteSourceSize.X,
                      gap + static_cast<std::int64_t>(row) * height + above - anchor.Y + frame.SpriteSourceSize.Y);
        }
    }
    return page.Result();
}

} // namespace

COMMAND(Creature, "creature", "FOLDER NUMBER OUT.png [PACKAGE]",
        "draws all pictures of a creature, a row for each action and side: the old ones, or those of a package")
{
    if (arguments.size() != 3 && arguments.size() != 4)
        throw Tools::WrongUse();
    const auto files = ResourceProviderFactory::CreateResourceProvider(arguments[0]);
    const int number = ParseInt(arguments[1]);
    const CreaturePackage package =
        arguments.size() == 4
            ? Completed(CreaturePackageReader::ReadFolder(Path(arguments[3]).filename().string(), arguments[3]), *files)
            : CreatureExporter::Take(*files, number, CreatureExporter::Pixels::Rgba).Read();
    for (const std::string& warning : package.Warnings)
        fmt::print("{}\n", warning);
    // Empty if the sheet can be drawn with the game's pens; otherwise it says why not.
    const std::string why = CreaturePackages::WhyNotAsPens(package.IndexedSheet.get(),
                                                           files->GetResource<PaletteResource>("Z01.PAL").get());
    // For a package that builds on the original, a reason is an error; for others the drawing goes
    // on without ColorsOf.
    if (!why.empty() && !package.FromOriginal.empty())
        throw Errors::InvalidData(fmt::format("The game draws the original: {}.", why));
    if (!why.empty() && arguments.size() == 4)
        fmt::print("Drawn in its own colours: {}\n", why);
    const TexturePtr sheet =
        CreaturePackages::SheetTexture(package, why.empty() ? ColorsOf(*files, number) : std::vector<Rgba>());
    if (!sheet)
        throw Errors::InvalidData("The sheet can't be read.");
    WriteFile(arguments[2], EncodePng(DrawAll(package, sheet->Pixels())));
    return 0;
}
