/*
 * Plays spell visuals on a real arena in a headless game and checks what is seen, what is heard
 * and what stays behind. DuelInZone builds a zone, opens the arena on a duel and waits until it is
 * idle. The tests then ask for visuals with Play, let frames go by until the arena is no longer
 * busy, and read marks, lights and the flash. Lights are counted against a baseline taken in
 * Begin, so each new duel has to go through it.
 */
#include "engine/graphics/LineRenderer.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/platform/HiddenWindow.hpp"
#include "engine/scene/Scene.hpp"
#include "game/combat/creatures/CreatureFigure.hpp"
#include "game/combat/staging/effects/LingeringSpellVfx.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "sample/world/Place.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/LeaveAtEachWait.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedSounds.hpp"
#include "tools/dev/Duel.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

struct DuelInZone {
    std::shared_ptr<ScriptedSounds> sounds = std::make_shared<ScriptedSounds>();
    // Declared after the sounds, because members are initialised in this order and the lambda
    // reads them through this.
    HeadlessGame game{[this](Services& s) { s.Put<IMenuSoundService>(sounds); }, 400, 300};
    WorldRuntime& world = game.services.Get<WorldRuntime>();
    IArena& arena = game.services.Get<IArena>();
    std::optional<Tools::Duel> duel;

    explicit DuelInZone(std::string_view place = "1/12,15:20,20")
    {
        // The session must know its place before the zone is built, and Begin comes last because
        // the arena needs the built scene.
        GameSession& session = game.services.Get<GameSession>();
        BeginSampleGame(session);
        const auto at = Sample::Place::Parse(place, "test");
        session.Place.CurrentZone = static_cast<std::uint8_t>(at.zone);
        session.Place.PositionX = at.X();
        session.Place.PositionY = at.Y();
        game.Finish(world.BuildAsync());
        Begin();
    }

    // Replaces the former duel, if there was one, and counts the meshes only once the arena is
    // idle, so that Lights can tell the meshes of an effect from those of the figures.
    void Begin()
    {
        duel.emplace(game.services);
        game.Finish(arena.ShowArenaAsync(duel->Board));
        game.PlayUntil([&] { return !arena.IsBusy(); });
        _meshes = Root()->FindAll<MeshRenderer>().size();
    }
    void Play(const SpellVisual& visual) { arena.PlaySpellVisual(visual, duel->Member, duel->Foe); }
    // Looks only among the direct children of the scene's root and gives null when no arena stands
    // there. Things, Lights and Marks dereference the result at once, so they need an arena that
    // is shown.
    SceneObject* Root() const
    {
        for (const auto& child : world.Scene()->Root->Children()) {
            if (child->name == "CombatArena")
                return child.get();
        }
        return nullptr;
    }
    std::size_t Things() const { return Root()->Children().size(); }
    /// Clouds of sparks, beams and pictures.
    std::size_t Lights() const
    {
        // A line without points is left out. With 2 meshes at Begin, 3 now and one line that has
        // points, the result is 3 - 2 + 1 = 2.
        const auto lines = Root()->FindAll<LineRenderer>();
        return Root()->FindAll<MeshRenderer>().size() - _meshes +
               static_cast<std::size_t>(
                   std::ranges::count_if(lines, [](const LineRenderer* line) { return !line->points.empty(); }));
    }
    // Read from a global of the renderer and not from the arena, so it can be asked even when no
    // duel is left.
    static float Flash() { return Globals::Get(Name("_OrvFlash")).w; }
    /// Colours, and how far from their places they are drawn.
    std::vector<std::pair<Rgba, Vec3>> Marks() const
    {
        std::vector<std::pair<Rgba, Vec3>> marks;
        for (const CreatureFigure* const figure : Root()->FindAll<CreatureFigure>())
            marks.emplace_back(figure->Object().Find<MeshRenderer>()->flash,
                               figure->Object().Position() - figure->Place());
        return marks;
    }

private:
    std::size_t _meshes = 0; // of the two
};

struct EffectsTest : testing::Test, DuelInZone {};

