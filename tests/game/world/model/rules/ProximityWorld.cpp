/*
 * Pins down, with small made-up worlds, how map things near a viewer are ordered, filtered and
 * asked about ground and height. The sorting test compares the real sort with a plain rewrite on
 * random lists, and the scan test walks a table of limits. The remaining tests build entries with
 * Model, put them into a ProximityWorld and question it directly or through the view that From
 * returns. Such a view keeps what it saw, so a later change to the world shows only in a view
 * taken afterwards.
 */
#include "game/world/model/rules/ProximityWorld.hpp"

#include "engine/base/Random.hpp"
#include "game/records/rules/TravelTables.hpp"
#include "game/world/model/rules/DrawOrder.hpp"
#include "game/world/model/rules/EncounterTables.hpp"
#include "game/world/model/rules/ProximityScan.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

// Gives both the extent and the two box radii the same radius, so one number sets how far a thing
// reaches. Without ground the region list stays empty, which is how the shut door below has
// nothing to stand on.
std::shared_ptr<const ZoneTableEntry> Model(WorldEntityType kind, int radius, int priority, bool hasGround = true)
{
    ZoneTableEntry model;
    model.Dat.EntityType = kind;
    model.Dat.DrawPriority = static_cast<std::uint8_t>(priority);
    model.Dat.Extent = radius;
    model.Gid.XRadius = model.Gid.YRadius = static_cast<std::int16_t>(radius);
    model.Gid.Flags = 1; // the whole box
    // The 7 is added to an entity's ZBase in the heights expected below, so a base of 200 gives
    // 207.
    if (hasGround)
        model.Gid.Regions.push_back({.BaseElevation = 7});
    return std::make_shared<const ZoneTableEntry>(std::move(model));
}

/// As the old game sorted: what was picked changed places with what stood there.
void SortPlainly(std::vector<DrawOrder::Thing>& things)
{
    // Counts the things of non-zero priority, which gather at the front. It never runs ahead of
    // the loop, so a swap cannot disturb what is still to be visited. Swapping is not stable:
    // priorities 0, 2, 0, 3 of a, b, c, d end as b, d, c, a, with c now before a.
    std::size_t first = 0;
    for (auto& thing : things) {
        if (thing.priority != 0)
            std::swap(thing, things[first++]);
    }
    const auto select = [&](std::size_t from, std::size_t to, auto key) {
        // Written as i + 1 < to, since to - 1 would wrap around for an empty range.
        for (std::size_t i = from; i + 1 < to; i++) {
            std::size_t largest = i;
            for (std::size_t j = i + 1; j < to; j++) {
                // The strict comparison keeps the first of equal keys, which settles how ties come
                // out.
                if (key(things[j]) > key(things[largest]))
                    largest = j;
            }
            std::swap(things[i], things[largest]);
        }
    };
    // The front part runs from high to low priority, the rest from far to near.
    select(0, first, [](const DrawOrder::Thing& thing) { return std::int64_t{thing.priority}; });
    select(first, things.size(), [](const DrawOrder::Thing& thing) { return thing.distance; });
}

TEST(DrawOrder, IsTheOldOneTiesIncluded)
{
    // The fixed seed repeats the same lists on each run, so a failing round can be found again.
    Random random(3);
    for (int round = 0; round < 300; round++) {
        std::vector<DrawOrder::Thing> things(static_cast<std::size_t>(random.Next(40)));
        for (std::size_t i = 0; i < things.size(); i++)
            things[i] = {static_cast<int>(i), std::max(random.Next(5) - 1, 0), random.Next(6)};
        // Copied before the real sort, as both must start from the same order for the ties to
        // agree.
        auto plainly = things;
        SortPlainly(plainly);
        DrawOrder::Sort(things);
        ASSERT_EQ(things, plainly) << round;
    }
}

TEST(ProximityScan, ListsWhatIsNearButNotTooMuch)
{
    using enum WorldEntityType;
    const struct {
        const char* what;
        WorldEntityType kind;
        std::int64_t distance, radius;
        int shift, threshold, visible;
        bool isSeen, isScanned;
    } cases[] = {
        {"a road", Road, 1000, 0, 0, 1001, 0, true, true},
        {"one too far away", Road, 1000, 0, 0, 1000, 0, false, false},
        {"its rim counts", Road, 1000, 1, 3, 993, 0, true, true},
        {"a chest", Container, 0, 0, 0, 1000, 0, true, false},
        {"ground for maps", GroundPatch, 0, 0, 0, 1000, 0, false, true},
        {"however far away", Building, 1'000'000, 0, 0, 1, 599, true, true},
        {"the list is full", Building, 0, 0, 0, 1, 600, false, false},
        {"never drawn", Building, -5000, 0, 0, -1, 0, false, false},
    };
    // The rim row shows the sum: 1000 less the radius 1 shifted by 3 is 992, which is below 993.
    // Equality is already too far, as 1000 against 1000 shows. A building ignores distance, but
    // neither a full list of 600 nor a negative threshold.
    for (const auto& c : cases) {
        EXPECT_EQ(ProximityScan::JoinsVisibleList(c.kind, c.distance, c.radius, c.shift, c.threshold, c.visible),
                  c.isSeen)
            << c.what;
        EXPECT_EQ(ProximityScan::JoinsEncounterScan(c.kind, c.distance, c.radius, c.shift, c.threshold, c.visible),
                  c.isScanned)
            << c.what;
    }
}

