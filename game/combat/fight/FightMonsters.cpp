/*
 * Plays one turn of a fighter who acts by himself. TakeTurn lets MonsterTurnResolver choose,
 * giving it ProfileOf and CanCast as callbacks, and CarryOut turns the decision into walking,
 * striking, shooting, casting or resting through the other fight classes. Walks can kill the
 * walker, so what follows a walk checks for that first. Target and FleeDestination stay on the
 * combatant and carry over to later turns.
 */
#include "game/combat/fight/FightMonsters.hpp"

#include "game/combat/fight/FightBlows.hpp"
#include "game/combat/fight/FightCasts.hpp"
#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/fight/FightHarm.hpp"
#include "game/combat/fight/FightMoves.hpp"
#include "game/combat/fight/FightShots.hpp"
#include "game/combat/fight/FightState.hpp"
#include "game/combat/fight/Fighters.hpp"
#include "game/combat/rules/CombatActions.hpp"
#include "game/combat/rules/monsters/MonsterBlow.hpp"
#include "game/combat/rules/monsters/MonsterCasting.hpp"
#include "game/combat/rules/monsters/MonsterSpecies.hpp"
#include "game/combat/rules/monsters/MonsterTurnResolver.hpp"
#include "game/combat/rules/monsters/MonsterWalks.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/log/Logger.hpp"
#include "game/rules/spells/SpellCasting.hpp"