TEST_F(EffectsTest, EachIsSeenOrHeardAndLeavesNothing)
{
    const auto before = Marks();
    const std::size_t things = Things();
    for (const SpellVisual& visual : Tools::Duel::Visuals()) {
        SCOPED_TRACE(ToText(visual.Kind));
        sounds->heard.clear();
        Play(visual);
        EXPECT_TRUE(arena.IsBusy());
        bool isSeen = false;
        for (int frame = 0; arena.IsBusy(); frame++) {
            // Bounds the wait, so that an effect which never ends fails here and does not hang the
            // run.
            ASSERT_LT(frame, 1200);
            game.Frames(1);
            // A mark, a light or a flash in a single frame is enough.
            isSeen |= Marks() != before || Lights() > 0 || Flash() > 0;
        }
        EXPECT_TRUE(isSeen || visual.Kind == SpellVisualKind::CasterPose);
        game.Play(0.2); // tints end by themselves
        EXPECT_EQ(Things(), things);
        EXPECT_EQ(Flash(), 0);
        EXPECT_EQ(Marks(), before);
    }
}

TEST_F(EffectsTest, ABodySinksNoFartherThanOneSeesIt)
{
    // The foe must already lie dead, with his fall marked as shown, before he is told to sink.
    duel->Foe->Set(CombatantFlags::Dead);
    duel->Foe->Death = DeathOutcome::LeavesCorpse;
    duel->Foe->Staging.DeathShown = true;
    arena.Redraw();
    game.PlayUntil([&] { return !arena.IsBusy(); });
    Play({.Kind = SpellVisualKind::Sink});
    float deepest = 0, height = 0;
    while (arena.IsBusy()) {
        game.Frames(1);
        for (const CreatureFigure* const figure : Root()->FindAll<CreatureFigure>()) {
            // Positive when the figure is drawn below its place. Depth and height are kept
            // together, so that both come from the same figure; one that is 6 high may sink
            // between 5.4 and 6.6.
            const float sunk = figure->Place().y - figure->Object().Position().y;
            if (sunk > deepest)
                std::tie(deepest, height) = std::pair(sunk, figure->Height());
        }
    }
    EXPECT_GT(deepest, 0);
    EXPECT_NEAR(deepest, height, height / 10);
}

TEST(AFlash, LightsTheRockOfAMineWhateverItsWindowDoes)
{
    DuelInZone mine("2/20,20:20,20");
    mine.game.Finish(mine.game.services.Get<ScreenNavigator>().Push(mine.game.services.Share<InGameScreen>()));
    mine.duel->Board->IsEnhanced = true;
    mine.game.Frames(2);
    const auto rock = [&] { // far from the fighters
        // In a picture of 400 by 300 this is row 300 * 11 / 20 = 165 and column 200, so index 165
        // * 400 + 200 = 66200. The point is worked out anew for each picture, since the window is
        // resized below.
        const Image seen = mine.game.Picture();
        const Pixel pixel = seen.pixels[seen.height * 11 / 20 * seen.width + seen.width / 2];
        return pixel.r + pixel.g + pixel.b;
    };
    constexpr int clearly = 50;
    const int dark = rock();
    mine.Play({.Kind = SpellVisualKind::PaletteFlash, .Colour = 200});
    // Waits until the flash is strong, then one more frame, so that the picture is drawn with it.
    mine.game.PlayUntil([&] { return mine.Flash() > 0.5f; });
    mine.game.Frames(1);
    EXPECT_GT(rock(), dark + clearly);
    static_cast<HiddenWindow&>(mine.game.services.Get<IWindow>()).Resize(350, 300); // its picture is taken anew
    mine.game.PlayUntil([&] { return !mine.arena.IsBusy(); });
    EXPECT_LT(rock(), dark + clearly);
}

TEST_F(EffectsTest, WithoutItsPictureOneStillHearsIt)
{
    // Both are asked for before a frame goes by, and the last sound is checked only when the arena
    // has finished with both.
    Play({.Kind = SpellVisualKind::DiamondFired, .Colour = 111, .Spread = 25, .Cells = {{2, 5}}, .Shape = 59999});
    Play({.Kind = SpellVisualKind::SparkBurst, .Spread = 10});
    game.PlayUntil([&] { return !arena.IsBusy(); });
    EXPECT_EQ(sounds->heard.back(), 29);
}

