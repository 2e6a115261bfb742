#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Task.hpp"
#include "game/world/triggers/TriggerFlags.hpp"

namespace Quillmere {

class IGameFlow;
class ILocationScenePlayer;
class IOverheadMapScreen;
class IWorldRuntime;
class Darkness;
class TriggerSpeech;

/// Asks whether the party wants to enter a town, a building or another zone. If a step led to the question, the party
/// first returns to where it stood before, whatever the answer is. After a yes it then enters.
class WaysOut final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<ILocationScenePlayer> Towns;
        std::function<IOverheadMapScreen&()> Map;
        std::function<IWorldRuntime&()> World;
        std::function<IGameFlow*()> Flow; // gives null when the flow couldn't be made
    };
    explicit WaysOut(Needs needs);

    void OfferPlace(const PlacedTrigger& trigger, const DefBkgrEntry& place, std::shared_ptr<TriggerSpeech> speech);
    void OfferZone(const PlacedTrigger& trigger, const DefZoneEntry& way, std::shared_ptr<TriggerSpeech> speech);

private:
    class Step;

    Task<> EnterPlaceAsync(PlacedTrigger trigger, DefBkgrEntry place, std::shared_ptr<TriggerSpeech> speech);
    Task<> CrossAsync(PlacedTrigger trigger, DefZoneEntry way, std::shared_ptr<TriggerSpeech> speech);
    Task<std::shared_ptr<Darkness>> WalkToGateAsync(PlacedTrigger trigger, DefBkgrEntry place, CancelToken left);

    const Needs _needs;
    const TriggerFlags _flags{_needs.Session};
};

} // namespace Quillmere
