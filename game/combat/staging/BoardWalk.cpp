/*
 * Turns the cells a fighter has walked into timed straight legs, and places his figure on them by
 * the time gone by. The constructor builds the legs once, and both methods read them. The time
 * counts from the start of the walk and should not run backwards, as animation steps aren't taken
 * back.
 */
#include "game/combat/staging/BoardWalk.hpp"

#include "game/combat/board/FightBoard.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/rules/board/ArenaFacing.hpp"
#include "game/combat/view/ArenaPacing.hpp"

namespace Quillmere {

BoardWalk::BoardWalk(const FightBoard& board, const Combatant& who, Handle<CreatureFigure> sprite, Vec3 end)
    : _sprite(std::move(sprite)), _start(_sprite->Place())
{
    constexpr double slide = 0.18;
    const auto& cells = who.Staging.WalkedCells;
    // Without a path that ends in his present cell, he slides in one leg.
    if (cells.size() < 2 || cells.back() != who.Cell) {
        _legs.push_back({end, slide});
        return;
    }
    const Vec3 last = board.PlaceOf(cells.back());
    for (std::size_t i = 1; i < cells.size(); i++) {
        const BoardStep step = cells[i] - cells[i - 1];
        // Every leg is shifted by the gap between `end` and the last cell's place, so the last one
        // stops exactly at `end`.
        Leg& leg =
            _legs.emplace_back(end + board.PlaceOf(cells[i]) - last,
                               ArenaPacing::StepFrames(step, board.Placement().CellSize) * SpellVisuals::FrameSeconds);
        if (const auto octant = ArenaFacing::OctantToward(step))
            leg.Heading = board.FacingOf(*octant);
    }
}

double BoardWalk::SecondsFor(std::size_t steps) const
{
    double seconds = 0;
    for (const Leg& leg : _legs | std::views::take(steps))
        seconds += leg.Seconds;
    return seconds;
}

bool BoardWalk::MoveTo(double seconds)
{
    if (!_sprite)
        return false;
    std::size_t leg = 0;
    for (; leg + 1 < _legs.size() && seconds >= _legs[leg].Seconds; leg++)
        seconds -= _legs[leg].Seconds;
    const double share = std::clamp(seconds / _legs[leg].Seconds, 0.0, 1.0);
    const Vec3 from = leg == 0 ? _start : _legs[leg - 1].To;
    _sprite->StandAt(from + (_legs[leg].To - from) * static_cast<float>(share));
    _sprite->Heading = _legs[leg].Heading.value_or(_sprite->Heading);
    const int perCell = _sprite->Look->StepsPerCell(_sprite->Octant());
    // Catches up after a slow frame. Halfway through the second leg, with 4 steps per cell, 6
    // steps are due.
    for (; _steps < static_cast<int>((static_cast<double>(leg) + share) * perCell); _steps++)
        _sprite->Advance();
    return leg + 1 < _legs.size() || share < 1;
}

} // namespace Quillmere
