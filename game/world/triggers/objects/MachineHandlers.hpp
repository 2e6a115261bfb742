#pragma once

#include "game/world/triggers/objects/ClickedObject.hpp"

/// Fires the catapult, if the story lets it.
namespace Quillmere {

class CatapultHandler final : public ObjectHandler {
public:
    using ObjectHandler::ObjectHandler;
    std::string Behavior() const override { return "catapult"; }

protected:
    Task<> AnswerAsync(ClickedObject object, bool isPrimary) override;
};

/// Runs the rift machine: for a moment all that moves in sight loses its place.
class RiftMachineHandler final : public ObjectHandler {
public:
    using ObjectHandler::ObjectHandler;
    std::string Behavior() const override { return "rift"; }

protected:
    Task<> AnswerAsync(ClickedObject object, bool isPrimary) override;
};

} // namespace Quillmere
