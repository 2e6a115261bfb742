/*
 * Declares the handlers for two machines that speak and then may run, depending on the story.
 */
#pragma once

#include "game/world/triggers/objects/ClickedObject.hpp"

namespace Quillmere {

// Swings first and sounds afterwards.
class CatapultHandler final : public ObjectHandler {
public:
    using ObjectHandler::ObjectHandler;
    std::string Behavior() const override { return "catapult"; }

protected:
    Task<> AnswerAsync(ClickedObject object, bool isPrimary) override;
};

// Sounds first, then scrambles the meshes of the whole scene tree around it.
class RiftMachineHandler final : public ObjectHandler {
public:
    using ObjectHandler::ObjectHandler;
    std::string Behavior() const override { return "rift"; }

protected:
    Task<> AnswerAsync(ClickedObject object, bool isPrimary) override;
};

} // namespace Quillmere
