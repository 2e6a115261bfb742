#pragma once

#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Handle.hpp"
#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/Task.hpp"
#include "game/combat/staging/BoardFraming.hpp"

namespace Quillmere {

class FightBoard;
class WorldViewport;
struct Combatant;

/// The camera over the board of a fight. In the enhanced look the player moves it, and so does each new turn.
class BoardView final : public Component {
public:
    struct Needs {
        std::shared_ptr<const FightBoard> Board;
        Handle<WorldCamera> Camera; // posed as in the old game
        std::shared_ptr<const WorldViewport> Viewport;
        bool IsUnderground = false, IsPhone = false;
        std::function<void()> Reshaped; // called when the view has changed
    };
    explicit BoardView(Needs needs) : _needs(std::move(needs)), _old(_needs.Camera->Lens()) {}

    /// Ends when the fighter is in sight.
    Task<> LookAtAsync(std::shared_ptr<Combatant> who);
    void Turn(Vec2 pixels);
    /// `factor` multiplies the distance. Below 1, what shows at `place` stays there: 0, 0 is the picture's lower left,
    /// and 1, 1 the upper right.
    void Zoom(float factor, Vec2 place);
    /// `by` is the direction, x to the right and y forwards. `seconds` is the time since the last frame.
    void Pan(Vec2 by, double seconds);
    bool CanPan() const;
    void Reset();

    void OnCreate() override { Follow(); }
    void Update() override;

private:
    /// Adapts the view to the presentation, the picture's size and the tallest fighter. True when it has changed.
    bool Follow();
    void Begin();
    void FocusOnParty();
    void FitLens() const;
    void Refit();
    float Distance();
    float Tallest() const;
    void Apply() const;
    Vec2 PointOf(const Combatant& who) const;
    Vec2 OnBoard(Vec2 point) const;
    bool MovesFor(Vec2 point) const;
    Vec2 FocusFor(const Combatant& who) const;

    const Needs _needs;
    const Camera _old;
    const EnhancedCombatLayout _layout;
    BoardFraming _framing;
    ArenaBounds _bounds;
    std::optional<ArenaOrbit> _orbit;
    Vec2 _picture;      // the picture's size in pixels
    float _tallest = 0; // fighter, in scene units
};

} // namespace Quillmere
