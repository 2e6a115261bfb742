#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "game/locations/ILocationService.hpp"
#include "game/locations/flights/TeleportScreen.hpp"

namespace Quillmere {

class IScreenFade;

/// Temples carry the party to another temple for a fare.
class FlightService final : public ILocationService, public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IResourceProviderService> Files;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<IScreenFade> Fade;
        std::shared_ptr<TeleportScreen> Screen;
    };
    explicit FlightService(Needs needs) : _needs(std::move(needs)) {}

    Task<> RunAsync(std::shared_ptr<ILocationPlace> place) override;

private:
    Task<> FlyAsync(TeleportScreen::Offer offer, std::shared_ptr<ILocationPlace> place);
    /// The other temples that the party has visited.
    std::vector<int> TemplesBeside(int temple) const;
    bool ChapelIsClosed() const;

    const Needs _needs;
};

} // namespace Quillmere
