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
    std::function<int(int from, int to)> Distance; // between members, in cells
};
struct ContainerVisit {
    std::shared_ptr<RuntimeContainer> Container;
    WorldEntityType Kind{};          // for its picture
    std::function<Task<>()> Shown;   // runs when the screen is up, which then comes without a fade
    std::optional<FightVisit> Fight; // while a fight goes on
};
struct LockVisit {
    int Difficulty = 0;
    LockPicking::LockContext Context{};
    std::function<ContainerVisit()> Opened; // what the lock has kept shut; empty for doors
};
enum class PackService { Shop, Repair, Blessing };
class IPackVisits {
public:
    virtual ~IPackVisits() = default;

    virtual Task<> OpenMemberAsync(int portraitSlot) = 0;
    virtual Task<> OpenContainerAsync(ContainerVisit visit) = 0;
    /// Asks the player first. Answers whether the lock is open.
    virtual Task<bool> OpenLockAsync(LockVisit visit) = 0;
    /// The object that the fight shall use; 0 for none.
    virtual Task<int> OpenInFightAsync(int portraitSlot, FightVisit visit) = 0;
    /// False, without a screen, when the place has no such service.
    virtual Task<bool> OpenServiceAsync(PackService service, std::shared_ptr<RuntimeContainer> place) = 0;
};

} // namespace Quillmere
