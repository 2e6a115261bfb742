/*
 * Checks how conditions rise, fall and are announced, and how they bear on health and stamina,
 * which together form one pool. Patient ties the parts together: ConditionEngine and StatEngine
 * change its conditions and stats, and the events raised on the way are written to Heard in their
 * order. NearDeath links both sides, since a used-up pool sets it and applying it brings the pool
 * down to 1. Announcements work apart from that, from numbered flags that are erased once handled.
 */
#include "engine/base/Errors.hpp"
#include "game/rules/party/CharacterHeal.hpp"
#include "game/rules/party/ConditionAnnouncements.hpp"
#include "game/rules/party/ConditionEngine.hpp"
#include "game/rules/party/StatEngine.hpp"

#include <gtest/gtest.h>
#include <set>

using namespace Quillmere;
using enum ActorCondition;
using ConditionEngine::ConditionChange;

namespace {

/// A character of 60 health and 40 stamina, and what was heard of it.
struct Patient {
    // The pool fills health first, so 80 gives 60 and 20. The handlers hold this, so a Patient
    // must stay where it was built; in a copy they would still write to the old object.
    explicit Patient(int pool = 100)
    {
        Health() = {.Base = static_cast<std::uint8_t>(std::min(pool, 60)), .Max = 60};
        Stamina() = {.Base = static_cast<std::uint8_t>(std::max(pool - 60, 0)), .Max = 40};
        _events[0] = Conditions.EventRaised.Connect([this](ActorCondition condition, bool began) {
            Heard += (began ? "+" : "-") + std::string(ConditionEngine::Info(condition).Name) + " ";
        });
        _events[1] = Conditions.NearDeathChanged.Connect([this] { Heard += "! "; });
    }

    ActorStat& Health() { return Stats[ActorAttribute::Health]; }
    ActorStat& Stamina() { return Stats[ActorAttribute::Stamina]; }
    int Pool() { return StatEngine::HealthPool(Health(), Stamina()); }
    ConditionChange Apply(ActorCondition condition, int amount, bool inCombat = false)
    {
        return ConditionEngine::Apply(Conditions, condition, amount, &Health(), &Stamina(), inCombat);
    }

