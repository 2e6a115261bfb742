/*
 * Plays small cut-scenes made of hand-written frames and checks their timing, pictures, sound,
 * words and the ways to leave them. A frame list goes into a shelf that offers it to the game's
 * assets under the name OWN; the presenter then plays it like any other, while a test moves time
 * on and looks at the picture. An audience usually stands in for sound, dialogs and pointer and
 * records what reaches it. Plays are tasks that advance only as frames are run. Held plays must be
 * ended through their token, and nothing may be left of them afterwards.
 */
#include "engine/assets/Assets.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/assets/IndexedTexture.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/cutscenes/ICutscenePresenter.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/cutscenes/AnimationResource.hpp"
#include "game/records/cutscenes/AnimatorResource.hpp"
#include "game/records/cutscenes/CutsceneTiming.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/records/sounds/AudioResource.hpp"
#include "game/ui/framework/ICursorManager.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/LeaveAtEachWait.hpp"
#include "tests/support/LogLines.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
using namespace FrameCommands;

// Fills the command's whole-number fields in the order in which Values lists them. Fields of other
// kinds are passed over, fields without a number keep their default, and surplus numbers are
// ignored.
template <class C>
FrameCommandPtr Do(std::initializer_list<int> values = {})
{
    const auto command = std::make_shared<C>();
    auto value = values.begin();
    for (const FrameCommand::Value& field : command->Values()) {
        if (auto* const* number = std::get_if<int*>(&field); number && value != values.end())
            **number = *value++;
    }
    return command;
}

template <class C>
FrameCommandPtr Load(std::string file)
{
    const auto command = std::make_shared<C>();
    command->Filename = std::move(file);
    return command;
}

// Moves the colours of the first range by one place a step; SetRange1 says which colours those
// are.
FrameCommandPtr TurnColors()
{
    const auto command = std::make_shared<StartPaletteCycle>();
    command->Range = Ranges::Range1;
    command->Step = 1;
    return command;
}

// The tag is where a script's START or a GotoFrame enters. Frames without one simply follow the
// frame before.
Frame TaggedFrame(int tag, std::vector<FrameCommandPtr> commands)
{
    return {.Commands = std::move(commands), .Tag = tag};
}

constexpr int Wind = 9001; // sounds until somebody stops it

/// Has a cut-scene OWN, whose scripts play scene 1 and scene 2, a wind, and a picture without a palette of its name.
class Shelf final : public IAssetLocator, public IAssetProvider {
public:
    explicit Shelf(std::vector<Frame> frames)
    {
        _scripts->ResourceFiles = {{1, "OWN.TTM"}};
        _scripts->Animations = {{.Id = 1, .Tag = "Opens", .Script = "START scene_1"},
                                {.Id = 2, .Tag = "Goes on", .Script = "START scene_2"}};
        _animation->Id = "OWN.TTM";
        _animation->Frames = std::move(frames);
    }

    std::string_view Name() const override { return "own"; }
    // Claims all names that begin with OWN. and the wind's number, and leaves the rest to the
    // game's own locators.
    std::optional<AssetLocation> Locate(std::string_view key, const TypeInfo*) override
    {
        return key.starts_with("OWN.") || key == std::to_string(Wind)
                   ? std::optional(AssetLocation{std::string(key), std::string(key), "own"})
                   : std::nullopt;
    }
    // The picture is handed out as a copy. Whatever is neither wind, picture nor script gets the
    // animation, so a new kind of file needs a line of its own here.
    Asset Provide(const AssetLocation& location) override
    {
        if (location.key == std::to_string(Wind))
            return std::make_shared<AudioResource>(
                AudioResource{.Id = location.key, .IsLooping = true, .Variants = {{0, {.MidiData = Data(1)}}}});
        if (location.key == "OWN.SCX")
            return std::make_shared<IndexedTexture>(*Picture);
        return location.key == "OWN.ADS" ? Asset(_scripts) : Asset(_animation);
    }

    // Has to be set before OWN.SCX is asked for, since Provide dereferences it.
    std::shared_ptr<const IndexedTexture> Picture;

private:
    const std::shared_ptr<AnimatorResource> _scripts = std::make_shared<AnimatorResource>();
    const std::shared_ptr<AnimationResource> _animation = std::make_shared<AnimationResource>();
};

