/*
 * Draws small panels into images and checks single pixels, rows of pixels or whole images. A test
 * describes its elements in a style sheet, adds them through Screen and calls Draw, which lays
 * out, paints and reads the picture back; At and Hex then turn a place into a colour that can be
 * compared. Positions are in units of a panel 1600 wide, so they need scaling where the image has
 * another size. The tests cover scaling, clipping, fading, text, pictures, canvases, repainting
 * and odd numbers.
 */
#include "engine/base/Numbers.hpp"
#include "engine/graphics/Canvas.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/drawing/Painter.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SquareFont.hpp"

#include <gtest/gtest.h>
#include <set>

using namespace Quillmere;
using namespace Quillmere::Ui;

namespace {
/// A black panel of 1600 by 1200 units. Its letters are squares of half the font's size; they stand at four fifths of
/// the line.
class Screen {
public:
    explicit Screen(std::string_view sheet)
    {
        panel.AddSheet(StyleSheet::Parse(sheet, "test.css"));
        panel.SetDefaultFont(std::make_shared<const Font>(Font{SquareFont(Advances(" abcdefgh", 1000))}));
        root = panel.Open("root", 0);
    }

    template <class Kind = Element>
    std::shared_ptr<Kind> Add(const ElementPtr& parent, std::string name)
    {
        auto element = std::make_shared<Kind>(std::move(name));
        parent->Add(element);
        return element;
    }

    // The renderer is new for each call but the panel stays, so a second call shows whether the
    // panel paints correctly from what it has kept. The window's size must be set before Update(),
    // which lays out for it, and Update() must come before Draw().
    Image Draw(int width = 1600, int height = 1200)
    {
        Renderer renderer(width, height);
        renderer.BeginFrame();
        panel.SetWindow(width, height);
        panel.Update();
        panel.Draw(renderer);
        return renderer.ReadScreen();
    }

    Panel panel;
    ElementPtr root;
};

// Takes y from the top, while the rows of an image count from the bottom: y = 12 in 1200 rows
// reads row 1187. x must stay below the width, or the index runs into another row.
Pixel At(const Image& image, float x, float y)
{
    const int column = Truncate(x), row = image.height - 1 - Truncate(y);
    return image.pixels.at(static_cast<std::size_t>(row * image.width + column));
}

// Leaves out alpha, so two pixels that differ in nothing else give the same text.
std::string Hex(Pixel pixel)
{
    return fmt::format("{:02x}{:02x}{:02x}", pixel.r, pixel.g, pixel.b);
}
} // namespace

