#pragma once

#include "engine/scene/SceneObject.hpp"
#include "game/combat/creatures/CreatureSprites.hpp"
#include "game/combat/staging/Telling.hpp"
#include "game/world/fights/FightBoard.hpp"

#include <set>

namespace Quillmere {

/// The pictures of all who stand or lie on a board. Fighters breathe, look where they are about to act, and are seen to
/// walk.
class BoardFigures final : public Component {
public:
    BoardFigures(std::shared_ptr<const FightBoard> board, std::shared_ptr<CreatureSprites> sprites)
        : _board(std::move(board)), _sprites(std::move(sprites))
    {
    }

    /// Shows what has happened since the last call. A call while another one runs lets that one begin once more at its
    /// end.
    Task<> CatchUpAsync();
    /// Null when the fighter can't be seen.
    CreatureFigure* FigureOf(const Combatant& who) const;
    bool HasToWalk(const Combatant& who) const;
    /// The caller moves him until the connection ends: he is neither put in his place nor down nor away.
    Connection Keep(const Combatant& who);

    void Update() override;

private:
    struct Figure {
        CombatantPtr Who;
        int Creature = -1; // as drawn; a fighter who rises from the dead may be another one
        Handle<CreatureFigure> Sprite;
        std::optional<Telling::Place> Leaves; // off the board; nobody acts before the picture is gone
        int Ticks = 0, FrameTicks = 0;        // of the idle picture; 0: to be drawn
    };
    Figure* Find(const Combatant& who);

    Task<> WalkAsync();
    Task<> PlaceAsync();
    void Dismiss();
    void Breathe(Figure& figure) const;

    const std::shared_ptr<const FightBoard> _board;
    const std::shared_ptr<CreatureSprites> _sprites;
    std::vector<Figure> _figures;
    const std::shared_ptr<std::multiset<const Combatant*>> _kept = std::make_shared<std::multiset<const Combatant*>>();
    bool _isMoving = false, _isBehind = false;
    double _ticks = 0; // less than a whole one
};

} // namespace Quillmere
