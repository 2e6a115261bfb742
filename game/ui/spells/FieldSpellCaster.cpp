/*
 * Carries out a spell chosen outside a fight, from the check of the choice to the payment.
 * CastAsync turns away impossible choices and then splits. Locator spells go to LocateAsync, which
 * pays first, rolls for success and opens the map. The others need free timers, show their
 * dialogue, start their timers and pay last. The session holds the clock and the party that these
 * steps read and change.
 */
#include "game/ui/spells/FieldSpellCaster.hpp"

#include "engine/base/Random.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/RuleContexts.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/records/dialogue/SharedDialogs.hpp"
#include "game/rules/items/InventoryUse.hpp"
#include "game/rules/spells/FieldSpells.hpp"
#include "game/rules/spells/SpellSounds.hpp"
#include "game/ui/spells/LocatorMapScreen.hpp"

namespace Quillmere {

using namespace FieldSpells;

Task<> FieldSpellCaster::CastAsync(int caster, CastChoice choice, CancelToken token)
{
    // A default CastChoice has spell -1 and power 0, so a choice that was never filled in ends
    // here, before anything is shown or paid.
    if (choice.Power < 1 || !IsFieldSpell(choice.SpellId) ||
        RefusedInZone(choice.SpellId, _needs.Session->Place.CurrentZoneUnderground))
        co_return;
    _needs.Session->Marching.EventActor = caster; // whom the spell's dialogue names
    _logger.LogInformation("Character {Caster} casts spell {Spell} with {Power} points.", caster, choice.SpellId,
                           choice.Power);
    if (IsLocatorRoll(choice.SpellId)) {
        co_await LocateAsync(caster, choice, token);
        co_return;
    }
    // Asked before the sound, the dialogue and the payment, so a spell that finds no free timer
    // costs nothing.
    if (!CanLast(choice.SpellId)) {
        co_await _needs.Dialogs->ShowById(SharedDialogs::NoUse, token);
        co_return;
    }
    PlaySound(choice.SpellId);
    co_await _needs.Dialogs->ShowById(DialogFor(choice.SpellId), token);
    StartTimers(choice);
    Pay(caster, choice.Power);
}

Task<> FieldSpellCaster::LocateAsync(int caster, CastChoice choice, CancelToken token)
{
    constexpr int percent = 100;
    // Paid before the roll, so a failed search costs as much as a successful one.
    Pay(caster, choice.Power);
    if (!LocatorSucceeds(choice.SpellId, EngineRandom().Next(percent), choice.Power)) {
        co_await _needs.Dialogs->ShowById(LocatorFailureDialogFor(choice.SpellId), token);
        co_return;
    }
    PlaySound(choice.SpellId);
    co_await _needs.Map->LocateAsync(TargetOf(choice.SpellId));
}

void FieldSpellCaster::PlaySound(int spell) const
{
    if (const auto sound = SpellCastSound::ForCast(spell))
        _needs.Sounds->Cue(*sound);
}

/// Whether the game's clock has timers left for the spell.
bool FieldSpellCaster::CanLast(int spell) const
{
    const GameClock& clock = _needs.Session->Clock;
    const bool isNew = !clock.HasTimer(TimerType::Spell, EventIdOf(spell));
    const bool isNewLight = DrivesWorldLighting(spell) && !clock.HasTimer(TimerType::Light, LightTimerKeyOf(spell));
    // The bools count as 0 or 1. A new spell that also lights the world needs room for two timers,
    // while one whose timers are all running needs room for none.
    return clock.HasRoomFor(isNew + isNewLight);
}

/// When the same spell is still active, the new time is added to the old.
void FieldSpellCaster::StartTimers(const CastChoice& choice) const
{
    GameClock& clock = _needs.Session->Clock;
    const int ticks = DurationTicks(choice.Duration, choice.Power, PowerExtendsDuration(choice.SpellId));
    // With zero ticks no timer starts, but CastAsync still goes on to the payment.
    if (ticks == 0)
        return;
    clock.ScheduleTimer(TimerType::Spell, EventIdOf(choice.SpellId), ticks, TimerFlag::Accumulate);
    if (DrivesWorldLighting(choice.SpellId))
        clock.ScheduleTimer(TimerType::Light, LightTimerKeyOf(choice.SpellId), ticks, TimerFlag::Accumulate);
}

void FieldSpellCaster::Pay(int caster, int power) const
{
    PartyMembers& party = _needs.Session->Party;
    ActorStats* const stats = party.StatsOf(caster);
    if (!stats)
        return;
    const auto paid = SpellCasting::ApplyCost(RuleContexts::ForCasting(*_needs.Session, caster), power,
                                              (*stats)[ActorAttribute::Health], (*stats)[ActorAttribute::Stamina],
                                              party.ConditionsOf(caster));
    if (!paid.Collapsed)
        return;
    _logger.LogInformation("FieldSpellCaster: character {Caster} collapsed paying for the cast.", caster);
    // The state of the whole party hangs on its members, so it is worked out again once one of
    // them has collapsed.
    party.RecomputePartyDeathState();
}

} // namespace Quillmere
