#include "game/dialogue/IDialogPages.hpp"
#include "game/later/Later.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/records/dialogue/DialogTextRuns.hpp"

namespace Quillmere {

namespace {
/// Reads each page to the log, and picks the last answer.
class LoggedPages final : public IDialogPages, public OwnsFlows {
public:
    Task<int> ShowEntryCore(DialogPage page, CancelToken) override
    {
        Log("Dialogue").Write(LogLevel::Information, DialogTextRuns::Plain(page.Entry->Text));
        co_return page.Choices.empty() ? -1 : page.Choices.back().Value;
    }
    Task<bool> AcceptOrCancelAsync(DialogPage page, CancelToken token) override
    {
        co_await ShowEntryCore(std::move(page), token);
        co_return false;
    }
};
} // namespace

void Later::ComposeDialogue(Services& services)
{
    Add<LoggedPages, IDialogPages>(services);
}

} // namespace Quillmere
