/*
 * Draws small panels with a real Renderer, reads the screen back and compares single pixels with
 * the colours that the style sheet asks for. Screen holds a panel with its parsed sheet; a test
 * adds elements, calls Draw for several window sizes and looks at the image through At and Hex.
 * Layout is in units and the image in pixels, so a place has to be multiplied by the scale of the
 * window before it is read. One test looks at chosen places, the other at whole rows.
 */
#include "engine/base/Numbers.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Painter.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/StyleSheet.hpp"
#include "tests/support/SquareFont.hpp"

#include <gtest/gtest.h>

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

    // Returns the pointer with its own type, so that a Label can be given its text at once.
    template <class Kind = Element>
    std::shared_ptr<Kind> Add(const ElementPtr& parent, std::string name)
    {
        auto element = std::make_shared<Kind>(std::move(name));
        parent->Add(element);
        return element;
    }

    // May be called again with another size: the renderer is made anew, while the panel and its
    // elements stay. Update has to come after SetWindow, so that the layout fits the new window,
    // and before Draw.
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

// Places count from the upper left, but the rows of the image begin at the bottom: y = 12 in an
// image of 1200 rows is row 1187.
Pixel At(const Image& image, float x, float y)
{
    const int column = Truncate(x), row = image.height - 1 - Truncate(y);
    return image.pixels.at(static_cast<std::size_t>(row * image.width + column));
}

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
    )");
    screen.Add(screen.root, "bevel");
    screen.Add(screen.root, "disc");
    // The border lies within the 100 units, so the inside runs from 420 to 500 and children are
    // placed from (420, 20). The turned square has its middle at (500, 100); without the clip it
    // would cover (505, 80).
    const auto window = screen.Add(screen.root, "window");
    screen.Add(window, "outside");
    screen.Add(window, "turned");
    // The blue child reaches from 630 to 730, past its parent's end at 710. The two fade as one
    // picture, so blue over red gives 000080 with no red in it.
    screen.Add(screen.Add(screen.root, "fading"), "inside");
    screen.Add<Label>(screen.root, "text")->SetText("a bc");
    screen.Add<Label>(screen.root, "faint")->SetText("a");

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
    };
    for (const auto& [width, height] : {std::pair{1600, 1200}, {1200, 900}, {3200, 2400}, {800, 600}}) {
        const Image image = screen.Draw(width, height);
        // All four windows are 4 to 3, so the width alone gives the scale for both directions.
        const float scale = static_cast<float>(width) / 1600;
        for (const auto& place : places)
            EXPECT_EQ(Hex(At(image, place.x * scale, place.y * scale)), place.color) << place.what << " at " << width;
    }
}

TEST(Drawing, UprightEdgesAreSharpAtEveryScale)
{
    Screen screen(R"(
        Element { position: absolute; height: 100px }
        .box { top: 0; width: 33.3px; background-color: #ff0000 }
        .other { background-color: #00ff00 }
        .frame { top: 200px; width: 20px; border-width: 1px; border-color: #ffffff }
    )");
    // 40 boxes of 33.3 units end at 1332, which leaves black at the right in all five windows.
    constexpr int count = 40;
    for (int i = 0; i < count; i++) {
        const auto left = Px(static_cast<float>(i) * 33.3f);
        const auto box = screen.Add(screen.root, "box"), frame = screen.Add(screen.root, "frame");
        box->Style().Left(left);
        box->SetClass("box");
        // Both classes set the background; .other wins because it stands later in the sheet.
        box->SetClass("other", i % 2 == 1);
        frame->Style().Left(left);
        frame->SetClass("frame");
    }
    for (const auto& [width, height] : {std::pair{1600, 1200}, {1200, 900}, {3200, 2400}, {800, 600}, {1920, 1080}}) {
        SCOPED_TRACE(width);
        const Image image = screen.Draw(width, height);
        // Asked of the panel, because 1920 by 1080 is not 4 to 3: there the height decides, 1080 /
        // 1200 = 0.9.
        const float scale = screen.panel.PixelsPerUnit();
        const auto runs = [&](float y) { // of equal pixels, from left to right
            std::vector<std::string> colors;
            // Looks at each column, so that even one pixel of a mixed colour adds a run.
            for (int x = 0; x < image.width; x++) {
                const std::string color = Hex(At(image, static_cast<float>(x), y * scale));
                if (colors.empty() || colors.back() != color)
                    colors.push_back(color);
            }
            return colors;
        };
        std::vector<std::string> boxes, frames;
        for (int i = 0; i < count; i++) {
            boxes.push_back(i % 2 == 1 ? "00ff00" : "ff0000");
            // Left side, inside, right side and the gap after it. At 800 by 600 a side is half a
            // pixel wide and still has to show; without it the black before and after would become
            // one run.
            frames.insert(frames.end(), {"ffffff", "000000", "ffffff", "000000"});
        }
        boxes.push_back("000000");
        EXPECT_EQ(runs(50), boxes) << "a gap, or a mixed colour";
        EXPECT_EQ(runs(250), frames) << "a frame has lost a side";
    }
}
