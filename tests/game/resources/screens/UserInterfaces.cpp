/*
 * Builds panel files in memory and checks how they are read, scaled and, for some file names,
 * extended. File writes the head and one record for each Entry, WithTexts adds the size of the
 * text pool and the pool itself, and Read parses the result. File leaves the texts out, so a test
 * can also cut them short or omit them.
 */
#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "game/resources/screens/UserInterfaceExtractor.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

struct Entry {
    int action = 0, width = 0, height = 0;
    // A byte offset into the text pool; -1 leaves the button without a label, not with an empty
    // one.
    int label = -1;
};

ByteWriter File(const std::vector<Entry>& entries, int title = -1, int colorset = 169, int width = 320)
{
    ByteWriter file;
    file.U16(1).U16(1).U16(colorset).U16(10).U16(20).U16(width).U16(0).Zeros(4);
    file.U16(title).U16(-3).U16(-4).Zeros(4).U16(static_cast<int>(entries.size()));
    for (const Entry& e : entries) {
        file.U16(6).U16(e.action).U8(1).Zeros(2).U16(0).U16(7).U16(30).U16(40).U16(e.width).U16(e.height);
        file.U16(-1).U16(e.label).U16(-1).U16(-2).U16(3).U16(1).U16(48);
    }
    return file;
}

UserInterface Read(const ByteWriter& file, std::string_view name = "REQ_OPT0.DAT")
{
    Stream stream = Stream::Over(file.Result());
    return UserInterfaceExtractor::Extract(name, stream);
}

ByteWriter WithTexts(ByteWriter file, std::string_view texts)
{
    return file.U16(static_cast<int>(texts.size())).Text(texts, texts.size());
}

TEST(UserInterfaceExtractor, ReadsThePanelAndItsButtons)
{
    // "Menu" and its zero take five bytes, so label 5 finds "New". The length 8 is given because a
    // plain literal would end at the inner zero; "New" has no zero of its own and ends with the
    // pool.
    const UserInterface screen = Read(WithTexts(File({{49, 100, 15, 5}, {-2, 8, 9}}, 0), std::string("Menu\0New", 8)));
    EXPECT_EQ(screen.Id, "REQ_OPT0.DAT");
    EXPECT_EQ(screen.Title, "Menu");
    EXPECT_EQ(screen.UserInterfaceType, UserInterfaceType::Overlay);
    EXPECT_TRUE(screen.IsModal);
    EXPECT_EQ(std::tuple(screen.XPosition, screen.YPosition, screen.Width, screen.Height),
              std::tuple(50, 120, 1600, 1200));
    EXPECT_EQ(std::pair(screen.XOffset, screen.YOffset), std::pair(-15, -24));
    EXPECT_EQ(screen.Frame, (DesignFrame{1600, 1200}));
    EXPECT_FALSE(screen.Inventory);

    const UiElement expected{
        .ElementType = ElementType::TextButton,
        .ActionId = 49,
        .Visible = true,
        .State = 7,
        .XPosition = 150,
        .YPosition = 240,
        .Width = 500,
        .Height = 90,
        .Field13Offset = -1,
        .LabelOffset = 5,
        .LabelAltOffset = -1,
        .IconBase = -2,
        .Cursor = 3,
        .SoundFlags = 1,
        .ClickSound = 48,
        .Label = "New",
    };
    ASSERT_EQ(screen.MenuEntries.size(), 2u);
    EXPECT_EQ(screen.MenuEntries[0], expected);
    EXPECT_EQ(screen.MenuEntries[1].ActionId, -2);
    EXPECT_EQ(screen.MenuEntries[1].Label, std::nullopt);
    EXPECT_EQ(FromJson<UserInterface>(ToJson(screen)), screen);
}

TEST(UserInterfaceExtractor, DamagedFiles)
{
    EXPECT_EQ(Read(WithTexts(File({}, 3), "abc")).Title, "");
    // The pool promises 100 bytes but holds 3. Title offset 1 still gets what is there.
    EXPECT_EQ(Read(File({}, 1).U16(100).Text("abc", 3)).Title, "bc") << "texts that are cut short";
    EXPECT_THROW(Read(File({})), Errors::EndOfStream);
    // The count of 1 stands at byte 28, and a button record takes 33 bytes, so 32 are one too few.
    EXPECT_THROW(Read(ByteWriter().Zeros(28).U16(1).Zeros(32)), Errors::EndOfStream);
    for (const auto& [raw, colorset] : {std::pair(5, Colorset::Menu), {144, Colorset::Picker}, {0, Colorset::Plain}})
        EXPECT_EQ(Read(WithTexts(File({}, -1, raw), "")).Colorset, colorset);
    // Widths 0 and 1 stand for the full 1600, while 2 is scaled by 5 like other widths.
    for (const auto& [raw, width] : {std::pair(0, 1600), {1, 1600}, {2, 10}})
        EXPECT_EQ(Read(WithTexts(File({}, -1, 0, raw), "")).Width, width);
}

TEST(UserInterfaceExtractor, SomeScreensGetMore)
{
    const ByteWriter file = WithTexts(File({{72, 6, 6}, {80, 10, 6}, {75, 6, 6}, {77, 6, 10}}), "");
    // The middle name shows that neither letter case nor text around the known name matters here.
    // The fifth entry is the added compass.
    for (const char* name : {"REQ_MAP.DAT", "my_req_cast.dat", "REQ_MAIN.DAT"}) {
        const auto entries = Read(file, name).MenuEntries;
        ASSERT_EQ(entries.size(), 5u) << name;
        const UiElement& compass = entries.back();
        EXPECT_EQ(compass.ElementType, ElementType::CompassWindow);
        EXPECT_EQ(compass.ActionId, UserInterface::CompassWindowActionId);
        EXPECT_EQ(std::tuple(compass.XPosition, compass.YPosition, compass.Width, compass.Height),
                  std::tuple(720, 726, 155, 60));
    }
    // Sizes are scaled to 30 or 50 by 36 or 60 first; then two arrows shrink in width and two in
    // height. The widths 16.5 and 27.5 become 16 and 28. The heights 22 and 38 fit five eighths of
    // 36 and 60, which is 22.5 and 37.5, with halves going to the even number.
    const auto arrows = Read(file, "req_main.dat").MenuEntries;
    EXPECT_EQ(std::pair(arrows[0].Width, arrows[0].Height), std::pair(16, 36)) << "16.5 goes to the even one";
    EXPECT_EQ(std::pair(arrows[1].Width, arrows[1].Height), std::pair(28, 36)) << "a hair above 27.5";
    EXPECT_EQ(std::pair(arrows[2].Width, arrows[2].Height), std::pair(30, 22));
    EXPECT_EQ(std::pair(arrows[3].Width, arrows[3].Height), std::pair(30, 38));

    EXPECT_EQ(Read(file, "req_inv.dat").Inventory, InventoryLayout());
    // A name that merely begins like the inventory's gets no layout.
    EXPECT_FALSE(Read(file, "REQ_INV2.DAT").Inventory);
}

} // namespace
