/*
 * Lays out a page of a book on the stage: pictures first, then the text in a clipped window, then
 * the page number, scaled from the book's canvas to canonical pixels. ShowPage builds the page and
 * keeps it, and LayParchment puts it on the stage over its parchment. ShowPage may come before the
 * screen is active. In that case it only stores the page, and BuildWhileHidden lays it out later.
 */
#include "game/cutscenes/book/BookView.hpp"

#include "engine/ui/Inert.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/assets/Canonical.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/assets/SpriteDisplay.hpp"
#include "game/records/books/BookPageNumeral.hpp"
#include "game/ui/framework/IBookSpreadBackdrop.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"

namespace Quillmere {

namespace {
constexpr float Scale = static_cast<float>(Canonical::Width) / BookLayout::CanvasWidth; // to canonical pixels

Ui::ElementPtr PictureOf(const BookImage& image, const Sprite& sprite)
{
    const auto picture = Ui::Inert("book-picture");
    const Vec2 size = SpriteDisplay::DisplaySize(sprite) * Scale; // in pixels of the book, like its places
    // Bit 1 flips the picture left to right and bit 2 top to bottom, through a scale of -1 on that
    // axis. A value of 2 gives the scale (1, -1).
    const int mirroring = static_cast<int>(image.Mirroring);      // 3 is both ways
    PlaceAt(*picture, {static_cast<float>(image.X) * Scale, static_cast<float>(image.Y) * Scale, size.x, size.y})
        .BackgroundImage(Ui::Picture(sprite))
        .BackgroundSize(Ui::Percent(100), Ui::Percent(100))
        .Scale(Vec2{mirroring & 1 ? -1.f : 1.f, mirroring & 2 ? -1.f : 1.f});
    return picture;
}

Rect OnStage(const Rect& place)
{
    return {place.x * Scale, place.y * Scale, place.width * Scale, place.height * Scale};
}

// Takes `place` in units of the book. Pre keeps the spaces in the runs and doesn't wrap, since the
// text comes already divided into lines.
std::shared_ptr<Ui::Label> Letters(std::vector<Ui::TextRun> runs, const Rect& place, Ui::TextAnchor::Across across)
{
    const auto label = Ui::Inert<Ui::Label>("book-line");
    PlaceAt(*label, OnStage(place)).WhiteSpace(Ui::WhiteSpace::Pre).TextAnchor(Ui::TextAnchor{.across = across});
    label->SetRuns(std::move(runs));
    return label;
}

std::shared_ptr<Ui::Label> Text(const BookLine& line, const Rect& area, std::span<const Rgba> palette)
{
    std::vector<Ui::TextRun> runs;
    for (const TextSegment& segment : line.TextSegments) {
        const auto has = [&](FontStyle style) { return Has(segment.FontStyle, style); };
        // A negative color, or one beyond the end of the palette, becomes white. With an empty
        // palette the whole line is white.
        const auto pen = static_cast<std::size_t>(segment.Color);
        runs.push_back({.text = segment.Text,
                        .color = segment.Color >= 0 && pen < palette.size() ? palette[pen] : White,
                        .bold = has(FontStyle::Bold),
                        .italic = has(FontStyle::Italic),
                        .underline = has(FontStyle::Underlined)});
    }
    using enum Ui::TextAnchor::Across;
    const auto across = line.Alignment == TextAlignment::Right     ? Right
                        : line.Alignment == TextAlignment::Center  ? Center
                        : line.Alignment == TextAlignment::Justify ? Justify
                                                                   : Left;
    // The label goes into the text window, so its place counts from the window's corner: a line at
    // x 120 in an area that starts at 84 lies at 36.
    const Rect& place = line.Place;
    return Letters(std::move(runs), {place.x - area.x, place.y - area.y, place.width, place.height}, across);
}

/// The page's number, at the outer end of the text.
std::shared_ptr<Ui::Label> Numeral(const Page& page)
{
    constexpr float top = 908, width = 400, height = 52;
    // Odd numbers stand on the right, even ones on the left. With XOffset 100 and Width 1000, the
    // box of an odd number reaches from 696 to 1096, and that of an even one starts at 100.
    const bool isOdd = page.PageDisplayNumber % 2;
    const float left = static_cast<float>(isOdd ? page.XOffset + page.Width - 4 : page.XOffset);
    return Letters({{.text = BookPageNumeral::For(page.PageDisplayNumber)}},
                   {isOdd ? left - width : left, top, width, height},
                   isOdd ? Ui::TextAnchor::Across::Right : Ui::TextAnchor::Across::Left);
}
} // namespace

void BookView::ShowPage(const Page& page, const BookLayout& text, const Art& art, SpritePtr parchment)
{
    if (parchment)
        _parchment = std::move(parchment);
    const auto shown = Ui::Inert("book-page");
    PlaceAt(*shown, {0, 0, Canonical::Width, Canonical::Height})
        .FontFamily(std::string(GameFonts::BookFamily))
        .FontSize(Ui::Px(text.LetterSize * Scale))
        .Color(Black);
    for (const BookImage& image : page.Images) {
        const auto picture = art.Pictures.find(image.ImageNumber);
        if (picture != art.Pictures.end() && picture->second)
            shown->Add(PictureOf(image, *picture->second));
    }
    constexpr float swash = 16; // how far drawn letters reach out of their line
    const Rect area{text.Area.x - swash, text.Area.y - swash, text.Area.width + 2 * swash,
                    text.Area.height + 2 * swash};
    // Clips at the widened area, or the swashes of the outer lines would be cut off.
    const auto window = Ui::Inert("book-text");
    PlaceAt(*window, OnStage(area)).Overflow(Ui::Overflow::Hidden);
    for (const BookLine& line : text.Lines)
        window->Add(Text(line, area, art.Palette));
    shown->Add(window);
    if (page.ShowPageNumber)
        shown->Add(Numeral(page));

    // The old page has to be removed here, because LayParchment clears the stage only when there
    // is a parchment.
    if (const auto old = std::exchange(_page, shown))
        old->Remove();
    if (IsActiveAndEnabled())
        LayParchment();
}

void BookView::LayParchment()
{
    const Ui::ElementPtr stage = Stage();
    if (_parchment) {
        const TexturePtr& texture = _parchment->texture;
        _backdrop->Show({.Surface = stage, .Page = texture, .Facing = texture});
        stage->Style()
            .BackgroundImage(_backdrop->WithTearsOpen(texture))
            .BackgroundSize(Ui::Percent(100), Ui::Percent(100));
        // This also takes the page off the stage. It is added again below, after the table, so
        // that it lies on top.
        stage->Clear();
        if (const Ui::ElementPtr table = _backdrop->BeyondTears(texture)) // covers a dark scene beneath the torn edge
            stage->Add(table);
    }
    if (_page)
        stage->Add(_page);
}

void BookView::BuildWhileHidden()
{
    LayParchment();
}

// Drops both the page and its parchment, so the next book can't start with those of the last one.
// Until ShowPage brings another parchment, a page is laid without one.
void BookView::OnClosing()
{
    _page = nullptr;
    _parchment = nullptr;
}

} // namespace Quillmere