/// Hears and reads what a scene brings, without an end.
struct Audience final : IMidiPlaybackManager, IDialogManager, ICursorManager, OwnsFlows {
    // Every start is counted, but loops is a set: a wind started twice is two sounds and one loop,
    // and a single stop ends it.
    void PlaySfx(std::shared_ptr<const AudioResource> sound, float) override
    {
        sounds++;
        if (sound->IsLooping)
            loops.insert(sound->Id);
    }
    void StopSound(const std::string& id) override { loops.erase(id); }
    bool IsSfxPlaying(const std::string& id) const override { return loops.contains(id); }
    Task<int> ShowById(int, CancelToken) override
    {
        return Start([] { return 0; });
    }
    // Never ends by itself, so words shown this way hold a scene until its token is cancelled.
    Task<> ShowEntry(DialogEntryPtr entry, DecoratePanel, CancelToken token) override
    {
        words = entry->Text;
        return Until([] { return false; }, token);
    }
    // Returns at once; the words stay until ClearDialog.
    Task<> DisplayEntry(DialogEntryPtr entry) override
    {
        words = entry->Text;
        return {};
    }
    // Stands for a reader who needs more time: it holds a scene as long as isLong is set, and a
    // test may clear the flag in the middle of a play.
    Task<bool> ReadOnAsync(CancelToken token) override
    {
        co_await Until([this] { return !isLong; }, token);
        co_return isLong;
    }
    void ClearDialog() override { words.clear(); }
    void SetActivePalette(std::vector<Rgba> palette) override { hasColors = !palette.empty(); }
    // The count goes down again when the connection is given back, so a hiding that is still held
    // shows as a number above 0.
    Connection Hide() override
    {
        hidings++;
        return GiveBack([this] { hidings--; });
    }

    bool isLong = false;
    int sounds = 0, hidings = 0;
    std::set<std::string> loops;
    std::string words;
    bool hasColors = false;
};

struct Theatre {
    /// Without the audience, the game itself shows the words, and the player has to read them.
    explicit Theatre(std::vector<Frame> frames, int width = 320, int height = 240, bool hasAudience = true)
        : game(
              [&](Services& s) {
                  if (!hasAudience)
                      return;
                  s.Put<IMidiPlaybackManager>(audience);
                  s.Put<IDialogManager>(audience);
                  s.Put<ICursorManager>(audience);
              },
              width, height)
    {
        const auto shelf = std::make_shared<Shelf>(std::move(frames));
        // The picture comes from the game's own files and must be loaded before the shelf is used,
        // because the shelf lends it out under another name.
        shelf->Picture = game.services.Get<IResourceProviderService>().Load<const IndexedTexture>("TITLE.SCX");
        auto& assets = game.services.Get<Assets>();
        // In front of the other locators, so that they are not asked for the names the shelf has.
        assets.locators.insert(assets.locators.begin(), shelf);
        assets.providers.push_back(shelf);
    }

    /// What a play may have left behind.
    std::string Left() const
    {
        std::string left = audience->words;
        if (game.services.Get<InputLayerStack>().Target())
            left += " keys";
        if (game.panel.Root().Find("OrvCutScene"))
            left += " view";
        if (audience->hidings != 0)
            left += " cursor";
        if (audience->hasColors)
            left += " colours";
        if (!audience->loops.empty())
            left += " wind";
        return left;
    }

    // Declared before the game, whose constructor already hands the audience to the services.
    const std::shared_ptr<Audience> audience = std::make_shared<Audience>();
    HeadlessGame game;
    ICutscenePresenter& scenes = game.services.Get<ICutscenePresenter>();
};

// Commands measure in a screen of 1600 by 1200, whatever the size of the window, so this covers it
// all.
FrameCommandPtr FillAll()
{
    return Do<FillArea>({0, 0, 1600, 1200});
}

/// Sound, fade, wipe, words and a long hold.
std::vector<Frame> LongScene()
{
    return {
        TaggedFrame(1, {Do<SetFramesDuration>({9}), Do<SetColors>({0, 7}), FillAll(), Do<PlaySound>({Wind}),
                        Do<FadeIn>({0, 256, 0, 2})}),
        {.Commands = {Do<PlaySound>({46}), Do<ScreenTransitionBoxOut>({0, 0, 1600, 1200}), Do<DialogCommand>({4, 3})}},
        {.Commands = {Do<DialogCommand>({4, 0}), Do<EndScene>()}},
    };
}
} // namespace

TEST(Cutscenes, TakeTheTimeOfTheOldClock)
{
    // A duration of 4 makes five ticks a frame and holds for the frames after it: 20 * 5 = 100
    // ticks, at 60 a second about 1.67 s.
    std::vector<Frame> frames(20);
    frames[0] = TaggedFrame(1, {Do<SetFramesDuration>({4})});
    Theatre theatre(frames);
    // The time must not depend on how often the screen is drawn. The tolerance is about two drawn
    // frames, 0.105 s at a rate of 20.
    for (const double rate : {20, 60}) {
        const Task<bool> play = theatre.scenes.PlayCutsceneAsync("OWN");
        const double start = FrameLoop::Current().Now().seconds;
        while (!play.IsDone())
            theatre.game.Frames(1, 1 / rate);
        EXPECT_NEAR(FrameLoop::Current().Now().seconds - start, GameTick::Seconds(20 * 5), 2.1 / rate)
            << rate << "; loading may take a frame";
    }
}

