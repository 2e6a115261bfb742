#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "game/dialogue/IDialogManager.hpp"

namespace Quillmere {

/// Shows the dialogues of triggers, one after the other, as long as the party is in the zone.
class TriggerSpeech final : public OwnsFlows {
public:
    explicit TriggerSpeech(std::shared_ptr<IDialogManager> dialogs) : _dialogs(std::move(dialogs)) {}

    void Say(int dialog);
    // These throw Cancelled when the party leaves the zone.
    Task<> SayAsync(int dialog); // 0 only waits until earlier dialogues are read
    Task<bool> ConfirmAsync(int dialog);
    Task<int> ChooseAsync(int dialog);

    const CancelToken& Left() const { return _left.Token(); }
    void Leave() { _left.Cancel(); }

private:
    template <class T>
    Task<T> InTurn(std::function<Task<T>()> speak);

    const std::shared_ptr<IDialogManager> _dialogs;
    CancelSource _left;
    Task<> _latest;
};

} // namespace Quillmere
