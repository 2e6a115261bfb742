/*
 * Checks the rules behind cutscenes against tables of inputs and expected results: which scenes a
 * script yields, how palettes turn and are selected, and the arithmetic of fades, page turns,
 * transition boxes, rotated pictures and dialog commands. The script and palette slot tests carry
 * state from one call to the next, so the order of their calls is part of what they check. The
 * others compare results that depend on the arguments alone.
 */
#include "engine/base/Errors.hpp"
#include "game/cutscenes/ScriptProcessor.hpp"
#include "game/cutscenes/commands/CutsceneDialogCommand.hpp"
#include "game/cutscenes/commands/RotatedDraw.hpp"
#include "game/cutscenes/commands/ScreenTransitionBox.hpp"
#include "game/cutscenes/state/ScenePalettes.hpp"
#include "game/records/cutscenes/BookPageTurn.hpp"
#include "game/records/cutscenes/FadeRamp.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(ScriptProcessor, GivesTheScenesThatPlay)
{
    const struct {
        const char* what;
        const char* script;
        std::vector<int> shown; // in chapter 3
    } cases[] = {
        {"one after the other, and what is stopped anywhere only counts",
         "START scene_1\n CONTINUE scene_2 \nSTOP scene_1\nIF PLAYED scene_1\nSTART scene_3\nEND IF",
         {2, 3}},
        {"both bounds hold the chapter itself", "IF CHAPTER >= 3 AND IF CHAPTER <= 3\nSTART scene_1\nEND IF", {1}},
        {"conditions on several lines",
         "IF CHAPTER >= 3\nAND\nIF CHAPTER >= 4\nSTART scene_1\nELSE\nSTART scene_2\nEND IF\nSTART scene_5",
         {2, 5}},
        {"asked when it is their turn",
         "IF NOT PLAYED scene_4\nSTART scene_4\nEND IF\nIF NOT PLAYED scene_4\nSTART scene_5\nEND IF",
         {4}},
        {"a skipped part skips all that is in it",
         "IF CHAPTER >= 3\nSTART scene_1\nELSE\nIF CHAPTER >= 9\nSTART scene_2\nELSE\nSTART scene_3\nEND IF\nEND IF",
         {1}},
        {"what nobody understands",
         "ELSE\nEND IF\nIF PLAYED scene_x\nSTART scene_1\nEND IF\nUNKNOWN_COMMAND 0x1010, 1\nSTART scene_y\n"
         "START scene_2",
         {2}},
        {"nothing", "", {}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        ScriptProcessor scenes(c.script, 3);
        std::set<int> played;
        std::vector<int> shown;
        // Next gets the played scenes anew each round, so a condition is decided when the script
        // reaches it. In the fourth case scene 4 is already in the set when the second IF NOT
        // PLAYED scene_4 is asked, and scene 5 stays out.
        while (const auto scene = scenes.Next(played)) {
            if (scenes.IsShown(*scene))
                shown.push_back(*scene);
            // Inserted even if it was not shown: in the first case scene 1 is stopped further down
            // and so not shown, yet IF PLAYED scene_1 must hold for scene 3 to start.
            played.insert(*scene);
        }
        EXPECT_EQ(shown, c.shown);
    }
}

TEST(ScenePalettes, TurnColoursRound)
{
    // A cycle names its first pen, its last pen (included) and a direction. With {1, 4, 1} the
    // front colour of BCDE goes to the end, giving CDEB; -1 gives EBCD. Bounds of -5 and 900 are
    // cut to pens 0 and 5, and a slice whose first pen is not below its last stays as it is.
    const struct {
        const char* what;
        PaletteCycle cycle;
        const char* colors;
    } cases[] = {
        {"down", {1, 4, 1}, "aCDEBf"},
        {"up", {1, 4, -1}, "aEBCDf"},
        {"pens beyond the palette", {-5, 900, 1}, "BCDEfa"},
        {"a single pen", {3, 3, 1}, "aBCDEf"},
        {"turned over", {4, 1, 1}, "aBCDEf"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        std::vector<Rgba> colors;
        // The letter codes serve as red values, so the turned palette can be read back as a
        // string; whole numbers this small pass through float unchanged.
        for (const char letter : std::string("aBCDEf"))
            colors.push_back({static_cast<float>(letter), 0, 0, 1});
        ScenePalettes::RotateSlice(colors, c.cycle);
        std::string turned;
        for (const Rgba& color : colors)
            turned += static_cast<char>(color.r);
        EXPECT_EQ(turned, c.colors);
    }
}

TEST(ScenePalettes, ShowTheCurrentSlotAndItsCycles)
{
    const auto shown = [](const ScenePalettes& palettes, std::size_t pen) {
        return static_cast<int>(palettes.Texture()->Pixels().pixels[pen].r);
    };
    const auto grey = [](int value) { return Rgba{static_cast<float>(value) / 255, 0, 0, 1}; };
    ScenePalettes palettes({grey(10), grey(20), grey(30)});
    // Only the first cycle may move colours, as the second has a single pen and the third a step
    // of 0. Pens 0 and 1 swap, so pen 0 shows 20; if the third turned by one as well, pen 0 would
    // be back at 10.
    palettes.StartCycles(std::vector<PaletteCycle>{{0, 1, 1}, {2, 2, 1}, {0, 9, 0}});
    palettes.Turn();
    EXPECT_EQ(shown(palettes, 0), 20);
    EXPECT_EQ(palettes.Current()[0], grey(10)) << "what the slot holds stays";

    palettes.Select(5);
    EXPECT_EQ(shown(palettes, 0), 20) << "an empty slot leaves the colours on the screen";
    EXPECT_THROW(palettes.Current(), Errors::MissingKey);
    // Goes into slot 5, which is still selected, and shows at once without another Select.
    palettes.Set({grey(90)});
    EXPECT_EQ(shown(palettes, 0), 90);
    EXPECT_EQ(palettes.Current().size(), 256u) << "a short palette is filled up";
    palettes.Select(0);
    EXPECT_EQ(shown(palettes, 0), 10) << "cycles begin again";
}

TEST(FadeRamp, CountsToItsTopByItsSpeed)
{
    // For speeds 1 to 6, step times writes is 640, the top of the counter: 80 * 8 as well as 1 *
    // 640. Speed 0 has a step of 0, so its writes cannot come from dividing by the step.
    const struct {
        int speed, step, writes;
    } speeds[] = {{0, 0, 0}, {1, 80, 8}, {2, 20, 32}, {3, 10, 64}, {4, 5, 128}, {5, 2, 320}, {6, 1, 640}};
    for (const auto& [speed, step, writes] : speeds) {
        EXPECT_EQ(FadeRamp::StepFor(speed), step);
        EXPECT_EQ(FadeRamp::PaletteWrites(speed), writes);
        EXPECT_EQ(FadeRamp::IsInstant(speed), speed == 0);
    }
    for (const int speed : {-1, 7})
        EXPECT_THROW(FadeRamp::StepFor(speed), Errors::ArgumentOutOfRange);
    // Ten counts make one level, clamped at both ends: 639 / 10 is 63, 640 would give 64 but stays
    // at 63, and -10 stays at 0.
    for (const auto& [counter, intensity] : {std::pair(-10, 0), {9, 0}, {10, 1}, {639, 63}, {640, 63}})
        EXPECT_EQ(FadeRamp::IntensityAt(counter), intensity) << counter;
}

TEST(BookPageTurn, NarrowsWhileTheOtherEdgeRisesAndFalls)
{
    using namespace BookPageTurn;
    // The width falls evenly over 21 steps: 1 - 7 / 21 is 2 / 3. The skew fits half a sine wave
    // with a peak of a tenth of the height: 120 * sin(60°) is 103.923 at step 7, and sin(120°)
    // gives the same at step 14. Steps outside 0 to 21 take the value of the nearer end.
    const struct {
        int step;
        double width, skew;
    } cases[] = {{-3, 1, 0}, {0, 1, 0}, {7, 2 / 3.0, 103.923}, {14, 1 / 3.0, 103.923}, {21, 0, 0}, {99, 0, 0}};
    for (const auto& c : cases) {
        EXPECT_NEAR(WidthFactorAt(c.step), c.width, 1e-9) << c.step;
        EXPECT_NEAR(SkewAt(c.step, 1200), c.skew, 1e-3) << c.step;
    }
}

TEST(ScreenTransitionBox, ReachesTheWholeAreaFromItsMiddle)
{
    using namespace ScreenTransitionBox;
    // The second argument is half the box's width, and the height keeps the area's proportions.
    // Here 25 gives a half height of 12.5, cut to 12, so around the middle (50, 25) the box spans
    // x 25 to 75 and y 13 to 37.
    EXPECT_EQ(BoxAt({0, 0, 100, 50}, 25), (Area{25, 13, 50, 24}));
    EXPECT_EQ(BoxAt({0, 0, 1600, 1200}, 800), (Area{0, 0, 1600, 1200}));
    EXPECT_EQ(BoxAt({7, 8, 1, 1}, 1), (Area{7, 8, 0, 0}));
    // The side strips run the full height and the other two fill only the width between them, so
    // no pixel is covered twice: 1250 + 1250 + 650 + 650 plus the box's 1200 make the area's 5000.
    EXPECT_EQ(Around({0, 0, 100, 50}, {25, 13, 50, 24}),
              (std::array<Area, 4>{{{0, 0, 25, 50}, {75, 0, 25, 50}, {25, 0, 50, 13}, {25, 37, 50, 13}}}));
    EXPECT_NEAR(DurationSeconds({0, 0, 1600, 1200}), 0.22, 0.001);
}

TEST(RotatedDraw, TakesAsMuchAsTheTurnedPictureNeeds)
{
    using namespace RotatedDraw;
    EXPECT_EQ(Bounds(10, 20, 90), (Size{20, 10}));
    EXPECT_EQ(Bounds(40, 20, 180), (Size{40, 20}));
    // Fractions are rounded up so that no edge is cut off: 40 * cos(30°) + 20 * sin(30°) is 44.64
    // and becomes 45, and 40 * sin(30°) + 20 * cos(30°) is 37.32 and becomes 38.
    EXPECT_EQ(Bounds(40, 20, 30), (Size{45, 38}));
}

TEST(RotatedDraw, TurnsCounterClockwise)
{
    constexpr int size = 10;
    Image picture{size, size, std::vector<Pixel>(size * size)};
    // Rows count from the bottom, so row 8 is near the top. Seen from the centre (5, 5), column 1
    // and row 8 are (-4, 3); a quarter turn makes that (-3, -4), which is column 2 and row 1.
    picture.pixels[8 * size + 1].r = 1; // in the upper left
    const Image turned = RotatedDraw::Turn(picture, {size, size}, 90);
    EXPECT_EQ(turned.pixels[1 * size + 2].r, 1) << "in the lower left";
}

TEST(CutsceneDialogCommand, MeansManyThings)
{
    using enum CutsceneDialogCommand::Kind;
    // The id and mode decide the kind together: mode 255 clears with id 0 but draws an actor with
    // id -1. Among displayed texts, modes 0 and 5 wait under all flags tried here and mode 3 under
    // none, while modes 1 and 4 depend on the flags.
    const struct {
        int id, mode;
        CutsceneDialogCommand::Kind kind;
        bool waits = false, waitsWithKeys = false, waitsWithTimer = false, waitsForAnswer = false;
    } cases[] = {
        {0, 255, Clear},
        {0, 0, BookAnimation},
        {0, 20, BookAnimation},
        {0, 21, None},
        {0, -1, None},
        {-2, 0, None},
        {-1, 255, DrawActor},
        {7, 2, OpenBook},
        {7, 0, Display, true, true, true, true},
        {7, 1, Display, false, true, false, true},
        {7, 3, Display},
        {7, 4, Display, false, true, false, true},
        {7, 5, Display, true, true, true, true},
    };
    constexpr auto keys = DialogEntryFlags::KeepAcceptingKeyboard, timer = DialogEntryFlags::AutoAdvanceTimer,
                   answers = DialogEntryFlags::TextWithChoice;
    for (const auto& c : cases) {
        SCOPED_TRACE(fmt::format("{} {}", c.id, c.mode));
        FrameCommands::DialogCommand command;
        command.Dialog16Id = c.id;
        command.Arg2 = c.mode;
        EXPECT_EQ(CutsceneDialogCommand::KindOf(command), c.kind);
        if (c.kind != Display)
            continue;
        const auto waits = [&](DialogEntryFlags flags) {
            return CutsceneDialogCommand::WaitsForInput(command, {.Flags = flags});
        };
        EXPECT_EQ(waits({}), c.waits);
        EXPECT_EQ(waits(keys), c.waitsWithKeys);
        EXPECT_EQ(waits(keys | timer), c.waitsWithTimer);
        // A choice outweighs the timer: in modes 1 and 4 the timer ends the wait that the keys
        // flag asks for, but not the wait for an answer.
        EXPECT_EQ(waits(answers | timer), c.waitsForAnswer);
    }
}
