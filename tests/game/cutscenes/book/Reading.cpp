#include "engine/assets/Assets.hpp"
#include "engine/ui/Label.hpp"
#include "game/cutscenes/book/BookView.hpp"
#include "game/cutscenes/book/IBookScreens.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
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
        GameOptions::SetEnhanced(isEnhanced);
        reading = game.services.Get<IBookScreens>().ShowBookAsync(file);
        game.PlayUntil([&] { return reading.IsDone() || (IsOpen() && game.hand.Sees("#book-page")); });
        game.Play(2);
    }
    bool IsOpen() { return dynamic_cast<BookView*>(game.services.Get<IScreenNavigator>().Current().get()) != nullptr; }
    std::string FirstLine() { return game.hand.Sees("#book-line") ? game.hand.Find("#book-line")->Text() : ""; }
    /// Whatever shows above the screens.
    bool IsCovered() { return game.services.Get<InputLayerStack>().Target() != nullptr; }

    HeadlessGame game{{}, 640, 480};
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

constexpr const char *First = "he lake was flat as a", *Second = "They found the landing",
                     *Third = "\"We ask at the inn";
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
    const Hand hands[] = {
        {"keys", [&] { game.Tap("<Keyboard>/space"); }, [&] { game.Tap("<Keyboard>/leftArrow"); }},
        {"mouse", click, [&] { game.Tap("<Keyboard>/leftArrow"); }},
        {"pad", [&] { game.Tap("<Gamepad>/buttonSouth"); }, [&] { game.Tap("<Gamepad>/dpad/left"); }},
        {"touch", tap, [&] { game.Tap("<Keyboard>/leftArrow"); }},
    };
    for (const Hand& hand : hands) {
        SCOPED_TRACE(hand.name);
        Open("C11.BOK");
        const auto expect = [&](const char* line) {
            game.Play(1);
            EXPECT_TRUE(FirstLine().starts_with(line)) << FirstLine();
        };
        expect(First);
        hand.on();
        expect(Second);
        hand.back();
        expect(First);
        hand.back();
        expect(First);
        hand.on();
        hand.on(); // during the turn
        expect(Third);
        hand.on();
        EXPECT_TRUE(game.Finish(reading));
        EXPECT_FALSE(IsCovered());
    }
}

TEST_F(Reading, ABookThatIsTakenAwayLeavesNoKeysBehind)
{
    Open("C11.BOK");
    const Task<> cleared = game.services.Get<IScreenNavigator>().Clear();
    EXPECT_FALSE(game.Finish(reading));
    game.Finish(cleared);
    EXPECT_FALSE(IsCovered());
}

TEST_F(Reading, EscapeClosesIt)
{
    Open("C11.BOK", false);
    game.Tap("<Keyboard>/escape");
    EXPECT_FALSE(game.Finish(reading));
    EXPECT_FALSE(game.Finish(game.services.Get<IBookScreens>().ShowBookAsync("C99.BOK"))) << "there is none";
    EXPECT_FALSE(IsCovered());
}

TEST_F(Reading, ABrokenBookCanBeReadToSomeEndAndClosed)
{
    const Paragraph words{.TextSegments = {{.Text = "Round and round go the stairs of the tower."}}};
    const Page first{.Width = 60,
                     .PageNumber = 1,
                     .NextPageNumber = 2,
                     .Images = {{.ImageNumber = 9999}, {.ImageNumber = -1}},
                     .Paragraphs = {words}};
    const Page second{.Width = 1, .Height = 1, .PageNumber = 2, .NextPageNumber = 1};
    const auto shelf = std::make_shared<Shelf>(BookResource{.Pages = {first, second}});
    auto& assets = game.services.Get<Assets>();
    assets.locators.insert(assets.locators.begin(), shelf);
    assets.providers.push_back(shelf);

    Open("OWN.BOK");
    int pages = 1;
    for (; pages < 100 && !reading.IsDone(); pages++) {
        game.Tap("<Keyboard>/space");
        game.Play(0.2);
    }
    EXPECT_TRUE(game.Finish(reading)) << pages;
    Open("OWN.BOK");
    game.Tap("<Keyboard>/escape");
    EXPECT_FALSE(game.Finish(reading));
}
