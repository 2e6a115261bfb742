#include "game/dialogue/IDialogManager.hpp"
#include "game/later/Later.hpp"

namespace Quillmere {

namespace {
/// Names each dialogue in the log and answers nothing.
class SilentDialogs final : public IDialogManager {
public:
    Task<int> ShowById(int id, CancelToken) override
    {
        Later::StillToCome(fmt::format("Dialogue {}", id));
        return Start([] { return 0; });
    }
    Task<bool> ShowConfirmById(int id, CancelToken) override { return Refuse(id); }
    Task<bool> ShowAcceptOrCancelById(int id, CancelToken) override { return Refuse(id); }

private:
    static Task<bool> Refuse(int id)
    {
        Later::StillToCome(fmt::format("Question {}", id));
        return Start([] { return false; });
    }
};
} // namespace

void Later::ComposeDialogue(Services& services)
{
    Add<SilentDialogs, IDialogManager>(services);
}

} // namespace Quillmere