TEST_F(EffectsTest, CrystalsStrikeWhereSomebodyWas)
{
    // Crystals stand one step to either side of the foe. He is moved only after the zap is asked
    // for, so a zap that looked up his cell later would search beside the wrong one.
    for (const int side : {-1, 1})
        duel->Fight->State.Board.Grid.SetTerrain(duel->Foe->Cell + BoardStep{side, 0}, CombatTerrain::Crystal);
    Play({.Kind = SpellVisualKind::CrystalZap});
    duel->Foe->Cell = duel->Foe->Cell + BoardStep{0, 2}; // he walks on
    game.PlayUntil([&] { return !arena.IsBusy() || Lights() > 0; });
    EXPECT_GT(Lights(), 0);
}

TEST_F(EffectsTest, SomebodyWhoIsNotThereStopsNone)
{
    duel->Foe->Creature = 999;
    game.Finish(arena.ShowArenaAsync(duel->Board));
    for (const SpellVisual& visual : Tools::Duel::Visuals())
        Play(visual);
    // The visuals were all asked for at once, and here it matters only that they come to an end.
    game.PlayUntil([&] { return !arena.IsBusy(); });
    EXPECT_EQ(Flash(), 0);
}

TEST_F(EffectsTest, WhatLastsIsSeenForAsLongAsTheSpellHolds)
{
    constexpr int potLid = 6, morningTea = 7;
    ActiveSpellEffectPool& effects = duel->Fight->State.Encounter.Effects;
    const auto looks = [&] { return Root()->FindAll<LingeringSpellVfx>().size(); };
    effects.Register(*duel->Foe, potLid, 1, 3);
    effects.Register(*duel->Foe, morningTea, 1, 3);
    // The pool is changed without a word to the arena, which has to notice it by itself within
    // these frames.
    game.Play(0.2);
    EXPECT_EQ(looks(), 2u);
    arena.Redraw();
    game.Play(0.5);
    EXPECT_EQ(looks(), 2u) << "none is drawn twice";
    effects.ClearActor(*duel->Foe);
    game.Play(0.2);
    EXPECT_EQ(looks(), 0u);
}

TEST_F(EffectsTest, TheFightMayBeLeftInTheMiddleOfEach)
{
    for (const SpellVisual& visual : Tools::Duel::Visuals()) {
        for (const double moment : {0.0, 0.1, 0.5, 1.0}) {
            SCOPED_TRACE(fmt::format("{} after {} s", ToText(visual.Kind), moment));
            Play(visual);
            Play({.Kind = SpellVisualKind::SparkBurst, .Spread = 10}); // never seen
            game.Play(moment);
            game.Finish(arena.ShowArenaAsync(nullptr));
            game.Frames(2);
            // The flash is global, so it would outlast the arena if leaving did not put it out.
            EXPECT_EQ(Flash(), 0);
            EXPECT_FALSE(arena.IsBusy());
            Begin();
            EXPECT_EQ(Things(), 2u) << "nothing of the last fight";
        }
    }
}

TEST(AStorm, GoesWithItsZone)
{
    std::unique_ptr<DuelInZone> duel;
    LeaveAtEachWait(
        [&] {
            // The old duel must be gone before the next is built; the assignment alone would build
            // the new one first.
            duel.reset();
            duel = std::make_unique<DuelInZone>();
            duel->Play({.Kind = SpellVisualKind::StormFlash});
            return Scenario{Until([&] { return !duel->arena.IsBusy(); }), [&] { duel->world.Teardown(); }};
        },
        [&] {
            EXPECT_EQ(DuelInZone::Flash(), 0);
            EXPECT_FALSE(duel->arena.IsBusy());
            // Left before the first sound, both lists are empty; left later, something must have
            // been stopped as well.
            EXPECT_EQ(duel->sounds->heard.size() > 0, duel->sounds->stopped.size() > 0) << "the static falls quiet";
        });
}

} // namespace

} // namespace Quillmere
