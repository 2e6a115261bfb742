#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/cutscenes/ICutscenePresenter.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

/// Notes who travels in which chapter while a film plays.
struct Diary final : ICutscenePresenter {
    const GameSession* session = nullptr;
    std::vector<std::string> films;

    ScreenPtr View() override { return {}; }
    Task<bool> PlayCutsceneAsync(std::string name, bool) override
    {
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
        while (!chapter.IsDone()) {
            game.Tap("<Keyboard>/escape"); // books
            game.Play(0.2);
        }
    };
    play(flow.StartNewGame(true));
    play(flow.GoToChapter(2));
    EXPECT_EQ(diary->films,
              (std::vector<std::string>{"CHAPTER1: 1, Tansy Borage Sorrel", "CHAPTER2: 2, Borage Teasel Dill", //
                                        "C21: 2, Borage Teasel Dill"}));
}