/// A frame may end just as its last step falls due.
TEST(Cutscenes, ColoursGoRoundAfterEverySecondTickOfAFrame)
{
    constexpr int count = 30;
    const struct {
        int ticks, steps;
        double framesASecond;
    } cases[] = {{2, 0, 60}, {3, 1, 60}, {5, 2, 60}, {9, 4, 60}, {4, 1, 100}, {6, 2, 100}};
    // The steps are (ticks - 1) / 2 rounded down: 9 ticks give 4 and 2 give none. A step due right
    // at the end of a frame is not taken.
    for (const auto& c : cases) {
        std::vector<Frame> frames(count);
        // The screen is filled with colour 16, the first of the turning range, so any pixel shows
        // each step. The command takes one less than the ticks wanted.
        frames[0] = TaggedFrame(1, {Do<SetFramesDuration>({c.ticks - 1}), Do<SetColors>({0, 16}), FillAll(),
                                    Do<StoreScreen>(), Do<SetRange1>({16, 255}), TurnColors()});
        Theatre theatre(frames, 32, 24);
        const Task<bool> play = theatre.scenes.PlayCutsceneAsync("OWN");
        int changes = 0;
        Pixel last{};
        while (!play.IsDone()) {
            theatre.game.Frames(1, 1 / c.framesASecond);
            // Counts how often the pixel differs from the one before. The first look compares with
            // a blank pixel and may add one, which the tolerance allows.
            changes += !(std::exchange(last, theatre.game.Picture().pixels[0]) == last);
        }
        EXPECT_NEAR(changes, count * c.steps, 3) << c.ticks;
    }
}

TEST(Cutscenes, AreLeftAsTheirKindAllows)
{
    using Act = void (*)(HeadlessGame&);
    const Act space = [](HeadlessGame& game) { game.Tap("<Keyboard>/space"); };
    const Act escape = [](HeadlessGame& game) { game.Tap("<Keyboard>/escape"); };
    const Act click = [](HeadlessGame& game) {
        game.hand.Press();
        game.hand.Release();
    };
    const Act otherButton = [](HeadlessGame& game) { game.Tap("<Mouse>/rightButton"); };
    const Act touch = [](HeadlessGame& game) {
        game.finger.Press();
        game.finger.Release();
    };
    // The intro gives way to anything a player does, other scenes to Escape alone.
    const struct {
        const char* what;
        bool isAttract;
        Act act;
        bool ends;
    } cases[] = {
        {"the intro by any key", true, space, true},
        {"the intro by Escape", true, escape, true},
        {"the intro by a click", true, click, true},
        {"the intro by the other mouse button", true, otherButton, true},
        {"the intro by a touch", true, touch, true},
        {"a chapter's card not by a click", false, click, false},
        {"nor by the other button", false, otherButton, false},
        {"nor by a key", false, space, false},
        {"but by Escape", false, escape, true},
    };
    // 60000 ticks are over 16 minutes, so no play here ends by itself.
    Theatre theatre({TaggedFrame(1, {Do<SetFramesDuration>({60000})})});
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        const Task<bool> play = theatre.scenes.PlayCutsceneAsync("OWN", c.isAttract);
        theatre.game.Frames(3);
        c.act(theatre.game);
        theatre.game.Frames(3);
        EXPECT_EQ(play.IsDone(), c.ends);
        // One theatre serves all cases, so a play that ignored the input must be ended before the
        // next begins.
        theatre.scenes.Cancel();
        // An intro that was left answers false; another scene answers true, even when it was
        // cancelled.
        EXPECT_EQ(theatre.game.Finish(play), !c.isAttract);
    }
}

TEST(Cutscenes, WithoutAPaletteWordsHaveTheirUsualColours)
{
    // The palette is gone before the words come, so there are no colours of the scene to hand to
    // the dialog.
    Theatre theatre({TaggedFrame(1, {Do<SetFramesDuration>({60000}), Do<DisposeCurrentPalette>(), //
                                     Do<DialogCommand>({4, 3})})});
    const Task<bool> play = theatre.scenes.PlayCutsceneAsync("OWN");
    theatre.game.Frames(5);
    EXPECT_NE(theatre.audience->words, "");
    EXPECT_FALSE(theatre.audience->hasColors);
}

TEST(Cutscenes, AroundAPictureThatIsNoPageLiesNoBook)
{
    GameOptions::Enhanced.Set(true);
    // Shows a book page first, then the given commands in a second frame that stays, and returns
    // the pixel at half height in column x. The first frame matters: the page must not remain
    // around what follows.
    const auto after = [](std::vector<FrameCommandPtr> commands, int height, int x) {
        commands.push_back(Do<SetFramesDuration>({60000}));
        Theatre theatre({TaggedFrame(1, {Load<LoadScreenResource>("DIALOG.SCX")}), {.Commands = commands}}, 800,
                        height);
        const Task<bool> play = theatre.scenes.PlayCutsceneAsync("OWN");
        theatre.game.Play(1);
        return theatre.game.Picture().pixels[height / 2 * 800 + x];
    };
    // At 800 by 400 the window is wider than a 4:3 picture, so column 20 lies beside it. At 800 by
    // 600 the picture fills the window, and 798 is close to its right edge.
    constexpr int beside = 20, middle = 400, beyondTheTear = 798;
    EXPECT_EQ(after({Load<LoadScreenResource>("TITLE.SCX")}, 400, beside), (Pixel{0, 0, 0, 255}));
    // The same picture without a palette of its own must not count as a page either.
    EXPECT_EQ(after({Load<LoadScreenResource>("OWN.SCX")}, 400, beside), (Pixel{0, 0, 0, 255}));
    EXPECT_NE(after({Do<SetClipArea>({65, 66, 1534, 671}), Load<LoadScreenResource>("TITLE.SCX")}, 400, beside),
              (Pixel{0, 0, 0, 255}))
        << "a part of a screen, such as a room, lies on the page";
    const std::vector fill{Do<SetColors>({0, 40}), FillAll()};
    // A fill has to reach the edge in the same colour as the middle, with nothing of the torn page
    // left.
    EXPECT_EQ(after(fill, 600, beyondTheTear), after(fill, 600, middle));
}

