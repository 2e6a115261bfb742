/*
 * Checks the container records of a saved game, from the rules on a single record up to the search
 * for the one at a given place. The search is handed both the save's tables, kept by zone, and a
 * fixed set of objects, and prefers the save where both match. The last test follows a click from
 * an entity's profile, by way of an optional container, to a dialogue number.
 */
#include "game/records/ContainerLocator.hpp"
#include "game/records/FixedObjectSet.hpp"
#include "game/records/locations/GdsSceneRules.hpp"
#include "game/records/saves/SaveGameZoneContainerData.hpp"
#include "game/records/world/InteractionProfile.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(SaveGameContainerData, KnowsItsOwnerSceneAndFund)
{
    SaveGameContainerData container{.ContainerType = SaveGameContainerType::Inventory};
    container.Location.ActorNumber = 3;
    // Actor numbers count from 1 and indices from 0, so actor 3 has index 2, and actor 0 stands
    // for no owner.
    EXPECT_EQ(container.OwnerCharacterIndex(), 2);
    container.Location.ActorNumber = 0;
    EXPECT_EQ(container.OwnerActorNumber(), std::nullopt);
    // The type counts as well: the same actor number 3 gives no owner in an NpcInventory.
    container = {.Location = {.ActorNumber = 3}, .ContainerType = SaveGameContainerType::NpcInventory};
    EXPECT_EQ(container.OwnerActorNumber(), std::nullopt);

    // The letter is a number counted from A, so 2 becomes B; a letter of zero means there is no
    // file to name.
    EXPECT_EQ((SaveGameContainerEncounterData{.GdsNumber = 12, .GdsLetter = 2}.GdsFilename()), "GDS12B.DAT");
    EXPECT_EQ((SaveGameContainerEncounterData{.GdsNumber = 12}.GdsFilename()), std::nullopt);

    const SaveGameContainerShopData inn{.BardingReward = 3, .BaseBardingReward = 30, .LastRestockChapter = 1};
    EXPECT_EQ(inn.WithBardingFundRestockedFor(1), inn);
    // Chapter 5 lifts the fund to 36, above its base of 30, and notes the chapter. A second call
    // for a chapter already noted changes nothing, as the line for chapter 1 shows.
    EXPECT_EQ(inn.WithBardingFundRestockedFor(5).BardingReward, 36);
    EXPECT_EQ(inn.WithBardingFundRestockedFor(5).LastRestockChapter, 5);
    EXPECT_EQ(GdsSceneRules::RestockedBardingFund(251, 1), 250);
}

TEST(ContainerLocator, TheSaveWinsOverWhatTheWorldBeganWith)
{
    const auto at = [](int zone, int minChapter, int maxChapter, int items) {
        SaveGameContainerData container;
        container.Location = {.Zone = static_cast<std::uint8_t>(zone),
                              .MinChapter = static_cast<std::uint8_t>(minChapter),
                              .MaxChapter = static_cast<std::uint8_t>(maxChapter),
                              .X = 100,
                              .Y = 200};
        container.NumberOfItems = static_cast<std::uint8_t>(items);
        return container;
    };
    SaveGameZoneContainerStateData state;
    // The chest with 11 items names zone 1 but lies in the table of zone 2, so neither a search in
    // zone 1 nor one in zone 2 may return it.
    state.Zones = {{1, 0, {at(1, 1, 3, 10)}}, {2, 0, {at(1, 1, 9, 11)}}};
    const FixedObjectSet shipped{"OBJFIXED.DAT", {at(2, 0, 15, 20), at(1, 0, 15, 21)}};
    const auto itemsAt = [&](int zone, int chapter, int x = 100) {
        const auto* found = ContainerLocator::FindContainerAtLocation(&state, &shipped, zone, x, 200, chapter);
        return found ? found->NumberOfItems : -1;
    };
    // Chest 21 fits too, with its chapters 0 to 15, yet the save's answer comes first.
    EXPECT_EQ(itemsAt(1, 3), 10);
    EXPECT_EQ(itemsAt(1, 4), 21); // the save's chest has gone; one in another zone's table doesn't count
    EXPECT_EQ(itemsAt(2, 4), 20);
    EXPECT_EQ(itemsAt(1, 3, 101), -1);
    EXPECT_EQ(ContainerLocator::FindContainerAtLocation(nullptr, nullptr, 1, 100, 200, 3), nullptr);
}

TEST(InteractionDialogResolver, PicksTheDialogueOfAClick)
{
    const InteractionProfile& chest = InteractionProfileTable::Find(WorldEntityType::Corpse)->Profile;
    SaveGameContainerData body{.ContainerType = SaveGameContainerType::Corpse};
    const auto resolve = [&](const SaveGameContainerData* container, bool isPrimary) {
        return InteractionDialogResolver::Resolve(chest, container, isPrimary);
    };
    EXPECT_EQ(resolve(nullptr, false), 94);
    EXPECT_EQ(resolve(nullptr, true), 154);
    EXPECT_EQ(resolve(&body, true), 78);
    body.DialogData = {.DialogId = 0};
    EXPECT_EQ(resolve(&body, true), 78);
    body.DialogData->DialogId = 91;
    EXPECT_EQ(resolve(&body, true), 91);
    EXPECT_EQ(resolve(&body, false), 94);
    // With a type other than the profile's, the body is passed over together with its dialogue 91,
    // and the click gets the same 154 as one without a container.
    body.ContainerType = SaveGameContainerType::Bag;
    EXPECT_EQ(resolve(&body, true), 154);

    EXPECT_EQ(InteractionProfileTable::Find(WorldEntityType::Ground), nullptr);
}
