#include "game/resources/screens/CursorExtractor.hpp"

#include "game/resources/BitmapExtractor.hpp"

namespace Quillmere {

CursorSet CursorExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    constexpr int pointers = 2; // they point with their top left corner, all others with their middle

    CursorSet set{.Id = Path(id).stem().string(), .SourceFile = std::string(id)};
    for (const BmImage& image : BitmapExtractor::Extract(id, resourceStream).Images) {
        const int index = static_cast<int>(set.Images.size());
        set.Images.push_back({
            .Index = index,
            .Width = image.Width,
            .Height = image.Height,
            .HotspotX = index < pointers ? 0 : image.Width / 2,
            .HotspotY = index < pointers ? 0 : image.Height / 2,
        });
    }
    return set;
}

} // namespace Quillmere
