/*
 * Declares the arena that covers a zone during a fight. Its state is a stack of steps to undo, a
 * picture that may hide the zone, and a handle to the scene object with the fight's components.
 * ShowArenaAsync fills all of these, after Leave has cleared what was there before.
 */
#pragma once

#include "engine/tasks/OwnsFlows.hpp"
#include "game/combat/staging/ArenaSteps.hpp"
#include "game/combat/staging/BoardFigures.hpp"
#include "game/combat/staging/IArena.hpp"

namespace Quillmere {

class BoardView;
class GameKeys;
class GameSession;
class IMenuSoundService;
class IPointer;
class ITravelScreen;
class WorldViewport;
class Renderer;
class TouchInputState;

namespace Ui {
class Panel;
}

/// Turns the zone into a battlefield while a fight is shown, and back.
class Arena final : public IArena, public OwnsFlows {
public:
    // Screen, World and Renderer are functions, so the arena asks for the current one at each use
    // instead of holding on to it.
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<WorldViewport> Viewport;
        std::shared_ptr<CreatureSprites> Sprites;
        std::shared_ptr<IMenuSoundService> Sounds;
        std::shared_ptr<GameKeys> Keys;
        std::shared_ptr<const IPointer> Pointer;
        std::shared_ptr<TouchInputState> Touch;
        std::function<std::shared_ptr<ITravelScreen>()> Screen;
        std::function<std::shared_ptr<WorldRuntime>()> World;
        std::function<Quillmere::Renderer&()> Renderer;
        std::shared_ptr<const Ui::Panel> Panel;
    };
    explicit Arena(Needs needs) : _needs(std::move(needs)) {}

    Task<> ShowArenaAsync(std::shared_ptr<FightBoard> board) override;
    // True from the first step on, before the scene object exists, and for as long as any step is
    // still to be undone.
    bool IsOnScreen() const override { return _root || !_steps.empty(); }
    void Redraw() override;
    bool IsBusy() const override;
    Task<> LookAtAsync(CombatantPtr who) override;
    void Turn(Vec2 pixels) override;
    void Zoom(float factor, Vec2 place) override;
    void Pan(Vec2 by, double seconds) override;
    bool CanPan() const override;
    void ResetView() override;
    int UndergroundFloorCells() const override;
    void PlaySpellVisual(const SpellVisual& visual, CombatantPtr from, CombatantPtr to) override;
    Task<> PlayChestExplosionAsync(int x, int y) override;

private:
    void Leave();
    // Needs _root, which it hides while the picture is made.
    void TakePicture(const ArenaSteps::Ground& ground, const Sprite* painting);
    BoardView* View() const; // null without an arena

    const Needs _needs;
    const Logger _logger{"Arena"};
    // Belongs to the arena and is handed to the BoardLines of each fight, so its value lasts from
    // one fight to the next.
    const std::shared_ptr<bool> _wantsOutline = std::make_shared<bool>(false);
    std::vector<Connection> _steps; // undone from the last to the first
    Connection _picture;            // a picture that replaces the zone; may be empty
    // Set by ShowArenaAsync and emptied by Leave. The methods that need a shown arena test it
    // first.
    Handle<SceneObject> _root;
};

} // namespace Quillmere
