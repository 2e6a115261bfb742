#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

class FullMapView;
class GameSession;
class ICampMenu;
class IDialogManager;
class IEncounters;
class IGameplayInput;
class IInventoryMenu;
class IPartyScreens;
class IWorldRuntime;

/// What one does on one's way, on the travel screen and on the map alike.
class TravelCommands final : public OwnsFlows {
public:
    // Places of the old templates
    static constexpr int FirstMember = 2, LastMember = 4;
    static constexpr bool IsMember(int actionId) { return actionId >= FirstMember && actionId <= LastMember; }

    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IWorldRuntime> World;
        std::shared_ptr<IGameplayInput> Keys;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IEncounters> Encounters;
        std::shared_ptr<IInventoryMenu> Packs;
        std::shared_ptr<IPartyScreens> Sheets;
        std::shared_ptr<ICampMenu> Camp;
        std::shared_ptr<FullMapView> FullMap;
    };
    explicit TravelCommands(Needs needs) : _needs(std::move(needs)) {}

    /// The pack of whoever's portrait that is; with Shift, the sheet.
    Task<> OpenMemberAsync(int actionId);
    Task<> ShowSheetAsync(int actionId);
    void ToggleFollowRoad();
    bool FollowsRoad() const;
    Task<> EncampAsync();
    bool IsCamping() const { return _isCamping; }
    Task<> OpenFullMapAsync();

private:
    const Needs _needs;
    bool _isCamping = false;
};

} // namespace Quillmere
