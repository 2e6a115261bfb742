/*
 * Checks how numbered story keys are answered from a save's flags, the running game and the party,
 * and what writing to them changes. The fixture loads a small save whose values all differ, so
 * that an answer shows where it came from. The tests then change the shared game values directly
 * and read through the keys. Some written keys stay as overrides that answer first, others go
 * straight into the game.
 */
#include "game/core/session/StoryValues.hpp"

#include "engine/base/Random.hpp"
#include "game/core/session/IPartyAnswers.hpp"
#include "game/core/session/SessionValues.hpp"
#include "game/records/saves/SaveGameStateData.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {
// Answers follow from the number asked for, so that a wrong offset in a key shows. Key 50200 asks
// for object 200 and gets 400. Check 7 has no answer.
struct Party final : IPartyAnswers {
    std::optional<int> PartyCheckValue(int check) override { return check == 7 ? std::nullopt : std::optional(check); }
    int CountCarriedAcrossParty(int objectId) override { return 2 * objectId; }
    bool PartyCarriesNote(int note) override { return note == 5; }
};

class Story : public testing::Test {
protected:
    Story()
    {
        // 1063 bytes hold 8504 flags, eight to a byte. Flag 10 is bit 2 of byte 1, as 10 = 1 * 8 +
        // 2.
        save->GlobalFlags = Data(1063);
        save->GlobalFlags[1] = std::byte(1 << 2); // flag 10
        save->MiscStateData.DialogPrimaryActorNumber = 4;
        save->MiscStateData.Global30014Money = 50;
        save->MiscStateData.KeyObjectId = 8;
        save->MiscStateData.CreatureType = 9;
        story.Load(save);
    }

    std::shared_ptr<SaveGameStateData> save = std::make_shared<SaveGameStateData>();
    SessionValues game;
    Party party;
    // Declared after the game and the party it reads from. It sees later changes to both, so tests
    // may assign a whole new game.
    StoryValues story{game, party};
};
} // namespace

TEST_F(Story, KeysAskTheGame)
{
    // 20 * 1800 units of two seconds are 20 hours, the answer to key 30012. Gold of 123 gives 12
    // crowns for 30001 and 123 groats for 30002. Bit 3 of the palette mask answers to 52004.
    game = {.Progress = {.Chapter = 2, .PartyGold = 123, .GameTimeIn2Seconds = 20 * 1800},
            .Place = {.CurrentZone = 5},
            .Spells = {.PaletteEventMask = 0b1000}};
    // An empty value means that the key has no answer at all, which differs from 0. Key 40014 is
    // empty though the party would answer 14, so the checks end before it.
    const struct {
        int key;
        std::optional<int> value;
    } cases[] = {
        {30001, 12}, {30002, 123}, {30003, 1},   {30004, 4}, {30005, 4}, {30007, 2},  {30009, 1},  {30010, 0},
        {30012, 20}, {30019, 5},   {30020, 0},   {30021, 1}, {30029, 0}, {40001, 1},  {40013, 13}, {40007, {}},
        {40014, {}}, {50000, 0},   {50200, 400}, {51005, 1}, {51006, 0}, {52000, 0},  {52004, 1},  {52001, 0},
        {52007, {}}, {53000, 0},   {53001, 0},   {10, 1},    {11, 0},    {30008, {}},
    };
    for (const auto& c : cases)
        EXPECT_EQ(story.GetGlobalValue(c.key), c.value) << c.key;

    // An actor an event is about goes before the one from the save.
    game.Marching.EventActor = 0;
    EXPECT_EQ(story.GetGlobalValue(30004), 0);
}

TEST_F(Story, MoneyFitsTheOldNumbers)
{
    // Debt reads as no money, and both sums stop at 65535, the most that 16 bits hold. A million
    // in gold would be 100,000 crowns.
    for (const auto& [gold, crowns, groats] : {std::array{-5, 0, 0}, {1'000'000, 65535, 65535}}) {
        game.Progress.PartyGold = gold;
        EXPECT_EQ(story.GetGlobalValue(30001), crowns);
        EXPECT_EQ(story.GetGlobalValue(30002), groats);
        EXPECT_EQ(story.GetGlobalValue(30003), gold > 0);
    }
}

