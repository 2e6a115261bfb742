#include "game/combat/creatures/CreatureLook.hpp"

#include "engine/base/Text.hpp"
#include "game/records/fights/CombatAnimSlot.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

/// Creature 1 with these sets, and a model that has so many pictures for each of its actions.
static std::shared_ptr<CreatureFiles> Files(std::vector<std::string> sets, const std::map<int, int>& pictures)
{
    auto models = std::make_shared<ZoneTable>();
    ZoneTableEntry& creature = models->Entries.emplace_back();
    creature.Index = 1;
    auto& meshes = creature.Dat.Lods.emplace_back().Meshes;
    for (const auto& [slot, count] : pictures)
        meshes.push_back({.RuntimeFlagsIndex = static_cast<std::uint8_t>(slot),
                          .MeshFaces{static_cast<std::size_t>(count), std::make_shared<SpriteBMeshFace>()}});
    auto bitmaps = std::make_shared<CreatureBitmaps>();
    bitmaps->Creatures.push_back({.CreatureId = 1, .Name = "ANT", .SpriteKeys = std::move(sets)});
    return std::make_shared<CreatureFiles>(models, bitmaps);
}

/// The old game's creatures have different numbers of pictures, and only their models tell them.
TEST(OldCreatureLook, ShowsABlowFromOneSideOnly)
{
    const struct {
        int pictures, octant;
        const char* run;
    } cases[] = {
        {12, 2, "4 5 6 7 "},         {6, 2, "2 3 "},      {3, 2, "1 "}, {3, 6, "1m "}, {9, 5, "6 7 8 "},
        {20, 3, "12 13 14 15 "}, // from five sides
        {20, 5, "12m 13m 14m 15m "}, {13, 2, "4 5 6 7 "}, {1, 4, "0 "}, {0, 4, ""},
    };
    for (const auto& [pictures, octant, run] : cases) {
        const OldCreatureLook look(Files({}, {{CombatAnimSlot::Swing, pictures}}), 1, nullptr);
        std::string shown;
        for (const auto& frame : look.RunOf(CreatureAnimationKind::Swing, octant))
            shown += fmt::format("{}{} ", frame.Index, frame.IsMirrored ? "m" : "");
        EXPECT_EQ(shown, run) << pictures << " pictures from " << octant;
    }
}

TEST(OldCreatureLook, ShowsTheSideOfWhoeverStandsOrLies)
{
    const struct {
        int falls;
        const char* bodies;
    } cases[] = {
        {12, "3 3 7 7 11 11 7 7 "},
        {16, "3 3 7 7 11 11 7 7 "}, // with others behind them
        {6, "1 1 3 3 5 5 3 3 "},
    };
    for (const auto& [falls, expected] : cases) {
        const OldCreatureLook look(Files({}, {{0, 20}, {1, falls}}), 1, nullptr);
        EXPECT_EQ(look.FrameFor(false, 6, {.Frame = 1}), (CreatureLook::Frame{.Index = 9, .IsMirrored = true}));
        std::string bodies;
        for (int octant = 0; octant < 8; octant++)
            bodies += fmt::format("{} ", look.FrameFor(true, octant, {}).Index);
        EXPECT_EQ(bodies, expected) << falls;
    }
}

/// Whoever never strikes has no set of pictures for it, and the next one takes its place.
TEST(CreatureFiles, FindsTheSetOfACreatureWithoutBlows)
{
    EXPECT_EQ(Files({"ANT0", "ANT2"}, {{0, 1}, {9, 1}})->SetFor(1, CombatAnimSlot::CastSwing), "ANT2");
    EXPECT_EQ(Files({"ANT0", "ANT1"}, {{0, 1}, {3, 1}, {9, 1}})->SetFor(1, CombatAnimSlot::CastSwing), "");
    EXPECT_EQ(Files({"ANT0", "ANT1", "ANT2"}, {{0, 1}, {9, 1}})->SetFor(1, CombatAnimSlot::CastSwing), "ANT2");
}

} // namespace Quillmere
