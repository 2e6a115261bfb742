#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"

#include <functional>

namespace Quillmere {

class GameSession;
class IDialogManager;
class PartyUpkeepService;

/// The party lies down: hours pass and heal, and what there is to tell is told. However that ends, the party is on its
/// feet again afterwards, and has rested.
class PartyRest final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<PartyUpkeepService> Upkeep;
        std::shared_ptr<IDialogManager> Dialogs;
    };
    explicit PartyRest(Needs needs) : _needs(std::move(needs)) {}

    /// After each hour `goesOn` hears how many have passed, and says whether there is another. The quality is that of
    /// UpkeepEngine. Cancelled by the token, and when another game is loaded.
    Task<> SleepAsync(int quality, std::function<Task<bool>(int hours)> goesOn, CancelToken token);

private:
    const Needs _needs;
};

} // namespace Quillmere
