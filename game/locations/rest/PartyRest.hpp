#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"

#include <functional>

namespace Quillmere {

class GameSession;
class IDialogManager;
class PartyUpkeepService;

/// Lets the party sleep: hours pass and heal, and the player reads what happens meanwhile. However a rest ends, its
/// time is kept as the latest one, and the party is up again.
class PartyRest final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<PartyUpkeepService> Upkeep;
        std::shared_ptr<IDialogManager> Dialogs;
    };
    explicit PartyRest(Needs needs) : _needs(std::move(needs)) {}

    /// After each hour `goesOn` gets the number of hours so far, and says whether there is another. The quality is that
    /// of UpkeepEngine. Cancelled by the token, and when another game is loaded.
    Task<> SleepAsync(int quality, std::function<Task<bool>(int hours)> goesOn, CancelToken token);

private:
    const Needs _needs;
};

} // namespace Quillmere