TEST(Drawing, LooksTheSameAtEveryScale)
{
    Screen screen(R"(
        Element, Label { position: absolute; width: 100px; height: 100px; top: 10px }
        #bevel { left: 10px; background-color: #ff0000; border-width: 5px 10px; border-color: #00ff00 #0000ff }
        #disc { left: 210px; background-color: #ff0000; border-radius: 50% }
        #window { left: 410px; border-width: 10px; border-color: #0000ff; overflow: hidden }
        #outside { left: -50px; top: -50px; background-color: #ff0000 }
        #turned { left: 60px; top: 60px; width: 40px; height: 40px; background-color: #00ff00; rotate: 45deg }
        #fading { left: 610px; background-color: #ff0000; opacity: 0.5 }
        #inside { left: 20px; top: 20px; width: 100px; height: 20px; background-color: #0000ff }
        #text { left: 810px; font-size: 40px; text-shadow: 10px 10px 0px #00ff00 }
        #faint { left: 1010px; font-size: 40px; opacity: 0.5 }
        #mirrored { left: 1210px; border-left-width: 10px; border-color: #00ff00; scale: -1 1 }
        #cut { left: 1410px; width: 50px; font-size: 40px; white-space: nowrap; overflow: hidden }
        #gone { left: 0; top: 0; background-color: #ffffff; scale: 0 0 }
    )");
    screen.Add(screen.root, "bevel");
    screen.Add(screen.root, "disc");
    const auto window = screen.Add(screen.root, "window");
    // Children are placed from the inner edge of the border, so this one spans 370 to 470 and may
    // be seen from 420 on.
    screen.Add(window, "outside");
    // Its middle is at (500, 100) and its corners reach 28 units from there. The place (505, 80)
    // lies within that shape but on the window's border, so blue there proves that a turned child
    // is clipped too.
    screen.Add(window, "turned");
    // The group is painted in full and then faded as a whole, so blue over red gives 000080.
    // Fading the two one by one would let some red through. The inner box ends at 730, 20 units
    // beyond its parent, and has to fade there as well.
    screen.Add(screen.Add(screen.root, "fading"), "inside");
    // A letter takes 40 units, its square 20 of them. "a " and "bc" need 80 each, so the box of
    // 100 breaks the text in two lines. The first square covers 810 to 830 by 22 to 42, and its
    // shadow lies 10 further right and down.
    screen.Add<Label>(screen.root, "text")->SetText("a bc");
    screen.Add<Label>(screen.root, "faint")->SetText("a");
    // Mirrored about its middle at 1260, the left border moves from 1210-1220 to 1300-1310.
    screen.Add(screen.root, "mirrored");
    // The second letter begins at 1450 and the box ends at 1460, so half of its square is left.
    screen.Add<Label>(screen.root, "cut")->SetText("aa");
    // At its full size it would paint the corner at (0, 0) white.
    screen.Add(screen.root, "gone");

    const struct {
        const char* what;
        float x, y;
        const char* color;
    } places[] = {
        {"upper border", 60, 12, "00ff00"},
        {"left border", 15, 60, "0000ff"},
        {"inside of the border", 25, 20, "ff0000"},
        {"edge of the disc", 213, 60, "ff0000"},
        {"outside of the disc", 222, 22, "000000"},
        {"the clipped child begins inside of the border", 415, 60, "0000ff"},
        {"and is seen there", 425, 25, "ff0000"},
        {"a turned one is clipped", 495, 95, "00ff00"},
        {"so that nothing lies on the border", 505, 80, "0000ff"},
        {"nor beyond it", 515, 80, "000000"},
        {"a group fades", 615, 15, "800000"},
        {"and does not show its own back", 660, 40, "000080"},
        {"nor ends at its first box", 725, 40, "000080"},
        {"a letter", 815, 32, "ffffff"},
        {"its shadow", 835, 45, "00ff00"},
        {"the second line begins at the left", 815, 72, "ffffff"},
        {"a fading letter", 1020, 32, "808080"},
        {"a clip leaves the start of a letter", 1455, 32, "ffffff"},
        {"and cuts its end", 1465, 32, "000000"},
        {"mirrored, left is right", 1305, 60, "00ff00"},
        {"and nothing is left", 1212, 60, "000000"},
        {"scaled to nothing", 0, 0, "000000"},
    };
    // All four sizes are 4 to 3 like the panel, so one scale serves both x and y.
    for (const auto& [width, height] : {std::pair{1600, 1200}, {1200, 900}, {3200, 2400}, {800, 600}}) {
        const Image image = screen.Draw(width, height);
        const float scale = static_cast<float>(width) / 1600;
        for (const auto& place : places)
            EXPECT_EQ(Hex(At(image, place.x * scale, place.y * scale)), place.color) << place.what << " at " << width;
        // Nothing has changed since the last call, so what the panel has kept must give exactly
        // the same pixels.
        EXPECT_TRUE(screen.Draw(width, height).pixels == image.pixels) << "a frame without changes, at " << width;
    }
}

