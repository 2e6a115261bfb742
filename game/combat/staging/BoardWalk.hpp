#pragma once

#include "game/combat/creatures/CreatureFigure.hpp"

namespace Quillmere {

class FightBoard;
struct Combatant;

/// Moves a fighter's figure along the cells that he has walked. One who was pushed slides straight to the end.
class BoardWalk {
public:
    BoardWalk(const FightBoard& board, const Combatant& who, Handle<CreatureFigure> sprite, Vec3 end);

    /// Moves the figure to where it is after so many seconds. False once it has arrived.
    bool MoveTo(double seconds);
    /// How long the fighter's first steps take.
    double SecondsFor(std::size_t steps) const;

private:
    struct Leg {
        Vec3 To;
        double Seconds = 0;
        std::optional<std::uint16_t> Heading{}; // none: the figure doesn't turn
    };

    const Handle<CreatureFigure> _sprite;
    const Vec3 _start;
    std::vector<Leg> _legs;
    int _steps = 0;
};

} // namespace Quillmere
