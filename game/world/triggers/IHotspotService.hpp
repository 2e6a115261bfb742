#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

enum class TrapDispatch { NoTrap, Blocks, Proceed };
/// The triggers of the zone.
class IHotspotService {
public:
    virtual ~IHotspotService() = default;

    /// By the names of its tiles: "T010511".
    virtual Task<> LoadZoneAsync(int, std::vector<std::string>) { return {}; }
    virtual void LeaveZone() {}
    /// The zone still stands for some frames, but leads nobody anywhere any more.
    virtual void LetGo() {}
    /// Fires when the party leaves the zone, or another game is loaded: what waits there comes to nothing.
    virtual CancelToken Left() const { return {}; }
    /// After each step, with its place. False: the mover takes the step back, unless somebody holds it.
    virtual bool ActivateAtPartyPosition(int, int) { return true; }
    // By the cell of the party's tile, for things that were clicked
    virtual TrapDispatch FireTrapEncounterAt(int, int) { return TrapDispatch::Proceed; }
    virtual bool FireZoneCrossingAt(int, int) { return false; }
    /// When all that the step has set off before is read. Throws Cancelled when the party leaves.
    virtual Task<> SayAsync(int) { return {}; } // 0 says nothing, but waits
    /// What waited behind a fight has its turn.
    virtual void ResumeAfterFight() {}
};

} // namespace Quillmere
