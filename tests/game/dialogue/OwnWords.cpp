/*
 * Checks that a task which throws inside TryOrSayThatItStops ends as one page for the player, and
 * that a task which succeeds shows none. A recording dialog manager collects what would be shown,
 * and the test loop runs each task to its end.
 */
#include "game/dialogue/OwnWords.hpp"

#include "engine/base/Errors.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/text/UiTemplates.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

struct Pages final : IDialogManager {
    Task<int> ShowById(int, CancelToken) override
    {
        return Start([] { return 0; });
    }
    Task<> ShowEntry(DialogEntryPtr entry, DecoratePanel, CancelToken) override
    {
        Said.push_back(entry->Text);
        return {};
    }

    std::vector<std::string> Said;
};

class OwnWords : public testing::Test, public TestLoop {};

} // namespace

TEST_F(OwnWords, AButtonThatFailsSaysSo)
{
    const auto pages = std::make_shared<Pages>();
    Finish(TryOrSayThatItStops(pages, []() -> Task<> { return {}; }));
    EXPECT_TRUE(pages->Said.empty());
    Finish(TryOrSayThatItStops(pages, []() -> Task<> { throw Errors::NotFound("No such screen."); }));
    // Exactly one entry, since the first run added nothing to the same pages.
    EXPECT_EQ(pages->Said, std::vector{UiTemplates::Format(UiTemplates::GameStopped)});
}

} // namespace Quillmere
