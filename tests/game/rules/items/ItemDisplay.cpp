/*
 * Checks how items are shown and handled on screen: how names break into lines, which picture and
 * status sprites stand for an item, when a drag begins, how a dropped item flies to a portrait and
 * how the quantity picker counts. Each test passes plain values to small functions or a model and
 * needs no window.
 */
#include "game/rules/items/ItemDisplay.hpp"
#include "game/ui/inventory/hand/InventoryGestures.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(ItemDisplay, NamesBreakIntoTwoLines)
{
    // A wrap of 0 or one as long as the name keeps it whole. "ab de fg" breaks at the space nearer
    // its middle; in "abc e ghi" both are equally near and the first is taken. A newline breaks
    // the name where it stands.
    const struct {
        std::string_view name;
        int wordWrap;
        std::vector<std::string> lines;
    } cases[] = {
        {"rope", 2, {"rope"}},
        {"odd ration", 3, {"odd", "ration"}},
        {"odd ration", 0, {"odd ration"}},
        {"odd ration", 10, {"odd ration"}},
        {"ab de fg", 1, {"ab de", "fg"}},
        {"abc e ghi", 1, {"abc", "e ghi"}},
        {"a pot\nof tea", 1, {"a pot", "of tea"}},
        {"éé ü", 2, {"éé", "ü"}},
        {"", 1, {""}},
    };
    for (const auto& c : cases)
        EXPECT_EQ(ObjectNameLines::Split(c.name, c.wordWrap), c.lines) << c.name << ", " << c.wordWrap;
}

TEST(ItemDisplay, Icons)
{
    using ItemIconResolver::ResolveBmxSubResource;
    EXPECT_EQ(ResolveBmxSubResource({.Number = 12}), "INVSHP1.BMX#12");
    // An Icon that is set goes before Number, and 125 lands on picture 5 of the second file.
    // Number 12 above has no Icon and stands for itself.
    EXPECT_EQ(ResolveBmxSubResource({.Icon = 125, .Number = 12}), "INVSHP2.BMX#5");
    EXPECT_EQ(ResolveBmxSubResource(ObjectInfoSet().KindOf(200)), "");
    EXPECT_EQ(ResolveBmxSubResource({.Number = 84}), "INVSHP1.BMX#84");
    EXPECT_EQ(ResolveBmxSubResource({.Number = 84}, ItemFlags::Lit | ItemFlags::Equipped), "INVSHP2.BMX#8");
    EXPECT_EQ(ItemStatusIcons::SpriteIndices(ItemFlags::Lit | ItemFlags::Blessed3 | ItemFlags::Poisoned),
              (std::vector{12, 20}));
}

TEST(InventoryGestures, DragsAndFlights)
{
    using InventoryDragGesture::StartsDragCanonical;
    EXPECT_FALSE(StartsDragCanonical({15, -6}));
    EXPECT_TRUE(StartsDragCanonical({-16, 6}));
    EXPECT_EQ(InventoryDragGesture::DragThreshold(7), 7);
    // Zero means unset and falls back to 20.
    EXPECT_EQ(InventoryDragGesture::DragThreshold(0), 20);

    const Vec2 cursor{400, 300}, portrait{100, 900}, full{150, 90};
    // The last argument counts down from 15 to 0. The flight starts with the item centred on the
    // cursor, 400 - 75 and 300 - 45. With 5 left, a third of the way remains: 100 + 225 / 3 = 175.
    EXPECT_EQ(ItemDropFlight::CornerAt(cursor, portrait, full, 15), (Vec2{325, 255}));
    EXPECT_EQ(ItemDropFlight::CornerAt(cursor, portrait, full, 5), (Vec2{175, 685}));
    EXPECT_EQ(ItemDropFlight::CornerAt(cursor, portrait, full, 0), portrait);
    EXPECT_EQ(ItemDropFlight::SizeAt(full, 5), (Vec2{50, 30}));
}

TEST(QuantityPickerModel, GoesRound)
{
    using Step = void (QuantityPickerModel::*)();
    // Steps of five stop at 0 or 12 first and go round only from there: 10 goes to 12, and 12 to
    // 0.
    const struct {
        Step step;
        int from, to;
    } cases[] = {
        {&QuantityPickerModel::StepUp, 12, 0},    {&QuantityPickerModel::StepUp, 3, 4},
        {&QuantityPickerModel::StepDown, 0, 12},  {&QuantityPickerModel::StepDown, 3, 2},
        {&QuantityPickerModel::StepDown5, 3, 0},  {&QuantityPickerModel::StepDown5, 0, 12},
        {&QuantityPickerModel::StepDown5, 12, 7}, {&QuantityPickerModel::StepUp5, 10, 12},
        {&QuantityPickerModel::StepUp5, 12, 0},   {&QuantityPickerModel::StepUp5, 0, 5},
    };
    for (const auto& c : cases) {
        QuantityPickerModel picker(12);
        EXPECT_EQ(picker.Value, 12);
        picker.Value = c.from;
        (picker.*c.step)();
        EXPECT_EQ(picker.Value, c.to);
    }
    QuantityPickerModel picker(7);
    EXPECT_EQ(picker.Label(), "Give 7 (all)");
    picker.StepDown();
    EXPECT_EQ(picker.Label(), "Give 6");
    // A negative quantity is raised to 0, so the picker can only cancel.
    EXPECT_EQ(QuantityPickerModel(-3).Max, 0);
    EXPECT_EQ(QuantityPickerModel(-3).Label(), "None (cancel)");
}

} // namespace
