#pragma once

#include "game/log/Logger.hpp"
#include "game/world/triggers/IHotspotService.hpp"
#include "game/world/triggers/TriggerPass.hpp"

namespace Quillmere {

class IDialogManager;
class IResourceProviderService;

/// Lets the zone's triggers answer the party's steps: they speak, block the way, begin fights, or lead elsewhere.
class HotspotService final : public IHotspotService, public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IEncounters> Encounters;
        std::shared_ptr<WaysOut> Ways;
        Quillmere::Dice Dice;
    };
    explicit HotspotService(Needs needs);

    void LoadZone(int zone, const std::vector<std::string>& tiles) override;
    void LeaveZone() override;
    void LetGo() override;
    CancelToken Left() const override;
    bool ActivateAtPartyPosition(int x, int y, std::optional<StepTaken> step) override;
    TrapDispatch FireTrapEncounterAt(int cellX, int cellY) override;
    bool FireZoneCrossingAt(int cellX, int cellY) override;
    Task<> SayAsync(int dialog) override;
    void ResumeAfterFight() override;

private:
    /// The triggers of the tile at a place in world units, or null. On a new tile, forgets which ones were tried.
    std::shared_ptr<const TileTriggers> ComeTo(int x, int y);
    std::shared_ptr<const TileTriggers> WhereThePartyStands();

    const Needs _needs;
    const Logger _logger = Logger::For<HotspotService>();
    const TriggerFlags _flags{_needs.Session};
    TriggerPass _pass;
    std::shared_ptr<const ZoneTriggers> _triggers; // null without a zone
    std::shared_ptr<TriggerSpeech> _speech;
    std::optional<GridPlace> _tile;
    std::string _told; // the latest line of the log about a step
};

} // namespace Quillmere
