/*
 * Checks two things about the films between chapters: they play when the new chapter and its party
 * are already in place, and impatient presses of Escape skip one film without skipping what
 * follows. The first test swaps the presenter for a diary, the second plays the real one and
 * watches which input layer is on top.
 */
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/cutscenes/ICutscenePresenter.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

/// Notes who travels in which chapter while a film plays.
struct Diary final : ICutscenePresenter {
    // Set after the game is made, since the game needs the diary first. No film may play before
    // that.
    const GameSession* session = nullptr;
    std::vector<std::string> films;

    ScreenPtr View() override { return {}; }
    Task<bool> PlayCutsceneAsync(std::string name, bool) override
    {
        // Written when the film is asked for, so it shows the session at that moment and not after
        // the film.
        films.push_back(fmt::format("{}: {}, {}", name, session->Progress.Chapter,
                                    fmt::join(session->Party.ActivePartyMemberNames(), " ")));
        return Start([] { return true; });
    }
    Task<bool> PlayCutsceneTagsAsync(CutsceneTags) override
    {
        return Start([] { return true; });
    }
    std::optional<SlotPicture> TryGetSlotResources(int) const override { return {}; }
    void Cancel() override {}
};

} // namespace

TEST(ChapterFilms, AreToldWithTheirChaptersParty)
{
    const auto diary = std::make_shared<Diary>();
    HeadlessGame game([&](Services& s) { s.Put<ICutscenePresenter>(diary); });
    diary->session = &game.services.Get<GameSession>();
    auto& flow = game.services.Get<IGameFlow>();
    const auto play = [&](Task<> chapter) {
        // The films end by themselves here, but books wait for a key, so Escape is pressed until
        // the flow is done.
        while (!chapter.IsDone()) {
            game.Tap("<Keyboard>/escape"); // books
            game.Play(0.2);
        }
    };
    play(flow.StartNewGame(true));
    play(flow.GoToChapter(2));
    // Both films of chapter 2 must name the new party. A party changed too late would still read
    // Tansy Borage Sorrel.
    EXPECT_EQ(diary->films,
              (std::vector<std::string>{"CHAPTER1: 1, Tansy Borage Sorrel", "CHAPTER2: 2, Borage Teasel Dill", //
                                        "C21: 2, Borage Teasel Dill"}));
}

/// A film ends only after its fade, so whoever skips it presses Escape until he sees something else.
TEST(ChapterFilms, WhoeverSkipsOneSeesTheNext)
{
    constexpr double reaction = 0.35;
    // Seconds between presses. At 0.12 more than one press can fall into the reaction time, at
    // 0.45 and 0.7 at most one.
    for (const double pause : {0.12, 0.25, 0.45, 0.7}) {
        HeadlessGame game({}, 160, 120);
        const auto shown = [&] {
            const auto layer = game.services.Get<InputLayerStack>().Target();
            return layer ? layer->Id() : "";
        };
        Forget(game.services.Get<IGameFlow>().GoToChapter(2));
        game.PlayUntil([&] { return shown() == "cutscene"; });
        game.Play(1);
        for (const char* const next : {"book", "cutscene"}) {
            // Stays at 0 until the next thing is first shown and then runs on, even if that
            // vanishes again. So presses go on for 0.35 seconds after it appears, as with a player
            // who has yet to notice it.
            double seenFor = 0;
            while (seenFor < reaction) {
                game.Tap("<Keyboard>/escape");
                for (double passed = 0; passed < pause && seenFor < reaction; passed += TestLoop::Step) {
                    game.Frames(1);
                    seenFor += seenFor > 0 || shown() == next ? TestLoop::Step : 0;
                }
            }
            // Gives a wrongly skipped screen time to fade, so that the check below would notice.
            game.Play(1);
            EXPECT_EQ(shown(), next) << pause;
        }
        // After a rest, a single press must work again, or ignoring the early ones would have made
        // the film unskippable.
        game.Tap("<Keyboard>/escape");
        game.Play(1);
        EXPECT_NE(shown(), "cutscene") << pause;
    }
}