TEST(Cutscenes, ANewScreenOpensOverTheOldOne)
{
    constexpr int cream = 10, width = 320, height = 240;
    // The first frame is bright all over. The second prepares a black screen and opens it as a
    // growing box, so for a while both are seen.
    Theatre theatre({TaggedFrame(1, {Do<SetFramesDuration>({9}), Do<SetColors>({0, cream}), FillAll()}),
                     {.Commands = {Load<LoadScreenResource>("OWN.SCX"), Do<SetColors>({0, 0}), FillAll(),
                                   Do<StoreScreen>(), Do<ScreenTransitionBoxOut>({0, 0, 1600, 1200})}}},
                    width, height);
    const Task<bool> play = theatre.scenes.PlayCutsceneAsync("OWN");
    const auto isBright = [&](int x, int y) { return theatre.game.Picture().pixels[y * width + x].g > 100; };
    // The first wait makes sure that the bright screen was really there; otherwise the dark middle
    // could just be a play that hasn't begun.
    theatre.game.PlayUntil([&] { return isBright(0, 0); });
    theatre.game.PlayUntil([&] { return !isBright(width / 2, height / 2); });
    EXPECT_TRUE(isBright(0, 0)) << "the box hasn't reached the corner yet";
}

TEST(Cutscenes, SoundWithTheirPicture)
{
    constexpr int fourSeconds = 240;
    Theatre theatre({TaggedFrame(1, {Do<SetFramesDuration>({fourSeconds}), Do<PlaySound>({38})})});
    const Task<bool> play = theatre.scenes.PlayCutsceneAsync("OWN");
    // Half a second into a frame of four, the sound must have begun, so it comes at the start of
    // the frame and not at its end.
    theatre.game.Play(0.5);
    EXPECT_EQ(theatre.audience->sounds, 1);
}

TEST(Cutscenes, HaveTheirOwnPictureBehindWordsThatWait)
{
    constexpr int cream = 10;
    // Picture and words are in the same frame, and the audience never finishes reading. The
    // picture must be shown before the wait, or the screen would stay dark behind the words.
    Theatre theatre({TaggedFrame(1, {Do<SetColors>({0, cream}), FillAll(), Do<DialogCommand>({4, 0})})});
    const Task<bool> play = theatre.scenes.PlayCutsceneAsync("OWN");
    theatre.game.Play(0.5);
    EXPECT_NE(theatre.audience->words, "");
    EXPECT_GT(theatre.game.Picture().pixels[0].g, 100);
}

TEST(Cutscenes, WhoeverSpeaksFirstStaysThoughHeIsDrawnAfterwards)
{
    constexpr int cream = 10, width = 320, height = 240;
    // Covers 700 to 900 across and 500 to 800 down, which takes in the centre at (800, 600), where
    // the test looks.
    const auto somebody = [] { return Do<FillArea>({700, 500, 200, 300}); };
    Theatre theatre({TaggedFrame(1, {Do<SetFramesDuration>({9}), Do<SetColors>({0, cream}), somebody()}),
                     {.Commands = {Do<DialogCommand>({4, 0}), somebody(), Do<EndScene>()}}},
                    width, height);
    const Task<bool> play = theatre.scenes.PlayCutsceneAsync("OWN");
    theatre.game.PlayUntil([&] { return !theatre.audience->words.empty(); });
    theatre.game.Play(0.2);
    EXPECT_GT(theatre.game.Picture().pixels[height / 2 * width + width / 2].g, 100);
}

TEST(Cutscenes, WhatHasFadedAwayStaysAway)
{
    constexpr int cream = 10;
    // After the fade out one scene waits with words, the other wipes to a black screen. Both could
    // bring the bright picture back by showing the old screen once more.
    const std::vector<FrameCommandPtr> nextFrames[] = {
        {Do<FadeOut>({0, 256, 0, 4}), Do<DialogCommand>({4, 0})},
        {Do<FadeOut>({0, 256, 0, 4}), Do<SetColors>({0, 0}), FillAll(), Do<StoreScreen>(),
         Do<ScreenTransitionBoxOut>({0, 0, 1600, 1200}), Do<SetFramesDuration>({60000})},
    };
    for (const auto& next : nextFrames) {
        Theatre theatre({TaggedFrame(1, {Do<SetFramesDuration>({9}), Do<SetColors>({0, cream}), FillAll(), //
                                         Do<StoreScreen>()}),
                         {.Commands = next}},
                        32, 24);
        const Task<bool> play = theatre.scenes.PlayCutsceneAsync("OWN");
        const auto light = [&] { return theatre.game.Picture().pixels[0].g; };
        theatre.game.PlayUntil([&] { return light() > 100; });
        theatre.game.PlayUntil([&] { return light() < 5; });
        // Looks at each of 60 frames, since a flash of a single one would be a fault that a look
        // at the end misses.
        for (int frame = 0; frame < 60; frame++) {
            theatre.game.Frames(1);
            ASSERT_LT(light(), 5) << frame;
        }
    }
}

