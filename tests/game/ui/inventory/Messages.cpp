/*
 * Checks in which order a spoken line, its page and the sound after it may end. The sound is a
 * fake that lasts until a test clears its flag, while the pages are shown and read in a headless
 * game. Three of the four tests start from a line that has been read and now waits for its sound
 * alone, then cancel the screen, end the sound or put another page up.
 */
#include "engine/tasks/Wait.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/ui/inventory/PackMessages.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

/// A sound that lasts as long as the test wants.
class LongSound final : public IMenuSoundService, public OwnsFlows {
public:
    // One flag serves both ways: it tells the test that the sound has begun, and clearing it lets
    // the waiting flow end.
    Task<> CueAndWaitAsync(int, int) override
    {
        isHeard = true;
        co_await Until([this] { return !isHeard; });
    }

    bool isHeard = false;
};

class PackMessagesTest : public testing::Test {
protected:
    /// Says something and reads it. The page stays, for its sound goes on.
    Task<> SayAndRead()
    {
        const Task<> line = messages->SayBeforeSoundAsync(100061, 0, 1, 0);
        game.Play(0.5);
        game.Tap("<Keyboard>/enter");
        game.PlayUntil([&] { return sound->isHeard; });
        EXPECT_TRUE(game.hand.Sees("#OrvDialogPage"));
        return line;
    }

    // Members are built from top to bottom, so the sound, the game and the cancel source must
    // stand above the messages that take them.
    const std::shared_ptr<LongSound> sound = std::make_shared<LongSound>();
    HeadlessGame game;
    IDialogManager& dialogs = game.services.Get<IDialogManager>();
    CancelSource life;
    const std::shared_ptr<PackMessages> messages = [this] {
        // The new game is loaded before the tools get their share of the session.
        game.services.Get<IGameStateLoader>().LoadNewGame();
        PackTools tools{.Session = game.services.Share<GameSession>(),
                        .Dialogs = game.services.Share<IDialogManager>()};
        tools.Old.Sound = sound;
        return std::make_shared<PackMessages>(tools, life.Token());
    }();
};

} // namespace

TEST_F(PackMessagesTest, APageThatWaitsForItsSoundGoesWithTheScreen)
{
    const Task<> line = SayAndRead();
    life.Cancel();
    game.Frames(2);
    EXPECT_FALSE(game.hand.Sees("#OrvDialogPage"));
    EXPECT_TRUE(line.IsDone());
}

TEST_F(PackMessagesTest, WordsThatNobodyWaitsForAreReadWhileTheirSoundPlays)
{
    constexpr int words = 100061;
    const auto file = game.services.Get<IResourceProviderService>().Load<const Dialog>("DIAL_Z01.DDX");
    auto& entries = const_cast<std::vector<DialogEntry>&>(file->Entries);
    // The flag is set in the loaded record itself, and must be there before the line is said.
    std::ranges::find(entries, std::uint32_t(words), &DialogEntry::Id)->Set(DialogEntryFlags::SkipWait);
    const Task<> line = messages->SayBeforeSoundAsync(words, 0, 1, 0);
    game.Play(0.5);
    // Nobody has pressed enter yet, so the sound did not wait for the reader.
    EXPECT_TRUE(sound->isHeard);
    sound->isHeard = false;
    game.Play(1);
    EXPECT_TRUE(game.hand.Sees("#OrvDialogPage"));
    game.Tap("<Keyboard>/enter");
    game.Frames(2);
    EXPECT_FALSE(game.hand.Sees("#OrvDialogPage"));
    EXPECT_TRUE(line.IsDone());
}

TEST_F(PackMessagesTest, TheEndOfASoundTakesNobodyElsesPageAway)
{
    const Task<> line = SayAndRead();
    // The question takes the page over while the first line still waits for its sound.
    const Task<int> question = dialogs.ShowById(100100);
    game.Play(0.5);
    sound->isHeard = false;
    game.Frames(2);
    EXPECT_TRUE(line.IsDone());
    EXPECT_FALSE(question.IsDone()) << "nobody has answered";
    EXPECT_TRUE(game.hand.Sees("#OrvDialogPage"));
    // Closes the question without an answer, so that its task can finish.
    dialogs.ClearDialog();
    game.Finish(question);
}

TEST_F(PackMessagesTest, NorTheDescriptionOfAThing)
{
    const Task<> line = SayAndRead();
    // The line's own page goes first, so the page seen at the end can only be the description.
    messages->ClearPage();
    EXPECT_FALSE(game.hand.Sees("#OrvDialogPage"));
    game.Finish(dialogs.DisplayEntry(dialogs.ResolveById(100061)));
    sound->isHeard = false;
    game.Frames(2);
    EXPECT_TRUE(line.IsDone());
    EXPECT_TRUE(game.hand.Sees("#OrvDialogPage"));
}
