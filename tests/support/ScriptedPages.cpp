/*
 * Plays the reader of a dialogue: each page is written down at once, a frame passes, and then the
 * next word in picks decides the answer. Both kinds of page draw on the same queue, so a test
 * lists its words in the order in which the pages ask.
 */
#include "tests/support/ScriptedPages.hpp"

#include "engine/tasks/Wait.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/records/dialogue/DialogTextRuns.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

void ScriptedPages::Note(const DialogPage& page)
{
    std::string text = page.SpeakerName.empty() ? "" : page.SpeakerName + ": ";
    text += DialogTextRuns::Plain(page.Entry->Text);
    for (const DialogChoice& choice : page.Choices)
        text += fmt::format(" [{}{}]", choice.Caption, choice.WasAsked ? "*" : "");
    shown.push_back(std::move(text));
    pages.push_back(page);
}

Task<int> ScriptedPages::ShowEntryCore(DialogPage page, CancelToken token)
{
    Note(page);
    co_await NextUpdate(token);
    // A page without choices uses up no word.
    if (page.Choices.empty())
        co_return -1;
    if (picks.empty())
        co_return page.Choices.back().Value;
    // A copy, because pop_front destroys the word that front refers to.
    const std::string pick = picks.front();
    picks.pop_front();
    const auto picked = std::ranges::find(page.Choices, pick, &DialogChoice::Caption);
    if (picked == page.Choices.end()) {
        ADD_FAILURE() << "no answer \"" << pick << "\" to: " << shown.back();
        co_return -1;
    }
    co_return picked->Value;
}

Task<bool> ScriptedPages::AcceptOrCancelAsync(DialogPage page, CancelToken token)
{
    Note(page);
    co_await NextUpdate(token);
    // A word other than yes declines, and is used up all the same. An empty queue declines too.
    const bool accepted = !picks.empty() && picks.front() == "yes";
    if (!picks.empty())
        picks.pop_front();
    co_return accepted;
}

} // namespace Quillmere
