#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "game/locations/ILocationService.hpp"

namespace Quillmere {

class GameSession;
class IDialogManager;
class IResourceCache;
class IScreenFade;
class IScreenNavigator;
class TeleportScreen;
struct SaveGameContainerShopData;

/// A flame of a temple, which carries the party to another one for a fare.
class FlightService final : public ILocationService, public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IResourceCache> Files;
        std::shared_ptr<IScreenNavigator> Navigator;
        std::shared_ptr<IScreenFade> Fade;
        std::shared_ptr<TeleportScreen> Screen;
    };
    explicit FlightService(Needs needs) : _needs(std::move(needs)) {}

    Task<> RunAsync(std::shared_ptr<ILocationPlace> place) override;

private:
    /// The dialogue that says why nobody flies from here; 0 when one can.
    int RefusalAt(int temple) const;
    /// The temple where the party has flown to; 0 for none.
    Task<int> FlyAsync(SaveGameContainerShopData temple, CancelToken left);
    bool IsKnown(int temple) const;
    bool ChapelIsClosed() const;

    const Needs _needs;
};

} // namespace Quillmere