TEST(Drawing, APathThatIsTooLongLosesItsFront)
{
    Screen screen(R"(
        Label { width: 200px; height: 40px; font-size: 40px; white-space: nowrap; text-overflow: ellipsis-start }
        #cut { overflow: hidden }
        #wrapped { overflow: hidden; white-space: normal }
    )");
    for (const char* name : {"cut", "open", "wrapped"})
        screen.Add<Label>(screen.root, name)->SetText("abcdefgh");
    const Image image = screen.Draw();
    // A line is 40 units high and its squares fill 12 to 32 of them, so 15 hits a letter but
    // passes above the dots.
    const auto isLetter = [&](float x, float line) { return Hex(At(image, x, line * 40 + 15)) == "ffffff"; };
    EXPECT_FALSE(isLetter(5, 0)) << "the dots of the ellipsis lie on the ground";
    // Eight letters need 320 units and the label has 200. With the front left out the text ends at
    // the right edge, where the last letter covers 160 to 180.
    EXPECT_TRUE(isLetter(165, 0));
    EXPECT_FALSE(isLetter(205, 0));
    EXPECT_TRUE(isLetter(5, 1));
    // Without a clip the text starts at 0 and runs out of its box; the sixth letter covers 200 to
    // 220.
    EXPECT_TRUE(isLetter(205, 1)) << "nothing is cut that would be seen";
    EXPECT_TRUE(isLetter(5, 2)) << "nor what goes on in the next line";
}

