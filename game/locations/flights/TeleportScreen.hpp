#pragma once

#include "engine/tasks/Completion.hpp"
#include "game/locations/flights/FlightMap.hpp"
#include "game/log/Logger.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/ScreenBase.hpp"

namespace Quillmere {

class GameSession;
class IDialogManager;
class IMenuSoundService;
class ScreenNavigator;

/// The map on which the player chooses the temple to fly to.
class TeleportScreen final : public ScreenBase, public IActionHandler {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IResourceProviderService> Files;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<ScreenNavigator> Navigator;
        std::shared_ptr<IMenuSoundService> Sounds;
        std::shared_ptr<GameFontText> Letters;
    };
    void Construct(Needs needs) { _needs = std::move(needs); }

    /// The flights from a temple. Fares are in groats; the unit is a pixel of 320 x 200 on the map.
    struct Offer {
        int From = 0;
        std::vector<int> To;
        int BaseFare = 0, FarePerUnit = 0;
    };
    /// Shows the screen until `CloseAsync`. Returns the chosen temple, or 0 when the player doesn't want to fly.
    Task<int> AskAsync(Offer offer);
    std::int64_t FareTo(int temple) const;
    Task<> FlyAsync(int temple);
    Task<> CloseAsync();

    void PrimaryAction(int actionId) override;
    Task<> SecondaryAction(int actionId) override;

    void OnDisable() override;

protected:
    void BuildWhileHidden() override;

private:
    FlightMap::Temple Find(int temple) const;
    void Hover(int temple);
    void Draw();

    Needs _needs;
    const Logger _logger{"TeleportScreen"};
    Offer _offer;
    int _hovered = 0;
    std::shared_ptr<FlightMap> _map;
    Completion<int> _choice;
};

} // namespace Quillmere
