/*
 * Draws letters on demand and keeps them on shared texture pages. Atlas::Find picks the Letters
 * for a face, size, emphasis and blur; these look up a code point and, on a miss, draw its bitmap
 * and give it to Store, which packs it into shelves on the last page. BeginFrame may drop all
 * letters and pages together, so neither references nor page numbers may be kept across it.
 */
#include "engine/ui/drawing/Atlas.hpp"

#include "engine/base/Numbers.hpp"

namespace Quillmere::Ui {

namespace {
constexpr int WhiteSize = 3; // pixels a side, so that the middle is white however the texture is filtered
constexpr int Gap = 1;       // pixels around each letter, for the same reason
constexpr std::size_t FewPages = 4, FewSizes = 512; // how many pages and sizes are kept for later frames
constexpr float LargestEm = 256;                    // in pixels; larger letters are stretched
constexpr float LargestBlur = 4;                    // in pixels; more blurred letters are smooth enough to be stretched

/// Stands for a letter that no face has.
FontFace::Bitmap HollowBox(float pixelsPerEm)
{
    // Sides of at least three lines leave a hole even at tiny sizes. 40 pixels per em give a line
    // of 2 and a box of 16 by 28.
    const int line = std::max(1, RoundEven(pixelsPerEm / 20));
    const int width = std::max(3 * line, RoundEven(pixelsPerEm * 0.4f));
    const int height = std::max(3 * line, RoundEven(pixelsPerEm * 0.7f));
    FontFace::Bitmap box{RoundEven(pixelsPerEm * 0.05f), height, width, height, {}};
    for (int y = 0; y < height; y++) {
        for (int x = 0; x < width; x++) {
            const bool inside = x >= line && x < width - line && y >= line && y < height - line;
            box.coverage.push_back(inside ? 0 : 255);
        }
    }
    return box;
}

/// Blurs in one direction. `step` leads to the next pixel, `stride` to the next row, so columns can be blurred, too.
void BlurRows(std::vector<std::uint8_t>& coverage, int length, int step, int rows, int stride,
              const std::vector<float>& weights)
{
    const int reach = static_cast<int>(weights.size()) - 1;
    // The sums wait here until the row is finished, because the next pixels still need their
    // unblurred neighbours.
    std::vector<float> row(static_cast<std::size_t>(length));
    for (int y = 0; y < rows; y++) {
        std::uint8_t* pixels = coverage.data() + y * stride;
        for (int x = 0; x < length; x++) {
            float sum = 0;
            // Neighbours beyond either end are left out, so they count as empty.
            for (int i = std::max(-reach, -x); i <= std::min(reach, length - 1 - x); i++)
                sum += weights[std::abs(i)] * pixels[(x + i) * step];
            row[x] = sum;
        }
        for (int x = 0; x < length; x++)
            pixels[x * step] = RoundEven<std::uint8_t>(row[x]);
    }
}

// The blur must be above zero, as the deviation is a divisor; Draw sees to that.
FontFace::Bitmap Blurred(const FontFace::Bitmap& sharp, float blur)
{
    // As in CSS, half the radius is the standard deviation; beyond 2.5 of them nothing is seen.
    const float deviation = blur / 2;
    // A blur of 4 has a deviation of 2 and reaches 5 pixels.
    const int reach = Ceiling(deviation * 2.5f);
    std::vector<float> weights;
    float sum = 0;
    for (int i = 0; i <= reach; i++) {
        weights.push_back(std::exp(-static_cast<float>(i * i) / (2 * deviation * deviation)));
        // Each weight but the middle one serves both sides and counts twice. Divided by this sum,
        // the weights add up to 1, so the blur spreads the coverage without adding to it.
        sum += i == 0 ? weights.back() : 2 * weights.back();
    }
    for (float& weight : weights)
        weight /= sum;

    // The reach is added on all four sides to make room for the soft edge. `top` grows because it
    // counts upwards from the baseline.
    FontFace::Bitmap soft{sharp.left - reach, sharp.top + reach, sharp.width + 2 * reach, sharp.height + 2 * reach, {}};
    soft.coverage.resize(static_cast<std::size_t>(soft.width) * static_cast<std::size_t>(soft.height));
    for (int y = 0; y < sharp.height; y++)
        std::copy_n(sharp.coverage.begin() + y * sharp.width, sharp.width,
                    soft.coverage.begin() + (y + reach) * soft.width + reach);
    // A Gaussian blur can be split into rows and columns: at a reach of 5 this takes 2 times 11
    // products a pixel instead of 121.
    BlurRows(soft.coverage, soft.width, 1, soft.height, soft.width, weights);
    BlurRows(soft.coverage, soft.height, soft.width, soft.width, 1, weights);
    return soft;
}
} // namespace

Atlas::Letters::Letters(Atlas& atlas, const FontFace* face, float pixelsPerEm, Emphasis emphasis, float blur)
    : _atlas(atlas), _face(face ? face->shared_from_this() : nullptr), _pixelsPerEm(pixelsPerEm), _blur(blur),
      _emphasis(emphasis)
{
    // 512 pixels per em without blur give 2: the letter is stored at 256 and drawn twice as large.
    // The blur shrinks by the same factor, so it comes out right after stretching.
    _stretch = std::max({1.f, pixelsPerEm / LargestEm, blur / LargestBlur});
    _pixelsPerEm /= _stretch;
    _blur /= _stretch;
}

const Atlas::Spot& Atlas::Letters::Find(char32_t c, int quarter)
{
    if (_stretch > 1)
        quarter = 0;
    // A place of 0 is a letter not asked for yet, which is also what the map gives a new key. 'A'
    // (65) at quarter 2 has place 262 in the array. Blanks get a spot of their own, too, so they
    // are not drawn again.
    std::uint32_t& place = c < 256 ? _common[c * 4 + static_cast<std::size_t>(quarter)] : _others[{c, quarter}];
    if (place == 0) {
        place = static_cast<std::uint32_t>(_spots.size());
        _spots.push_back(_atlas.Store(Draw(c, quarter)));
    }
    return _spots[place];
}

FontFace::Bitmap Atlas::Letters::Draw(char32_t c, int quarter) const
{
    const FontFace::Bitmap sharp = _face
                                       ? _face->Rasterize(c, {_pixelsPerEm, static_cast<float>(quarter) / 4, _emphasis})
                                       : HollowBox(_pixelsPerEm);
    return _blur > 0 && !sharp.coverage.empty() ? Blurred(sharp, _blur) : sharp;
}

Atlas::Atlas()
{
    AddPage();
}

// Empties the atlas only between frames, since spots handed out during a frame name its pages. If
// the first frame after that fills 6 pages, the limit rises to 7; with a limit of 4 the atlas
// would be emptied again and again.
void Atlas::BeginFrame()
{
    if (std::exchange(_isNew, false)) // then a single frame has needed all pages, and the next one will, too
        _mostPages = std::max(FewPages, _pages.size() + 1);
    if (_pages.size() <= _mostPages && _letters.size() <= FewSizes)
        return;
    _isNew = true;
    _letters.clear();
    _pages.clear();
    AddPage();
}

Atlas::Letters& Atlas::Find(const FontFace* face, float pixelsPerEm, Emphasis emphasis, float blur)
{
    // Blurs are rounded to half pixels: nobody sees finer steps, and a pulsing glow would fill the pages.
    const Key key{face, pixelsPerEm, std::round(blur * 2) / 2, emphasis};
    // The bare pointer in the key stays unique because Letters shares ownership of the face: no
    // other face can get its address while the entry exists.
    auto& letters = _letters[key];
    if (!letters)
        letters.reset(new Letters(*this, face, key.pixelsPerEm, emphasis, key.blur));
    return *letters;
}

bool Atlas::Owns(const Texture* texture) const
{
    return std::any_of(_pages.begin(), _pages.end(), [&](const TexturePtr& page) { return page.get() == texture; });
}

void Atlas::AddPage()
{
    // The pixels are white even where they are transparent, so Store needs to write only alpha and
    // filtering mixes no dark into the edges.
    Image image{Size, Size, std::vector<Pixel>(Size * Size, Pixel{255, 255, 255, 0})};
    // Rows count from the bottom, so the end of the array is the top of the page. `White` points
    // to the middle of this square.
    for (int y = 0; y < WhiteSize; y++)
        std::fill_n(image.pixels.end() - (y + 1) * Size, WhiteSize, Pixel{255, 255, 255, 255});
    _pages.push_back(std::make_shared<Texture>(fmt::format("Letters {}", _pages.size() + 1), std::move(image),
                                               TextureKind{Holds::Data, Filter::Smooth}));
    // Shelves describe the new page only; room left on earlier pages is given up.
    _shelves = {{0, WhiteSize, WhiteSize + Gap}};
}

std::optional<Vec2> Atlas::Place(int width, int height)
{
    if (Gap + width + Gap > Size)
        return {};
    for (Shelf& shelf : _shelves) {
        // A shelf 20 high takes letters from 15 to 20, so low letters don't waste high shelves.
        const bool isAboutAsHigh = height <= shelf.height && height * 4 >= shelf.height * 3;
        if (!isAboutAsHigh || shelf.used + width + Gap > Size)
            continue;
        const Vec2 place{static_cast<float>(shelf.used), static_cast<float>(shelf.top)};
        shelf.used += width + Gap;
        return place;
    }
    const int top = _shelves.back().top + _shelves.back().height + Gap;
    if (top + height + Gap > Size)
        return {};
    // An eighth is added for slightly higher letters to come: a height of 16 opens a shelf of 18,
    // unless the page ends before.
    _shelves.push_back({top, std::min(height + height / 8, Size - Gap - top), Gap + width + Gap});
    return Vec2{Gap, static_cast<float>(top)};
}

Atlas::Spot Atlas::Store(const FontFace::Bitmap& bitmap)
{
    if (bitmap.coverage.empty())
        return {};
    auto place = Place(bitmap.width, bitmap.height);
    if (!place) {
        // What doesn't fit on an empty page either becomes a blank.
        AddPage();
        place = Place(bitmap.width, bitmap.height);
        if (!place)
            return {};
    }

    const float width = static_cast<float>(bitmap.width), height = static_cast<float>(bitmap.height);
    // With `place->y` at 10, the bitmap's first row goes to image row 1013.
    const int x = Truncate(place->x), bottom = Size - Truncate(place->y); // the image's rows count from the bottom
    const std::span<Pixel> pixels = _pages.back()->Edit(Rect{place->x, Size - place->y - height, width, height});
    for (int row = 0; row < bitmap.height; row++) {
        Pixel* to = pixels.data() + (bottom - 1 - row) * Size + x;
        const std::uint8_t* from = bitmap.coverage.data() + row * bitmap.width;
        for (int i = 0; i < bitmap.width; i++)
            to[i].a = from[i];
    }
    return {Current(),
            {static_cast<float>(bitmap.left), static_cast<float>(-bitmap.top), width, height},
            {place->x / Size, place->y / Size, width / Size, height / Size}};
}

} // namespace Quillmere::Ui
