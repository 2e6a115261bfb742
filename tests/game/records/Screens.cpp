/*
 * Checks the rules behind screen elements: which icon and sound an element uses, how a whole
 * screen is stored as Json, and which mouse button counts for a click.
 */
#include "game/records/screens/MenuClickButton.hpp"
#include "game/records/screens/UserInterface.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(UiElement, IconsLieInTwoFiles)
{
    // Up to 50 the number is halved, even ones going to the first file and odd ones to the second.
    // Beyond that the files change places: 51 is in the first and 52 in the second, both as 26.
    // Halving rounds down, so -1 stays -1.
    const std::pair<int, const char*> cases[] = {
        {6, "BICONS1.BMX#3"},   {7, "BICONS2.BMX#3"},   {49, "BICONS2.BMX#24"}, {50, "BICONS1.BMX#25"},
        {51, "BICONS1.BMX#26"}, {52, "BICONS2.BMX#26"}, {-1, "BICONS2.BMX#-1"},
    };
    for (const auto& [combined, key] : cases)
        EXPECT_EQ(UiElement::IconKeyForCombined(combined), key);
}

TEST(UiElement, Sounds)
{
    // Bit 0 of the flags silences the press and bit 1 the release, so 3 is mute and 4 has both. A
    // click sound of 0 stands for 83.
    const struct {
        int flags, sound;
        std::optional<int> press, release;
    } cases[] = {{0, 0, 83, 83}, {1, 0, {}, 83}, {2, 48, 48, {}}, {3, 48, {}, {}}, {4, 48, 48, 48}};
    for (const auto& c : cases) {
        const UiElement element{.SoundFlags = c.flags, .ClickSound = c.sound};
        EXPECT_EQ(element.PressSound(), c.press) << c.flags;
        EXPECT_EQ(element.ReleaseSound(), c.release) << c.flags;
    }
}

TEST(UserInterface, StandsInDocuments)
{
    UserInterface screen{
        .Colorset = Colorset::Menu,
        .MenuEntries = {{.ElementType = ElementType::CompassWindow, .LabelOffset = -1}, {.Label = "Save"}},
        .Frame = {1600, 1200},
        .Inventory = InventoryLayout(),
        .Id = "REQ_INV.DAT",
    };
    screen.Inventory->ShopPageSize = 8;
    EXPECT_EQ(FromJson<UserInterface>(ToJson(screen)), screen);

    // Fields absent from the text keep their defaults, even inside an object that is given in
    // part.
    const auto partial = FromJson<UserInterface>(Json::Parse(R"({"Inventory": {"DragThreshold": 7.5}})"));
    EXPECT_EQ(partial.Frame, DesignFrame());
    EXPECT_EQ(partial.Inventory->DragThreshold, 7.5f);
    EXPECT_EQ(partial.Inventory->GridArea.Grid->Columns, 7);
}

TEST(MenuClickButton, PrimaryComesFirst)
{
    // With both buttons down the primary one wins; a secondary click is recognised but doesn't
    // act.
    EXPECT_EQ(MenuClickButton::Resolve(true, true), MenuClickButton::Primary);
    EXPECT_EQ(MenuClickButton::Resolve(false, true), MenuClickButton::Secondary);
    EXPECT_EQ(MenuClickButton::Resolve(false, false), MenuClickButton::None);
    EXPECT_FALSE(MenuClickButton::IsActing(MenuClickButton::Secondary));
}

} // namespace
