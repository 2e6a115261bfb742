/*
 * After the frame's updates, casts a ray from the camera to the cell under the cursor and fades
 * the standing figures whose picture the ray meets on its way. Each figure's alpha is set anew
 * every time, so nothing has to be undone when the cursor moves on.
 */
#include "game/combat/staging/SeeThrough.hpp"

#include "engine/graphics/ClickBox.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "game/combat/board/TurnMarks.hpp"
#include "game/combat/staging/BoardFigures.hpp"
#include "game/records/fights/EnhancedCombatLayout.hpp"
#include "game/world/model/scene/BillboardSprite.hpp"

namespace Quillmere {

void SeeThrough::LateUpdate()
{
    if (!_camera)
        return;
    constexpr float ofOneRow = 1; // scene units: those beside the cell don't hide it
    const Camera lens = _camera->Lens();
    const auto cell = _board->IsEnhanced ? _board->Marks->Cursor : std::nullopt;
    const Vec3 way = cell ? _board->PlaceOf(*cell) - lens.position : Vec3();
    const Ray sight{lens.position, Normalized(way)};
    for (const CreatureFigure* const figure : Object().FindAll<CreatureFigure>()) {
        const SceneObject& object = figure->Object();
        // Figures on the cell itself stay opaque. With the cell 20 units from the camera, the ray
        // is tested over 19.
        const bool isInTheWay = cell && !figure->IsDown && _board->CellAt(object.World().place) != cell &&
                                HitBox(sight, object.Find<BillboardSprite>()->DrawnBy(lens),
                                       object.Find<ClickBox>()->box, Length(way) - ofOneRow);
        object.Find<MeshRenderer>()->seeThrough = isInTheWay ? EnhancedCombatLayout().SeeThroughAlpha : 1;
    }
}

} // namespace Quillmere
