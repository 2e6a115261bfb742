#include "game/world/triggers/objects/ClickedObject.hpp"

#include "engine/scene/SceneObject.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"

namespace Quillmere {

Task<> ObjectHandler::HandleAsync(Handle<WorldEntity> thing, bool isPrimary)
{
    if (!thing)
        return {};
    const auto place = OrvCoordinateConverter::ToOrvXY(thing->Object().World().place);
    ClickedObject object{.Thing = thing, .Kind = thing->Type(), .X = place.X, .Y = place.Y};
    object.Record = _session->FixedRecordAt(_session->Place.CurrentZone, object.X, object.Y);
    _left = _triggers->Left();
    return AnswerAsync(object, isPrimary);
}

void ObjectHandler::PlayClick() const
{
    constexpr int click = 48;
    _sounds->Cue(click);
}

Task<int> ObjectHandler::Say(int dialog) const
{
    const int answer = dialog == 0 ? 0 : co_await _dialogs->ShowById(dialog, _left);
    _left.ThrowIfCancelled();
    co_return answer;
}

Task<bool> ObjectHandler::Ask(int dialog) const
{
    const bool agrees = co_await _dialogs->ShowConfirmById(dialog, _left);
    _left.ThrowIfCancelled();
    co_return agrees;
}

bool ObjectHandler::IsOnPartysTile(const ClickedObject& object) const
{
    return WorldPlacement::TileOf(object.X) == _session->Place.WorldX() &&
           WorldPlacement::TileOf(object.Y) == _session->Place.WorldY();
}

RuntimeContainerPtr ObjectHandler::GoodsOf(const ClickedObject& object) const
{
    return _session->Containers.GetLiveContainerAt(_session->Place.CurrentZone, object.X, object.Y);
}

} // namespace Quillmere
