#pragma once

#include "game/dialogue/IChapterSetup.hpp"
#include "game/dialogue/IDialogPages.hpp"

namespace Quillmere {

struct DialogAnswer {
    int Value = 0; // what ShowChoiceIndexById returns
    bool HadAnswers = true;
};
/// Shows the old game's dialogues. "LeavingLastPage" keeps the last page on the screen after the player has read it.
/// When the token is cancelled, a choice returns 0 and other pages throw Cancelled.
class IDialogManager : public IDialogPanel, public IChapterSetup {
public:
    /// Returns the index of the last branch picked, or the answer that the dialogue itself sets; 0 without either.
    virtual Task<int> ShowById(int id, CancelToken token = {}) = 0;
    virtual Task<int> ShowByIdLeavingLastPage(int id, CancelToken token = {}) { return ShowById(id, token); }
    /// Returns whether the player picked the first answer. `ownWords` replace the dialogue's text.
    virtual Task<bool> ShowConfirmById(int id, std::string ownWords = {}, CancelToken token = {});
    /// Returns whether the player accepted. `ownWords` are added below the dialogue's text. Without them the
    /// question is known by heart, and Enter right after another key counts at once.
    virtual Task<bool> ShowAcceptOrCancelById(int id, std::string ownWords = {}, CancelToken token = {});
    /// Returns the index of the first branch picked; the smallest int when there is no such dialogue.
    virtual Task<int> ShowChoiceIndexById(int id, CancelToken token = {}) { return ShowById(id, token); }
    virtual Task<DialogAnswer> AskByIdLeavingLastPage(int id, CancelToken token = {});
    /// Carries out what the dialogue does before its first page, and returns that page. Null when there is none. With
    /// `isSilent`, its sounds and songs aren't heard.
    virtual DialogPlayPtr ResolveById(int id, bool isSilent = false);
    /// Shows this page and all that follow from it.
    virtual Task<> ShowEntry(DialogPlayPtr, CancelToken = {}) { return {}; }
    virtual Task<> ShowEntry(DialogEntryPtr, DecoratePanel = {}, CancelToken = {}) { return {}; }
    /// Draws a page without waiting for the player. The page stays until the next one, or until ClearDialog.
    virtual Task<> DisplayEntry(DialogPlayPtr) { return {}; }
    virtual Task<> DisplayEntry(DialogEntryPtr) { return {}; }
    void RunChapterSetup(int) override {}
};

} // namespace Quillmere
