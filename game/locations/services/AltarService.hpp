/*
 * Declares the service behind a temple's altar, which keeps its collaborators from construction on
 * and is given the place anew for each run.
 */
#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "game/locations/ILocationService.hpp"

namespace Quillmere {

// Forward declarations are enough, since Needs holds these types only through shared pointers.
class GameSession;
class IDialogManager;
class IPackVisits;
class IPartyScreens;

/// Temples cure and bless, as often as the player asks.
class AltarService final : public ILocationService, public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IPartyScreens> Party;
        std::shared_ptr<IPackVisits> Packs;
    };
    explicit AltarService(Needs needs) : _needs(std::move(needs)) {}

    Task<> RunAsync(std::shared_ptr<ILocationPlace> place) override;

private:
    const Needs _needs;
};

} // namespace Quillmere
