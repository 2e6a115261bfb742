/*
 * Rolls the dice that decide whether monsters are noticed early and whether the party gets past
 * them. The result of Notices comes back later as wasScouted, which MaySlipPast weighs for both
 * IsDue and SlipsPast. A roll that succeeds also records in the session which member did it, and
 * that the skill was used.
 */
#include "game/world/triggers/EncounterApproach.hpp"

#include "game/core/session/EncounterRoster.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/PartySpells.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/world/model/rules/EncounterRules.hpp"
#include "game/world/triggers/TriggerSpeech.hpp"

namespace Quillmere {

bool EncounterApproach::Notices(const ZoneTriggers::Encounter& encounter, TriggerSpeech& speech) const
{
    const auto scout = _session->Party.PartyExtreme(ActorAttribute::Scouting);
    // A roll equal to the skill still succeeds: with Scouting at 40, a roll of 40 notices the
    // monsters and 41 doesn't.
    if (scout.Value < _dice(100))
        return false;
    _session->Marching.EventActor = scout.Member;
    _session->Party.BroadcastSkillUse(ActorAttribute::Scouting);
    if (const auto leader = _session->Roster.LeaderTypeOf(static_cast<int>(encounter.Number)))
        _session->Story.SetDialogCreatureType(*leader);
    constexpr int somebodyWaits = 47;
    speech.Say(encounter.NoticedDialog ? encounter.NoticedDialog : somebodyWaits);
    return true;
}

bool EncounterApproach::HasWyrmlight() const
{
    return (_session->Spells.PaletteEventMask & 1) != 0;
}

bool EncounterApproach::MaySlipPast(const ZoneTriggers::Encounter& encounter, bool wasScouted) const
{
    return CombatEncounterAvoidance::MayAttempt(
        encounter.Avoidable, wasScouted, HasWyrmlight(),
        CombatEncounterAvoidance::IsWhitelisted(static_cast<int>(encounter.Number)));
}

bool EncounterApproach::IsDue(const ZoneTriggers::Encounter& encounter, bool wasScouted) const
{
    // A fight that the party can't avoid is due at once. Any other waits for a step that crosses a
    // boundary. StepCharge clears the flag on the small steps of a glide, so these don't each
    // bring a roll for Stealth.
    return !MaySlipPast(encounter, wasScouted) || _session->Place.TileBoundaryCrossed != 0;
}

bool EncounterApproach::SlipsPast(const ZoneTriggers::Encounter& encounter, bool wasScouted) const
{
    if (!MaySlipPast(encounter, wasScouted))
        return false;
    const auto loudest = _session->Party.PartyExtreme(ActorAttribute::Stealth);
    const int chance = CombatEncounterAvoidance::Chance(loudest.Value, encounter.Avoidable, HasWyrmlight());
    if (_dice(100) > chance)
        return false;
    _session->Marching.EventActor = loudest.Member;
    _session->Party.BroadcastSkillUse(ActorAttribute::Stealth, CombatEncounterAvoidance::TrainingOnSuccess);
    return true;
}

} // namespace Quillmere
