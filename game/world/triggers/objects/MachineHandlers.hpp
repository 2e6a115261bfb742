#pragma once

#include "game/world/triggers/objects/ClickedObject.hpp"

/// What moves when the story lets it.
namespace Quillmere {

class CatapultHandler final : public ObjectHandler {
public:
    using ObjectHandler::ObjectHandler;
    std::string Behavior() const override { return "catapult"; }

protected:
    Task<> AnswerAsync(ClickedObject object, bool isPrimary) override;
};

/// All that moves in sight loses its place for a moment.
class RiftMachineHandler final : public ObjectHandler {
public:
    using ObjectHandler::ObjectHandler;
    std::string Behavior() const override { return "rift"; }

protected:
    Task<> AnswerAsync(ClickedObject object, bool isPrimary) override;
};

} // namespace Quillmere
