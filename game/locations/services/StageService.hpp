#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "game/locations/ILocationService.hpp"

namespace Quillmere {

class GameSession;
class IDialogManager;
class IMidiPlaybackManager;

/// The party's best musician plays in an inn, for the money that the inn has put aside.
class StageService final : public ILocationService, public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IMidiPlaybackManager> Music;
    };
    explicit StageService(Needs needs) : _needs(std::move(needs)) {}

    Task<> RunAsync(std::shared_ptr<ILocationPlace> place) override;

private:
    void Pay(int reward, RuntimeContainer& inn) const;

    const Needs _needs;
};

} // namespace Quillmere