TEST(Drawing, UprightEdgesAreSharpAtEveryScale)
{
    Screen screen(R"(
        Element { position: absolute; height: 100px }
        .box { top: 0; width: 33.3px; background-color: #ff0000 }
        .other { background-color: #00ff00 }
        .frame { top: 200px; width: 20px; border-width: 1px; border-color: #ffffff }
    )");
    constexpr int count = 40;
    for (int i = 0; i < count; i++) {
        // Multiples of 33.3 fall between pixels at these sizes, so the end of one box and the
        // start of the next must be rounded to the same pixel.
        const auto left = Px(static_cast<float>(i) * 33.3f);
        const auto box = screen.Add(screen.root, "box"), frame = screen.Add(screen.root, "frame");
        box->Style().Left(left);
        box->SetClass("box");
        // Odd boxes have both classes, and the later rule for ".other" gives them their green.
        box->SetClass("other", i % 2 == 1);
        frame->Style().Left(left);
        frame->SetClass("frame");
    }
    for (const auto& [width, height] : {std::pair{1600, 1200}, {1200, 900}, {3200, 2400}, {800, 600}, {1920, 1080}}) {
        SCOPED_TRACE(width);
        const Image image = screen.Draw(width, height);
        // 1920 by 1080 is not 4 to 3, so the scale comes from the panel. It is read after Draw(),
        // which has set the window.
        const float scale = screen.panel.PixelsPerUnit();
        // A pixel of a mixed colour or a gap between boxes becomes an entry of its own and makes
        // the list longer than expected.
        const auto runs = [&](float y) { // of equal pixels, from left to right
            std::vector<std::string> colors;
            for (int x = 0; x < image.width; x++) {
                const std::string color = Hex(At(image, static_cast<float>(x), y * scale));
                if (colors.empty() || colors.back() != color)
                    colors.push_back(color);
            }
            return colors;
        };
        std::vector<std::string> boxes, frames;
        // A cut through a frame meets its left side, its empty middle, its right side and the room
        // before the next one. At 800 pixels a side of one unit is half a pixel wide and still has
        // to show.
        for (int i = 0; i < count; i++) {
            boxes.push_back(i % 2 == 1 ? "00ff00" : "ff0000");
            frames.insert(frames.end(), {"ffffff", "000000", "ffffff", "000000"});
        }
        // The boxes end at 40 * 33.3 = 1332 units, so the ground follows.
        boxes.push_back("000000");
        EXPECT_EQ(runs(50), boxes) << "a gap, or a mixed colour";
        EXPECT_EQ(runs(250), frames) << "a frame has lost a side";
    }
}

TEST(Drawing, PaintsAnewOnlyWhenSomethingIsNew)
{
    Screen screen("#disc { position: absolute; width: 100px; height: 100px; color: #ff0000 }");
    const auto disc = screen.Add(screen.root, "disc");
    int runs = 0;
    // The colour is held by reference to the resolved style, so the same function paints green
    // once the style says so. A copy would stay red.
    disc->OnPaint([&runs, &color = disc->Resolved().color](Painter& painter) {
        runs++;
        painter.Begin();
        painter.Arc({50, 50}, 40, 0, 360);
        painter.Fill(color);
    });
    // The steps build on each other, and "runs" is the total so far. Moving the disc by 10 units
    // needs no new painting, and its middle still covers the place that is read.
    const struct {
        const char* what;
        std::function<void()> change;
        int runs;
        const char* color;
    } steps[] = {
        {"at first", [] {}, 1, "ff0000"},
        {"no change", [] {}, 1, "ff0000"},
        {"moved", [&] { disc->Style().Translate(Px(10), Px(0)); }, 1, "ff0000"},
        {"asked to", [&] { disc->Repaint(); }, 2, "ff0000"},
        {"another colour", [&] { disc->Style().Color(Rgba{0, 1, 0, 1}); }, 3, "00ff00"},
        {"another size", [&] { disc->Style().Width(Px(110)); }, 4, "00ff00"},
        {"another function", [&] { disc->OnPaint([](Painter&) { throw Errors::NotFound(); }); }, 4, "000000"},
    };
    const LogLines log;
    for (const auto& step : steps) {
        step.change();
        EXPECT_EQ(Hex(At(screen.Draw(), 50, 50)), step.color) << step.what;
        EXPECT_EQ(runs, step.runs) << step.what;
    }
    // The one line comes from the last step: the exception of the paint function is logged and
    // does not leave Draw().
    EXPECT_EQ(log.All().size(), 1u) << log.Text();
}

TEST(Drawing, PicturesAndTheirParts)
{
    Screen screen(R"(
        Element { position: absolute; width: 100px; height: 100px }
        #contain { left: 200px; width: 200px; background-size: contain; background-position: right center }
        #cover { left: 400px; width: 200px; background-size: cover; background-position: center center }
        #tiles { left: 600px; background-size: 50px 50px; background-repeat: repeat }
        #part { left: 800px }
        #window { left: 1000px }
        #tinted { left: 1200px; background-tint: #ff000080 }
    )");
    // Red and green above, blue and white below; rows count from the bottom.
    const Pixel red{255, 0, 0, 255}, green{0, 255, 0, 255}, blue{0, 0, 255, 255}, white{255, 255, 255, 255};
    // The lower row comes first, hence blue and white before red and green.
    const auto texture = std::make_shared<Texture>("four", Image{2, 2, {blue, white, red, green}});
    for (const char* name : {"whole", "contain", "cover", "tiles", "tinted"})
        screen.Add(screen.root, name)->Style().BackgroundImage(Picture(texture));
    const auto part = screen.Add(screen.root, "part");
    // The right half has green above white, so the upper left of this box must be green.
    part->Style().BackgroundImage(Picture(Sprite{texture, {0.5f, 0, 0.5f, 1}})); // its right half
    auto shown = std::make_shared<Element>();                                    // on no panel
    shown->Style().BackgroundImage(Picture(texture));
    // The picture shows an element that has no place in the panel's tree.
    screen.Add(screen.root, "window")->Style().BackgroundImage(Picture::Of(shown));

    // "contain" fits a square of 100 into the right of its box, so 200 to 300 stays empty. "cover"
    // makes it 200 by 200 and cuts 50 above and below: (410, 10) is 60 down in the picture, still
    // in its red half, and (590, 90) is 140 down, in the white. The tint turns white into red with
    // an alpha of 0x80, which leaves 800000 on black.
    const struct {
        const char* what;
        float x, y;
        const char* color;
    } places[] = {
        {"upper left", 25, 25, "ff0000"},
        {"lower right", 75, 75, "ffffff"},
        {"room left over", 250, 50, "000000"},
        {"contained", 325, 25, "ff0000"},
        {"covered", 410, 10, "ff0000"},
        {"and cut", 590, 90, "ffffff"},
        {"second tile", 660, 60, "ff0000"},
        {"part", 810, 10, "00ff00"},
        {"what another element shows", 1010, 10, "ff0000"},
        {"half clear red over black", 1275, 75, "800000"},
    };
    Image image = screen.Draw();
    for (const auto& place : places)
        EXPECT_EQ(Hex(At(image, place.x, place.y)), place.color) << place.what;
    // This was the only owner, and its window turns black: Picture::Of does not keep the element
    // alive.
    shown = nullptr;
    part->Repaint();
    EXPECT_EQ(Hex(At(screen.Draw(), 1010, 10)), "000000");
}

TEST(Drawing, ACanvasShowsHalfClearColoursAsTheyAre)
{
    const auto half = std::make_shared<Texture>("half", Image{1, 1, {Pixel{200, 0, 0, 128}}});
    const auto drawn = std::make_shared<Target>("drawn", 4, 3), again = std::make_shared<Target>("again", 4, 3),
               cleared = std::make_shared<Target>("cleared", 4, 3);
    // A half clear colour takes four ways to the screen: as a plain texture, drawn to a target
    // once, drawn from that target to another, and as the colour of Clear.
    Canvas(*drawn).Draw(half, Rect{0, 0, 4, 3});
    Canvas(*again).Draw(drawn, Rect{0, 0, 4, 3});
    Canvas(*cleared).Clear({200 / 255.f, 0, 0, 128 / 255.f});
    for (const TexturePtr& picture : {TexturePtr(half), TexturePtr(drawn), TexturePtr(again), TexturePtr(cleared)}) {
        Screen screen("");
        screen.root->Style().BackgroundImage(Picture(picture));
        // 200 * 128 / 255 is about 100 on black. Were alpha applied once more on the way through a
        // target, about 50 would be left. Pixel 5 is the second one of the second row, away from
        // the edges of the image.
        EXPECT_NEAR(screen.Draw(4, 3).pixels[5].r, 100, 1) << picture->Name();
    }
}

TEST(Drawing, RoundCornersCutPicturesAndABorderMayBeAPartOfItsBox)
{
    const auto red = std::make_shared<Texture>("red", Image{1, 1, {Pixel{255, 0, 0, 255}}});
    // The border of 10% is 40 units of the coin's 400. The picture of "part" takes half of its
    // box, from 800 to 1000, but the corners are those of the whole box.
    Screen screen("Element { position: absolute; height: 400px; border-radius: 50% } "
                  "#coin { width: 400px; border-width: 10%; border-color: #0000ff } "
                  "#tiles { left: 400px; width: 400px; background-size: 100px 100px; background-repeat: repeat } "
                  "#part { left: 800px; width: 400px; background-size: 50% 100% }");
    for (const char* name : {"coin", "tiles", "part"})
        screen.Add(screen.root, name)->Style().BackgroundImage(Picture(red));
    const Image image = screen.Draw();
    // The coin's radius is 200, or 160 inside of the border. (50, 50) is 212 from the middle and
    // outside, (80, 80) is 170 away and on the border. (990, 10) is 190 from the middle of "part"
    // and stays red; corners rounded to the picture's own 200 by 400 would cut it off.
    for (const auto& [x, y, color] : {std::tuple(200, 200, "ff0000"),
                                      {20, 200, "0000ff"},
                                      {50, 200, "ff0000"},
                                      {50, 50, "000000"},
                                      {80, 80, "0000ff"},
                                      {430, 30, "000000"},
                                      {500, 60, "ff0000"},
                                      {770, 370, "000000"},
                                      {830, 30, "000000"},
                                      {990, 10, "ff0000"},
                                      {1010, 200, "000000"}})
        EXPECT_EQ(Hex(At(image, static_cast<float>(x), static_cast<float>(y))), color) << x << " " << y;
}

TEST(Drawing, ALineThatDoesNotFitCanBeLeftOut)
{
    // "a a" takes the whole width of 300, so the text has three lines of 100, with squares from 30
    // to 80 in each. The clip is 150 high and holds its label by the lower end, so the label
    // begins 150 above it.
    Screen screen(
        "Label { width: 300px; font-size: 100px; line-height: 100px } #text { height: 250px } "
        "#clip { position: absolute; left: 400px; height: 150px; overflow: hidden; justify-content: flex-end } "
        "#log { flex-shrink: 0 }");
    const auto text = screen.Add<Label>(screen.root, "text");
    const auto log = screen.Add<Label>(screen.Add(screen.root, "clip"), "log");
    for (const auto& label : {text, log})
        label->SetText("a a a a a a"); // three lines
    // Counts the squares down one column of pixels: a line begins where a lit pixel follows a dark
    // one.
    const auto linesAt = [&](float x) {
        const Image image = screen.Draw();
        // In the clip the second line's square runs from -20 to 30, so it is lit at the very top
        // with no dark pixel before it and is counted here.
        int seen = At(image, x, 0).r > 0;
        for (float y = 1; y < 400; y++)
            seen += At(image, x, y).r > 0 && At(image, x, y - 1).r == 0;
        return seen;
    };
    EXPECT_EQ(linesAt(25), 3);
    EXPECT_EQ(linesAt(425), 2);
    for (const auto& label : {text, log})
        label->Style().TextOverflow(TextOverflow::WholeLines);
    // The third line would end at 300 in a box of 250, so it goes as a whole.
    EXPECT_EQ(linesAt(25), 2);
    EXPECT_EQ(linesAt(425), 1); // the last one
}

TEST(Drawing, OldPixelsAreEvenlyWideAtAnySize)
{
    Image stripes{8, 1, {}};
    for (int i = 0; i < 8; i++)
        stripes.pixels.push_back(i % 2 ? Pixel{0, 0, 0, 255} : Pixel{255, 255, 255, 255});
    Screen screen("");
    screen.root->Style().BackgroundImage(Picture(std::make_shared<Texture>("stripes", stripes)));
    const Image image = screen.Draw(28, 21); // 3.5 pixels each
    // One light and one dark stripe take 7 pixels together: three light, one shared half and half,
    // three dark. The pattern comes four times in 28 pixels.
    constexpr int two[] = {255, 255, 255, 128, 0, 0, 0};
    for (std::size_t x = 0; x < 28; x++)
        EXPECT_NEAR(image.pixels[x].r, two[x % 7], 1) << x; // drivers round the half differently
}

/// A row that scrolls must not tremble.
TEST(Drawing, APictureMovesWithTheBoxAroundIt)
{
    Screen screen("Element { position: absolute } #row { left: 100px; width: 800px; height: 100%; "
                  "background-color: #0000ff } #face { left: 90px; width: 420px; height: 100%; "
                  "background-color: #ff0000 }");
    const ElementPtr row = screen.Add(screen.root, "row");
    screen.Add(row, "face");
    std::set<std::string> looks; // 40 units are a pixel
    // The steps are quarters of a pixel over almost two pixels. The face begins 90 units, or 2.25
    // pixels, inside the row; rounding both edges by themselves would give now two, now three blue
    // pixels before the red.
    for (float x = 0; x < 80; x += 10) {
        row->Style().Translate(Px(x), Px(0));
        const Image image = screen.Draw(40, 30);
        // Black is left out, so the text holds the widths of the parts but not where the row
        // stands. Moving as one piece gives the same text at every step.
        std::string look;
        for (std::size_t i = 0; i < 40; ++i)
            look += image.pixels[i].r > 0 ? "r" : image.pixels[i].b > 0 ? "b" : "";
        looks.insert(look);
    }
    EXPECT_EQ(looks.size(), 1u) << testing::PrintToString(looks);
}

TEST(Drawing, ATurnedLetterHasSoftEdgesWhereverItIsStored)
{
    // The order of the names decides which letter is drawn first, while the sheet gives both their
    // places by name.
    const auto drawn = [](std::initializer_list<const char*> letters) {
        Screen screen("Label { position: absolute } #a { left: 50px; rotate: 20deg } #b { left: 150px }");
        for (const char* letter : letters)
            screen.Add<Label>(screen.root, letter)->SetText(letter);
        return screen.Draw().pixels;
    };
    // If the soft edges of the turned letter took in anything from what is stored beside it, the
    // two orders would give different pixels.
    EXPECT_TRUE(drawn({"a", "b"}) == drawn({"b", "a"}));
}

TEST(Drawing, WhatHasNoSizeOrNoEndSpoilsNothingElse)
{
    constexpr float endless = std::numeric_limits<float>::infinity(), none = std::numeric_limits<float>::quiet_NaN();
    const Picture dot(std::make_shared<Texture>("dot", Image{1, 1, {{255, 0, 0, 255}}}));
    // "next" lies below "odd", from 100 to 200, so the place (50, 150) tells whether it was still
    // drawn. The opacity makes "odd" a group that is painted apart and then faded.
    Screen screen("#odd { width: 100px; height: 100px; opacity: 0.5; background-repeat: repeat } "
                  "#next { width: 100px; height: 100px; background-color: #00ff00 }");
    const auto odd = screen.Add(screen.root, "odd");
    screen.Add(screen.root, "next");
    const std::function<void(Painter&)> paintings[] = {
        [&](Painter& to) {
            // The picture without a valid place comes first, so the two after it are drawn in its
            // wake.
            for (const float x : {none, 0.f, 0.f})
                to.Image({x, 0, 10, 10}, dot);
        },
        [&](Painter& to) {
            // An arc whose end is infinite must still come to an end when it is painted.
            to.Arc({50, 50}, 10, 0, endless);
            to.Stroke(White, 1);
        },
        [&](Painter& to) {
            // The line lies above its box and is clear, and its width has no limit, so it shows
            // nothing but could stretch the area that the group needs.
            to.Move({0, -50});
            to.Line({10, -50});
            to.Stroke(Transparent, endless, Cap::Round);
        },
        [&](Painter&) { odd->Style().BackgroundImage(dot).BackgroundSize(Px(1e6f), Px(1e-6f)); },
    };
    // A new function replaces the one before, so each case is painted on its own. The last one
    // tiles a strip of 1e-6 units, a hundred million of them over the box's 100.
    for (const auto& paint : paintings) {
        odd->OnPaint(paint);
        EXPECT_EQ(Hex(At(screen.Draw(), 50, 150)), "00ff00");
    }
}

TEST(Drawing, LettersComeBackWhenTheirTexturesAreFull)
{
    Screen screen("Label { position: absolute; left: 0; top: 0; white-space: nowrap }");
    const auto label = screen.Add<Label>(screen.root, "");
    label->SetText("abcdefgh");
    // This renderer lives through all the frames, unlike the one in Screen::Draw. Its image is 8
    // pixels wide, enough for the left edge of the first letter.
    Renderer corner(8, 256);
    // 150 sizes of eight letters ask for 1200 different pictures of letters in all.
    for (int size = 100; size < 250; size++) {
        label->Style().FontSize(Px(static_cast<float>(size)));
        corner.BeginFrame();
        screen.panel.Update();
        screen.panel.Draw(corner);
        // The foot of a letter is at four fifths of its line, so this reads 4 pixels above it: y =
        // 76 at size 100 and 195 at 249, still within the 256 rows.
        ASSERT_EQ(Hex(At(corner.ReadScreen(), 4, static_cast<float>(size) * 0.8f - 4)), "ffffff") << size;
    }
}
