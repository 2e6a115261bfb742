/*
 * Checks the arithmetic behind the look of a pack: which cell each item gets, how a layout turns
 * into pixels of a stage, what amount a cell tells, and how far a shelf scrolls. No game runs
 * here. Each test hands made-up data to a function and compares the result, and places are
 * compared as short text made by InWords.
 */
#include "game/ui/inventory/look/ItemPacking.hpp"

#include "game/ui/inventory/look/ItemCell.hpp"
#include "game/ui/inventory/look/PackLayout.hpp"
#include "game/ui/inventory/look/ShelfScroller.hpp"
#include "tests/support/Containers.hpp"
#include "tests/support/LogLines.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using enum ItemFlags;

namespace {

// Counts on from 10, so Rope is 11 and Late is 17. Unknown has no entry among the kinds below.
enum : std::uint8_t { Pin = 10, Rope, Coat, Sword, Staff, Bow, Ring, Late, Unknown = 200 };

// Number links an entry to an item, not its position in the list. With 1, 2 and 4 slots a thing
// lies as 1x1, 2x1 and 2x2 when there is room.
const ObjectInfoSet Kinds{.Items = {
                              {.InventorySlots = 1, .Number = Pin},
                              {.InventorySlots = 2, .Number = Rope},
                              {.InventorySlots = 4, .ObjectType = ObjectType::Armor, .Number = Coat},
                              {.ObjectType = ObjectType::Sword, .Number = Sword},
                              {.ObjectType = ObjectType::Staff, .Number = Staff},
                              {.InventorySlots = 2, .ObjectType = ObjectType::Crossbow, .Number = Bow},
                              {.Number = Ring},
                              {.ChapterNumber = 3, .Number = Late},
                          }};

/// "0:2,1" is the item and its column and row. What is worn has a star, what is larger its size: "0:0,0+2x2*".
std::string InWords(const std::vector<ItemPacking::Place>& places)
{
    std::string words;
    for (const auto& [item, cell, isWorn] : places) {
        words += fmt::format("{}{}:{},{}", words.empty() ? "" : " ", item, cell.Column, cell.Row);
        if (cell.ColumnSpan > 1 || cell.RowSpan > 1)
            words += fmt::format("+{}x{}", cell.ColumnSpan, cell.RowSpan);
        words += isWorn ? "*" : "";
    }
    return words;
}

} // namespace

