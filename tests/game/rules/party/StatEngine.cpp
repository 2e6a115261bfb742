/*
 * Pins down how an actor's ability is read, changed and kept. Peek works a value out of Base, Max,
 * Modifier and the actor's health, and Get also leaves its answer in Effective. Modify moves Base,
 * Max and Experience in place and reports the change. RecalculateItemModifiers fills the Modifier
 * that effective reads add, and FromSaved and ToSaveData translate between a stat and its saved
 * bytes.
 */
#include "game/rules/party/StatEngine.hpp"

#include "engine/base/Errors.hpp"
#include "game/records/items/ObjectInfo.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using enum ActorAttribute;
using StatEngine::StatChange;

namespace {

TEST(StatEngine, ReadsWhatWoundsAndGoodsLeaveOfAnAbility)
{
    const ActorStat healthy{.Base = 50, .Max = 50};
    const ActorStat wounded{.Base = 20, .Max = 50};
    // At 20 of 50 health, Defense 61 gives 61 * 20 / 50 = 24.4, rounded up to 25. Stealth takes
    // half of that loss: 60 would fall to 24, and midway lies 42. Sums are held within limits, so
    // 6 - 9 ends at 0 and 95 + 20 at 100.
    const struct {
        const char* what;
        ActorStat stat;
        ActorAttribute attribute;
        const ActorStat* health;
        StatReadMode mode;
        int value;
    } cases[] = {
        {"as it is", {.Base = 60, .Max = 70}, Defense, &healthy, StatReadMode::Effective, 60},
        {"at best", {.Base = 60, .Max = 70, .Modifier = 9}, Defense, &wounded, StatReadMode::Maximum, 70},
        {"as it is kept", {.Base = 60, .Max = 70, .Modifier = 9}, Defense, &wounded, StatReadMode::Stored, 60},
        {"goods", {.Base = 60, .Max = 70, .Modifier = 9}, Defense, &healthy, StatReadMode::Effective, 69},
        {"bad goods", {.Base = 6, .Max = 70, .Modifier = -9}, Defense, &healthy, StatReadMode::Effective, 0},
        {"wounds, rounded up", {.Base = 61, .Max = 70}, Defense, &wounded, StatReadMode::Effective, 25},
        {"wounds weaken skills by half", {.Base = 60, .Max = 70}, Stealth, &wounded, StatReadMode::Effective, 42},
        {"without wounds", {.Base = 60, .Max = 70}, Stealth, &wounded, StatReadMode::Unscaled, 60},
        {"a mode that nobody knows", {.Base = 61, .Max = 70}, Defense, &wounded, StatReadMode{2}, 25},
        {"never learnt", {.Base = 60}, Barding, &healthy, StatReadMode::Effective, 0},
        {"everybody has some strength", {}, Strength, &healthy, StatReadMode::Effective, 1},
        {"a lock has its limits", {.Base = 95, .Max = 95, .Modifier = 20}, LockPicking, nullptr, {}, 100},
    };
    for (const auto& c : cases)
        EXPECT_EQ(StatEngine::Peek(c.stat, c.attribute, c.health, c.mode), c.value) << c.what;
    EXPECT_THROW(StatEngine::Peek({}, static_cast<ActorAttribute>(17), nullptr), Errors::ArgumentOutOfRange);
}

TEST(StatEngine, KeepsWhatItGaveInAByte)
{
    ActorStat health{.Base = 250, .Max = 250, .Effective = 9};
    // Makes 600 of 250. Get answers 500 here, and Effective keeps 250, not the 244 that 500 would
    // leave in a byte.
    const auto doubled = [](int value) { return value * 12 / 5; };
    // A read of the maximum skips the hook and must not disturb the last effective value.
    EXPECT_EQ(StatEngine::Get(health, Health, &health, StatReadMode::Maximum, doubled), 250);
    EXPECT_EQ(health.Effective, 9);
    EXPECT_EQ(StatEngine::Get(health, Health, &health, StatReadMode::Effective, doubled), 500);
    EXPECT_EQ(health.Effective, 250);
}

TEST(StatEngine, AbilitiesGrowAndShrinkIn256ths)
{
    // Stats list Base, Max and Experience, which counts 256ths of a point. A use of ArmorCraft at
    // 40 adds 79, so 200 + 79 = 279 carries one point into Base, lifts Max along and leaves 23.
    // PercentOfCurrent takes 2560 as 10 percent, so 30 gains 3. PercentOfRemaining gives 26 for
    // each point short of 100, not of Max: 70 * 26 = 1820, or 7 points and 28.
    const struct {
        const char* what;
        ActorStat before;
        ActorAttribute attribute;
        std::int64_t delta;
        StatChangeMode mode;
        int bonus;
        ActorStat after;
        // The value comes first, then three flags. A loss leaves the second one false, and a lost
        // point of Health leaves the third false too.
        StatChange change;
    } cases[] = {
        {"a use", {40, 40, 0}, ArmorCraft, 1, StatChangeMode::SkillUse, 0, {40, 40, 79}, {40}},
        {"a studied use", {40, 40, 0}, ArmorCraft, 1, StatChangeMode::SkillUse, 26, {40, 40, 118}, {40}},
        {"the use that counts",
         {40, 40, 200},
         ArmorCraft,
         1,
         StatChangeMode::SkillUse,
         0,
         {41, 41, 23},
         {41, true, true, true}},
        {"nothing to learn yet", {5, 5, 0}, Assessment, 1, StatChangeMode::SkillUse, 0, {5, 5, 0}, {5}},
        {"never learnt", {5, 0, 0}, Barding, 9999, StatChangeMode::Absolute, 0, {5, 0, 0}, {0}},
        {"a hundred is all", {100, 100, 0}, Stealth, 5120, {}, 0, {100, 100, 0}, {100}},
        {"health grows further", {245, 245, 0}, Health, 5120, {}, 0, {250, 250, 0}, {250, true, true, true}},
        {"the smallest loss", {30, 40, 0}, Defense, -1, {}, 0, {30, 40, 255}, {30}},
        {"a lost point is news", {30, 40, 0}, Defense, -256, {}, 0, {29, 40, 0}, {29, true, false, true}},
        {"but not of health", {30, 40, 0}, Health, -256, {}, 0, {29, 40, 0}, {29, true, false, false}},
        {"more than there is", {30, 40, 0}, Speed, -25600, {}, 0, {1, 40, 0}, {1, true, false, true}},
        {"a tenth of it",
         {30, 40, 0},
         Defense,
         2560,
         StatChangeMode::PercentOfCurrent,
         0,
         {33, 40, 0},
         {33, true, true, true}},
        {"and of what is missing",
         {30, 40, 0},
         Defense,
         26,
         StatChangeMode::PercentOfRemaining,
         0,
         {37, 40, 28},
         {37, true, true, true}},
    };
    for (const auto& c : cases) {
        ActorStat stat = c.before;
        EXPECT_EQ(StatEngine::Modify(stat, c.attribute, c.delta, c.mode, c.bonus), c.change) << c.what;
        EXPECT_EQ(stat, c.after) << c.what;
    }
}

TEST(StatEngine, GoodsHelpAlsoInThePack)
{
    ObjectInfoSet objects;
    objects.Items = {
        {.EquipAttributeMask = ActorAttributeFlag::Stealth, .EquipModifierAmount = 10, .Number = 90},
        {.EquipAttributeMask = static_cast<ActorAttributeFlag>(8 | 16), .EquipModifierAmount = -7, .Number = 5},
        {.EquipAttributeMask = ActorAttributeFlag::Speed, .EquipModifierAmount = 100, .Number = 6},
    };
    ActorStats stats;
    stats[Health].Modifier = 3;
    // Two of number 90 help once and give 10, while two of number 5 add up to -14. Two of number 6
    // make 200, held at 127, the top of a signed byte. Number 77 has no record and is passed over.
    const int carried[] = {90, 5, 90, 5, 6, 6, 77};
    StatEngine::RecalculateItemModifiers(stats, carried, objects);
    // The 3 from before is gone, because modifiers are built anew and not added to.
    EXPECT_EQ(stats[Health].Modifier, 0);
    EXPECT_EQ(stats[Stealth].Modifier, 10);
    EXPECT_EQ(stats[Strength].Modifier, -14);
    EXPECT_EQ(stats[Defense].Modifier, -14);
    EXPECT_EQ(stats[Speed].Modifier, 127);
}

TEST(StatEngine, SavesGiveAbilitiesBack)
{
    SaveGameActorData actor;
    // 0xFB is 251 as an unsigned byte but has to be read as the signed -5, and to be written back
    // unchanged.
    actor.Stealth = {.Maximum = 50, .Current = 40, .CurrentEffective = 35, .Experience = 7, .Modifier = 0xFB};
    const ActorStat stealth = StatEngine::FromSaved(actor)[Stealth];
    EXPECT_EQ(stealth, (ActorStat{.Base = 40, .Max = 50, .Experience = 7, .Modifier = -5, .Effective = 35}));
    EXPECT_EQ(stealth.ToSaveData(), actor.Stealth);
}

} // namespace
