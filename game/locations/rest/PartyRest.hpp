#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"

#include <functional>

namespace Quillmere {

class GameSession;
class IDialogManager;
class PartyUpkeepService;

/// Lets the party sleep hour by hour, and shows what happens meanwhile.
class PartyRest final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<PartyUpkeepService> Upkeep;
        std::shared_ptr<IDialogManager> Dialogs;
    };
    explicit PartyRest(Needs needs) : _needs(std::move(needs)) {}

    /// `quality` says how well the party rests, in percent. After each hour `goesOn` gets the hours slept, and says
    /// whether to sleep on. Cancelled by the token, and when another game is loaded.
    Task<> SleepAsync(int quality, std::function<Task<bool>(int hours)> goesOn, CancelToken token);

private:
    const Needs _needs;
};

} // namespace Quillmere
