#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

class FullMapView;
class GameKeys;
class GameSession;
class ICampMenu;
class IDialogManager;
class IEncounters;
class IGameFlow;
class ILocationScenePlayer;
class IPackVisits;
class IPartyScreens;
class IWorldRuntime;
class PartyUpkeepService;

/// What one does on one's way, on the travel screen and on the map alike.
class TravelCommands final : public OwnsFlows {
public:
    // Places of the old templates
    static constexpr int FirstMember = 2, LastMember = 4;
    static constexpr bool IsMember(int actionId) { return actionId >= FirstMember && actionId <= LastMember; }

    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IWorldRuntime> World;
        std::shared_ptr<GameKeys> Keys;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IEncounters> Encounters;
        std::shared_ptr<IPackVisits> Packs;
        std::shared_ptr<IPartyScreens> Sheets;
        std::shared_ptr<ICampMenu> Camp;
        std::shared_ptr<FullMapView> FullMap;
        std::shared_ptr<ILocationScenePlayer> Places;
        std::shared_ptr<PartyUpkeepService> Upkeep;
        std::function<IGameFlow*()> Flow;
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

    // What the world has to say, to be asked for in each frame in which the party is led

    /// Leads the party to where it is sent, to what it had to leave behind, or into the next chapter.
    void ServeWorld();
    /// Tells who is tired, ill or better at something. Whoever is about to go elsewhere hears it there.
    void TellNews(CancelToken left);

private:
    const Needs _needs;
    bool _isCamping = false;
};

} // namespace Quillmere
