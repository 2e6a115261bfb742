/*
 * Fills a copy of a package's indexed sheet with pictures of the old game, in the frames that
 * FromOriginal names. Compose first refuses overlapping frames, then finds the image and the
 * optional colour table for each reference, checks that the picture fits, and copies its palette
 * indices row by row. The package's own sheet stays as it was, and a failed check throws, so the
 * caller doesn't get a half-filled sheet.
 */
#include "game/resources/creatures/CreaturePackageComposer.hpp"

#include "engine/base/Errors.hpp"
#include "game/resources/creatures/OriginalPixels.hpp"

namespace Quillmere {

namespace {

template <class... T>
Errors::InvalidData Bad(const CreaturePackage& package, fmt::format_string<T...> what, T&&... arguments)
{
    return Errors::InvalidData(
        fmt::format("Creature package {} {}.", package.Id, fmt::format(what, std::forward<T>(arguments)...)));
}

/// Throws when two frames overlap on the sheet, because they would draw over each other.
void RefuseOverlaps(const CreaturePackage& package)
{
    const IndexedImage& sheet = *package.IndexedSheet;
    // The frame that has claimed each pixel of the sheet, or -1 for none.
    std::vector<int> owners(sheet.Indices.size(), -1);
    for (const auto& [frame, original] : package.FromOriginal) {
        // Compose throws for such a frame later, with a message of its own.
        if (frame < 0 || frame >= static_cast<int>(package.Frames.size()))
            continue;
        const SheetRect& rect = package.Frames[frame].SheetRect;
        // The sums are made in 64 bits so that a large X and W can't overflow. Clipping keeps the
        // index into owners in range: on a sheet 100 wide, a frame at X 90 with W 20 claims
        // columns 90 to 99.
        const std::int64_t right = std::min<std::int64_t>(std::int64_t{rect.X} + rect.W, sheet.Width);
        const std::int64_t bottom = std::min<std::int64_t>(std::int64_t{rect.Y} + rect.H, sheet.Height);
        for (std::int64_t y = std::max(rect.Y, 0); y < bottom; y++) {
            for (std::int64_t x = std::max(rect.X, 0); x < right; x++) {
                int& owner = owners[y * sheet.Width + x];
                if (owner >= 0)
                    throw Bad(package,
                              "frames {} and {} name original images but overlap on the sheet (export with Merge "
                              "Duplicates and Trim off)",
                              owner, frame);
                owner = frame;
            }
        }
    }
}

/// Whether the picture fits into its frame, and the frame into the sheet.
bool Fits(const SheetRect& rect, SheetPoint at, const OriginalPixels& pixels, const IndexedImage& sheet)
{
    // Touching the edge is allowed: a size of 10 from 54 fits into 64, but from 55 it doesn't.
    const auto isInside = [](std::int64_t from, std::int64_t size, std::int64_t most) {
        return from >= 0 && from + size <= most;
    };
    // The picture is placed relative to the frame and the frame relative to the sheet. Compose
    // writes without further checks, so it needs both.
    return isInside(at.X, pixels.Width, rect.W) && isInside(at.Y, pixels.Height, rect.H) &&
           isInside(rect.X, rect.W, sheet.Width) && isInside(rect.Y, rect.H, sheet.Height);
}

} // namespace

std::shared_ptr<const IndexedImage> CreaturePackageComposer::Compose(const CreaturePackage& package,
                                                                     const Originals& originals)
{
    if (!package.IndexedSheet)
        throw Bad(package, "has no indexed sheet");
    RefuseOverlaps(package);
    auto sheet = std::make_shared<IndexedImage>(*package.IndexedSheet);
    for (const auto& [frame, original] : package.FromOriginal) {
        if (frame < 0 || frame >= static_cast<int>(package.Frames.size()))
            throw Bad(package, "names frame {}, which does not exist", frame);
        const auto [key, colorSet] = CreatureColorSet::ParseVariantKey(original.SpriteKey);
        const ImageSet* const set = originals.Images(key);
        if (!set)
            throw Bad(package, "names {}, which the game does not have", original.SpriteKey);
        const auto images = static_cast<int>(set->Images.size());
        if (original.Index < 0 || original.Index >= images)
            throw Bad(package, "names image {} of {}, which has {}", original.Index, original.SpriteKey, images);
        // A negative colour set means that the indices are copied unchanged, so null is an error
        // only when a set was asked for.
        const CreatureColorSet::Lut* const colors = colorSet >= 0 ? originals.Colors(colorSet) : nullptr;
        if (colorSet >= 0 && !colors)
            throw Bad(package, "names {}, but CS{}.DAT is missing", original.SpriteKey, colorSet);

        const SheetRect& rect = package.Frames[frame].SheetRect;
        const auto pixels = OriginalPixels::Of(set->Images[original.Index]);
        if (!Fits(rect, original.At, pixels, *sheet))
            throw Bad(package, "frame {}: {}#{} ({}x{} at {},{}) does not fit its {}x{} rect", frame,
                      original.SpriteKey, original.Index, pixels.Width, pixels.Height, original.At.X, original.At.Y,
                      rect.W, rect.H);
        // The pen runs on from row to row, so Pens must hold Width * Height indices without
        // padding.
        auto pen = pixels.Pens.begin();
        for (int y = 0; y < pixels.Height; y++) {
            const std::int64_t row = std::int64_t{rect.Y} + original.At.Y + y;
            // With a sheet 64 wide, a rect at 8,40, At 1,3 and y = 2, the row is 45 and writing
            // starts at index 45 * 64 + 9 = 2889.
            auto to = sheet->Indices.begin() + row * sheet->Width + rect.X + original.At.X;
            for (int x = 0; x < pixels.Width; x++, pen++)
                *to++ = colors ? std::byte{(*colors)[std::to_integer<std::size_t>(*pen)]} : *pen;
        }
    }
    return sheet;
}

} // namespace Quillmere
