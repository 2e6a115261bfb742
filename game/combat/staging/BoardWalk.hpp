#pragma once

#include "game/combat/creatures/CreatureFigure.hpp"

namespace Quillmere {

class FightBoard;
struct Combatant;

/// A fighter's way over the board, cell by cell as he went. A fighter who was pushed slides there.
class BoardWalk {
public:
    BoardWalk(const FightBoard& board, const Combatant& who, Handle<CreatureFigure> sprite, Vec3 end);

    /// Moves him to where he is after so many seconds. False once he has arrived.
    bool MoveTo(double seconds);

private:
    struct Leg {
        Vec3 To;
        double Seconds = 0;
        std::optional<std::uint16_t> Heading{}; // none: as he stood
    };

    const Handle<CreatureFigure> _sprite;
    const Vec3 _start;
    std::vector<Leg> _legs;
    int _steps = 0;
};

} // namespace Quillmere
