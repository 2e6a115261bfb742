#pragma once

#include "engine/tasks/Task.hpp"
#include "game/records/world/WorldEntityType.hpp"

namespace Quillmere {

class RuntimeContainer;
namespace LockPicking {
enum class LockContext;
}

struct FightVisit {
    bool Underground = false;
    std::function<void()> ClearPoison;
    /// The distance between two characters, in cells of the board. `from` is -1 for an enemy's pack.
    std::function<int(int from, int to)> Distance;
};
struct ContainerVisit {
    std::shared_ptr<RuntimeContainer> Container;
    WorldEntityType Kind{};        // chooses the picture that stands for the container
    std::function<Task<>()> Shown; // when set, the screen opens without a fade and then calls this
    std::optional<FightVisit> Fight;
};
struct LockVisit {
    int Difficulty = 0;
    LockPicking::LockContext Context{};
    std::function<ContainerVisit()> Opened; // gives the container behind the lock; empty for a door
};
enum class PackService { Repair, Blessing };
class IPackVisits {
public:
    virtual ~IPackVisits() = default;

    virtual Task<> OpenMemberAsync(int portraitSlot) = 0;
    virtual Task<> OpenContainerAsync(ContainerVisit visit) = 0;
    /// Asks the player whether to try the lock. Returns whether it was opened.
    virtual Task<bool> OpenLockAsync(LockVisit visit) = 0;
    /// Returns the number of the object that the player has chosen to use in the fight; 0 for none.
    virtual Task<int> OpenInFightAsync(int portraitSlot, FightVisit visit) = 0;
    /// Returns false and opens no screen when the place doesn't offer the service.
    virtual Task<bool> OpenServiceAsync(PackService service, std::shared_ptr<RuntimeContainer> place) = 0;
};

} // namespace Quillmere
