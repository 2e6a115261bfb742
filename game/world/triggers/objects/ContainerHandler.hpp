#pragma once

#include "game/records/world/InteractionProfile.hpp"
#include "game/world/triggers/objects/ClickedObject.hpp"

namespace Quillmere {

class IArena;
class IPackVisits;
class IPuzzleService;
class IWorldRuntime;

/// Chests, with their locks, traps and riddles, and all else that the party can search.
class ContainerHandler final : public ObjectHandler {
public:
    struct Others {
        std::shared_ptr<IPackVisits> Packs;
        std::shared_ptr<IPuzzleService> Puzzles;
        std::shared_ptr<IArena> Arena; // shows explosions, too
        std::function<IWorldRuntime&()> World;
    };
    ContainerHandler(Needs needs, Others others) : ObjectHandler(std::move(needs)), _others(std::move(others)) {}

    std::string Behavior() const override { return "container"; }

protected:
    Task<> AnswerAsync(ClickedObject object, bool isPrimary) override;

private:
    Task<> SearchAsync(ClickedObject object, InteractionProfile profile, bool isPrimary);
    Task<> OpenChestAsync(ClickedObject object, InteractionProfile profile, bool isPrimary);
    Task<> PickLockAsync(ClickedObject chest);
    Task<> SolvePuzzleAsync(ClickedObject chest);
    Task<> OpenTrappedAsync(ClickedObject chest);
    Task<> DisarmAsync(ClickedObject chest, RuntimeContainerPtr goods);
    Task<> SpringTrapAsync(ClickedObject chest, RuntimeContainerPtr goods, int damage);

    enum class Exposed { Yes, No }; // whether thieves may have emptied the container
    /// Null when the object has no container.
    RuntimeContainerPtr Reveal(const ClickedObject& object, Exposed exposed);
    Task<> ShowGoodsAsync(ClickedObject object, Exposed exposed, bool thenSpeaks = true);

    const Others _others;
};

} // namespace Quillmere