TEST(Cutscenes, FadeFromThePictureBehindTheWords)
{
    constexpr int cream = 10;
    // The second frame turns the screen black, shows words over it and then fades out. The fade
    // has to start from that black and not from the cream of the frame before.
    Theatre theatre(
        {TaggedFrame(1, {Do<SetFramesDuration>({9}), Do<SetColors>({0, cream}), FillAll()}),
         {.Commands = {Do<SetColors>({0, 0}), FillAll(), Do<DialogCommand>({4, 3}), Do<FadeOut>({0, 256, 0, 4})}}},
        32, 24);
    theatre.audience->isLong = true;
    const Task<bool> play = theatre.scenes.PlayCutsceneAsync("OWN");
    const auto light = [&] { return theatre.game.Picture().pixels[0].g; };
    theatre.game.PlayUntil([&] { return light() > 100; });
    theatre.game.PlayUntil([&] { return light() < 5; });
    // Lets the reader finish only now, so the fade begins after the black has surely been seen.
    theatre.audience->isLong = false;
    while (!play.IsDone()) {
        theatre.game.Frames(1);
        ASSERT_LT(light(), 5);
    }
}

TEST(Cutscenes, WaitForWhoeverHasMoreThanAPageToRead)
{
    for (const bool isLong : {false, true}) {
        Theatre theatre({TaggedFrame(1, {Do<DialogCommand>({4, 3})})});
        theatre.audience->isLong = isLong;
        const Task<bool> play = theatre.scenes.PlayCutsceneAsync("OWN");
        // Two seconds are ample for the single short frame, so only a reader with more to read can
        // still hold it.
        theatre.game.Play(2);
        EXPECT_EQ(play.IsDone(), !isLong);
    }
}

TEST(Cutscenes, ShowThePointerToWhoeverIsAsked)
{
    // These words put a question, and whoever has to answer it needs the pointer.
    Theatre theatre({TaggedFrame(1, {Do<DialogCommand>({5, 4})})});
    const Task<bool> play = theatre.scenes.PlayCutsceneAsync("OWN");
    theatre.game.Play(0.5);
    EXPECT_NE(theatre.audience->words, "");
    EXPECT_EQ(theatre.audience->hidings, 0);
}

TEST(Cutscenes, AFadeThatIsUnderWayComesToItsEnd)
{
    constexpr int black = 106, cream = 10, slow = 4; // 1.08 s
    // The frame itself lasts far longer than the fade, so leaving it early depends on the fade
    // alone.
    Theatre theatre({TaggedFrame(
        1, {Do<SetFramesDuration>({60000}), Do<SetColors>({0, cream}), FillAll(), Do<FadeIn>({0, 256, black, slow})})});
    const auto brightness = [&] { return static_cast<double>(theatre.game.Picture().pixels[0].g); };
    const Task<bool> whole = theatre.scenes.PlayCutsceneAsync("OWN", true);
    theatre.game.Play(0.54);
    const double half = brightness();
    theatre.game.Play(1);
    // Half of the 1.08 s must give about half the final brightness, which shows that the fade is
    // even.
    EXPECT_NEAR(half, brightness() / 2, 8);
    theatre.game.Tap("<Keyboard>/space");
    EXPECT_FALSE(theatre.game.Finish(whole));

    const Task<bool> left = theatre.scenes.PlayCutsceneAsync("OWN", true);
    // Space comes at 0.3 s. At 0.8 s the fade is still running and holds the play, and at 1.2 s,
    // past its 1.08 s, the play must be over.
    theatre.game.Play(0.3);
    theatre.game.Tap("<Keyboard>/space");
    theatre.game.Play(0.5);
    EXPECT_FALSE(left.IsDone());
    theatre.game.Play(0.4);
    EXPECT_TRUE(left.IsDone());
}

TEST(Cutscenes, GoOnForWhoeverSkipsTheirBook)
{
    constexpr int book = 11, opensBook = 2;
    // The long duration is set after the book in the same frame, so the scene still has time to
    // run once the book is closed.
    Theatre theatre({TaggedFrame(1, {Do<SetFramesDuration>({9})}),
                     {.Commands = {Do<DialogCommand>({book, opensBook}), Do<SetFramesDuration>({60000})}}});
    const Task<bool> play = theatre.scenes.PlayCutsceneAsync("OWN");
    theatre.game.PlayUntil([&] { return theatre.game.services.Get<InputLayerStack>().Target()->Id() == "book"; });
    theatre.game.Play(1);
    // The second press comes 0.4 s after the first, as from a player who wants to be sure. Neither
    // may end the scene behind the book.
    for (int press = 0; press < 2; press++) {
        theatre.game.Tap("<Keyboard>/escape");
        theatre.game.Play(0.4);
    }
    EXPECT_FALSE(play.IsDone());
}