TEST(ItemPacking, GivesEachThingAPlace)
{
    // Cells are filled downwards, but gaps are used later. In a grid of 2x2 the first pin takes
    // 0,0, the coat doesn't fit beside it and moves whole to row 2, and the next pin still gets
    // 0,1.
    const struct {
        const char* what;
        std::vector<RuntimeItem> goods;
        // Members have worn things set apart at the left. In a plain pack, an equipped item is
        // placed like the others and gets no star.
        bool isMember;
        // A size is cut to the grid: in one of 1x1 the coat takes a single cell.
        int columns, rows;
        // For a member, sword, bow and coat stack up at the left in rows 0, 1 and 2, and the pin
        // starts at column 2. A second worn sword finds its place taken and goes among the rest,
        // without a star.
        const char* places;
    } cases[] = {
        {"downwards, then to the right",
         {{Rope}, {Rope}, {Pin}, {Pin}},
         false,
         4,
         3,
         "0:0,0+2x1 1:0,1+2x1 2:0,2 3:1,2"},
        {"a large thing keeps to one grid", {{Pin}, {Coat}, {Pin}}, false, 2, 2, "0:0,0 1:0,2+2x2 2:0,1"},
        {"what is left comes below", {{Pin}, {Pin}, {Pin}}, false, 1, 2, "0:0,0 1:0,1 2:0,2"},
        {"things without a kind", {{Unknown}, {Unknown, 1, Equipped}}, false, 7, 4, "0:0,0 1:0,1"},
        {"wider than the grid", {{Coat}, {Rope}}, false, 1, 1, "0:0,0 1:0,1"},
        {"worn things lie at the left",
         {{Coat, 9, Equipped}, {Bow, 9, Equipped}, {Sword, 9, Equipped}, {Pin}},
         true,
         7,
         4,
         "0:0,2+2x2* 1:0,1+2x1* 2:0,0+2x1* 3:2,0"},
        {"as a caster's staff does", {{Staff, 9, Equipped}, {Coat}}, true, 7, 4, "0:0,0+2x2* 1:2,0+2x2"},
        {"two swords at once, and a ring",
         {{Sword, 9, Equipped}, {Sword, 9, Equipped}, {Ring, 9, Equipped}},
         true,
         7,
         4,
         "0:0,0+2x1* 1:2,0 2:2,1"},
        {"a grid that has only room for those", {{Pin}, {Coat, 9, Equipped}}, true, 2, 1, "0:2,0 1:2,1"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        const RuntimeContainerPtr goods = MakePack(c.goods);
        // Both functions take the same arguments, so one call below serves either.
        const auto pack = c.isMember ? ItemPacking::PackMember : ItemPacking::Pack;
        EXPECT_EQ(InWords(pack(*goods, Kinds, c.columns, c.rows)), c.places);
    }
}

TEST(ItemPacking, AShelfHasPagesAndGaps)
{
    // On a shelf each thing takes one cell, the coat too, going right and then down. In chapter 2
    // the first Late isn't shown, but its cell 1,0 stays empty. The last one shows because the
    // party sold it.
    const auto stock = MakePack({{Pin}, {Late}, {Coat}, {Pin}, {Pin}, {Late, 1, SoldByParty}});
    EXPECT_EQ(InWords(ItemPacking::PackShelf(*stock, Kinds, 2, 2, 0, 2)), "0:0,0 2:0,1 3:1,1");
    EXPECT_EQ(InWords(ItemPacking::PackShelf(*stock, Kinds, 2, 2, 4, 2)), "4:0,0 5:1,0") << "can be bought back";
    // In chapter 3 the same item is on sale and fills its cell.
    EXPECT_EQ(InWords(ItemPacking::PackShelf(*stock, Kinds, 2, 1, 0, 3)), "0:0,0 1:1,0");
}

TEST(PackLayout, AGridThatCanHoldNothingIsReplaced)
{
    const auto gridOf = [](LayoutGrid grid) {
        InventoryLayout layout;
        layout.GridArea.Grid = grid;
        return PackLayout(layout, {1600, 1200}).Goods;
    };
    using Length = LayoutLength;
    // Catches the log from here on, so it must exist before the first layout is made.
    const LogLines log;
    // An empty grid, one with no columns and one with a negative width. Each becomes 7 by 4 cells
    // of 200x180 and logs one line, three in all.
    for (const LayoutGrid& useless : {LayoutGrid(), LayoutGrid{Length::Px(200), Length::Px(180), 0, 4},
                                      LayoutGrid{Length::Px(-200), Length::Px(180), 7, 4}}) {
        const PackLayout::Grid usual = gridOf(useless);
        EXPECT_EQ(usual.Cell, Vec2(200, 180));
        EXPECT_EQ(std::pair(usual.Columns, usual.Rows), std::pair(7, 4));
    }
    EXPECT_EQ(log.All().size(), 3u) << log.Text();
    // 10 percent of 1600 gives 160, while the huge number of cells is cut down to 10,000 at most.
    const PackLayout::Grid vast = gridOf({Length::Percent(10), Length::Px(1), 1'000'000, 1'000'000});
    EXPECT_EQ(vast.Cell.x, 160);
    EXPECT_LE(vast.Columns * vast.Rows, 10'000);
}

TEST(PackLayout, PlacesInPercentCountOfTheStage)
{
    InventoryLayout layout;
    // Left counts of the width, 50% of 1600 being 800, and Top of the height, 25% of 1200 being
    // 300.
    layout.InspectIcon = {.Left = LayoutLength::Percent(50), .Top = LayoutLength::Percent(25)};
    const LayoutHint icon = PackLayout(layout, {1600, 1200}).Authored.InspectIcon;
    EXPECT_EQ(icon, (LayoutHint{.Left = LayoutLength::Px(800), .Top = LayoutLength::Px(300)}));
}

TEST(ItemCell, TellsHowManyOrHowGood)
{
    using enum ObjectFlags;
    const RuntimeItem item{Pin, 12};
    // The item stays the same, and what varies is its kind's flags and whether it hangs on the
    // ring, where the number shows even without flags.
    const auto amount = [&](ObjectFlags flags, bool isOnRing = false) {
        return ItemCell::AmountOf(item, {.Flags = flags}, isOnRing);
    };
    EXPECT_EQ(amount({}), ItemCell::Amount());
    EXPECT_EQ(amount({}, true), ItemCell::Amount{"12"});
    EXPECT_EQ(amount(B8000), ItemCell::Amount{"12"});
    EXPECT_EQ(amount(Degradable | B0008), ItemCell::Amount{"12%"});
    EXPECT_EQ(amount(Degradable), (ItemCell::Amount{"12", true}));
    EXPECT_EQ(amount(LimitedUses), (ItemCell::Amount{"12", true}));
}

TEST(ShelfScroll, KeepsToItsEnds)
{
    // With room for 3 of 7, things shrink so that 0.35 of another peeks out. When all 3 fit,
    // nothing shrinks.
    EXPECT_FLOAT_EQ(ShelfScroll::PeekScale(7, 3), 3 / 3.35f);
    EXPECT_EQ(ShelfScroll::PeekScale(3, 3), 1);
    EXPECT_EQ(ShelfScroll::Clamp(-5, 900, 700), 0);
    // The furthest offset is content less view: 900 - 700 = 200.
    EXPECT_EQ(ShelfScroll::Clamp(500, 900, 700), 200);
    EXPECT_EQ(ShelfScroll::Clamp(500, 600, 700), 0) << "all is in view";
    // A page is nine tenths of the view, here 630. From 1000 that would be 1630, which is cut to
    // the end at 2000 - 700 = 1300.
    EXPECT_EQ(ShelfScroll::Paged(0, 2000, 700), 630);
    EXPECT_EQ(ShelfScroll::Paged(1000, 2000, 700), 1300);
    EXPECT_EQ(ShelfScroll::Paged(1299.6f, 2000, 700), 0) << "from the end to the top";
    // Moves no further than needed: up to the top edge at 50, down until the bottom edge shows at
    // 950 - 700 = 250, and not at all for what is in view.
    EXPECT_EQ(ShelfScroll::Revealing(100, 50, 150, 700), 50);
    EXPECT_EQ(ShelfScroll::Revealing(100, 850, 950, 700), 250);
    EXPECT_EQ(ShelfScroll::Revealing(100, 300, 400, 700), 100);
}
