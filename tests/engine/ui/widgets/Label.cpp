/*
 * Checks which font a label is measured in and which text it tells back. Once a label is on a
 * panel, Update lays it out, and the width of its box then shows which font its family led to,
 * because the test fonts differ in their advance.
 */
#include "engine/ui/widgets/Label.hpp"

#include "engine/ui/Panel.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SquareFont.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace Quillmere::Ui;

namespace {
std::shared_ptr<const Font> Letters(int advance)
{
    return std::make_shared<const Font>(Font{SquareFont(Advances(" ab", advance))});
}
} // namespace

TEST(Label, IsSetInTheFontOfItsFamily)
{
    const LogLines log;
    Panel panel;
    panel.SetDefaultFont(Letters(100));
    panel.AddFont("wide", Letters(200));
    panel.AddFont("broken", std::make_shared<const Font>());
    const auto label = std::make_shared<Label>("text");
    label->SetText("ab b");
    label->Style().Position(Position::Absolute).FontSize(Px(10));
    EXPECT_EQ(label->Width("ab"), 0) << "off the panel";
    panel.Open("root", 0)->Add(label);

    // Four characters at size 10 are 4 wide with an advance of 100 and 8 wide with 200. An empty
    // Font and an unknown family both fall back to the default. The unknown family comes twice,
    // yet the log below may hold its warning only once.
    const struct {
        const char* family;
        float width;
    } cases[] = {{"", 4}, {"wide", 8}, {"broken", 4}, {"unknown", 4}, {"wide", 8}, {"unknown", 4}};
    for (const auto& c : cases) {
        label->Style().FontFamily(c.family);
        panel.Update();
        EXPECT_FLOAT_EQ(label->Layout().box.width, c.width) << c.family;
    }
    EXPECT_EQ(log.Text(), "Warning: No font \"unknown\"; its texts are set in the default font");

    panel.SetDefaultFont(Letters(300));
    panel.Update();
    EXPECT_FLOAT_EQ(label->Layout().box.width, 12) << "a new default counts at once";
    // Six characters of 3 each: neither the outer blanks nor the double one may collapse.
    EXPECT_FLOAT_EQ(label->Width(" a  b "), 18) << "blanks are kept";
    panel.SetDefaultFont(nullptr);
    panel.Update();
    EXPECT_GT(label->Layout().box.width, 0) << "there is always a font";
}

TEST(Label, TellsItsTextWithoutStyles)
{
    Label label;
    label.SetRuns(RunsFromTags("Three <b>bits</b> of <i>flint</i>"));
    EXPECT_EQ(label.Text(), "Three bits of flint");
    label.SetText("<b>plain</b>");
    EXPECT_EQ(label.Text(), "<b>plain</b>");
}
