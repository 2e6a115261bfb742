/*
 * Makes a cursor of each image in a bitmap file, in the file's order, and works out its hotspot.
 */
#include "game/resources/screens/CursorExtractor.hpp"

#include "game/resources/BitmapExtractor.hpp"

namespace Quillmere {

CursorSet CursorExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    CursorSet set{.Id = Path(id).stem().string(), .SourceFile = std::string(id)};
    for (const BmImage& image : BitmapExtractor::Extract(id, resourceStream).Images) {
        const int index = static_cast<int>(set.Images.size());
        // The place in the file decides where a cursor points: at its upper left corner or its
        // middle. The halves are cut off, so a width of 15 gives 7.
        const bool isCorner = CursorImage::PointsWithItsCorner(index);
        set.Images.push_back({
            .Index = index,
            .Width = image.Width,
            .Height = image.Height,
            .HotspotX = isCorner ? 0 : image.Width / 2,
            .HotspotY = isCorner ? 0 : image.Height / 2,
        });
    }
    return set;
}

} // namespace Quillmere
