/*
 * Declares the handlers for things that lead elsewhere: buildings, tunnels and ladders. They share
 * the base's dialogues and triggers, and those that can meet a lock or a container also hold the
 * pack views.
 */
#pragma once

#include "game/world/triggers/objects/ClickedObject.hpp"

namespace Quillmere {

class ILocationScenePlayer;
class IPackVisits;

// Its message can come before or after its trigger, and breaking off that message ends the visit
// before anything opens.
class BuildingHandler final : public ObjectHandler {
public:
    BuildingHandler(Needs needs, std::shared_ptr<IPackVisits> packs, std::shared_ptr<ILocationScenePlayer> places)
        : ObjectHandler(std::move(needs)), _packs(std::move(packs)), _places(std::move(places))
    {
    }

    std::string Behavior() const override { return "building"; }

protected:
    Task<> AnswerAsync(ClickedObject object, bool isPrimary) override;

private:
    /// False when the player has broken off the dialogue.
    Task<bool> SayMessage(ClickedObject building) const;

    const std::shared_ptr<IPackVisits> _packs;
    const std::shared_ptr<ILocationScenePlayer> _places;
};

// Needs no services beyond the base's, since it only speaks or fires a zone crossing.
class TunnelHandler final : public ObjectHandler {
public:
    using ObjectHandler::ObjectHandler;
    std::string Behavior() const override { return "tunnel"; }

protected:
    Task<> AnswerAsync(ClickedObject object, bool isPrimary) override;
};

/// Ladders. Their dialogues take the party elsewhere.
class TraversalHandler final : public ObjectHandler {
public:
    TraversalHandler(Needs needs, std::shared_ptr<IPackVisits> packs)
        : ObjectHandler(std::move(needs)), _packs(std::move(packs))
    {
    }

    std::string Behavior() const override { return "traversal"; }

protected:
    Task<> AnswerAsync(ClickedObject object, bool isPrimary) override;

private:
    const std::shared_ptr<IPackVisits> _packs;
};

} // namespace Quillmere
