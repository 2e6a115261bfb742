/*
 * Opens books in the running game and reads them with keys, mouse, pad and touch, looking only at
 * what the screen shows and at how the reading ends. A reading that gets past the last page ends
 * with true; one that is closed, cleared away or never opened ends with false. Open starts a book
 * and keeps its task, and the tests then press keys and let time play before they look again.
 * Books that the game does not have are built in the test and put in by Add, which serves them
 * through a Shelf.
 */
#include "engine/assets/Assets.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/cutscenes/book/BookView.hpp"
#include "game/cutscenes/book/IBookScreens.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
/// Somebody who reads a book.
class Reading : public testing::Test {
protected:
    void Open(const std::string& file, bool isEnhanced = true)
    {
        GameOptions::Enhanced.Set(isEnhanced);
        reading = game.services.Get<IBookScreens>().ShowBookAsync(file);
        // A book that cannot be opened ends its reading without showing a page, so either outcome
        // stops the wait.
        game.PlayUntil([&] { return reading.IsDone() || (IsOpen() && game.hand.Sees("#book-page")); });
        game.Play(2);
    }
    /// As OWN.BOK.
    void Add(BookResource book);
    /// Until it ends.
    bool LeafThrough()
    {
        // A hundred presses are the limit, so a book whose pages lead round for ever fails the
        // test and does not hang it.
        for (int page = 0; page < 100 && !reading.IsDone(); page++) {
            game.Tap("<Keyboard>/space");
            game.Play(0.2);
        }
        // Asks for the result only when the reading is over; a book still open after all presses
        // counts as false.
        return reading.IsDone() && reading.Result();
    }
    // The cast gives null for another screen and also when there is no screen at all, so both
    // count as not open.
    bool IsOpen() { return dynamic_cast<BookView*>(game.services.Get<ScreenNavigator>().Current().get()) != nullptr; }
    // Gives an empty text when no line is in sight, so a comparison fails where Find would have
    // nothing to work with.
    std::string FirstLine() { return game.hand.Sees("#book-line") ? game.hand.Find("#book-line")->Text() : ""; }
    /// Whatever shows above the screens.
    bool IsCovered() { return game.services.Get<InputLayerStack>().Target() != nullptr; }

    HeadlessGame game{{}, 640, 480};
    // Holds a task from the beginning, so that it can be asked about before a book is opened.
    Task<bool> reading = Start([] { return false; });
};

/// Has one book, of a mod that nobody tried.
class Shelf final : public IAssetLocator, public IAssetProvider {
public:
    explicit Shelf(BookResource book) : _book(std::make_shared<BookResource>(std::move(book))) {}

    std::string_view Name() const override { return "own"; }
    std::optional<AssetLocation> Locate(std::string_view key, const TypeInfo*) override
    {
        return key == "OWN.BOK" ? std::optional(AssetLocation{std::string(key), std::string(key), "own"})
                                : std::nullopt;
    }
    Asset Provide(const AssetLocation&) override { return _book; }

private:
    const std::shared_ptr<BookResource> _book;
};

void Reading::Add(BookResource book)
{
    const auto shelf = std::make_shared<Shelf>(std::move(book));
    auto& assets = game.services.Get<Assets>();
    // The shelf goes in front of the other locators, so it is asked first. The same object must
    // also be added as a provider, or the location would lead to nobody.
    assets.locators.insert(assets.locators.begin(), shelf);
    assets.providers.push_back(shelf);
}

// How the three pages of C11.BOK begin in their first line label. The first one lacks its opening
// letter there, so the test compares without it.
constexpr const char *First = "he lake was flat as a", *Second = "They found the landing",
                     *Third = "\"We'll ask at the inn";
} // namespace

