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
    const auto& figures = *Object().Find<BoardFigures>();
    struct Sight {
        BoardCell cell;
        Vec3 feet, seen;
    };
    std::vector<Sight> sights;
    const auto cell = _board->IsEnhanced ? _board->Marks->Cursor : std::nullopt;
    if (cell && (_board->Marks->Acting() || encounter.LiveCombatantAt(*cell))) // else there is nothing to see
        sights.push_back({*cell, _board->PlaceOf(*cell), lens.ToView(_board->PlaceOf(*cell))});
    for (const CombatantPtr& enemy : encounter.Enemies) {
        const auto* const figure = enemy->IsDead() ? nullptr : figures.FigureOf(*enemy);
        if (!figure)
            continue;
        const Affine& stands = figure->Object().World();
        const auto& [centre, half] = figure->Seen();
        const Vec3 head = centre + Vec3{0, 0.8f * half.y, 0}; // whoever looks over somebody's shoulder is seen as it is
        sights.push_back({enemy->Cell, stands.place, lens.ToView(stands.Point(head))});
    }
    const float halfCell = Length(_board->PlaceOf({1, 0}) - _board->PlaceOf({0, 0})) / 2;
    for (const Combatant* const who : encounter.AllCombatants()) {
        const auto sprite = figures.FigureOf(*who);
        auto* const picture = sprite ? sprite->Object().Find<MeshRenderer>() : nullptr;
        if (!picture || !picture->mesh)
            continue;
        const Vec3 stands = sprite->Object().World().place;
        const bool isInTheWay = std::ranges::any_of(sights, [&](const Sight& sight) {
            const bool isThere = who->Cell == sight.cell || _board->CellAt(stands) == sight.cell; // or on his way
            return !isThere && sight.seen.z > 0 &&
                   Length(stands - lens.position) < Length(sight.feet - lens.position) &&
                   Covers(*sprite, lens, sight.seen, halfCell);
        });
        picture->seeThrough = isInTheWay ? EnhancedCombatLayout().SeeThroughAlpha : 1;
    }
}

} // namespace Quillmere