namespace Quillmere {

/// "P0" for the first member, "E2" for the third enemy.
std::string FightMonsters::LabelOf(const Combatant* who) const
{
    if (!who)
        return "-";
    const auto& party = _state.Encounter.Party;
    if (const auto enemy = _state.Encounter.IndexOf(*who))
        return fmt::format("E{}", static_cast<int>(*enemy));
    // Whoever isn't an enemy is taken for a member of the party's list. A fighter in neither list
    // would get the list's size as his number, such as P3 beside a party of three.
    return fmt::format("P{}", std::ranges::find(party, who, &CombatantPtr::get) - party.begin());
}

MonsterProfile FightMonsters::ProfileOf(const Combatant& who) const
{
    const auto& templates = _state.Files->MonsterTemplates;
    const auto kind = templates.find(who.Creature);
    const GameSession& session = *_state.Session;
    MonsterProfile::Facts facts{.Stats = _fighters.StatsOf(who),
                                .IsSummoned = who.Has(CombatantFlags::AiSummon),
                                .CanBeHealed = _fighters.CanBeHealed(who)};
    // A creature without a template gets null here. Otherwise the pointer leads into the fight's
    // own template table and isn't a copy.
    facts.Template = kind == templates.end() ? nullptr : &kind->second;
    // A crossbow counts as loaded only when there is also some kind of quarrel that KindFor
    // accepts for him.
    facts.HasLoadedCrossbow =
        _fighters.GearOf(who, ObjectType::Crossbow) && _shots.KindFor(who, Quarrels::AnyKind) != Quarrels::None;
    // Only in PowerSourceChapter does magic depend on an object, and then this very fighter's
    // character must carry it.
    facts.MagicFlows = session.Progress.Chapter != SpellCasting::PowerSourceChapter ||
                       session.Containers.CountCarriedBy(who.Character, SpellCasting::PowerSourceObjectId) > 0;
    return MonsterProfile::Of(who, facts);
}

std::optional<MonsterDecision> FightMonsters::TakeTurn(Combatant& monster)
{
    if (_state.HasEnded || monster.IsDead())
        return {};
    const BoardCell from = monster.Cell;
    CombatGrid& grid = _state.Board.Grid;
    // This species wanders before it decides, so that the resolver judges from the cell where the
    // walk ended.
    if (SpeciesRoutineOf(monster.Creature) == SpeciesRoutine::WalkRandomTileThenAttackOrBrace) {
        if (const auto cell = MonsterWalks::WanderCell(grid, monster, _state.Rnd))
            _moves.BeginWalk().Walk(monster, *cell, monster.Speed);
        // Something on the way may have killed him. The caller then gets no decision at all.
        if (monster.IsDead())
            return {};
    }
    const MonsterTurnResolver resolver(_state.Encounter, _state.Board,
                                       {.ProfileOf = [this](const Combatant& who) { return ProfileOf(who); },
                                        .CanCast = [this](const Combatant& who, int id) { return CanCast(who, id); },
                                        .Spells = &_state.Files->Spells,
                                        .FleeThresholds = _state.Files->Affinity.AiFleeThresholds});
    const MonsterDecision decision = resolver.Resolve(monster, _state.Rnd);
    // This comes before CarryOut, so a blow in this same turn already has the full strength.
    if (monster.Creature == CreatureIds::WindElemental && monster.Stats) {
        ActorStat& strength = (*monster.Stats)[ActorAttribute::Strength];
        strength.Base = strength.Max; // strength that was taken comes back
    }
    CarryOut(monster, decision);
    const BoardCell to = monster.Cell;
    Logger::For<FightMonsters>().LogDebug("AI turn: {0} ({1},{2})->({3},{4}) {5} on {6} spell={7}{8} flags={9}",
                                          LabelOf(&monster), from.Column, from.Row, to.Column, to.Row, decision.Action,
                                          LabelOf(decision.Target), decision.SpellId,
                                          decision.RollsToHit ? " retry" : "", monster.Flags);
    // Cleared after the action, so the next turn starts without a target whatever the action left
    // there.
    if (decision.ForgetsTarget)
        monster.Target = nullptr;
    return decision;
}

void FightMonsters::CarryOut(Combatant& monster, const MonsterDecision& decision)
{
    Combatant* const target = decision.Target;
    // These three actions dereference the target below. The others do without one, so a null
    // target is fine for them.
    const bool needsTarget = decision.Action == AiAction::Shoot || decision.Action == AiAction::MeleeOrMove ||
                             decision.Action == AiAction::Cast;
    if (needsTarget && !target) {
        Logger::For<FightMonsters>().LogDebug("Monster turn: {0} is decided but not carried out yet.", decision.Action);
        return;
    }
    switch (decision.Action) {
    case AiAction::Flee:
        Flee(monster);
        break;
    case AiAction::Retreat:
        Retreat(monster);
        break;
    case AiAction::Rest:
        _moves.Rest(monster);
        if (decision.Braces)
            _moves.Defend(monster);
        break;
    case AiAction::Defend:
        _moves.Defend(monster);
        break;
    case AiAction::Shoot:
        // When no quarrel fits, he closes in instead. The empty step limit lets him use his full
        // speed and strike on arrival.
        if (!Shoot(monster, *target, decision))
            Approach(monster, *target, {});
        break;
    case AiAction::MeleeOrMove:
        // Standing still, he also strikes diagonally: a target one column and one row away has
        // distance 1. After a walk, StrikeIfBeside wants the target straight beside him, so the
        // same diagonal would bring no blow.
        if (!decision.StandsStill)
            Approach(monster, *target, decision.MaxSteps);
        else if (CombatGrid::ChebyshevDistance(monster.Cell, target->Cell) <= 1)
            Strike(monster, *target);
        break;
    case AiAction::Cast:
        Cast(monster, *target, decision);
        break;
    }
}

bool FightMonsters::CanCast(const Combatant& caster, int spellId) const
{
    const Spell* const spell = _state.Files->Spells.Find(spellId);
    const SpellCastContext context = _fighters.CastingOf(caster);
    // The budget must exceed the minimum cost: a cost of 5 needs a budget of at least 6. A caster
    // without any budget counts as having 0.
    return spell && SpellBook::IsKnown(context.KnownSpells, spellId) &&
           spell->MinimumCost < SpellCasting::TryGetPowerBudget(context, true).value_or(0);
}

void FightMonsters::Cast(Combatant& monster, Combatant& target, const MonsterDecision& decision)
{
    const Spell* const spell = _state.Files->Spells.Find(decision.SpellId);
    if (!spell)
        return;
    // A failed roll ends the attempt before the spell is resolved; the monster merely turns to
    // face its target.
    if (decision.RollsToHit && !_casts.Hits(monster, target)) {
        CombatEncounter::FaceToward(monster, target, CombatEncounter::Facing::Octants);
        Logger::For<FightMonsters>().LogDebug("AI turn: retry cast {0} missed, faced target", decision.SpellId);
        return;
    }
    const int all = MonsterCasting::AiCastPower(spell->MaximumCost, monster.Health + monster.Stamina);
    // A power set by the decision wins over the one worked out from the spell's maximum cost and
    // the monster's health and stamina. If the result is 0 or less, nothing is cast and the turn
    // passes.
    const int power = decision.CastPower.value_or(all);
    if (power > 0)
        _casts.Resolve({.SpellId = decision.SpellId, .Power = power, .Caster = &monster, .Target = &target});
}

// False means that no shot was made, and makes CarryOut walk up to the target instead. A shot that
// misses still returns true.
bool FightMonsters::Shoot(Combatant& monster, Combatant& target, const MonsterDecision& decision)
{
    if (decision.Strike) {
        _shots.StrikeFromAfar(monster, target, *decision.Strike);
        return true;
    }
    // Thrown rocks skip KindFor, so they are never refused for want of quarrels.
    const bool throws = decision.QuarrelKind == Quarrels::ThrownRockKind;
    const int kind = throws ? decision.QuarrelKind : _shots.KindFor(monster, decision.QuarrelKind);
    if (kind == Quarrels::None)
        return false;
    _shots.Shoot(monster, target, kind);
    return true;
}

// A step limit means a walk without a blow: with maxSteps of 2 he goes at most 2 steps and stops
// there, even beside the target. Without a limit he walks up to his speed and strikes if he gets
// there.
void FightMonsters::Approach(Combatant& monster, Combatant& target, std::optional<int> maxSteps)
{
    const BoardCell beside = MonsterWalks::ApproachCell(_state.Board.Grid, monster.Cell, target.Cell);
    const auto walked = _moves.BeginWalk().Walk(monster, beside, maxSteps.value_or(monster.Speed));
    // A blocked way makes him drop the target, unless he shoved something, which counts as getting
    // on.
    if (!walked.PathClear && !walked.Shoved)
        monster.Target = nullptr;
    else if (!maxSteps)
        StrikeIfBeside(monster, &target);
}

void FightMonsters::StrikeIfBeside(Combatant& monster, Combatant* target)
{
    // The target may be null, as when Retreat finds no opponent, and the monster may have died on
    // the walk just before.
    if (target && !monster.IsDead() && CombatGrid::OrthogonallyAdjacent(monster.Cell, target->Cell))
        Strike(monster, *target);
}

void FightMonsters::Strike(Combatant& monster, Combatant& target)
{
    // Without a sword the swing accuracy counts as 0. The weapon only influences the choice of
    // attack here; the blow itself is left to FightBlows.
    const auto weapon = _fighters.GearOf(monster, ObjectType::Sword);
    const auto [attack, damage] = MonsterBlow::Choose(
        {.Creature = monster.Creature,
         .Speed = monster.Speed,
         .AccuracyMelee = _fighters.PeekEffectiveStat(monster, ActorAttribute::AccuracyMelee, StatReadMode::Stored),
         .SwingAccuracy = weapon ? weapon->Info->SwingAccuracy_ArmorMod_BowAccuracy : 0},
        _state.Rnd);
    if (attack == MeleeAttack::None)
        DefendAction::Apply(monster); // unlike a command, this isn't told in the log
    else
        _blows.Strike(monster, target, attack, damage);
}

void FightMonsters::Flee(Combatant& monster)
{
    // The goal is chosen once and kept, so a rout that takes several turns heads for the same
    // cell. If none is found, the field stays empty and the next turn of fleeing tries again.
    if (!monster.FleeDestination)
        monster.FleeDestination = MonsterWalks::FleeCell(_state.Board.Grid, _state.Rnd);
    if (!monster.FleeDestination) {
        Logger::For<FightMonsters>().LogDebug("Routed monster found no flee destination; it holds its ground.");
        return;
    }
    const BoardCell goal = *monster.FleeDestination;
    // Even a monster with a speed of 0 may take one step.
    const auto walked = _moves.BeginWalk().Walk(monster, goal, std::max(monster.Speed, 1));
    // One who dies on the very last step hasn't escaped, so he isn't killed a second time or
    // marked as run off.
    if (walked.Arrived && !monster.IsDead()) {
        // Leaving the field goes through Kill like a death, but with Fall::Unseen, and
        // RunOffPending then marks that he ran.
        _harm.Kill(monster, CombatEncounter::Fall::Unseen);
        monster.Staging.RunOffPending = true;
        Logger::For<FightMonsters>().LogDebug("Routed monster reached ({0},{1}) and left the field.", goal.Column,
                                              goal.Row);
    }
}

void FightMonsters::Retreat(Combatant& monster)
{
    const auto cell = MonsterWalks::RetreatCell(_state.Encounter, _state.Board.Grid, monster, _state.Rnd);
    // With nowhere to back off to, he strikes the nearest opponent if that one is straight beside
    // him, and otherwise does nothing.
    if (!cell)
        return StrikeIfBeside(monster, _state.Encounter.NearestOpponent(monster));
    _moves.BeginWalk().Walk(monster, *cell, std::max(monster.Speed, 1));
    Logger::For<FightMonsters>().LogDebug("Engaged, backed off to ({0},{1}) (pick_tile_or_attack).",
                                          monster.Cell.Column, monster.Cell.Row);
}

} // namespace Quillmere
