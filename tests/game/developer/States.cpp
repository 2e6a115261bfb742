/*
 * Starts the developer states by name and watches them through the texts and objects they leave in
 * the game. Books stands in for the real book screens and notes which files were asked for, so
 * that state is checked without any reading. The other states load real scenes and models; their
 * tests wait for a text that announces a load, and only then look at the scene. Presses and clicks
 * that come faster than loading check that an overtaken load leaves nothing behind. The last test
 * covers the wording of flags and face types alone.
 */
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/scene/Scene.hpp"
#include "game/core/start/StartStates.hpp"
#include "game/cutscenes/book/IBookScreens.hpp"
#include "game/developer/ModelInfoText.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/model/scene/ZoneEnvironment.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

// Answers at once as if each book had been read to its end, so a state that shows several goes on
// to the next. The order of the calls is kept in `shown`.
struct Books final : IBookScreens, OwnsFlows {
    std::vector<std::string> shown;

    Task<bool> ShowBookAsync(std::string file) override
    {
        shown.push_back(file);
        co_return true;
    }
    Task<bool> PlayCreditsAsync(int) override
    {
        return Start([] { return true; });
    }
    Task<> OpenContentsAsync() override { return {}; }
    Task<> ShowMapNoteAsync(int) override { return {}; }
};

struct DeveloperState : testing::Test {
    // Declared before `game`, which puts it into the services while it is being built.
    std::shared_ptr<Books> books = std::make_shared<Books>();
    HeadlessGame game{[this](Services& s) { s.Put<IBookScreens>(books); }, 200, 150};

    // StartStates::Find must know the name, since its result is used without a check.
    Task<> Begin(std::string_view state) { return StartStates::Find(state)->Run(game.services); }
    std::string Text(std::string_view element) const { return game.hand.Find(element)->Text(); }
};

} // namespace

TEST_F(DeveloperState, ShowsAllBooks)
{
    game.Finish(Begin("BookTestState"));
    EXPECT_EQ(books->shown, (std::vector<std::string>{"C11.BOK", "C12.BOK", "C21.BOK", "C91.BOK", "C93.BOK"}));
}

TEST_F(DeveloperState, KeepsTheLastPictureOfAScene)
{
    const auto state = Begin("PlayCutsceneState");
    game.Play(1);
    game.Tap("<Keyboard>/escape"); // leads there at once
    game.Play(5);
    EXPECT_FALSE(state.IsDone());
    const Image last = game.Picture();
    // More than 100 pixels of some brightness in green mean that a picture is still there and not
    // a black window, while the state goes on running.
    EXPECT_GT(std::ranges::count_if(last.pixels, [](Pixel pixel) { return pixel.g > 100; }), 100);
}

TEST_F(DeveloperState, ShowsEveryModel)
{
    const auto state = Begin("ModelDebugState");
    const auto& scene = game.services.Get<Scene>();
    // The count belongs to the sample data: it is part of the awaited title, so a zone with
    // another number of models would not get past the wait.
    for (const auto& [zone, count] : {std::pair("Z01", 52), {"Z02", 33}, {"COMBAT", 4}}) {
        game.hand.Click("#ZoneDropdownHeader");
        game.hand.Click(zone);
        const std::string title = fmt::format("{} ({} models)", zone, count);
        game.PlayUntil([&] { return Text("#ZoneText") == title; });
        for (int model = 1; model <= count; model++) {
            const std::string start = fmt::format("Model {}/{}: ", model, count);
            game.PlayUntil([&] { return Text("#ModelText").starts_with(start); });
            // The model before must be gone by the time the text names the next one.
            ASSERT_EQ(scene.All<WorldEntity>().size(), 1u) << Text("#ModelText");
            // Whatever its own size, a model is shown with its longest side at 10 and its middle
            // at the origin. The bounds hold half sizes, so a largest half of 5 is what passes.
            const Box seen = scene.All<WorldEntity>().front()->Object().Find<MeshRenderer>()->WorldBounds();
            EXPECT_NEAR(2 * std::max({seen.half.x, seen.half.y, seen.half.z}), 10, 0.01) << Text("#ModelText");
            EXPECT_NEAR(Length(seen.centre), 0, 0.01) << Text("#ModelText");
            game.Tap("<Keyboard>/rightBracket");
        }
        // One press beyond the last model leads back to the first.
        game.PlayUntil([&] { return Text("#ModelText").starts_with("Model 1/"); });
    }
    // Nothing waits between these presses, so most of the zones are left again before they can be
    // shown.
    for (int steps = 0; steps < 16 + 1; steps++) // once around, and on from the fights to the first zone
        game.Tap("<Keyboard>/equals");
    game.PlayUntil([&] { return Text("#ModelText") == "Model 1/52: ground"; });
    game.Play(1);
    EXPECT_EQ(scene.All<WorldEntity>().size(), 1u) << "what was overtaken has gone";
}

TEST_F(DeveloperState, KeepsTheZoneThatWasChosenLast)
{
    const auto state = Begin("WorldTestState");
    for (int steps = 0; steps < 13; steps++) // faster than they load
        game.hand.Click("Next Zone");
    game.PlayUntil([&] { return Text("#ZoneInfoText") == "Zone 2 Loaded"; });
    // Three more seconds give slower loads time to arrive; the text must not change back, and one
    // zone alone may stand in the scene.
    game.Play(3);
    EXPECT_EQ(Text("#ZoneInfoText"), "Zone 2 Loaded");
    EXPECT_EQ(game.services.Get<Scene>().All<ZoneEnvironment>(true).size(), 1u);
    EXPECT_TRUE(Text("#TriggerInfoText").starts_with("Triggers: 8 in 2 chunk(s), chapter 1\n■ Zone: 1\n■ Dial: 4\n"));
    game.hand.Click("Toggle Triggers");
    // Hiding the triggers changes the heading and leaves the counts as they were.
    EXPECT_TRUE(Text("#TriggerInfoText").starts_with("Triggers: 8 in 2 chunk(s), chapter 1  (hidden)\n"));
    game.hand.Click("Zone 5");
    game.PlayUntil([&] { return Text("#ZoneInfoText") == "Error loading Zone 5"; });
}

TEST(ModelInfoText, NamesFlagsAndFaces)
{
    // 0x61 is 0x40, 0x20 and 0x01 together. Two of these have names, and what is left over is
    // written as a number at the end.
    EXPECT_EQ(ModelInfoText::FlagsToString(0x61), "UNBOUNDED|DEPTH_SORTED|0x01");
    EXPECT_EQ(ModelInfoText::FlagsToString(0), "none");
    const auto mesh = [](std::shared_ptr<const MeshFaceRecord> face) { return MeshRecord{.MeshFaces = {face}}; };
    // Two meshes with a polygon face, one with a sprite and one without any face give "2P 1sB 1-".
    // A level without meshes gives a lone dash and no count.
    const LodLevel lod{.Meshes = {mesh(std::make_shared<PolygonMeshFace>()), mesh(std::make_shared<SpriteBMeshFace>()),
                                  mesh(std::make_shared<PolygonMeshFace>()), MeshRecord()}};
    EXPECT_EQ(ModelInfoText::SummarizeFaceTypes(lod), "2P 1sB 1-");
    EXPECT_EQ(ModelInfoText::SummarizeFaceTypes({}), "-");
}
