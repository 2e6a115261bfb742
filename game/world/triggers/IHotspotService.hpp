#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

enum class TrapDispatch { NoTrap, Blocks, Proceed };
/// The triggers of the zone.
class IHotspotService {
public:
    virtual ~IHotspotService() = default;

    /// Tiles have names such as "T010511".
    virtual Task<> LoadZoneAsync(int, std::vector<std::string>) { return {}; }
    virtual void LeaveZone() {}
    /// The zone still stands for some frames, but its triggers don't act any more.
    virtual void LetGo() {}
    /// Fires when the party leaves the zone, or another game is loaded.
    virtual CancelToken Left() const { return {}; }
    /// After each step, with its place. False: the step is to be taken back, unless a trigger holds it.
    virtual bool ActivateAtPartyPosition(int, int) { return true; }
    // By the cell of the party's tile, for things that were clicked
    virtual TrapDispatch FireTrapEncounterAt(int, int) { return TrapDispatch::Proceed; }
    virtual bool FireZoneCrossingAt(int, int) { return false; }
    /// Waits until all that the step has set off before is read. Throws Cancelled when the party leaves.
    virtual Task<> SayAsync(int) { return {}; } // 0 says nothing, but waits
    /// Lets the triggers act that waited for the end of a fight.
    virtual void ResumeAfterFight() {}
};

} // namespace Quillmere
