/*
 * Works out from a page picture's pixels which side its spine is on and how far each row reaches
 * before it is torn away. Results are kept per texture in `_known`, and a null or unsuitable
 * picture counts as NotAPage. SpineOf checks for null, so the other public methods call it before
 * they use Of. Tears are searched for only when the open page or its edge is first wanted, and
 * both come from that one search.
 */
#include "game/cutscenes/book/PageEdges.hpp"

#include "engine/base/Errors.hpp"
#include "engine/graphics/RoomForPixels.hpp"

namespace Quillmere {

namespace {
// Pure black is no paper even when opaque: (0, 0, 0, 255) fails, while (1, 0, 0, 255) passes.
bool IsPaper(Pixel pixel)
{
    return pixel.a >= 128 && (pixel.r | pixel.g | pixel.b) != 0;
}

std::size_t At(const Image& image, int x, int y)
{
    return static_cast<std::size_t>(y) * static_cast<std::size_t>(image.width) + static_cast<std::size_t>(x);
}

SpineSide Measure(const Texture& page)
{
    if (dynamic_cast<const Target*>(&page))
        return SpineSide::NotAPage; // targets change all the time
    const Image* pixels = nullptr;
    try {
        pixels = &page.Pixels();
    } catch (const Errors::InvalidOperation&) {
        return SpineSide::NotAPage; // only the GPU still has the pixels
    }
    std::vector<bool> left, right;
    for (int y = 0; y < pixels->height; y++) {
        left.push_back(IsPaper(pixels->pixels[At(*pixels, 0, y)]));
        right.push_back(IsPaper(pixels->pixels[At(*pixels, pixels->width - 1, y)]));
    }
    return PageSpine::Of(left, right);
}

/// How much of a row isn't torn away.
float ReachOf(const std::vector<bool>& torn, const Image& image, int y, SpineSide spine)
{
    const auto isTorn = [&](int column) {
        return torn[At(image, spine == SpineSide::Left ? column : image.width - 1 - column, y)];
    };
    // Walks inwards from the free edge, with columns counted from the spine. With 8 columns of
    // which 5 and 7 are torn, the lone column 6 is skipped too, and the reach is 5 / 8 = 0.625.
    int reach = image.width;
    while (reach > 0 && (isTorn(reach - 1) || (reach > 1 && isTorn(reach - 2)))) // a speck is no paper
        reach--;
    return static_cast<float>(reach) / static_cast<float>(image.width);
}
} // namespace

auto PageEdges::Of(const TexturePtr& page) -> Measured&
{
    const auto known = _known.find(page);
    if (known != _known.end())
        return known->second;
    // The keys are weak, so dropped textures leave dead entries, which are cleared when a new
    // picture comes in. References to the other entries stay valid, because a std::map doesn't
    // move its nodes.
    std::erase_if(_known, [](const auto& measured) { return measured.first.expired(); });
    return _known[page] = {.spine = Measure(*page)};
}

SpineSide PageEdges::SpineOf(const TexturePtr& page)
{
    return page ? Of(page).spine : SpineSide::NotAPage;
}

void PageEdges::FindTears(const Texture& page, Measured& measured)
{
    // A set `edge` means the search is done. `torn` can't tell, since WithTearsOpen empties it.
    if (measured.edge)
        return;
    const Image& image = page.Pixels();
    std::vector<bool> dark(image.pixels.size());
    std::size_t place = 0;
    for (const Pixel& pixel : image.pixels) {
        if (!IsPaper(pixel))
            dark[place] = true;
        place++;
    }
    measured.torn = PageSpine::TornAway(dark, image.width, image.height);
    std::vector<float> edge;
    // The last image row goes first, because PaintTurn lays entry 0 at the top of the page.
    for (int y = image.height - 1; y >= 0; y--)
        edge.push_back(ReachOf(measured.torn, image, y, measured.spine));
    measured.edge = std::make_shared<const std::vector<float>>(std::move(edge));
}

TexturePtr PageEdges::WithTearsOpen(const TexturePtr& page)
{
    if (SpineOf(page) == SpineSide::NotAPage)
        return page;
    Measured& measured = Of(page);
    if (measured.open)
        return measured.open;
    FindTears(*page, measured);
    const Image& closed = page->Pixels();
    Image image{closed.width, closed.height, RoomForPixels(closed.pixels.size())};
    image.pixels.insert(image.pixels.end(), closed.pixels.begin(), closed.pixels.end());
    // Takes the list out of the entry, as nothing needs it once `open` is made.
    for (std::size_t place = 0; const bool isTorn : std::exchange(measured.torn, {})) {
        if (isTorn)
            image.pixels[place] = {};
        place++;
    }
    measured.open = std::make_shared<Texture>(page->Name(), std::move(image), page->Kind());
    return measured.open;
}

PageEdge PageEdges::EdgeOf(const TexturePtr& page)
{
    if (SpineOf(page) == SpineSide::NotAPage)
        return nullptr;
    Measured& measured = Of(page);
    FindTears(*page, measured);
    return measured.edge;
}

} // namespace Quillmere
