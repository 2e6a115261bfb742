/*
 * Holds what particular spells do beyond the common course of a cast. Do is called with a moment
 * of the cast and runs the routines that the table lists for that spell and moment, provided
 * resistance and a missing caster don't rule them out. The routines read the Cast, act on its
 * target and sometimes on others, and pass harm, payment, walking and effects on to the other
 * parts of the fight. They can also leave a result in the Cast for a later step, as the rolled
 * magnitude shows.
 */
#include "game/combat/fight/FightSpells.hpp"

#include "game/combat/fight/FightCasts.hpp"
#include "game/combat/fight/FightHarm.hpp"
#include "game/combat/fight/FightMoves.hpp"
#include "game/combat/fight/FightState.hpp"
#include "game/combat/fight/Fighters.hpp"
#include "game/combat/rules/board/CombatPlacement.hpp"
#include "game/combat/rules/monsters/MonsterWalks.hpp"
#include "game/combat/rules/shots/CombatLineOfFire.hpp"
#include "game/combat/rules/shots/SpellShapes.hpp"
#include "game/combat/view/SpellParticles.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/log/Logger.hpp"
#include "game/rules/items/InventoryConsume.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/spells/SpellCastRoutines.hpp"
#include "game/rules/spells/SpellSounds.hpp"
#include "game/rules/spells/SpellStrength.hpp"

