/*
 * Puts the program's own words on dialogue pages that borrow the style of an existing record. A
 * button action that fails ends in such a page.
 */
#include "game/dialogue/OwnWords.hpp"

#include "engine/base/Errors.hpp"
#include "game/dialogue/DialogPlay.hpp"
#include "game/log/Logger.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere {

Task<> ShowOwnWords(std::shared_ptr<IDialogManager> dialogs, int like, std::string words, CancelToken token)
{
    const DialogPlayPtr page = dialogs->ResolveById(like);
    DialogEntry entry = page && page->Entry ? *page->Entry : DialogEntry();
    // With SkipWait the last page would not wait for the player.
    entry.Clear(DialogEntryFlags::SkipWait);
    co_await dialogs->ShowEntry(std::make_shared<const DialogEntry>(entry.WithText(std::move(words))), {}, token);
}

Task<> SayThatItStops(std::shared_ptr<IDialogManager> dialogs)
{
    constexpr int plainPage = 139;
    return ShowOwnWords(std::move(dialogs), plainPage, UiTemplates::Format(UiTemplates::GameStopped));
}

Task<> TryOrSayThatItStops(std::shared_ptr<IDialogManager> dialogs, std::function<Task<>()> run)
{
    try {
        co_return co_await run();
    } catch (const Errors::Cancelled&) {
        // A cancelled action hasn't failed, so the caller gets the exception and the player sees
        // no message.
        throw;
    } catch (...) {
        Logger("Quillmere.OwnWords").LogError(std::current_exception(), "A button can't do what it is for");
    }
    // A catch block can't contain co_await, so the message comes after it. Success has returned
    // above.
    co_await SayThatItStops(std::move(dialogs));
}

} // namespace Quillmere