TEST_F(Reading, EveryHandTurnsPagesOnBackAndToTheEnd)
{
    const auto click = [&] {
        game.hand.Move({800, 600});
        game.hand.Press();
        game.hand.Release();
    };
    const auto tap = [&] {
        game.finger.Move({800, 600});
        game.finger.Press();
        game.finger.Release();
    };
    struct Hand {
        const char* name;
        std::function<void()> on, back;
    };
    // Mouse and touch have no way back of their own here, so those rows borrow the left arrow.
    const Hand hands[] = {
        {"keys", [&] { game.Tap("<Keyboard>/space"); }, [&] { game.Tap("<Keyboard>/leftArrow"); }},
        {"any key", [&] { game.Tap("<Keyboard>/numpadPlus"); }, [&] { game.Tap("<Keyboard>/leftArrow"); }},
        {"mouse", click, [&] { game.Tap("<Keyboard>/leftArrow"); }},
        {"pad", [&] { game.Tap("<Gamepad>/buttonSouth"); }, [&] { game.Tap("<Gamepad>/dpad/left"); }},
        {"touch", tap, [&] { game.Tap("<Keyboard>/leftArrow"); }},
    };
    for (const Hand& hand : hands) {
        SCOPED_TRACE(hand.name);
        Open("C11.BOK");
        // A second passes before the line is read, long enough for a turn to be over.
        const auto expect = [&](const char* line) {
            game.Play(1);
            EXPECT_TRUE(FirstLine().starts_with(line)) << FirstLine();
        };
        expect(First);
        hand.on();
        expect(Second);
        hand.back();
        expect(First);
        // Going back from the first page stays there and does not close the book.
        hand.back();
        expect(First);
        hand.on();
        game.Play(0.5);
        // The press during the turn must not be lost: from the first page, two presses half a
        // second apart lead to the third.
        hand.on(); // during the turn
        expect(Third);
        // The third page is the last, so one more press ends the reading with true.
        hand.on();
        EXPECT_TRUE(game.Finish(reading));
        EXPECT_FALSE(IsCovered());
    }
}

TEST_F(Reading, ADoubleClickTurnsOnePage)
{
    // A second click up to 0.4 seconds after the first is taken as part of a double click. The
    // test of all hands clicks again after 0.5 seconds, and there the second click does turn a
    // page.
    for (const double pause : {0.1, 0.3, 0.4}) {
        SCOPED_TRACE(pause);
        Open("C11.BOK");
        game.Play(1);
        game.hand.Move({800, 600});
        // The second round waits a full second, so that a wrongly accepted click would have turned
        // its page before the line is read.
        for (const double then : {pause, 1.0}) {
            game.hand.Press();
            game.hand.Release();
            game.Play(then);
        }
        EXPECT_TRUE(FirstLine().starts_with(Second)) << FirstLine();
        game.Tap("<Keyboard>/escape");
        game.Finish(reading);
    }
}

TEST_F(Reading, TwoTurnsAtOnceDontCloseIt)
{
    // In the plain look and early or late in an enhanced turn, the second press comes while the
    // last page has only just been asked for. It must not count as leaving that page; the third
    // press, a second later, does.
    for (const auto& [isEnhanced, pause] : {std::pair(false, 0.1), {true, 0.1}, {true, 0.4}}) {
        Open("C21.BOK", isEnhanced); // of two pages
        game.Tap("<Keyboard>/space");
        game.Play(pause);
        game.Tap("<Keyboard>/space");
        game.Play(1);
        EXPECT_TRUE(FirstLine().starts_with("Tansy stayed")) << FirstLine();
        game.Tap("<Keyboard>/space");
        EXPECT_TRUE(game.Finish(reading));
    }
}

TEST_F(Reading, PicturesAreMeasuredByThePage)
{
    Open("C11.BOK", false);
    const auto middle = [&](const char* name) {
        const Rect box = game.hand.Find(name)->Bound();
        return box.x + box.width / 2;
    };
    // Compares the middles of the two boxes, with one unit allowed for rounding.
    EXPECT_NEAR(middle("#book-picture"), middle("#book-text"), 1) << "the boat stands above the middle of its text";
}

TEST_F(Reading, ABookThatIsTakenAwayLeavesNoKeysBehind)
{
    Open("C11.BOK");
    // Clears the screens from outside while a page is open. The reading must still end, with
    // false, and must take its input layer with it.
    const Task<> cleared = game.services.Get<ScreenNavigator>().Clear();
    EXPECT_FALSE(game.Finish(reading));
    game.Finish(cleared);
    EXPECT_FALSE(IsCovered());
}