TEST(Cutscenes, ThatBeginWithWordsShowToWhoeverSkipsTheOneBefore)
{
    constexpr double reaction = 0.35, pause = 0.15;
    // Uses the game's own dialogs, since the audience would not take keys.
    Theatre theatre({TaggedFrame(1, {Do<DialogCommand>({4, 0}), Do<SetFramesDuration>({60000}), FillAll()})}, 160, 120,
                    false);
    const Task<bool> before = theatre.scenes.PlayCutsceneAsync("OWN");
    std::optional<Task<bool>> play;
    double seenFor = 0;
    // Somebody presses Escape every 0.15 s and stops only 0.35 s after the next scene has come up.
    // Those late presses must not skip it as well.
    while (seenFor < reaction) {
        theatre.game.Tap("<Keyboard>/escape");
        for (double passed = 0; passed < pause && seenFor < reaction; passed += TestLoop::Step) {
            theatre.game.Frames(1);
            // The next scene begins in the very frame in which the one before is done, so a press
            // may fall right on the change.
            if (before.IsDone() && !play)
                play = theatre.scenes.PlayCutsceneAsync("OWN");
            const auto shown = theatre.game.services.Get<InputLayerStack>().Target();
            // Counting starts when the new scene first takes the keys and then goes on whatever
            // lies on top, since words may cover the scene.
            seenFor += seenFor > 0 || (play && shown && shown->Id() == "cutscene") ? TestLoop::Step : 0;
        }
    }
    theatre.game.Play(1);
    EXPECT_FALSE(play->IsDone());
}

TEST(Cutscenes, LeaveNothingBehindWhereverTheyEnd)
{
    // Both ways of ending are tried: an ordinary play through Cancel, a held one through its
    // token.
    for (const bool isHeld : {false, true}) {
        std::optional<Theatre> theatre;
        int sounds = 0;
        LeaveAtEachWait(
            [&] {
                theatre.reset();
                theatre.emplace(LongScene());
                // Shared by the flow and its end, and both outlive the function that makes them.
                const auto end = std::make_shared<CancelSource>();
                return Scenario{
                    .flow = Start([&, isHeld, end]() -> Task<> {
                        if (isHeld)
                            co_await theatre->scenes.PlayCutsceneTagsAsync(
                                {.Name = "OWN", .Tags = {"opens"}, .HoldUntil = end->Token()});
                        else
                            co_await theatre->scenes.PlayCutsceneAsync("OWN");
                    }),
                    .end =
                        [&, isHeld, end] {
                            // Noted at the moment of leaving, so that a sound started afterwards
                            // shows as a difference below.
                            sounds = theatre->audience->sounds;
                            if (isHeld)
                                end->Cancel();
                            else
                                theatre->scenes.Cancel();
                        },
                };
            },
            [&] {
                EXPECT_EQ(theatre->Left(), "");
                EXPECT_EQ(theatre->audience->sounds, sounds);
            });
    }
}

TEST(Cutscenes, AHeldPictureLivesUntilItsOwnerEndsIt)
{
    // The first scene waits with words. The second turns its colours, plays a sound and jumps back
    // to its own start, so it moves on for as long as it is held.
    Theatre theatre({
        TaggedFrame(1, {Do<SetFramesDuration>({60000}), Do<DialogCommand>({4, 0})}),
        {.Commands = {Do<EndScene>()}},
        TaggedFrame(2, {Do<SetFramesDuration>({9}), Do<SetColors>({0, 16}), FillAll(), Do<SetRange1>({16, 23}),
                        TurnColors(), Do<PlaySound>({46})}),
        {.Commands = {Do<DialogCommand>({4, 0}), Do<GotoFrame>({2})}},
    });
    bool isHeld = false;
    CancelSource end;
    // Tags are found whatever their case, as the script says "Opens", and one that is missing is
    // passed over. The last scene is the one that is held.
    const Task<bool> play = theatre.scenes.PlayCutsceneTagsAsync({
        .Name = "OWN",
        .Tags = {"OPENS", "missing", "goes on"},
        .HoldUntil = end.Token(),
        .OnGivenWay = [&] { isHeld = true; },
    });
    theatre.game.Play(1);
    EXPECT_NE(theatre.audience->words, "");
    EXPECT_FALSE(isHeld);

    theatre.game.Tap("<Keyboard>/escape");
    theatre.game.Frames(2);
    EXPECT_TRUE(isHeld) << "Escape leads to the last picture at once";
    EXPECT_EQ(theatre.Left(), " view") << "now others may speak and take keys";

    // From here the scene runs on by itself. Its two frames of ten ticks make a round of a third
    // of a second, so 120 frames, two seconds, bring about six sounds.
    const int before = theatre.audience->sounds;
    // Listens only from now on, when the commands have been logged in their first round.
    const LogLines log;
    std::set<int> colors;
    for (int i = 0; i < 30; i++) {
        theatre.game.Frames(4);
        colors.insert(theatre.game.Picture().pixels[0].g);
    }
    EXPECT_GT(colors.size(), 3u) << "colours turn";
    EXPECT_NEAR(theatre.audience->sounds - before, 6, 1) << "the scene repeats";
    EXPECT_EQ(log.Text().find("frame command"), std::string::npos) << "the log has them already";
    // The words in the repeating scene are not shown, because the picture has given way to others.
    EXPECT_EQ(theatre.audience->words, "");

    // Cancelling the token is the regular end of a held picture, so the play answers true.
    end.Cancel();
    theatre.game.Frames(2);
    EXPECT_TRUE(play.Result());
    EXPECT_EQ(theatre.Left(), "");
}

