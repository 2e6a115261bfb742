/*
 * Saves a sample game through the asynchronous service and reads the outcome back from disk. A
 * save is started as a task, the session may change or frames may pass meanwhile, and the task is
 * then finished or abandoned. What counts is the name and the money found in the slot, which tell
 * which state of the session was written.
 */
#include "game/core/saves/SaveGameService.hpp"

#include "engine/base/ProcessWide.hpp"
#include "game/core/saves/SaveGameDirectoryService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedResources.hpp"
#include "tests/support/TestFolder.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {
class Saving : public testing::Test, public TestLoop {
protected:
    Saving()
    {
        BeginSampleGame(*session);
        saves->CreateDirectory("A");
    }

    Task<bool> Save(int slot, std::string name) { return service->SaveAsync("A.G01", slot, std::move(name)); }
    /// The name and the money of the save in a slot; empty when none is listed.
    std::string In(int slot)
    {
        for (const SaveSlotInfo& info : saves->ListSlots("A.G01")) {
            if (info.SlotIndex != slot)
                continue;
            Stream file = Stream::Open(info.FullPath);
            return fmt::format("{}, {}", info.DisplayName,
                               SaveGameExtractor::Extract("", file).Data->StateData.PartyGold);
        }
        return {};
    }

    TestFolder folder;
    LogLines log;
    std::shared_ptr<GameSession> session = std::make_shared<GameSession>();
    std::shared_ptr<SaveGameDirectoryService> saves = std::make_shared<SaveGameDirectoryService>(folder);
    std::shared_ptr<SaveGameService> service =
        std::make_shared<SaveGameService>(session, saves, std::make_shared<ScriptedResources>());
};
} // namespace

TEST_F(Saving, WhatIsReportedAsSavedIsListed)
{
    // Success has to agree with the list for each pair. Slots -1 and 100 and the blank name in
    // slot 2 leave nothing, so two saves remain: slots 0 and 1.
    for (const auto& [slot, name] :
         {std::pair(1, "By the boat"), {0, ""}, {0, "Copied Bookmark"}, {-1, "Below"}, {100, "Beyond"}, {2, "  "}})
        EXPECT_EQ(Finish(Save(slot, name)), !In(slot).empty()) << slot << " '" << name << "'";
    EXPECT_EQ(saves->ListSlots("A.G01").size(), 2u);
}

TEST_F(Saving, HoldsTheGameThatWasSaved)
{
    session->Progress.PartyGold = 77;
    // The state is taken when the call is made, not when the task is finished, so 77 is written
    // although the session is replaced on the next line.
    const Task<bool> saving = Save(1, "Mine");
    BeginSampleGame(*session); // another game, before the first one is written
    EXPECT_TRUE(Finish(saving));
    EXPECT_EQ(In(1), "Mine, 77");
    EXPECT_FALSE(session->SavedAt()) << "its bookmark would take the other's place";
}

TEST_F(Saving, AGameThatIsLostIsNotSaved)
{
    session->Progress.PartyDeathState = 1;
    EXPECT_FALSE(Finish(Save(1, "Too late")));
    // The party is still marked dead here; the pending chapter alone turns the refusal into a
    // save.
    session->Progress.ChapterTransitionPending = 1; // the next chapter heals
    EXPECT_TRUE(Finish(Save(1, "In time")));
}

TEST_F(Saving, TheLastOfTwoBookmarksStays)
{
    session->Progress.PartyGold = 1;
    const Task<bool> first = Save(0, "Copied Bookmark");
    // Lets the first save get under way, so that the second one starts while it may still be at
    // work.
    Frames(3);
    session->Progress.PartyGold = 2;
    const Task<bool> second = Save(0, "Copied Bookmark");
    // The later task is finished first, yet the earlier one must not put its 1 over the 2.
    EXPECT_TRUE(Finish(second) && Finish(first));
    EXPECT_EQ(In(0), "Bookmark, 2");
}

TEST_F(Saving, WhoeverQuitsAtOnceStillHasTheSave)
{
    session->Progress.PartyGold = 1;
    const Task<bool> saving = Save(1, "At last");
    Frames(3);
    // The task hasn't been finished by anyone at this point, so the reset itself has to see the
    // write through.
    ResetProcess();
    EXPECT_EQ(In(1), "At last, 1");
}

} // namespace Quillmere
