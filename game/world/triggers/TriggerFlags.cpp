/*
 * Keeps what became of triggers and encounters as numbered values of the story. The keys for tried
 * and scouted depend only on a trigger's index and serve every tile in turn, so ForgetTile has to
 * run whenever the party changes tiles.
 */
#include "game/world/triggers/TriggerFlags.hpp"

#include "game/rules/Conditions.hpp"

namespace Quillmere {

constexpr int MostTriggers = 10; // for each tile
constexpr int FirstEncounterKey = 5220, EncounterCount = 1000;

int TriggerFlags::DoneKey(const PlacedTrigger& trigger)
{
    constexpr int tilesInAZone = 40;
    // Zone 2, reference 5 and index 3 give 3 + (2 * 40 + 5) * 10 = 853. Keys stay distinct only
    // while the index is below 10 and the reference below 40.
    return trigger.Index + (trigger.Tile->Zone * tilesInAZone + trigger.Tile->Reference) * MostTriggers;
}

bool TriggerFlags::ConditionsHold(const PlacedTrigger& trigger) const
{
    const auto read = [this](int key) { return _session->Story.GetGlobalValue(key); };
    // As in the old game, only whether the value is 0 counts, whatever else the condition asks for
    return !Conditions::Forbidden(trigger->Forbids.get(), read) && !Conditions::Unmet(trigger->Requires.get(), read);
}

bool TriggerFlags::IsAvailable(const PlacedTrigger& trigger) const
{
    // The conditions come last, so a trigger that is done or tried doesn't read them and draws no
    // random numbers.
    return !IsDone(trigger) && !WasTried(trigger) && ConditionsHold(trigger);
}

bool TriggerFlags::WasFought(std::int64_t encounter) const
{
    return encounter < 0 || encounter >= EncounterCount || Read(FirstEncounterKey + static_cast<int>(encounter)) != 0;
}

void TriggerFlags::MarkFought(int encounter, bool fought) const
{
    if (encounter >= 0 && encounter < EncounterCount)
        Write(FirstEncounterKey + encounter, fought);
}

void TriggerFlags::ApplyEffect(const PlacedTrigger& trigger) const
{
    if (const auto* const flag = dynamic_cast<const SetFlagEffect*>(trigger->OnFire.get()))
        _session->Story.SetGlobalFlag(flag->Flag, flag->Set);
}

void TriggerFlags::MarkDone(const PlacedTrigger& trigger) const
{
    if (trigger->FireOnce != 0)
        Write(DoneKey(trigger), 1);
}

void TriggerFlags::ForgetTry(const PlacedTrigger& trigger) const
{
    Write(TriedKey + trigger.Index, 0);
    Write(ScoutedKey + trigger.Index, 0);
}

void TriggerFlags::LetRest(const PlacedTrigger& trigger) const
{
    // ForgetTry clears the scouted flag too, so the mark has to come after it.
    ForgetTry(trigger);
    MarkScouted(trigger);
}

void TriggerFlags::ForgetTile() const
{
    for (int i = 0; i < MostTriggers; i++)
        ForgetTry({nullptr, i});
}

} // namespace Quillmere
