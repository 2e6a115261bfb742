#include "game/combat/staging/SeeThrough.hpp"

#include "engine/graphics/MeshRenderer.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/staging/BoardFigures.hpp"
#include "game/records/fights/EnhancedCombatLayout.hpp"
#include "game/world/fights/TurnMarks.hpp"

namespace Quillmere {

/// Whether somebody covers a place of the view: he himself, not the air about him, nor what he holds out beyond his own
/// cell, which comes and goes as he breathes.
static bool Covers(const CreatureFigure& figure, const Camera& lens, Vec3 place, float halfCell)
{
    const Vec3 stands = figure.Object().World().place;
    const float feet = lens.ToView(stands).x;
    if (std::abs(place.x - feet) > lens.ToView(stands + lens.Right() * halfCell).x - feet)
        return false;
    const auto& [centre, half] = figure.Seen();
    Vec2 least{1e6f, 1e6f}, most = -least;
    for (const Vec3 corner : {centre - half, centre + half}) {
        const Vec3 seen = lens.ToView(figure.Object().World().Point(corner));
        least = {std::min(least.x, seen.x), std::min(least.y, seen.y)};
        most = {std::max(most.x, seen.x), std::max(most.y, seen.y)};
    }
    return least.x <= place.x && place.x < most.x && least.y <= place.y && place.y < most.y;
}

void SeeThrough::LateUpdate()
{
    if (!_camera)
        return;
    const Camera lens = _camera->Lens();
    const CombatEncounter& encounter = _board->Fight->State.Encounter;
    auto cell = _board->IsEnhanced ? _board->Marks->Cursor : std::nullopt;
    if (cell && !_board->Marks->Acting() && !encounter.LiveCombatantAt(*cell))
        cell.reset(); // there is nothing to see
    const Vec3 place = cell ? _board->PlaceOf(*cell) : Vec3();
    const Vec3 seen = lens.ToView(place);
    const float distance = Length(place - lens.position);
    const float halfCell = Length(_board->PlaceOf({1, 0}) - _board->PlaceOf({0, 0})) / 2;
    const auto& figures = *Object().Find<BoardFigures>();
    for (const Combatant* const who : encounter.AllCombatants()) {
        const auto sprite = figures.FigureOf(*who);
        auto* const picture = sprite ? sprite->Object().Find<MeshRenderer>() : nullptr;
        if (!picture || !picture->mesh)
            continue;
        const Vec3 stands = sprite->Object().World().place;
        const bool isThere = who->Cell == cell || _board->CellAt(stands) == cell; // or on his way
        const bool isInTheWay = cell && seen.z > 0 && !isThere && Length(stands - lens.position) < distance &&
                                Covers(*sprite, lens, seen, halfCell);
        picture->seeThrough = isInTheWay ? EnhancedCombatLayout().SeeThroughAlpha : 1;
    }
}

} // namespace Quillmere
