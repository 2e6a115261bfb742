#include "game/ui/travel/BookmarkFlow.hpp"

#include "game/core/saves/BookmarkSave.hpp"
#include "game/core/saves/SaveGameService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/ui/menus/SaveLoadMenuBase.hpp"

namespace Quillmere {

using namespace BookmarkSave;

Task<> BookmarkFlow::RunAsync()
{
    const auto place = _session->SavedAt();
    if (!place) {
        co_await _dialogs->ShowById(NoSlotDialog);
        co_return;
    }
    if (!co_await _dialogs->ShowAcceptOrCancelById(VerifyPromptDialog)) {
        co_await _dialogs->ShowById(VerifyDeclinedDialog);
        co_return;
    }
    if (const DialogPlayPtr accepted = co_await _dialogs->ResolveById(VerifyAcceptedDialog))
        co_await _dialogs->DisplayEntry(accepted);
    const bool isWritten = co_await WriteAsync(place->Directory);
    _dialogs->ClearDialog();
    if (!isWritten)
        co_await _dialogs->ShowById(WriteFailedDialog);
}

Task<bool> BookmarkFlow::WriteAsync(std::string folder)
{
    if (co_await _writer->SaveAsync(folder, Slot, std::string(HeaderName))) {
        SaveLoadMenuBase::ForgetLastGame();
        co_return true;
    }
    Logger::For<BookmarkFlow>().LogError("Bookmark write failed for {Dir}.", folder);
    co_return false;
}

} // namespace Quillmere