TEST(Cutscenes, APictureThatStaysLetsOthersSpeakThoughItMoves)
{
    // Tags are played, Seen is only set up as it looked at the end, and Life goes on moving in the
    // picture. Only the first keeps the keys for a while.
    const struct {
        const char* what;
        CutsceneTags scene;
        double silentFor;
    } cases[] = {
        {"it is seen for three seconds", {.Tags = {"opens"}}, 3},
        {"it was seen before", {.Seen = {"opens"}}, 0},
        {"it is only alive", {.Seen = {"opens"}, .Life = {"goes on"}}, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Theatre theatre({TaggedFrame(1, {Do<SetFramesDuration>({60000}), Do<PlaySound>({46})}),
                         {.Commands = {Do<DialogCommand>({4, 0}), Do<EndScene>()}},
                         TaggedFrame(2, {Do<SetFramesDuration>({60000}), Do<SetColors>({0, 10}), FillAll()})});
        const Task<bool> play = theatre.scenes.PlayCutsceneTagsAsync({
            .Name = "OWN",
            .Seen = c.scene.Seen,
            .Tags = c.scene.Tags,
            .HoldUntil = CancelToken(),
            .Life = c.scene.Life,
        });
        // Looks 0.2 s before the three seconds are over and again 0.1 s after them. Where no
        // silence is expected, the first look comes after 0.1 s.
        theatre.game.Play(std::max(0.1, c.silentFor - 0.2));
        EXPECT_EQ(theatre.Left().find("keys") != std::string::npos, c.silentFor > 0);
        theatre.game.Play(0.3);
        EXPECT_EQ(theatre.Left(), " view");
        EXPECT_EQ(theatre.audience->sounds, std::ssize(c.scene.Tags)) << "what was seen before is silent";
        // The second scene fills the screen with a bright colour, so brightness tells whether Life
        // was played.
        EXPECT_EQ(theatre.game.Picture().pixels[0].g > 100, !c.scene.Life.empty());
    }
}

TEST(Cutscenes, WhatAPictureSaysIsHeardWheneverItComes)
{
    // The first case speaks after 241 ticks, about four seconds, when the three seconds of silence
    // are over. The second speaks after 11 ticks in a scene that is given as Life alone.
    const struct {
        const char* what;
        std::vector<std::string> Tags, Life;
        int ticks; // before the words
    } cases[] = {
        {"after four seconds, when others may speak already", {"opens"}, {}, 240},
        {"in the second picture of what only keeps it alive", {}, {"opens"}, 10},
    };
    for (const auto& c : cases) {
        Theatre theatre({TaggedFrame(1, {Do<SetFramesDuration>({c.ticks})}),
                         {.Commands = {Do<DialogCommand>({4, 0}), Do<SetFramesDuration>({60000})}}});
        const Task<bool> play = theatre.scenes.PlayCutsceneTagsAsync(
            {.Name = "OWN", .Tags = c.Tags, .HoldUntil = CancelToken(), .Life = c.Life});
        theatre.game.Play(5);
        EXPECT_NE(theatre.audience->words, "") << c.what;
    }
}

TEST(Cutscenes, ASoundWithoutAnEndGoesOnInTheNextPicture)
{
    Theatre theatre({TaggedFrame(1, {Do<PlaySound>({Wind})}), {.Commands = {Do<EndScene>()}}});
    CancelSource first, second;
    // Starts a held picture without keeping its task; the token of end is then the means to finish
    // it. Both sources are declared outside so that the pictures can overlap.
    const auto show = [&](CancelSource& end, std::vector<std::string> seen, std::vector<std::string> tags) {
        Forget(theatre.scenes.PlayCutsceneTagsAsync(
            {.Name = "OWN", .Seen = std::move(seen), .Tags = std::move(tags), .HoldUntil = end.Token()}));
        theatre.game.Play(0.5);
    };
    show(first, {}, {"opens"});
    // The second picture has the first scene as seen, so it takes over the wind without starting
    // it. When the first then ends, the wind must not stop with it.
    show(second, {"opens"}, {});
    first.Cancel();
    theatre.game.Play(0.5);
    EXPECT_EQ(theatre.audience->loops.size(), 1u);
    EXPECT_EQ(theatre.audience->sounds, 1) << "it doesn't begin again";
    second.Cancel();
    theatre.game.Play(0.5);
    EXPECT_EQ(theatre.Left(), "");
}

TEST(Cutscenes, ASoundWithoutAnEndIsHeardWhateverThePictureBeforeDid)
{
    // The new picture starts the wind itself, once directly and once after a stop. The old one
    // keeps starting it too, as it jumps back to its beginning.
    const Frame cases[] = {
        TaggedFrame(2, {Do<SetFramesDuration>({9}), Do<PlaySound>({Wind})}),
        TaggedFrame(2, {Do<SetFramesDuration>({9}), Do<StopSound>({Wind}), Do<PlaySound>({Wind})}),
    };
    for (const Frame& begins : cases) {
        Theatre theatre({TaggedFrame(1, {Do<SetFramesDuration>({9}), Do<PlaySound>({Wind})}),
                         {.Commands = {Do<GotoFrame>({1})}},
                         begins,
                         {.Commands = {Do<SetFramesDuration>({60000}), Do<EndScene>()}}});
        CancelSource first, second;
        const auto show = [&](const CancelSource& end, std::string tag, double seconds) {
            Forget(theatre.scenes.PlayCutsceneTagsAsync({.Name = "OWN", .Tags = {tag}, .HoldUntil = end.Token()}));
            theatre.game.Play(seconds);
        };
        show(first, "opens", 1);
        // Over three seconds, so that the second picture has given way to others while the first
        // is still held beneath it.
        show(second, "goes on", 3.5); // the first picture moves on meanwhile
        first.Cancel();
        theatre.game.Play(0.5);
        // Ending the first picture must not silence the wind that the second one began.
        EXPECT_EQ(theatre.audience->loops.size(), 1u);
        second.Cancel();
        theatre.game.Play(0.5);
        EXPECT_EQ(theatre.Left(), "");
    }
}

TEST(Cutscenes, GoOnWithoutWhatIsDamaged)
{
    // The largest int, so that adding a width to a position, or turning a sign, would overflow if
    // it were done in plain ints.
    constexpr int far = std::numeric_limits<int>::max();
    // Each entry has something wrong: files that can't be loaded, images, buffers and tags that
    // don't exist, areas far outside the screen, colour ranges and speeds beyond their limits.
    const std::vector<FrameCommandPtr> broken = {Load<LoadScreenResource>("../../etc/passwd"),
                                                 Load<LoadPaletteResource>("NONE.PAL"),
                                                 Load<LoadImageResource>("NONE.BMX"),
                                                 Do<DrawImage>({0, 0, 3, 0}),
                                                 Do<DrawImage>({0, 0, 0, 4}),
                                                 Do<FillArea>({-far, -far, far, far}),
                                                 Do<FillArea>({far, far, far, far}),
                                                 Do<DrawBorder>({far, 0, far, 5}),
                                                 Do<SetTargetBuffer>({12}),
                                                 Do<CopyToTargetBuffer>({0, 0, 9, 9}),
                                                 Do<DrawAreaFromBuffer>({-1}),
                                                 Do<SetTargetBuffer>({0}),
                                                 Do<CopyToTargetBuffer>({-far, 0, far, far}),
                                                 Do<CopyToTargetBuffer>({0, 0, far, far}),
                                                 Do<CopyAreaBetweenBuffers>({0, 0, 9, 9, 0, 4}),
                                                 Do<FadeIn>({300, 9, 0, 0}),
                                                 Do<FadeOut>({0, 9, 256, 0}),
                                                 Do<FadeIn>({0, 256, 0, 7}),
                                                 Do<ScreenTransitionBoxIn>({-far, -far, far, far}),
                                                 Do<ScreenTransitionBoxOut>({0, 0, far, far}),
                                                 Do<PlaySound>({9999}),
                                                 Do<DialogCommand>({9999, 0}),
                                                 Do<SetRange1>({-far, far}),
                                                 TurnColors(),
                                                 Do<SetFramesDuration>({-far}),
                                                 Do<GotoFrame>({77})};
    // Five frames repeat the same commands, and only the first has a tag. The jump to tag 77 finds
    // nothing, so the play runs through to its end.
    std::vector<Frame> frames(5, {.Commands = broken});
    frames[0].Tag = 1;
    Theatre theatre(std::move(frames));
    LogLines log;
    const Task<bool> play = theatre.scenes.PlayCutsceneAsync("OWN");
    theatre.game.Play(3);
    EXPECT_TRUE(play.IsDone() && play.Result());
    // Debug lines and the notes about the jump are left out of the count.
    const auto lines = std::ranges::count_if(log.All(), [](const std::string& line) {
        return !line.starts_with("Debug") && line.find("jump to tag") == line.npos;
    });
    // The 26 commands run five times, 130 in all, but at most 52 lines may come of it. So a
    // command that fails in frame after frame must not fill the log.
    EXPECT_LE(lines, 2 * std::ssize(broken)) << log.Text();
    // A line in the log has to name the file, the frame and the command, so that the damage can be
    // found.
    EXPECT_NE(log.Text().find("OWN.TTM, frame 0: LoadPaletteResource('NONE.PAL');"), std::string::npos);
    EXPECT_EQ(theatre.Left(), "");
}