    ActorStats Stats;
    ActorConditions Conditions;
    std::string Heard;

private:
    // Declared last and so destroyed first, while Conditions and Heard still exist.
    Connection _events[2];
};

TEST(ActorConditions, StayBetweenNothingAndAHundred)
{
    ActorConditions conditions;
    conditions.Set(Sick, 150);
    conditions.Set(Drunk, -5);
    EXPECT_EQ(conditions[Sick], 100);
    EXPECT_EQ(conditions[Drunk], 0);
    EXPECT_THROW(conditions[static_cast<ActorCondition>(7)], Errors::ArgumentOutOfRange);
    EXPECT_EQ(ActorConditions(conditions.ToSaveData())[Sick], 100);
}

TEST(ConditionEngine, TellsWhenAnIllnessBeginsAndEnds)
{
    Patient mira;
    EXPECT_EQ(mira.Apply(Poisoned, 30), (ConditionChange{.Rank = 30, .Appeared = true, .RaisesEvent = true}));
    EXPECT_EQ(mira.Apply(Poisoned, 5), (ConditionChange{.Rank = 35}));
    EXPECT_EQ(mira.Apply(Poisoned, 0), (ConditionChange{.Rank = 35}));
    // Drunk appears like the poison but raises no event, so it is missing from Heard.
    EXPECT_EQ(mira.Apply(Drunk, 10), (ConditionChange{.Rank = 10, .Appeared = true}));
    EXPECT_EQ(mira.Apply(Poisoned, -100), (ConditionChange{.Cleared = true, .RaisesEvent = true}));
    EXPECT_EQ(mira.Heard, "+Poisoned -Poisoned ");
}

TEST(ConditionEngine, NearDeathNothingElseCounts)
{
    Patient mira;
    mira.Apply(Sick, 20);
    mira.Heard.clear();
    // The collapse works even from full health: Sick goes, health drops to 1 and stamina to 0. In
    // a fight the condition's own event is held back, yet NearDeathChanged still fires.
    EXPECT_EQ(mira.Apply(NearDeath, 100, true), (ConditionChange{.Rank = 100, .Appeared = true, .Collapsed = true}));
    EXPECT_EQ(mira.Heard, "! ") << "in a fight nobody is told";
    EXPECT_FALSE(mira.Conditions.Has(Sick));
    EXPECT_EQ(mira.Health().Base, 1);
    EXPECT_EQ(mira.Stamina().Base, 0);

    mira.Apply(Drunk, 20);
    mira.Health().Base = 0;
    // The rank is at 100 already and can't rise, but the collapse is carried out again: Drunk goes
    // and the pool returns from 0 to 1.
    EXPECT_TRUE(mira.Apply(NearDeath, 5).Collapsed) << "once more";
    EXPECT_FALSE(mira.Conditions.Has(Drunk));
    EXPECT_EQ(mira.Pool(), 1);

    mira.Heard.clear();
    mira.Apply(NearDeath, -100);
    EXPECT_EQ(mira.Heard, "-Near-death ! ");
}

TEST(ConditionEngine, DrinkWeakensSkills)
{
    ActorConditions conditions;
    conditions.Set(Drunk, 50);
    // At rank 50 drink takes three tenths of Haggling, 24 of 80, and nothing of Strength.
    EXPECT_EQ(ConditionEngine::ApplyAttributePenalties(80, ActorAttribute::Haggling, conditions), 56);
    EXPECT_EQ(ConditionEngine::ApplyAttributePenalties(80, ActorAttribute::Strength, conditions), 80);
}

TEST(ConditionEngine, HealingSpeedsUpRecovery)
{
    ActorConditions conditions;
    const auto deltas = [&] {
        std::vector<int> all;
        for (const ActorCondition condition : AllActorConditions)
            all.push_back(ConditionEngine::HourlyDelta(condition, conditions));
        return all;
    };
    // No condition is present here, so a delta tells what an hour would do to a rank, not whether
    // there is one. Healing at rank 1 already turns the three rising ones into falling ones and
    // takes the fourth from -2 to -4.
    EXPECT_EQ(deltas(), (std::vector{1, 1, 1, -2, -3, 0, 0}));
    conditions.Set(Healing, 1);
    EXPECT_EQ(deltas(), (std::vector{-2, -1, -1, -4, -3, 0, 0}));

    EXPECT_EQ(ConditionEngine::RegenBonus(ActorConditions({.Sick = 1, .Poisoned = 1, .Starving = 1})), -6);
}

TEST(HealthPool, FillsHealthFirst)
{
    // Deltas are in 256ths of a point and cut toward zero, so -511 takes 1 point, not 2. The
    // target stops a gain but doesn't pull down a pool above it: 90 stays 90 with a target of 80.
    // NearDeath at 50 holds a gain of 20 points to 16. A pool of 0 counts as collapsed even with a
    // delta of 0.
    const struct {
        const char* what;
        int before;
        int delta;
        int targetPercent;
        int nearDeath;
        int after;
        bool collapsed;
    } cases[] = {
        {"a gain", 50, 20 * 256, 100, 0, 70, false},
        {"it stops at the top", 95, 20 * 256, 100, 0, 100, false},
        {"or where it is told to", 75, 20 * 256, 80, 0, 80, false},
        {"but takes nothing away", 90, 20 * 256, 80, 0, 90, false},
        {"half dead", 0, 20 * 256, 100, 50, 16, false},
        {"parts of a point are lost", 50, -511, 100, 0, 49, false},
        {"a loss", 80, -30 * 256, 100, 0, 50, false},
        {"the last point", 30, -30 * 256, 100, 0, 0, true},
        {"nothing is too much for the fallen", 0, 0, 100, 0, 0, true},
    };
    for (const auto& c : cases) {
        Patient mira(c.before);
        const auto change =
            StatEngine::ModifyHealthPool(mira.Health(), mira.Stamina(), c.delta, c.targetPercent, c.nearDeath);
        EXPECT_EQ(change.Pool, c.after) << c.what;
        EXPECT_EQ(change.Collapsed, c.collapsed) << c.what;
        EXPECT_EQ(mira.Health().Base, std::min(c.after, 60)) << c.what;
        EXPECT_EQ(mira.Stamina().Base, std::max(c.after - 60, 0)) << c.what;
    }
}

TEST(HealthPool, WhoeverUsesItUpIsNearDeath)
{
    Patient mira(20);
    mira.Apply(Sick, 20);
    // With the conditions passed in, the collapse also sets NearDeath to 100. The pool stays at 0
    // here until the cure below lifts it to 1.
    const auto change =
        StatEngine::ModifyHealthPool(mira.Health(), mira.Stamina(), -20 * 256, 100, 0, &mira.Conditions);
    EXPECT_TRUE(change.Collapsed);
    EXPECT_EQ(mira.Pool(), 0);
    EXPECT_EQ(mira.Conditions[NearDeath], 100);
    EXPECT_EQ(mira.Heard, "+Sick +Near-death ! ");
    mira.Apply(NearDeath, -100);
    EXPECT_EQ(mira.Pool(), 1) << "nobody is cured without any health";
}

TEST(CharacterHeal, CuresWhollyOrFillsUpFourFifths)
{
    // Exactly 100 is the full cure, which also ends Sick and returns true; 32767 fills the pool
    // but leaves Sick. An amount of 50 stops at 80 of 100, and NearDeath at 100 holds it to 1.
    const struct {
        const char* what;
        int pool;
        int nearDeath;
        int amount;
        int after;
        bool stillSick;
    } cases[] = {
        {"a full cure", 20, 0, 100, 100, false},    {"a cure also for the dying", 1, 100, 100, 100, false},
        {"a partial one", 20, 0, 50, 80, true},     {"which harms nobody", 95, 0, 50, 95, true},
        {"nor the healthy", 100, 0, 50, 100, true}, {"and helps the dying little", 0, 100, 50, 1, true},
        {"a temple's", 20, 0, 32767, 100, true},
    };
    for (const auto& c : cases) {
        Patient mira(c.pool);
        // Set writes the ranks directly; Apply would collapse the patient and disturb the pool
        // under test.
        mira.Conditions.Set(NearDeath, c.nearDeath);
        mira.Conditions.Set(Sick, 30);
        EXPECT_EQ(CharacterHeal::Apply(mira.Stats, &mira.Conditions, c.amount), c.amount == 100) << c.what;
        EXPECT_EQ(mira.Pool(), c.after) << c.what;
        EXPECT_EQ(mira.Conditions.Has(Sick), c.stillSick) << c.what;
    }
    Patient giant(0);
    giant.Stamina().Max = 200;
    CharacterHeal::Apply(giant.Stats, nullptr, 100);
    EXPECT_EQ(giant.Pool(), 127) << "there is only so much in one cure";
}

TEST(ConditionAnnouncements, NameTheFirstAndTheLast)
{
    // A key is 7320 + 7 * actor + condition. Actors 2 and 5 share condition 0 and make one
    // announcement with Count 2; condition 2 of actor 5 makes another. Condition 3 of actor 2 gets
    // none, but its flag is erased all the same.
    std::set<int> flags = {7320 + 2 * 7, 7320 + 5 * 7, 7320 + 5 * 7 + 2, 7320 + 2 * 7 + 3, 7320 + 4 * 7};
    const std::uint8_t party[] = {2, 0, 5};
    const auto announced = ConditionAnnouncements::Drain(
        party, [&](int key) { return flags.contains(key); }, [&](int key) { flags.erase(key); });
    EXPECT_EQ(announced, (std::vector<ConditionAnnouncements::Announcement>{
                             {.DialogId = 246, .FirstActor = 2, .SecondActor = 5, .Count = 2},
                             {.DialogId = 247, .FirstActor = 5, .SecondActor = -1, .Count = 1}}));
    EXPECT_EQ(flags, std::set{7320 + 4 * 7}) << "who isn't there is told later";
}

} // namespace
