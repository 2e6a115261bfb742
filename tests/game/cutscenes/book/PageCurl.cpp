/*
 * Compares whole rendered pictures to see that a turn between two book pages hides the change
 * beneath it and then goes away. The fixture photographs a blank page and a written one, and
 * leaves the written one showing, so a test begins with something to turn from. PageCurl keeps the
 * old picture in front while BookView already shows the new page, and the tests play time forward
 * until only the new page is left.
 */
#include "game/cutscenes/book/PageCurl.hpp"

#include "game/assets/IResourceProviderService.hpp"
#include "game/cutscenes/book/BookView.hpp"
#include "game/options/GameOptions.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
/// A book that lies open at a page with a word on it. The next page is blank.
class Turns : public testing::Test {
protected:
    // The written page is shown last on purpose: the tests expect to start from it, and `blank`
    // has to be photographed before it.
    Turns()
    {
        GameOptions::Enhanced.Set(true);
        parchment = game.services.Get<IResourceProviderService>().Load<const Sprite>("BOOK.SCX");
        game.Finish(view->ShowAsync(false));
        ShowBlank();
        blank = See();
        view->ShowPage({}, {.LetterSize = 99, .Lines = {{{500, 400, 500, 100}, {}, {{.Text = "Soup"}}}}}, {},
                       parchment);
        written = See();
    }
    void ShowBlank() { view->ShowPage({}, {}, {}, parchment); }
    // Two frames pass before the picture is taken, so a page shown just before the call is what
    // the picture holds.
    std::vector<Pixel> See()
    {
        game.Frames(2);
        return game.Picture().pixels;
    }

    // `game` stands first because `view` and `curl` are taken from its services while the fixture
    // is built.
    HeadlessGame game{{}, 640, 400};
    std::shared_ptr<BookView> view = game.services.Share<BookView>();
    std::shared_ptr<PageCurl> curl = game.services.Share<PageCurl>();
    std::shared_ptr<const Sprite> parchment;
    std::vector<Pixel> blank, written;
};
} // namespace

TEST_F(Turns, WhateverBecomesOfAChangeNoPictureStays)
{
    // Three ways in which the work behind a turn can go: it does not end, it ends after 5 seconds,
    // or it throws.
    const std::pair<const char*, std::function<Task<>()>> changes[] = {
        {"never", [] { return Until([] { return false; }); }},
        {"late", [] { return Delay(5); }},
        {"broken",
         []() -> Task<> {
             co_await NextUpdate(5);
             throw Errors::InvalidData("a page");
         }},
    };
    // The written page is put back for each case, since the one before it ended on the blank page.
    for (const auto& [name, change] : changes) {
        view->ShowPage({}, {.LetterSize = 99, .Lines = {{{500, 400, 500, 100}, {}, {{.Text = "Soup"}}}}}, {},
                       parchment);
        game.Frames(2);
        const Task<bool> turn = curl->TryTurnAsync(view, [&, change = change] {
            ShowBlank();
            return change();
        });
        EXPECT_EQ(See(), written) << name << ": the old page stays meanwhile";
        // Six seconds outlast the change that takes five, and by then even the one that never ends
        // must have lost its old picture.
        game.Play(6);
        EXPECT_EQ(See(), blank) << name;
        // The turn that waits for ever need not be done, so its status is only asked for once it
        // is. Only the broken change may pass its failure on.
        if (turn.IsDone())
            EXPECT_EQ(turn.Status() == TaskStatus::Faulted, std::string_view(name) == "broken") << name;
    }
}

TEST_F(Turns, APictureThatNobodyTakesUpGoes)
{
    EXPECT_TRUE(game.Finish(curl->HoldAsync()));
    ShowBlank();
    EXPECT_EQ(See(), written);
    // Nobody turns the held picture, so it has to go by itself within this time.
    game.Play(2.2);
    EXPECT_EQ(See(), blank);

    EXPECT_TRUE(game.Finish(curl->HoldAsync()));
    const Connection suppressed = curl->Suppress();
    // While turns are suppressed TryTurnAsync answers false and leaves no picture in front.
    EXPECT_FALSE(game.Finish(curl->TryTurnAsync(view, [] { return Task<>(); })));
    EXPECT_EQ(See(), blank);
}

TEST_F(Turns, APageTurnsForHalfASecondUnlessOneIsInAHurry)
{
    bool isHurried = false;
    const auto turn = [&] { return curl->TurnPageAsync([&] { ShowBlank(); }, [&] { return isHurried; }); };
    const Task<> calm = turn();
    game.Play(0.4);
    EXPECT_FALSE(calm.IsDone());
    EXPECT_NE(See(), blank);
    game.Play(0.3);
    EXPECT_TRUE(calm.IsDone());
    EXPECT_EQ(See(), blank);

    // This turn leads from blank to blank, so it is the end of the task, soon after the hurry is
    // noticed, that tells. A calm turn is still running after 0.4 seconds.
    const Task<> quick = turn();
    game.Play(0.1);
    isHurried = true;
    game.Frames(2);
    EXPECT_TRUE(quick.IsDone());
    EXPECT_EQ(See(), blank);
}

TEST_F(Turns, ThePageLiftsAndLandsWithoutAJump)
{
    // The mean change of the red channel over all pixels. A change in a small part of the window
    // therefore counts little, and a sudden one across the whole of it counts much.
    const auto difference = [](const std::vector<Pixel>& a, const std::vector<Pixel>& b) {
        double sum = 0;
        for (std::size_t i = 0; i < a.size(); i++)
            sum += std::abs(a[i].r - b[i].r);
        return sum / static_cast<double>(a.size());
    };
    const Task<> turn = curl->TurnPageAsync([&] { ShowBlank(); }, {});
    std::vector<Pixel> last = written;
    double most = 0, atEnd = 0;
    int frames = 0;
    for (; !turn.IsDone(); frames++) {
        game.Frames(1);
        const std::vector<Pixel> now = game.Picture().pixels;
        // After the loop `atEnd` holds the step into the last frame, while `most` holds the
        // largest step of the whole turn.
        atEnd = difference(last, now);
        most = std::max(most, atEnd);
        last = now;
    }
    EXPECT_GT(frames, 20);
    EXPECT_LT(difference(last, blank), 3);
    EXPECT_LT(atEnd, 3);
    EXPECT_LT(most, 25) << "the colours of the whole window, from one frame to the next";
}
