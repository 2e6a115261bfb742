/*
 * Works out what the party clicked on, and gives the handlers of such objects their shared tools.
 * HandleAsync turns the thing's scene position into world coordinates, looks up the fixed record
 * at that place and passes both to AnswerAsync. There may be no record, so accessors such as Flags
 * and Story then fall back to 0 or null.
 */
#include "game/world/triggers/objects/ClickedObject.hpp"

#include "engine/scene/SceneObject.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/records/FixedObjectAccess.hpp"
#include "game/records/saves/SaveGameContainerData.hpp"
#include "game/records/sounds/SoundIds.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"

namespace Quillmere {

int ClickedObject::Message() const
{
    return static_cast<int>(FixedObjectAccess::InteractDialogId(Record).value_or(0));
}

int ClickedObject::Flags() const
{
    return Record && Record->DialogData ? Record->DialogData->Flags : 0;
}

int ClickedObject::LockValue() const
{
    return FixedObjectAccess::LockValue(Record);
}

std::optional<SaveGameContainerType> ClickedObject::ContainerType() const
{
    return Record ? std::optional(Record->ContainerType) : std::nullopt;
}

std::optional<SaveGameContainerLockData> ClickedObject::Lock() const
{
    return Record ? Record->LockData : std::nullopt;
}

// Points into the record, so it is valid only as long as the record is.
const SaveGameContainerEncounterData* ClickedObject::Story() const
{
    return Record && Record->EncounterData ? &*Record->EncounterData : nullptr;
}

bool ClickedObject::HasTrigger() const
{
    return Story() && Story()->HasHotspotSet();
}

Task<> ObjectHandler::HandleAsync(Handle<WorldEntity> thing, bool isPrimary)
{
    // With an empty handle there is no place to look up, and AnswerAsync isn't called.
    if (!thing)
        return {};
    const auto place = OrvCoordinateConverter::ToOrvXY(thing->Object().World().place);
    ClickedObject object{.Thing = thing, .Kind = thing->Type(), .X = place.X, .Y = place.Y};
    object.Record = _session->FixedRecordAt(_session->Place.CurrentZone, object.X, object.Y);
    // Taken anew for each click and before AnswerAsync, since Say and Ask wait with this token and
    // throw once it is cancelled.
    _left = _triggers->Left();
    return AnswerAsync(object, isPrimary);
}

void ObjectHandler::PlayClick() const
{
    _sounds->Cue(SoundIds::Thing);
}

Task<int> ObjectHandler::Say(int dialog) const
{
    // Dialogue 0 shows nothing and answers 0, but the check after it still throws if the party has
    // left.
    const int answer = dialog == 0 ? 0 : co_await _dialogs->ShowById(dialog, _left);
    _left.ThrowIfCancelled();
    co_return answer;
}

Task<bool> ObjectHandler::Ask(int dialog) const
{
    const bool agrees = co_await _dialogs->ShowConfirmById(dialog, {}, _left);
    _left.ThrowIfCancelled();
    co_return agrees;
}

// Compares whole tiles, so the object may lie in another cell than the party.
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
