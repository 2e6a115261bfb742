#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "game/log/Logger.hpp"
#include "game/ui/framework/IPointer.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/triggers/IWorldInteractionHandler.hpp"

namespace Quillmere {

class GameSession;
class IDialogManager;
class IEncounters;
class IFightInView;
class IWorldRuntime;
class WorldViewport;
class WorldPicker;

namespace Ui {
class Element;
}

/// Finds what was clicked in the world, and lets its handler answer. Meanwhile the party can't walk.
class WorldInteractionController final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<WorldInteractionHandlers> Handlers;
        std::shared_ptr<IWorldRuntime> World;
        std::shared_ptr<WorldViewport> Viewport;
        std::shared_ptr<IPointer> Pointer;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<IEncounters> Encounters;
        std::shared_ptr<IFightInView> Fight;
    };
    explicit WorldInteractionController(Needs needs) : _needs(std::move(needs)) {}

    void Click(const Ui::Element& stage, bool isPrimary);
    /// The ground under the pointer, or under the fighter at whom it points. None outside the view of the world.
    std::optional<Vec3> GroundUnderPointer(const Ui::Element& stage) const;

private:
    void ClickThing(WorldEntity& thing, const Ui::Element& stage, bool isPrimary);
    void ClickBoard(const Ui::Element& stage, bool isPrimary);
    void ClickEncounter(const WorldPicker& picker, Vec2 pointer, bool isPrimary);
    bool IsInReach(const WorldEntity& thing) const;
    /// In pixels of 1600 x 1200.
    std::optional<Vec2> CentreOf(const WorldEntity& thing, const Ui::Element& stage) const;
    Task<> AnswerAsync(std::shared_ptr<IWorldInteractionHandler> handler, Handle<WorldEntity> thing, bool isPrimary);

    const Needs _needs;
    const Logger _logger = Logger::For<WorldInteractionController>();
};

} // namespace Quillmere
