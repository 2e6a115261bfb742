/*
 * Checks the light levels of the world and, apart from them, the rules by which a stash is lost.
 * The hour, the place and whatever burns are resolved to a tint, a tint level and a light level;
 * lamps change in their last minutes, and PaletteBlend turns a level into colour. The stash test
 * changes one chest step by step, so its checks depend on their order.
 */
#include "game/world/model/rules/WorldLight.hpp"

#include "game/records/saves/SaveGameContainerLockData.hpp"
#include "game/records/saves/SaveGameContainerType.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/world/model/rules/StashDecay.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace DynamicLighting;

namespace {

constexpr std::int64_t At(int hour, int ticks = 0)
{
    // Negative ticks reach the last moment before an hour: At(8, -1) is 14399.
    return hour * 1800 + ticks;
}

TEST(WorldLight, FollowsTheHourAndWhatBurns)
{
    EXPECT_EQ(DaylightLevel::At(At(4)), 15);
    EXPECT_EQ(DaylightLevel::At(At(8, -1)), 63);
    EXPECT_EQ(DaylightLevel::At(At(17, -1)), 64);
    EXPECT_EQ(DaylightLevel::At(At(20, -1)), 16);
    const struct {
        const char* what;
        bool isUnderground;
        int hour;
        Lights lights;
        Lighting lighting;
    } cases[] = {
        {"noon", false, 12, {}, {Tint::None, 0, 64}},
        {"a torch at midnight", false, 0, {.Item = 49}, {Tint::ItemLight, 37, 64}},
        {"a spell wins over it", false, 0, {.Gloamveil = 20, .Item = 49}, {Tint::Gloamveil, 30, 64}},
        {"the mine", true, 12, {}, {Tint::None, 50, 15}},
        {"a candle in it", true, 12, {.WickShine = 49}, {Tint::Candle, 50, 64}},
    };
    for (const auto& c : cases)
        EXPECT_EQ(Resolve(c.isUnderground, Mode::Zone, At(c.hour), c.lights), c.lighting) << c.what;
    EXPECT_EQ(Resolve(false, Mode::Extended, At(12), {}).FirstLitEntry, 16);
}

TEST(WorldLight, LampsWaneInTheirLastMinutes)
{
    using enum LightSourceDecay::Source;
    for (const auto source : {Item, WickShine, Gloamveil}) {
        // The first pair is spelled out because a list of bare braces has no type to deduce.
        for (const auto& [minutes, level] : {std::pair(60, 49), {8, 49}, {7, 49}, {5, 25}, {1, 1}, {0, 0}})
            EXPECT_EQ(LightSourceDecay::LevelFor(source, minutes, 1), level) << minutes;
    }
    // Wyrmlight runs the other way: its level climbs to 64 as it ends, where the other sources
    // fall to 0.
    for (const auto& [minutes, level] : {std::pair(20, 9), {8, 9}, {7, 1}, {1, 49}, {0, 64}})
        EXPECT_EQ(LightSourceDecay::LevelFor(Wyrmlight, minutes, 1), level) << minutes;
}

TEST(WorldLight, LevelsMoveThePalette)
{
    const struct {
        // The level is the share of the source out of 64: 0 to 63 at level 1 gives 63 * 63 / 64 =
        // 62.02, hence 62. Level 0 is the exception and leaves the source as it is, like 64.
        int source, target, level, channel;
    } cases[] = {{10, 0, 32, 5}, {10, 0, 63, 10}, {10, 50, 0, 10}, {0, 63, 1, 62}, {10, 50, 64, 10}};
    for (const auto& c : cases)
        EXPECT_EQ(PaletteBlend::Channel(c.source, c.target, c.level), c.channel) << c.level;
    // The tint's share is what the level lacks to 64: 64 - 37 = 27.
    EXPECT_FLOAT_EQ(PaletteBlend::ShareOf(37), 27 / 64.f);
    EXPECT_EQ(PaletteBlend::ShareOf(64), 0);
}

TEST(StashDecay, TakesWhatLiesNearHouses)
{
    constexpr int now = 10 * 43200;
    RuntimeContainer chest;
    chest.Items = {std::make_shared<RuntimeItem>()};
    chest.DataTypes = SaveGameContainerDataType::Timestamp;
    // Three whole days of 43200 ticks have passed. The last check goes back to one tick less than
    // a day, for which the score is 0.
    chest.Timestamp = now - 3 * 43200;
    chest.Params = std::make_unique<SaveGameContainerLockData>(SaveGameContainerLockData{.Difficulty = 4});
    const StashDecay::NearbyEntity around[] = {{WorldEntityType::Well, 10000, 0}, {WorldEntityType::Fern, 0, 500}};
    const auto decide = [&](int roll) { return StashDecay::Decide(chest, now, false, around, roll, false); };
    // A roll must lie below the score: 4328 takes the stash and 4329, the score itself, leaves it.
    EXPECT_EQ(decide(4328), (StashDecay::Verdict{false, 4329, true}));
    EXPECT_EQ(decide(4329), (StashDecay::Verdict{false, 4329, false}));
    // The flag lowers the score from 4329 to 78 with all else unchanged.
    chest.Params->Flags = 4;
    EXPECT_EQ(decide(0).Score, 78);
    EXPECT_TRUE(StashDecay::Decide(chest, now, true, around, 0, true).Exempt) << "a fight is on";
    chest.Timestamp = now - 43199;
    EXPECT_EQ(decide(0).Score, 0);
}

} // namespace
