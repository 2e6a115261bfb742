#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

enum class TrapDispatch { NoTrap, Blocks, Proceed };

/// A step of the party. It began at a place in world units.
struct StepTaken {
    int FromX = 0, FromY = 0;
    bool IsWhole = true; // a glide is made of small steps, of which only some complete a whole one
};

class IHotspotService {
public:
    virtual ~IHotspotService() = default;

    /// Tiles have names such as "T010511".
    virtual void LoadZone(int, const std::vector<std::string>&) {}
    virtual void LeaveZone() {}
    /// To be called when the party leaves, some frames before the zone closes: from now on triggers don't act.
    virtual void LetGo() {}
    /// Fires when the party leaves the zone, or another game is loaded.
    virtual CancelToken Left() const { return {}; }
    /// To be called after each step, with the party's place in world units. False: take the step back. A trigger that
    /// has called PartyMovement::HoldStep does so itself. Without a step, all triggers act that lie there.
    virtual bool ActivateAtPartyPosition(int, int, std::optional<StepTaken> = {}) { return true; }
    // For a clicked thing, such as a grave or a tunnel, at a column and row of the party's tile. On `NoTrap` or false,
    // the caller tells the player that nothing is there.
    virtual TrapDispatch FireTrapEncounterAt(int, int) { return TrapDispatch::Proceed; }
    virtual bool FireZoneCrossingAt(int, int) { return false; }
    /// Waits until the triggers' dialogues are read, and then shows this one. 0 shows none. Throws Cancelled when the
    /// party leaves the zone.
    virtual Task<> SayAsync(int) { return {}; }
    /// Lets the triggers act that waited for the end of a fight.
    virtual void ResumeAfterFight() {}
};

} // namespace Quillmere
