#include "game/combat/staging/SeeThrough.hpp"

#include "engine/graphics/MeshRenderer.hpp"
#include "game/combat/staging/BoardFigures.hpp"
#include "game/records/fights/EnhancedCombatLayout.hpp"
#include "game/world/fights/TurnMarks.hpp"

namespace Quillmere {

/// Whether a place on the screen lies within a picture's rectangle.
static bool Covers(const MeshRenderer& picture, const Camera& lens, Vec3 place)
{
    Vec2 least{1e6f, 1e6f}, most = -least;
    for (const MeshVertex& corner : picture.mesh->vertices) {
        const Vec3 seen = lens.ToView(picture.Object().World().Point(corner.place));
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
    const auto cell = _board->IsEnhanced ? _board->Marks->Cursor : std::nullopt;
    const Vec3 place = cell ? _board->PlaceOf(*cell) : Vec3();
    const Vec3 seen = lens.ToView(place);
    for (const CreatureFigure* const figure : Object().FindAll<CreatureFigure>()) {
        auto& picture = *figure->Object().Find<MeshRenderer>();
        const Vec3 stands = figure->Object().World().place;
        const bool isInTheWay = cell && !figure->IsDown && seen.z > 0 && _board->CellAt(stands) != cell &&
                                Length(stands - lens.position) < Length(place - lens.position) && picture.mesh &&
                                Covers(picture, lens, seen);
        picture.seeThrough = isInTheWay ? EnhancedCombatLayout().SeeThroughAlpha : 1;
    }
}

} // namespace Quillmere
