#include "game/dialogue/OwnWords.hpp"

#include "game/dialogue/DialogPlay.hpp"

namespace Quillmere {

Task<> ShowOwnWords(std::shared_ptr<IDialogManager> dialogs, int like, std::string words, CancelToken token)
{
    const DialogPlayPtr page = co_await dialogs->ResolveById(like);
    const DialogEntry entry = page && page->Entry ? *page->Entry : DialogEntry();
    co_await dialogs->ShowEntry(std::make_shared<const DialogEntry>(entry.WithText(std::move(words))), {}, token);
}

} // namespace Quillmere
