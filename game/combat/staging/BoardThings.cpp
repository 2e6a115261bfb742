/*
 * Keeps the board's props and effects in the scene and lets traps rise out of the ground. Wanted
 * lists what belongs there, and Show replaces the objects when that list differs from _things.
 * _drawn has one entry for each entry of _things at the same index, which the other methods rely
 * on. Push and Spring change the objects alone, so _things still describes the board as Show last
 * drew it.
 */
#include "game/combat/staging/BoardThings.hpp"

#include "engine/base/Random.hpp"
#include "engine/graphics/ClickBox.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/scene/Scene.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/combat/board/BoardPiece.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"

namespace Quillmere {

void BoardThings::OnCreate()
{
    _rising.Begin(_board->Fight->State.Board, EngineRandom().AsDice());
    // The place in the telling is held from here until Update finds the rise finished. Telling has
    // to be on the object before this component is created.
    if (_rising.Running())
        _rise = Object().Find<Telling>()->Take(Telling::Beat::Board, "a trap rises");
}

void BoardThings::OnDestroy()
{
    // Also reached when the fight ends in the middle of a rise.
    _rising.Finish(_board->Fight->State.Board.Grid);
}

auto BoardThings::Wanted() const -> std::vector<Thing>
{
    const CombatGrid& grid = _board->Fight->State.Board.Grid;
    std::vector<Thing> things;
    for (const auto& prop : _board->Props([&](BoardCell cell) { return _rising.TerrainUnder(grid, cell); }))
        things.push_back({prop.ElementId, prop.Place, prop.Facing, prop.Cell});
    // Effects get a cell off the board, by which Spring tells them from props.
    for (const auto& [shape, place] : _board->Effects())
        things.push_back({.Shape = shape, .Place = place, .Cell = {-1, -1}});
    return things;
}

Vec3 BoardThings::PlaceOf(const Thing& thing) const
{
    // What is buried lies below the ground: a burial of 30 gives a height of -30.
    return OrvCoordinateConverter::ConvertPosition(static_cast<int>(thing.Place.first),
                                                   static_cast<int>(thing.Place.second),
                                                   -_rising.BurialAt(_board->Fight->State.Board.Grid, thing.Cell));
}

Task<> BoardThings::CatchUpAsync()
{
    // Declared outside the block so that the place is held until Show is done. Before the board is
    // seen, changes are drawn without waiting for a turn.
    Telling::Place change;
    if (_isSeen && Wanted() != _things) {
        Telling& order = *Object().Find<Telling>();
        change = order.Take(Telling::Beat::Thing, "the board changes");
        co_await order.TurnOf(change);
    }
    Show();
}

void BoardThings::Show()
{
    // Asked again rather than passed on by CatchUpAsync, as the board may have changed while that
    // waited.
    const auto wanted = Wanted();
    if (wanted == _things)
        return;
    std::vector<Handle<SceneObject>> drawn;
    for (const Thing& thing : wanted) {
        const auto object = _sprites->AddThing(thing.Shape, Object());
        if (object) {
            object->SetPosition(PlaceOf(thing));
            object->SetRotation(OrvCoordinateConverter::ConvertRotation(0, 0, thing.Facing));
            object->Add<ClickBox>().box = object->Find<MeshRenderer>()->mesh->VertexBounds();
            object->Add<BoardPiece>();
        }
        // A thing without a picture is added as null. Leaving it out would shift the indices
        // against _things.
        drawn.push_back(object);
    }
    for (const auto& object : std::exchange(_drawn, std::move(drawn)))
        Object().In().Destroy(object.Get());
    _things = wanted;
}

// A share of 0 is the diamond's own cell, 0.5 halfway and 1 the next cell. Its entry in _things
// keeps the old cell, so repeated calls with growing shares still find it.
void BoardThings::Push(BoardCell cell, BoardStep by, double share)
{
    const Vec3 from = _board->PlaceOf(cell), to = _board->PlaceOf(cell + by);
    for (std::size_t i = 0; i < _things.size(); i++) {
        const int shape = _things[i].Shape;
        const bool isDiamond = shape == TrapElementIds::DiamondSolid || shape == TrapElementIds::DiamondPassthrough;
        if (isDiamond && _things[i].Cell == cell && _drawn[i])
            _drawn[i]->SetPosition(from + (to - from) * static_cast<float>(share));
    }
}

void BoardThings::Spring(BoardCell cell)
{
    for (std::size_t i = 0; i < _things.size(); i++) {
        const bool isTrap = !CombatGrid::InBounds(_things[i].Cell);
        // The entry stays in _things, so Show doesn't bring the picture back as long as the wanted
        // list is unchanged.
        if (isTrap && _things[i].Place == _board->Placement().CentreOf(cell))
            Object().In().Destroy(_drawn[i].Get());
    }
}

void BoardThings::Update()
{
    // The rise waits until the board is seen, so that none of it is missed.
    if (!_isSeen || !_rising.Running())
        return;
    _rising.Advance(_board->Fight->State.Board.Grid, static_cast<float>(FrameLoop::Current().Now().step));
    for (std::size_t i = 0; i < _drawn.size(); i++) {
        if (_drawn[i])
            _drawn[i]->SetPosition(PlaceOf(_things[i]));
    }
    // Gives up the place taken in OnCreate.
    if (!_rising.Running())
        _rise = {};
}

} // namespace Quillmere