TEST_F(Story, TheSpeakerFollowsTheChapterIfHeIsThere)
{
    game.Marching.ActivePartyIndices = {1, 0, 4};
    // The comma sets the chapter before the key is asked.
    EXPECT_EQ((game.Progress.Chapter = 6, story.GetGlobalValue(30005)), 1) << "2 has left: the first speaks";
    game.Marching.ActivePartyIndices.clear(); // films are told again without a game
    for (const auto& [chapter, speaker] : {std::pair(0, 0), {1, 0}, {3, 4}, {9, 3}, {12, 3}}) {
        game.Progress.Chapter = chapter;
        EXPECT_EQ(story.GetGlobalValue(30005), speaker) << chapter;
    }
    game.Progress.Chapter = 1;
    game.Marching.ActivePartyIndices = {0, 3};
    // In chapter 1 actor 3 speaks if he is in the party, though without a party the answer is 0.
    EXPECT_EQ(story.GetGlobalValue(30005), 3);
}

TEST_F(Story, RandomKeysDrawEachTimeBelowTheirNumber)
{
    std::set<int> drawn;
    for (int i = 0; i < 100; i++)
        drawn.insert(story.GetGlobalValue(53004).value());
    // Key 53004 draws from 0 to 3. With even chances, 100 draws miss one of the four about once in
    // 10^12 runs.
    EXPECT_EQ(drawn, (std::set{0, 1, 2, 3}));
}

TEST_F(Story, WhatIsWrittenAnswersFirstOrChangesTheGame)
{
    game.Progress.LastRestTicks = 100;
    for (const auto& [key, value] :
         {std::pair(30001, 7), {30014, 20}, {11, 1}, {30006, 9}, {30007, 4}, {30016, 2}, {30017, 257}})
        story.SetGlobalValue(key, value);
    // Only these three are kept as overrides; the other four keys changed the game instead.
    EXPECT_EQ(story.DirtyGlobalFlags(), (std::map<int, int>{{11, 1}, {30001, 7}, {30014, 20}}));
    EXPECT_EQ(story.GetGlobalValue(30001), 7);
    EXPECT_EQ(game.Progress.LastRestTicks, 0);
    EXPECT_EQ(story.GetGlobalValue(30007), 4);
    EXPECT_EQ(game.Progress.PartyDeathState, 2);
    // The death state can be written through this key but not read.
    EXPECT_EQ(story.GetGlobalValue(30016), std::nullopt);
    // Of the 257 written, 1 arrives, which is its low byte.
    EXPECT_EQ(game.Progress.ChapterTransitionPending, 1);

    story.SetGlobalFlag(399, true);
    story.SetGlobalFlag(400, true);
    story.ClearChapterGlobals();
    EXPECT_EQ(story.GetGlobalValue(399), 1);
    EXPECT_EQ(story.GetGlobalValue(400), 0);
    // Three overrides from above and flag 399 make four. Clearing writes 4800 entries of its own,
    // flag 400 among them.
    EXPECT_EQ(story.DirtyGlobalFlags().size(), 4u + 4800);
}

TEST_F(Story, AnotherGameForgetsWhatWasLeftBehind)
{
    story.SetGlobalFlag(11, true);
    story.SetDialogKeyObjectId(1);
    story.SetDialogSecondaryActorId(2);
    story.SetDialogCreatureType(3);
    game.Marching.EventActor = 5;
    game.State.CameraLiftRequested = game.State.HotspotPassRequested = true;
    EXPECT_EQ(story.DialogKeyObjectId(), 1);

    // The save itself was not touched by the setters, so its own key object 8 comes back.
    story.Load(save);
    EXPECT_EQ(story.GetGlobalValue(11), 0);
    EXPECT_EQ(story.DialogKeyObjectId(), 8);
    EXPECT_EQ(story.DialogSecondaryActorId(), 0);
    EXPECT_EQ(story.DialogCreatureType(), 3); // but the last encounter's kind stays
    EXPECT_EQ(game.Marching.EventActor, -1);
    EXPECT_FALSE(game.State.CameraLiftRequested || game.State.HotspotPassRequested);

    // Without a save, flags have no answer instead of 0.
    story.Load(nullptr);
    EXPECT_EQ(story.GetGlobalValue(10), std::nullopt);
    EXPECT_EQ(story.DialogKeyObjectId(), 0);
}

} // namespace Quillmere
