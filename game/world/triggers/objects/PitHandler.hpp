#pragma once

#include "game/world/triggers/objects/ClickedObject.hpp"

namespace Quillmere {

class IWorldRuntime;

/// Lets the party swing over a pit on a rope, which is used up.
class PitHandler final : public ObjectHandler {
public:
    PitHandler(Needs needs, std::function<IWorldRuntime&()> world)
        : ObjectHandler(std::move(needs)), _world(std::move(world))
    {
    }

    std::string Behavior() const override { return "pit"; }

protected:
    Task<> AnswerAsync(ClickedObject object, bool isPrimary) override;

private:
    int Ropes() const;

    const std::function<IWorldRuntime&()> _world;
};

} // namespace Quillmere
