/*
 * Leads a party through ten days of a game session and compares what it is told with an expected
 * journal. The fixture owns the session, the upkeep service built on it and the scripted dialogs.
 * Walk and Camp both go through Pass, which moves the clock on by an hour and then plays the
 * announcements. Each dialog shown reaches OnShown, which adds a line to journal.
 */
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/PartyUpkeepService.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedDialogs.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

class Journey : public testing::Test {
protected:
    Journey()
    {
        BeginSampleGame(*session);
        // The party counts as just rested, so its need for rest is measured from the start of the
        // test.
        session->Progress.LastRestTicks = session->Progress.GameTimeIn2Seconds;
        // The first day is read once, when the handler is made, so the sample's starting day
        // becomes Day 1. An id that is missing from news makes at throw, so an unexpected dialog
        // can't slip by.
        dialogs->OnShown = [this, firstDay = session->Clock.Day()](int id) {
            const int day = session->Clock.Day() - firstDay + 1;
            const std::string who = id == 64 ? "all" : session->Party.NameOf(session->Marching.EventActor);
            const std::map<int, const char*> news{
                {63, "starves"}, {64, "need a rest"}, {65, "collapses"}, {246, "is sick"}};
            journal += fmt::format("Day {}, {}:00: {} {}\n", day, session->Clock.HourOfDay(), who, news.at(id));
        };
    }

    struct Food {
        int good = 0;
        int spoiled = 0;
    };

    /// All the food that a member has.
    void Pack(int character, const Food& food)
    {
        auto& items = session->Containers.GetActorInventory(character)->Items;
        // Food from before goes first, so the counts given are all there is; a count of 0 adds no
        // stack.
        std::erase_if(items, [](const RuntimeItemPtr& item) { return item->ObjectId >= 72 && item->ObjectId <= 74; });
        for (const auto& [object, count] : {std::pair(72, food.good), std::pair(74, food.spoiled)}) {
            if (count > 0)
                items.push_back(std::make_shared<RuntimeItem>(
                    RuntimeItem{static_cast<std::uint8_t>(object), static_cast<std::uint8_t>(count)}));
        }
    }

    void Walk(int hours) { Pass(hours, 0); }
    void Camp(int hours)
    {
        Pass(hours, UpkeepEngine::PartialRestQuality);
        // Set when the camp is over, so the time since the last rest still grows while it lasts.
        session->Progress.LastRestTicks = session->Progress.GameTimeIn2Seconds;
    }
    void Pass(int hours, int restQuality)
    {
        upkeep->RestQuality = restQuality;
        // A single jump would stamp the announcements of several hours with the last hour.
        for (int i = 0; i < hours; i++) {
            session->Clock.AdvanceHours(1);
            EXPECT_TRUE(upkeep->PlayAnnouncementsAsync(dialogs).IsDone());
        }
    }

    std::shared_ptr<GameSession> session = std::make_shared<GameSession>();
    std::shared_ptr<PartyUpkeepService> upkeep = std::make_shared<PartyUpkeepService>(session);
    std::shared_ptr<ScriptedDialogs> dialogs = std::make_shared<ScriptedDialogs>();
    std::string journal; // what the party is told, and when
};

} // namespace

TEST_F(Journey, TenDaysOnTheRoad)
{
    constexpr int tansy = 0, borage = 1, sorrel = 2;
    Pack(tansy, {.good = 10});
    Pack(borage, {.good = 3, .spoiled = 10});
    Pack(sorrel, {.good = 7}); // who is ill at first
    for (int day = 1; day <= 10; day++) {
        const bool marchesAtNight = day == 5;
        // Both splits make 24 hours, so each round ends at the same hour of the day.
        Walk(marchesAtNight ? 20 : 14);
        Camp(marchesAtNight ? 4 : 10);
    }
    // Sorrel's 7 rations cover the midnights that open Days 2 to 8, so starving begins on Day 9.
    EXPECT_EQ(journal, "Day 5, 23:00: all need a rest\n"
                       "Day 6, 0:00: all need a rest\n"
                       "Day 6, 0:00: Borage is sick\n"
                       "Day 6, 1:00: all need a rest\n"
                       "Day 6, 2:00: all need a rest\n"
                       "Day 9, 0:00: Sorrel starves\n"
                       "Day 10, 10:00: Sorrel collapses\n"
                       "Day 11, 0:00: Sorrel starves\n");
    EXPECT_EQ(session->Containers.CountCarriedBy(tansy, 72), 0);
    // 3 good and 7 spoiled rations make ten days of meals, which leaves 3 of the 10 spoiled ones.
    EXPECT_EQ(session->Containers.CountCarriedBy(borage, 74), 3);
    EXPECT_EQ(session->Party.EffectivePool(tansy), 94) << "a camp doesn't make up for the night";
    EXPECT_EQ(session->Party.EffectivePool(sorrel), 1);
}

} // namespace Quillmere
