#include "game/combat/staging/SeeThrough.hpp"

#include "engine/graphics/MeshRenderer.hpp"
#include "game/combat/staging/BoardFigures.hpp"
#include "game/records/fights/EnhancedCombatLayout.hpp"
#include "game/world/fights/TurnMarks.hpp"

namespace Quillmere {

/// Whether a place of the view lies in the frame around all that is drawn there.
static bool Covers(const Box& drawn, const Camera& lens, Vec3 place)
{
    Vec2 least{1e6f, 1e6f}, most = -least;
    for (const float x : {-1.f, 1.f}) {
        for (const float y : {-1.f, 1.f}) {
            for (const float z : {-1.f, 1.f}) {
                const Vec3 seen =
                    lens.ToView(drawn.centre + Vec3{x * drawn.half.x, y * drawn.half.y, z * drawn.half.z});
                least = {std::min(least.x, seen.x), std::min(least.y, seen.y)};
                most = {std::max(most.x, seen.x), std::max(most.y, seen.y)};
            }
        }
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
                                Length(stands - lens.position) < Length(place - lens.position) &&
                                Covers(picture.WorldBounds(), lens, seen);
        picture.seeThrough = isInTheWay ? EnhancedCombatLayout().SeeThroughAlpha : 1;
    }
}

} // namespace Quillmere