TEST_F(Reading, EscapeClosesIt)
{
    Open("C11.BOK", false);
    game.Tap("<Keyboard>/escape");
    EXPECT_FALSE(game.Finish(reading));
    // A missing book gives the same answer as one that was closed, and raises no error.
    EXPECT_FALSE(game.Finish(game.services.Get<IBookScreens>().ShowBookAsync("C99.BOK"))) << "there is none";
    EXPECT_FALSE(IsCovered());
}

TEST_F(Reading, ABrokenBookCanBeReadToSomeEndAndClosed)
{
    // A book with much wrong at once: pages that lead from 1 to 2 and back to 1, pictures with the
    // numbers 9999 and -1, a first page without a height and a second of one unit by one.
    const Paragraph words{.TextSegments = {{.Text = "Round and round go the stairs of the tower."}}};
    const Page first{.Width = 60,
                     .PageNumber = 1,
                     .NextPageNumber = 2,
                     .Images = {{.ImageNumber = 9999}, {.ImageNumber = -1}},
                     .Paragraphs = {words}};
    const Page second{.Width = 1, .Height = 1, .PageNumber = 2, .NextPageNumber = 1};
    Add({.Pages = {first, second}});

    Open("OWN.BOK");
    // True means that leafing reached an end although the page numbers have none.
    EXPECT_TRUE(LeafThrough());
    Open("OWN.BOK");
    game.Tap("<Keyboard>/escape");
    EXPECT_FALSE(game.Finish(reading));
}

TEST_F(Reading, PagesWithoutRoomForAWordDontGoRoundForEver)
{
    // The reserved area of 1280 by 960 covers the whole page of 500 by 500, and the page names
    // itself as the next. Its words never fit, so waiting for them to run out would not end.
    const Page picture{.Width = 500,
                       .Height = 500,
                       .PageNumber = 1,
                       .NextPageNumber = 1,
                       .ReservedAreas = {{0, 0, 1280, 960}},
                       .Paragraphs = {{.TextSegments = {{.Text = "Round and round"}}}}};
    Add({.Pages = {picture}});
    Open("OWN.BOK");
    EXPECT_TRUE(LeafThrough());
}

TEST_F(Reading, WhatTheLastPageHasNoRoomForStandsOnAnother)
{
    constexpr int theEnd = -2;
    const auto line = [](std::string words) { return Paragraph{.TextSegments = {{.Text = std::move(words)}}}; };
    // A page of height 1 takes one line at a time. "The keeper" stands on the first, "sleeps."
    // moves to an added one, and the paragraph with a single blank is dropped, so the second press
    // ends the book.
    Add({.Pages = {{.Width = 900,
                    .Height = 1,
                    .PageNumber = 1,
                    .NextPageNumber = theEnd,
                    .Paragraphs = {line("The keeper"), line("sleeps."), line(" ")}}}});
    Open("OWN.BOK", false);
    EXPECT_EQ(FirstLine(), "The keeper");
    game.Tap("<Keyboard>/space");
    game.Play(0.5);
    EXPECT_EQ(FirstLine(), "sleeps.");
    game.Tap("<Keyboard>/space");
    EXPECT_TRUE(game.Finish(reading)) << "blanks need no page";
}

TEST_F(Reading, APictureAfterTheLastWordsIsSeen)
{
    Open("C12.BOK");
    EXPECT_TRUE(FirstLine().starts_with("he chair"));
    // The words are used up after the first page, yet the next must still come because it has a
    // picture.
    game.Tap("<Keyboard>/space");
    game.Play(1);
    EXPECT_EQ(FirstLine(), "II") << "nothing but the page's number";
    EXPECT_TRUE(game.hand.Sees("#book-picture"));
    game.Tap("<Keyboard>/space");
    EXPECT_TRUE(game.Finish(reading));
}

TEST_F(Reading, APictureIsSeenOnceThoughThePagesLeadRound)
{
    // The page names itself as the next, so its picture would come again and again. One press has
    // to end the book, since words and picture have both been seen.
    Add({.Pages = {{.Width = 900,
                    .Height = 300,
                    .PageNumber = 1,
                    .NextPageNumber = 1,
                    .Images = {{.ImageNumber = 7}},
                    .Paragraphs = {{.TextSegments = {{.Text = "Round and round"}}}}}}});
    Open("OWN.BOK");
    game.Tap("<Keyboard>/space");
    EXPECT_TRUE(game.Finish(reading));
}
