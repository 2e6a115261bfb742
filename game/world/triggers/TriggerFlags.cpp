#include "game/world/triggers/TriggerFlags.hpp"

#include "game/core/session/StoryValues.hpp"
#include "game/rules/Conditions.hpp"

namespace Quillmere {

constexpr int MostTriggers = 10; // on a tile

int TriggerFlags::DoneKey(const PlacedTrigger& trigger)
{
    constexpr int tilesInAZone = 40;
    return trigger.Index + (trigger.Tile->Zone * tilesInAZone + trigger.Tile->Reference) * MostTriggers;
}

bool TriggerFlags::ConditionsHold(const PlacedTrigger& trigger) const
{
    const auto read = [this](int key) { return _session->Story.GetGlobalValue(key); };
    return !Conditions::Forbidden(trigger->Forbids.get(), read) && !Conditions::Unmet(trigger->Requires.get(), read);
}

bool TriggerFlags::IsAvailable(const PlacedTrigger& trigger) const
{
    return !IsDone(trigger) && !WasTried(trigger) && ConditionsHold(trigger);
}

bool TriggerFlags::WasFought(std::optional<std::int64_t> encounter) const
{
    constexpr int firstKey = 5220, encounters = 1000;
    return !encounter || *encounter < 0 || *encounter >= encounters ||
           Read(firstKey + static_cast<int>(*encounter)) != 0;
}

void TriggerFlags::ApplyEffect(const PlacedTrigger& trigger) const
{
    if (const auto* const flag = dynamic_cast<const SetFlagEffect*>(trigger->OnFire.get()))
        _session->Story.SetGlobalFlag(flag->Flag, flag->Set);
}

void TriggerFlags::MarkDone(const PlacedTrigger& trigger) const
{
    if (trigger->FireOnce)
        Write(DoneKey(trigger), 1);
}

void TriggerFlags::ForgetTile() const
{
    for (int i = 0; i < MostTriggers; i++) {
        Write(TriedKey + i, 0);
        Write(ScoutedKey + i, 0);
    }
}

} // namespace Quillmere
