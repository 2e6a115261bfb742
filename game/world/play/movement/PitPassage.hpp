#pragma once

#include "game/world/play/movement/PartyPlace.hpp"

namespace Quillmere {

class IDialogManager;
class IMenuSoundService;

/// Lets the party fall into a pit, or cross it on a rope.
class PitPassage final : public OwnsFlows {
public:
    PitPassage(std::shared_ptr<PartyPlace> place, std::shared_ptr<IMenuSoundService> sounds,
               std::shared_ptr<IDialogManager> dialogs)
        : _place(std::move(place)), _sounds(std::move(sounds)), _dialogs(std::move(dialogs))
    {
    }

    void Fall();
    void Tick(double seconds);
    bool IsFalling() const { return _fallen.has_value(); }

    /// The party crosses along Y if `axisIsY`, or else along X. It swings from `startAcross` to `landingAcross` on that
    /// axis, in world units. `left` is cancelled when the party leaves the zone.
    Task<> SwingAcrossAsync(bool axisIsY, int pitX, int pitY, int startAcross, int landingAcross, CancelToken left);
    bool IsCrossing() const { return _isCrossing; }

private:
    Task<> MoveAlongAsync(bool axisIsY, int target, std::function<int(int across)> eyesAt, CancelToken left);
    void Land();

    const std::shared_ptr<PartyPlace> _place;
    const std::shared_ptr<IMenuSoundService> _sounds;
    const std::shared_ptr<IDialogManager> _dialogs;
    std::optional<double> _fallen; // how long the party has been falling, in seconds
    int _eyesBefore = 0;
    bool _isCrossing = false;
};

} // namespace Quillmere
