/*
 * Lays the screens and picture sets of a game folder on numbered pages. The command walks through
 * the resource names, finds colours for each picture and hands it to Pages, which keeps a current
 * place and fills lines from left to right. A full page is written as soon as the next picture
 * doesn't fit. The last one is written only by Finish, so that must be called once at the end.
 */
#include "engine/base/Files.hpp"
#include "engine/graphics/Image.hpp"
#include "game/assets/ImageConverter.hpp"
#include "game/records/BackgroundImage.hpp"
#include "game/records/ImageSet.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "sample/art/screens/Letters.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

namespace {

using Colors = std::array<Color, 256>;

/// Lays pictures on pages, from the upper left on. An old pixel is two pixels wide.
class Pages {
public:
    explicit Pages(Path folder) : _folder(std::move(folder)) { StartPage(); }

    /// Puts a picture into the next free place, with a name above it when it has one.
    void Add(const ImageResource& image, bool byColumns, bool clear, const Colors& colors, const std::string& name)
    {
        // Scales to two fifths: a picture 1600 by 1200 takes 640 by 480. Three of these with their
        // gaps fill a page, as 6 + 3 * 646 = 1944.
        const int width = image.Width * 2 / 5;
        const int height = image.Height * 2 / 5;
        const int columns = image.Columns(), rows = image.Rows();
        // Names are drawn at double size, so a long name over a narrow picture decides the space.
        const int needed = std::max(width, 2 * Sample::TextWidth(name)) + Gap;
        // The line is ended first, because the height is then checked from the new line's top.
        if (_left + needed > Size)
            EndLine();
        if (_top + NameHeight + height + Gap > Size)
            NextPage();
        // Space for a name is kept even when it is empty, so the pictures of a line share one
        // upper edge.
        Write(name);
        for (int y = 0; y < height; y++) {
            for (int x = 0; x < width; x++) {
                // Takes the nearest stored pixel. At a width of 640 with 320 columns, x = 5 shows
                // column 2.
                const int column = x * columns / width, row = y * rows / height;
                // Some pictures are stored column after column, the others row after row.
                const int at = byColumns ? column * rows + row : row * columns + column;
                const auto pen = std::to_integer<std::size_t>(image.BitMapData[at]);
                // With clear set, pen 0 leaves the page's ground visible.
                if (pen != 0 || !clear)
                    At(_left + x, _top + NameHeight + y) = {colors[pen].R, colors[pen].G, colors[pen].B, 255};
            }
        }
        _left += needed;
        _lineHeight = std::max(_lineHeight, NameHeight + height + Gap);
    }

    /// Writes the last page and says how many there are.
    int Finish()
    {
        // Counts before naming, so the first page is 01.png and the result is the number of pages
        // written.
        WriteFile(_folder / fmt::format("{:02}.png", ++_written), EncodePng(_page));
        return _written;
    }

private:
    static constexpr int Size = 1944; // three screens side by side
    static constexpr int Gap = 6;
    static constexpr int NameHeight = 18;

    // The image's rows run from the bottom up, while places here count from the top: y = 0 is the
    // last row in memory.
    Pixel& At(int x, int y) { return _page.pixels[(Size - 1 - y) * Size + x]; }

    void Write(const std::string& name)
    {
        Sample::Picture text(Sample::TextWidth(name), Sample::Letters("GAME").Height);
        Sample::Write(text, 0, 0, name, 1);
        // Each dot of a letter becomes two by two pixels.
        for (int y = 0; y < 2 * text.height; y++)
            for (int x = 0; x < 2 * text.width; x++)
                if (text.At(x / 2, y / 2))
                    At(_left + x, _top + y) = {250, 240, 210, 255};
    }

    void StartPage()
    {
        _page = {Size, Size, std::vector<Pixel>(static_cast<std::size_t>(Size * Size), {92, 112, 84, 255})};
        _left = _top = Gap;
        _lineHeight = 0;
    }

    void EndLine()
    {
        // Moves down by the tallest picture of the line and clears the height for the next one.
        _top += std::exchange(_lineHeight, 0);
        _left = Gap;
    }

    void NextPage()
    {
        Finish();
        StartPage();
    }

    Path _folder;
    Image _page;
    int _left = 0, _top = 0, _lineHeight = 0;
    int _written = 0;
};

} // namespace

COMMAND(Sheet, "sheet", "FOLDER OUT", "draws all pictures of a game folder on a few pages")
{
    if (arguments.size() != 2)
        throw Tools::WrongUse();
    const auto files = ResourceProviderFactory::CreateResourceProvider(arguments[0]);
    std::filesystem::create_directories(arguments[1]);
    Pages pages(arguments[1]);
    for (const auto& [name, place] : files->GetDictionary(ResourceExtraction::ResourceType::General)) {
        const bool isScreen = name.ends_with(".SCX");
        if (!isScreen && !name.ends_with(".BMX"))
            continue;
        // Uses the picture's own palette if the folder has it, and otherwise OPTIONS.PAL. Screens
        // ask with -1, as they have no number in a set.
        const auto colors = [&](int number) {
            const std::string own = ImageConverter::PaletteKey(name, number);
            return files->GetResource<PaletteResource>(files->CanProvideResource(own) ? own : "OPTIONS.PAL")->Colors;
        };
        if (isScreen) {
            pages.Add(*files->GetResource<BackgroundImage>(name), false, false, colors(-1), name);
        } else {
            const auto set = files->GetResource<ImageSet>(name);
            // Only the first picture of a set bears the name; those after it belong to the same
            // set until the next name.
            for (int i = 0; i < std::ssize(set->Images); i++)
                pages.Add(set->Images[i], set->Images[i].Has(ImageFlags::ReversedRowColumn), true, colors(i),
                          i == 0 ? name : "");
        }
    }
    fmt::print("{} pages in {}\n", pages.Finish(), arguments[1]);
    return 0;
}
