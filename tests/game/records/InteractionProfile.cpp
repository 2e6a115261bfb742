/*
 * Checks how a profile and the container under a click together settle the dialogue number.
 */
#include "game/records/world/InteractionProfile.hpp"
#include "game/records/saves/SaveGameContainerData.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(InteractionDialogResolver, PicksTheDialogueOfAClick)
{
    const InteractionProfile& chest = InteractionProfileTable::Find(WorldEntityType::Corpse)->Profile;
    SaveGameContainerData body{.ContainerType = SaveGameContainerType::Corpse};
    const auto resolve = [&](const SaveGameContainerData* container, bool isPrimary) {
        return InteractionDialogResolver::Resolve(chest, container, isPrimary);
    };
    // A click that isn't primary takes 94 from the profile and ignores the container, even one
    // with its own dialogue.
    EXPECT_EQ(resolve(nullptr, false), 94);
    EXPECT_EQ(resolve(nullptr, true), 154);
    EXPECT_EQ(resolve(&body, true), 78);
    // An id of 0 counts as not set, so the profile's 78 for a matching container stays in force;
    // 91 replaces it.
    body.DialogData = {.DialogId = 0};
    EXPECT_EQ(resolve(&body, true), 78);
    body.DialogData->DialogId = 91;
    EXPECT_EQ(resolve(&body, true), 91);
    EXPECT_EQ(resolve(&body, false), 94);
    body.ContainerType = SaveGameContainerType::Bag;
    EXPECT_EQ(resolve(&body, true), 154);

    EXPECT_EQ(InteractionProfileTable::Find(WorldEntityType::Ground), nullptr);
}
