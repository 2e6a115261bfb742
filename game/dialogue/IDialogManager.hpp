#pragma once

#include "game/dialogue/IDialogPages.hpp"

namespace Quillmere {

struct DialogAnswer {
    int Value = 0;
    bool WasAsked = true; // the party could choose
};
/// Shows the old game's dialogues and brings back the player's answer. "LeavingLastPage" keeps the last page drawn,
/// without input. When the token fires, a choice answers 0 and a page throws Cancelled.
class IDialogManager : public IDialogPanel {
public:
    /// The last branch picked, or what the dialogue itself answers; 0 when there was neither.
    virtual Task<int> ShowById(int id, CancelToken token = {}) = 0;
    virtual Task<int> ShowByIdLeavingLastPage(int id, CancelToken token = {}) { return ShowById(id, token); }
    /// Whether the first answer was picked. Own words take the place of those of the dialogue.
    virtual Task<bool> ShowConfirmById(int id, std::string ownWords = {}, CancelToken token = {});
    /// Own words stand behind those of the dialogue.
    virtual Task<bool> ShowAcceptOrCancelById(int id, std::string ownWords = {}, CancelToken token = {});
    /// The first pick; the smallest int when there is no such dialogue.
    virtual Task<int> ShowChoiceIndexById(int id, CancelToken token = {}) { return ShowById(id, token); }
    virtual Task<DialogAnswer> AskByIdLeavingLastPage(int id, CancelToken token = {}); // gives the first pick
    /// Does what the dialogue does before its first page, which the caller may show. Null when there is none.
    virtual Task<DialogPlayPtr> ResolveById(int id);
    virtual Task<> ShowEntry(DialogPlayPtr, CancelToken = {}) { return {}; }
    virtual Task<> ShowEntryLeavingLastPage(DialogPlayPtr, CancelToken = {}) { return {}; }
    virtual Task<> ShowEntry(DialogEntryPtr, DecoratePanel = {}, CancelToken = {}) { return {}; }
    /// Ends when the page is drawn, which stays until another page or ClearDialog.
    virtual Task<> DisplayEntry(DialogPlayPtr) { return {}; }
    virtual Task<> DisplayEntry(DialogEntryPtr) { return {}; }
    virtual Task<> RunChapterSetupAsync(int) { return {}; } // by the chapter's number
};

} // namespace Quillmere
