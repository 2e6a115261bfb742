#pragma once

#include "game/world/triggers/objects/ClickedObject.hpp"

namespace Quillmere {

class IPackVisits;
class WorldRuntime;

/// Opens and shuts doors. A flag of the story says whether a door is open, so saves keep it.
class DoorHandler final : public ObjectHandler {
public:
    DoorHandler(Needs needs, std::shared_ptr<IPackVisits> packs, std::function<WorldRuntime&()> world)
        : ObjectHandler(std::move(needs)), _packs(std::move(packs)), _world(std::move(world))
    {
    }

    std::string Behavior() const override { return "door"; }

protected:
    Task<> AnswerAsync(ClickedObject object, bool isPrimary) override;

private:
    Task<> SetOpenAsync(Handle<WorldEntity> door, int flag, bool opens);

    const std::shared_ptr<IPackVisits> _packs;
    const std::function<WorldRuntime&()> _world;
};

} // namespace Quillmere