TEST(ProximityWorld, TheNearestThingDecidesWhereOneCanWalk)
{
    using enum WorldEntityType;
    const auto ground = Model(Ground, 32000, 8), road = Model(Road, 800, 7), fence = Model(Fence, 100, 0);
    const auto shut = Model(Door, 200, 0, false), open = Model(Door, 200, 0);
    // The door lies at 40000, beyond the ground's reach of 32000, so no other surface can stand in
    // for it.
    ProximityWorld world({{.Entry = ground, .X = 0, .Y = 0, .IndexInTile = 0},
                          {.Entry = road, .X = 0, .Y = 0, .IndexInTile = 1},
                          {.Entry = fence, .X = 0, .Y = 400, .IndexInTile = 2},
                          {.Entry = shut, .X = 40000, .Y = 0, .IndexInTile = 3}},
                         nullptr);
    // Looks from where the walker stands and probes 400 ahead. Heading 0 leads towards larger y,
    // so from (0, -400) the probe lands on (0, 0), on the road and short of the fence.
    const auto walk = [&](int x, int y, std::uint16_t heading) {
        const auto found = world.From(x, y, DetailLevel{})->ProbeWalkable(x, y, heading, 400);
        return found ? std::optional(found->Kind) : std::nullopt;
    };
    EXPECT_EQ(walk(0, -400, 0), Road);
    EXPECT_EQ(walk(0, 0, 0), std::nullopt) << "a fence";
    EXPECT_EQ(walk(2000, 0, 0), Ground);
    EXPECT_EQ(walk(31900, 0, 0xC000), std::nullopt) << "nothing lies there";
    // Scan names the fence and its height, although ProbeWalkable refuses that same point.
    EXPECT_EQ(world.From(0, 0, DetailLevel{})->Scan(0, 400), (ProximityWorld::Ground{Fence, 7}));

    EXPECT_EQ(walk(40000, -400, 0), std::nullopt) << "a shut door";
    // Taken before the door changes and asked again afterwards, to show that the change does not
    // reach it.
    const auto before = world.From(40000, -400, DetailLevel{});
    world.SetEntryAt(40000, 0, 0, 50, open);
    EXPECT_EQ(before->Scan(40000, 0), std::nullopt) << "seen before it opened";
    EXPECT_EQ(walk(40000, -400, 0), Door);
    // The new base of 50 plus the region's 7.
    EXPECT_EQ(world.From(40000, -400, DetailLevel{})->Scan(40000, 0)->Z, 57);
    world.SetEntryAt(40000, 0, 0, 50, shut);
    EXPECT_EQ(walk(40000, -400, 0), std::nullopt);
}

TEST(ProximityWorld, KnowsHowHighOneStandsAnywhere)
{
    using enum WorldEntityType;
    // The two pieces of ground tell flat from raised: the one of priority 8 counts as height 0
    // despite its base of 90, while the one of priority 0 gives -50 + 7 = -43. At x = 900 the
    // bridge's centre is 100 away and the small ground's 900, so the bridge wins with 207.
    ProximityWorld world({{.Entry = Model(Ground, 32000, 8), .ZBase = 90},
                          {.Entry = Model(Ground, 2000, 0), .ZBase = -50},
                          {.Entry = Model(Bridge, 500, 0), .X = 1000, .ZBase = 200},
                          {.Entry = Model(Fence, 100, 0), .ZBase = 400}},
                         nullptr);
    EXPECT_EQ(world.HeightAt(40000, 0), 0) << "nothing lies there";
    EXPECT_EQ(world.HeightAt(9000, 0), 0) << "flat ground";
    EXPECT_EQ(world.HeightAt(0, 0), -43) << "nobody stands on a fence";
    EXPECT_EQ(world.HeightAt(900, 0), 207) << "the nearest counts";
}

TEST(ProximityWorld, UndergroundItNotesWhatTheMapShows)
{
    using enum WorldEntityType;
    FilterData filter;
    filter.DetailLevels.resize(FilterData::DetailLevelCount);
    for (auto& level : filter.DetailLevels)
        level.DrawDistances.fill(1);
    const auto pit = Model(Pit, 500, 0);
    ProximityWorld world({{.Entry = Model(MineCorridor, 800, 0), .TileX = 3, .TileY = 4, .IndexInTile = 0},
                          {.Entry = pit, .X = 1599, .TileX = 3, .TileY = 4, .IndexInTile = 1},
                          {.Entry = pit, .X = 2499, .TileX = 3, .TileY = 4, .IndexInTile = 2}},
                         std::make_shared<const FilterData>(filter));
    EncounterVisitTable seen;
    // Recording has to be switched on first. The world writes into the caller's table, which must
    // therefore outlive the recording.
    world.EnableAutomapRecording(seen, 2, 2);
    world.RecordAutomapVisits(0, 0, DetailLevel{});
    EXPECT_TRUE(seen.HasSeen(2, 3, 4, 0) && seen.HasSeen(2, 3, 4, 1));
    EXPECT_FALSE(seen.HasSeen(2, 3, 4, 2));
    // The search for a pit does not depend on the visits: the one at 2499 is found from 9000
    // though it was never noted as seen.
    EXPECT_EQ(world.NearestPit(1000, 0), (RoadTravel::Offset{1599, 0}));
    EXPECT_EQ(world.NearestPit(9000, 0), (RoadTravel::Offset{2499, 0}));
}

} // namespace
