#pragma once

#include "engine/tasks/Task.hpp"
#include "game/world/play/movement/PartySteps.hpp"

namespace Quillmere {

class IDialogManager;
class IMenuSoundService;

/// Lets the party fall into a pit, or cross it on a rope.
class PitPassage final : public OwnsFlows {
public:
    /// `steps` may be gone when the party has left the zone.
    PitPassage(std::shared_ptr<PartyPlace> place, PartySteps& steps, const PartySteps::Needs& needs,
               std::shared_ptr<IDialogManager> dialogs)
        : _place(std::move(place)), _steps(steps), _triggers(needs.Triggers), _sounds(needs.Sounds),
          _dialogs(std::move(dialogs))
    {
    }

    void Fall();
    void Tick(double seconds);
    bool IsFalling() const { return _fallen.has_value(); }

    /// The party crosses along Y if `axisIsY`, or else along X. It swings from `startAcross` to `landingAcross` on that
    /// axis, in world units. `left` is cancelled when the party leaves the zone. False when something before the pit
    /// has stopped the party.
    Task<bool> SwingAcrossAsync(bool axisIsY, int pitX, int pitY, int startAcross, int landingAcross, CancelToken left);
    bool IsCrossing() const { return _isCrossing; }

private:
    Task<bool> WalkUpToAsync(RoadTravel::Offset pit, int distance, CancelToken left);
    Task<> MoveAlongAsync(bool axisIsY, int target, std::function<int(int across)> eyesAt, CancelToken left);
    void Land();

    const std::shared_ptr<PartyPlace> _place;
    PartySteps& _steps;
    const std::shared_ptr<IHotspotService> _triggers;
    const std::shared_ptr<IMenuSoundService> _sounds;
    const std::shared_ptr<IDialogManager> _dialogs;
    std::optional<double> _fallen; // how long the party has been falling, in seconds
    int _eyesBefore = 0;
    bool _isCrossing = false;
};

} // namespace Quillmere
