#pragma once

#include "engine/scene/SceneObject.hpp"
#include "game/combat/board/FightBoard.hpp"
#include "game/combat/creatures/CreatureSprites.hpp"
#include "game/combat/staging/Telling.hpp"

#include <set>

namespace Quillmere {

/// Draws the fighters and bodies on a board.
class BoardFigures final : public Component {
public:
    BoardFigures(std::shared_ptr<const FightBoard> board, std::shared_ptr<CreatureSprites> sprites)
        : _board(std::move(board)), _sprites(std::move(sprites))
    {
    }

    /// Shows what has happened since the last call. A call during another one returns at once; the earlier
    /// one then shows the newer events, too.
    Task<> CatchUpAsync();
    /// Null when the fighter can't be seen.
    CreatureFigure* FigureOf(const Combatant& who) const;
    /// How tall a fighter stands, in scene units. 0 when he can't be seen.
    float HeightOf(const Combatant& who) const;
    bool HasToWalk(const Combatant& who) const;
    /// Leaves a fighter's figure to the caller until the connection ends: it is neither moved nor removed.
    Connection Keep(const Combatant& who);

    void Update() override;

private:
    struct Figure {
        CombatantPtr Who;
        int Creature = -1; // whose pictures are drawn; can change when a fighter rises from the dead
        Handle<CreatureFigure> Sprite;
        float Height = 0;                     // when he came; blows and falls have pictures of other sizes
        std::optional<Telling::Place> Leaves; // set when the figure has to be removed; the fight waits for that
        int Ticks = 0, FrameTicks = 0;        // how long the idle picture has shown, and how long it must show
    };
    static auto* Find(auto& figures, const Combatant& who);

    Task<> WalkAsync();
    void Place();
    void Dismiss();
    void Breathe(Figure& figure) const;

    const std::shared_ptr<const FightBoard> _board;
    const std::shared_ptr<CreatureSprites> _sprites;
    std::vector<Figure> _figures;
    const std::shared_ptr<std::multiset<const Combatant*>> _kept = std::make_shared<std::multiset<const Combatant*>>();
    bool _isMoving = false, _isBehind = false;
    double _ticks = 0;
};

} // namespace Quillmere
