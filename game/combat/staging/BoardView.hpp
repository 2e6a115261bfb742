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

/// The camera over the board of a fight. In the enhanced presentation the player turns it about, and it looks at the
/// fighter whose turn it is. In the old one it stays where it is.
class BoardView final : public Component {
public:
    struct Needs {
        std::shared_ptr<const FightBoard> Board;
        Handle<WorldCamera> Camera; // posed as in the old game
        std::shared_ptr<const WorldViewport> Viewport;
        bool IsUnderground = false, IsPhone = false;
        std::function<void()> Reshaped; // when the picture shows more or less than before
    };
    explicit BoardView(Needs needs) : _needs(std::move(needs)), _old(_needs.Camera->Lens()) {}

    /// Null in the old presentation.
    const ArenaOrbit* Orbit() const { return _orbit ? &*_orbit : nullptr; }

    /// Ends when the fighter shows.
    Task<> LookAtAsync(std::shared_ptr<Combatant> who);
    void Turn(Vec2 pixels);
    /// Zooms in towards a place of the picture.
    void Zoom(float factor, Vec2 place);
    /// Moves over the board for so many seconds, to the right and forwards.
    void Pan(Vec2 by, double seconds);
    bool CanPan() const;
    void Reset();

    void OnCreate() override { Follow(); }
    void Update() override;

private:
    /// Follows the turn's presentation and the picture's size. True when the view has changed.
    bool Follow();
    void Begin();
    void FitLens() const;
    void Refit();
    float Distance() const;
    void Apply() const;
    Vec2 PointOf(const Combatant& who) const;
    Vec2 OnBoard(Vec2 point) const;
    bool MovesFor(Vec2 point) const;

    const Needs _needs;
    const Camera _old;
    const EnhancedCombatLayout _layout;
    BoardFraming _framing;
    ArenaBounds _bounds;
    std::optional<ArenaOrbit> _orbit;
    Vec2 _picture; // its size, in pixels
};

} // namespace Quillmere
