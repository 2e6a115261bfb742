/*
 * Decides which ground point a pointer stands for in a fight, by weighing the cell behind the
 * pointer against the pieces whose click boxes lie under it. PlaceUnder asks the fight which cells
 * take a click; IsHidden settles whether the fighter on the cell pointed at has his head covered
 * by another picture.
 */
#include "game/world/fights/BoardPicker.hpp"

#include "engine/scene/SceneObject.hpp"
#include "game/combat/board/BoardPiece.hpp"
#include "game/world/fights/IFightInView.hpp"
#include "game/world/model/scene/BillboardSprite.hpp"

namespace Quillmere {

std::optional<Vec3> BoardPicker::PlaceUnder(Vec2 pointer) const
{
    const auto ground = _picker.PickGroundPoint(pointer);
    const auto cell = ground ? _fight.CellAtPoint(*ground) : std::nullopt;
    // A free cell to which one could walk is no target unless a pick is pending, so a piece in
    // front of it can win.
    const bool isTarget = cell && (_fight.CombatantAt(*cell) || _fight.PickPending()) && _fight.TakesCell(*cell);
    if (isTarget && IsHidden(*cell))
        return ground;
    std::optional<Vec3> before; // takes the click from ground to which one could only walk
    bool isCovered = false;
    for (const WorldPicker::Found& found : _picker.Under(pointer)) {
        const auto* const piece = found.Box->Object().Find<BoardPiece>();
        if (!piece)
            continue;
        const Vec3 place = piece->Object().World().place;
        const auto its = _fight.CellAtPoint(place);
        const bool takesClick = its && _fight.TakesCell(*its), isSeen = found.How == WorldPicker::Hit::Seen;
        if (takesClick && isSeen)
            return place;
        // The first such piece is kept. A foe in sight counts even if his cell takes no click,
        // which keeps the click off the ground behind him.
        if (!before && (takesClick || (isSeen && piece->isFoe)))
            before = place;
        isCovered |= isSeen;
    }
    if (before && !isTarget)
        return before;
    return isCovered && cell && _fight.LeadsThroughABeam(*cell) ? std::nullopt : ground;
}

/// Whether others are drawn where a fighter's head is. Then one can only point at his cell.
bool BoardPicker::IsHidden(BoardCell cell) const
{
    constexpr float head = 0.8f; // from the middle of his picture to its top
    const auto pieces = BoardPiece::On(_camera.Object().In());
    const auto piece = std::ranges::find_if(pieces, [&](const BoardPiece* each) {
        const SceneObject& object = each->Object();
        const bool isBody = !object.Find<ClickBox>()->enabled; // he may stand over one
        return !isBody && _fight.CellAtPoint(object.World().place) == cell;
    });
    const auto* const picture = piece == pieces.end() ? nullptr : (*piece)->Object().Find<BillboardSprite>();
    if (!picture)
        return false;
    const auto* const clicked = picture->Object().Find<ClickBox>();
    // With the centre at 1 and a half height of 1, the point lies at 1.8 of 2.
    const Vec3 place = clicked->box.centre + Vec3{0, clicked->box.half.y * head, 0};
    const auto pointer = _picker.ScreenPointOf(picture->DrawnBy(_camera.Lens()).Point(place));
    const auto found = pointer ? _picker.Under(*pointer) : std::vector<WorldPicker::Found>();
    // No point on the screen leaves the list empty, and then he counts as not hidden.
    return !found.empty() && found.front().How == WorldPicker::Hit::Seen && found.front().Box != clicked;
}

} // namespace Quillmere