namespace Quillmere {

using namespace SpellCastRoutines;
using namespace SpellPerSpellHandlers;

// One row of the table. A row that names no condition is skipped when the target resisted, and
// runs without a caster; both have to be stated where a routine needs something else.
struct FightSpells::Routine {
    int spell;
    Moment moment;
    void (FightSpells::*run)(Cast&);
    enum { Always, UnlessResisted } when = UnlessResisted;
    bool needsCaster = false; // false: the routine also works for a spell that a wall has thrown back
};

// The position of a row matters only among rows with the same spell and moment, which run from top
// to bottom. Emberlash shows the conditions: it spills even if the target resisted, but not when
// there is no caster.
constexpr FightSpells::Routine FightSpells::Routines[] = {
    {SpellIds::TempestOfWrath, Moment::InsteadOfAll, &FightSpells::RageOn},
    {SpellIds::HarrowGale, Moment::InsteadOfAll, &FightSpells::BlowAway},
    {SpellIds::Cinderrain, Moment::HitOrMiss, &FightSpells::RainOnAll, Routine::Always, true},
    {SpellIds::VigourLeech, Moment::HitOrMiss, &FightSpells::LeechVigour, Routine::UnlessResisted, true},
    {SpellIds::Malhunt, Moment::HitOrMiss, &FightSpells::HopOn},
    {SpellIds::GloomSight, Moment::Hit, &FightSpells::DimEyes},
    {SpellIds::Ironblaze, Moment::Hit, &FightSpells::HeatSword},
    {SpellIds::CrookedTide, Moment::Hit, &FightSpells::RollMagnitude, Routine::Always},
    {SpellIds::Beckoning, Moment::Hit, &FightSpells::PullNear, Routine::UnlessResisted, true},
    {SpellIds::Shadowpilfer, Moment::Hit, &FightSpells::Steal, Routine::UnlessResisted, true},
    {SpellIds::Emberlash, Moment::Seen, &FightSpells::Spill, Routine::Always, true},
    {SpellIds::Stillsleep, Moment::Seen, &FightSpells::PutToRest, Routine::Always},
    {SpellIds::HoarShackles, Moment::Seen, &FightSpells::Freeze, Routine::Always},
    {SpellIds::DuskHalo, Moment::OnGround, &FightSpells::CrackCrystal},
};

void FightSpells::Do(Moment moment, Cast& cast)
{
    // Chosen by the spell's kind of effect, not by its number, so it can't be a row of the table.
    // It comes before the rows for the same moment, and resistance isn't asked.
    if (moment == Moment::Seen && cast.Spell->AnimationEffectType == BindingVow::EffectKind)
        Rout(cast);
    for (const Routine& routine : Routines) {
        const bool works = (routine.when == Routine::Always || !cast.Resisted) && (!routine.needsCaster || cast.Caster);
        if (routine.spell == cast.SpellId && routine.moment == moment && works)
            (this->*routine.run)(cast);
    }
}

void FightSpells::Show(const Cast& cast, SpellVisual visual, Combatant& on)
{
    _state.ShowEffect(visual, cast.Caster, &on);
}

// With 0 rounds nothing is registered. When the pool is full, the lingering part is dropped with a
// note in the log, and what the spell has already done stands.
void FightSpells::KeepOn(Combatant& target, int spellId, int power, int rounds)
{
    if (rounds > 0 && _state.Encounter.Effects.Register(target, spellId, power, rounds) == ActiveSpellEffectPool::None)
        Logger::For<FightSpells>().LogDebug("Spell {0} landed but the effect pool is full; no lingering effect.",
                                            spellId);
}

/// Changes an ability: a member's until the fight is over, a monster's for good.
void FightSpells::Change(Combatant& who, ActorAttribute attribute, int points)
{
    if (who.IsPartyMember())
        _state.Session->Party.AddSpellStatusEffect(who.Character, attribute, points);
    else if (ActorStats* stats = _fighters.StatsOf(who))
        StatEngine::Modify((*stats)[attribute], attribute, std::int64_t{points} * 256);
}

// Takes one piece. Without a pack, or without the object in it, nothing happens and the caller
// isn't told.
void FightSpells::SpendItem(const Combatant& who, int objectId)
{
    if (const RuntimeContainerPtr pack = _fighters.PackOf(who))
        InventoryConsume::TryConsumeOne(*pack, objectId, *_state.Session->Containers.ObjectInfo());
}

// Strikes the target's side in rounds until the caster is dead, nobody can be struck any more, or
// the rule about the caster's reserves ends it. The caster pays for each strike separately, so the
// price grows with the number of strikes.
void FightSpells::RageOn(Cast& cast)
{
    constexpr int flashes = 4;
    Combatant& caster = *cast.Caster;
    _state.ShowEffect({.Sound = *SpellCastSound::ForCombatSpell(cast.SpellId, true)}, nullptr, nullptr);
    // This is a copy of the list, so deaths during the storm don't disturb the loops. `count`
    // keeps its first value, and the odds of a strike don't change as victims fall.
    const std::vector<CombatantPtr> side = _state.Encounter.AlliesOf(*cast.Target);
    const int count = static_cast<int>(side.size());
    const auto [health, stamina] = _fighters.PoolOf(caster);
    // Starts as true so that the first round can begin at all.
    bool anyoneEligible = true;
    while (!caster.IsDead() &&
           TempestOfWrathGoesRoundAgain(anyoneEligible, caster.Health + caster.Stamina, health.Max + stamina.Max)) {
        anyoneEligible = false;
        for (const CombatantPtr& victim : side) {
            // The caster is checked for each victim as well, because paying for the previous
            // strike may have killed him in the middle of a round.
            if (caster.IsDead() || victim->IsDead() || _fighters.Resists(*victim, cast.SpellId))
                continue;
            // Set before the roll: a round in which every roll fails isn't the last one as long as
            // somebody could have been struck.
            anyoneEligible = true;
            if (!TempestOfWrathStrikes(count, _state.Rnd(count)))
                continue;
            _state.Host->PlaySpellSound(flashes);
            Show(cast, {.Kind = SpellVisualKind::StormFlash}, *victim);
            const int force = _state.Rnd(5);
            const bool explodes = _state.Rnd(TempestOfWrathExplosionOneIn) == 0;
            if (explodes)
                Show(cast,
                     {.Kind = SpellVisualKind::SparkBurst,
                      .Colour = 175,
                      .Spread = 25,
                      .Tint = 3,
                      .Sound = *SpellCastSound::PerTarget(cast.SpellId)},
                     *victim);
            _harm.Hurt(*victim, TempestOfWrathDamage(cast.Amplified, force, explodes), HitReaction::StormRemap);
            _casts.Pay(caster, TempestOfWrathCostPerActorPerRound);
        }
    }
}

// Pays the strength of the cast itself, as this routine takes the place of the usual course. The
// sound and the whirlwind are shown even for a dead target, who then stays where he is.
void FightSpells::BlowAway(Cast& cast)
{
    _casts.Pay(*cast.Caster, cast.Strength);
    Show(cast, {.Kind = SpellVisualKind::WhirlwindFlight, .Sound = *SpellCastSound::ForCombatSpell(cast.SpellId, true)},
         *cast.Target);
    // The old cell is kept because Moved needs it after Cell has been overwritten; the grid would
    // otherwise not learn which cell was left.
    const BoardCell from = cast.Target->Cell;
    if (cast.Target->IsDead())
        return;
    cast.Target->Cell = SpellShapes::BlownTo(_state.Board.Grid, cast.Caster->Cell, from, cast.Strength);
    CombatPlacement::Moved(_state.Board.Grid, *cast.Target, from);
}

// The damage is worked out once, with the metal gear of the first target, and is the same for
// everybody. Each fighter gets a roll of his own, so some can be hit while others aren't.
void FightSpells::RainOnAll(Cast& cast)
{
    Combatant& caster = *cast.Caster;
    Combatant& target = *cast.Target;
    const int damage =
        SpellEffectMagnitude::Calculate(*cast.Spell, cast.SpellId, cast.Strength, _fighters.HasMetalGear(target));
    if (_casts.Hits(caster, target))
        _harm.Hurt(target, damage);
    const std::vector<CombatantPtr> side = _state.Encounter.OpponentsOf(caster);
    // The first target has had his roll above and is left out here. The others must be alive and
    // in clear sight of the caster. Their sparks are shown before the roll, so they appear on a
    // miss too.
    for (const CombatantPtr& other : side) {
        if (other.get() == &target || other->IsDead() ||
            !CombatLineOfFire::SeesClearly(_state.Encounter, _state.Board, caster, *other))
            continue;
        Show(cast, {.Kind = SpellVisualKind::CasterPose}, *other);
        Show(cast, {.Kind = SpellVisualKind::SparkBurst, .Sound = SpellCastSound::RangedWindupCue}, *other);
        if (_casts.Hits(caster, target)) // the distance to the first target counts
            _harm.Hurt(*other, damage);
    }
}

// Each burst starts at the previous victim, which makes the hops a chain. The first starts at the
// caster, or has no starting point when a wall has thrown the spell back.
void FightSpells::HopOn(Cast& cast)
{
    const auto resists = [&](const Combatant& who) { return _fighters.Resists(who, cast.SpellId); };
    Combatant* from = cast.Caster;
    for (const auto& [victim, damage] :
         SpellShapes::MalhuntHops(_state.Encounter, cast.Caster, *cast.Target, cast.Strength, resists)) {
        _state.ShowEffect({.Kind = SpellVisualKind::HopBurst}, from, victim);
        _harm.Hurt(*victim, damage);
        from = victim;
    }
}

void FightSpells::LeechVigour(Cast& cast)
{
    const int strength = _fighters.PeekEffectiveStat(*cast.Target, ActorAttribute::Strength, StatReadMode::Stored);
    const int wanted = VigourLeeched(cast.Strength, cast.Spell->Damage);
    // A victim who dies this way gives the caster no strength. His cell is freed by hand, since
    // Kill isn't called here.
    if (DrainKillsOutright(cast.Target->Creature, strength, wanted)) {
        cast.Target->Set(CombatantFlags::Dead); // vanishes without a body
        _state.Board.Grid.SetOccupied(cast.Target->Cell, false);
        return;
    }
    // Takes no more than is there: with 12 wanted and a strength of 8, the drain is 8, and the
    // caster's gain is reckoned from 8.
    const int drain = std::min(wanted, strength);
    Change(*cast.Target, ActorAttribute::Strength, -drain);
    // A member's gain ends with the fight, while a monster keeps it, so each has its own formula.
    Change(*cast.Caster, ActorAttribute::Strength,
           cast.Caster->IsPartyMember() ? CasterGain(drain) : PermanentCasterGainPoints(drain));
}

// Goes through Change for each attribute, so a member sees normally again after the fight and a
// monster doesn't.
void FightSpells::DimEyes(Cast& cast)
{
    for (const ActorAttribute attribute : GloomSightAttributes)
        Change(*cast.Target, attribute, GloomSightAccuracyPenalty);
}

void FightSpells::HeatSword(Cast& cast)
{
    if (const RuntimeContainerPtr pack = _fighters.PackOf(*cast.Target))
        ApplyIronblaze(*pack, *_state.Session->Containers.ObjectInfo());
}

// Runs even when the target resisted and replaces the magnitude in the Cast, so whatever reads it
// afterwards gets this roll.
void FightSpells::RollMagnitude(Cast& cast)
{
    cast.Magnitude = SpellParticles::FluxZapTotal(_state.Rnd);
}

void FightSpells::PullNear(Cast& cast)
{
    Combatant& target = *cast.Target;
    const BoardCell to = cast.Caster->Cell;
    // The pull ends at the caster at the latest: with a distance of 3 and a strength of 5 it is 3
    // steps, with 6 and 2 it is 2.
    const int pull = std::min(CombatGrid::ChebyshevDistance(to, target.Cell), cast.Strength);
    _moves.BeginWalk().Walk(target, to, pull);
    // The target now stands elsewhere, so a fleeing one gets a new place to run to. The walk may
    // have killed it, hence the second check.
    if (target.Has(CombatantFlags::Fleeing) && !target.IsDead())
        target.FleeDestination = MonsterWalks::FleeCell(_state.Board.Grid, _state.Rnd);
}

// The dust is spent before anything else is checked, so it is lost even if the target has no pack.
// Only a member can go through the loot.
void FightSpells::Steal(Cast& cast)
{
    constexpr int dust = 10; // the object that the spell uses up
    SpendItem(*cast.Caster, dust);
    const RuntimeContainerPtr loot = _fighters.PackOf(*cast.Target);
    if (!loot || !cast.Caster->IsPartyMember())
        return;
    // The player may take a long time over the pack, so this runs on after Steal has returned. The
    // pack and both fighters are held by shared pointers, but `fighters` is only a reference: it
    // must not be touched before the token has shown that the fight still runs.
    Forget([host = _state.Host, &fighters = _fighters, loot, thief = cast.Caster->shared_from_this(),
            victim = cast.Target->shared_from_this(), running = _state.Running.Token()]() -> Task<> {
        const std::size_t before = loot->Items.size();
        co_await host->OpenStolenPack(loot);
        if (running.IsCancelled())
            co_return;
        fighters.ReadMembers(); // a member may have drunk from the pack
        // Compares the number of entries only. If there were 5 before and 5 after, no item is
        // shown flying to the thief.
        if (loot->Items.size() != before)
            host->PlaySpellVisual({.Kind = SpellVisualKind::StolenItemFlight}, victim, thief);
    });
}

// Works from the Magnitude in the Cast, not from Strength, so the magnitude has to be settled
// before the moment Seen. The resistance of others is checked through the callback.
void FightSpells::Spill(Cast& cast)
{
    const auto resists = [&](const Combatant& who) { return _fighters.Resists(who, cast.SpellId); };
    for (const auto& [victim, damage] :
         SpellShapes::EmberlashSplash(_state.Encounter, *cast.Target, cast.Magnitude, resists))
        _harm.Hurt(*victim, damage);
}

// Kill comes first and still finds the fighter on his cell; only then is he taken off the board.
void FightSpells::PutToRest(Cast& cast)
{
    _harm.Kill(*cast.Target, CombatEncounter::Fall::Unseen);
    cast.Target->Cell = {-1, -1}; // off the board no fighter rises again
}

// Registers the lingering effect under the number of Winter's Lament, not its own, so anything
// that looks for it must ask for that one. A strength of 3 and a duration of 2 give 6 rounds.
void FightSpells::Freeze(Cast& cast)
{
    cast.Target->Staging.LandingCues.push_back(SpellCastSound::HoarShacklesCue);
    KeepOn(*cast.Target, SpellIds::WintersLament, 0, cast.Strength * cast.Spell->Duration);
}

// Members and creatures that the vow doesn't affect are left alone, and then the object isn't
// spent either. A fleeing creature forgets its target and gets a place to run to.
void FightSpells::Rout(const Cast& cast)
{
    constexpr int cue = 81;
    Combatant& target = *cast.Target;
    if (target.IsPartyMember() || !BindingVow::Affects(target.Creature))
        return;
    target.Staging.LandingCues.push_back(cue);
    target.Target = nullptr;
    target.Set(CombatantFlags::Fleeing);
    target.FleeDestination = MonsterWalks::FleeCell(_state.Board.Grid, _state.Rnd);
    if (cast.Caster)
        SpendItem(*cast.Caster, cast.Spell->ObjectId);
}

void FightSpells::CrackCrystal(Cast& cast)
{
    // The dice are rolled only when the spell was aimed at a cell. Without one, nothing happens
    // and no roll is used.
    if (cast.Cell && DuskHaloSucceeds(_state.Rnd(100), cast.Strength))
        _state.Board.CollapseUntilIsolated(*cast.Cell);
}

} // namespace Quillmere
