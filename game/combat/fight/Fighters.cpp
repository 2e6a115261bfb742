/*
 * Answers what the fight needs to know about a combatant, whether he is a member or an enemy, and
 * changes his condition and gear. StatsOf and PackOf decide where his data lives, and most other
 * methods build on them: members are looked up in the session by character, enemies by their own
 * Stats and their roster place. Health and stamina exist twice, as the fight's numbers on the
 * combatant and as stored stats. PoolOf joins the two, WriteBack stores the fight's numbers, and
 * ReadMembers fetches the stored ones for the party.
 */
#include "game/combat/fight/Fighters.hpp"

#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/fight/FightState.hpp"
#include "game/combat/rules/blows/ItemDegradation.hpp"
#include "game/combat/rules/monsters/MonsterStatRoll.hpp"
#include "game/combat/rules/shots/Quarrels.hpp"
#include "game/combat/view/BoardMarks.hpp"
#include "game/core/session/EncounterRoster.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/spells/SpellCastRoutines.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere {

namespace {

// Clamps before narrowing, as a bare cast would turn 300 into 44. The upper bound must lie between
// 0 and 255.
std::uint8_t Within(int value, int most)
{
    return static_cast<std::uint8_t>(std::clamp(value, 0, most));
}

} // namespace

// Leads to the stats themselves and not to a copy, which WriteBack relies on. May be null, so
// callers check it.
ActorStats* Fighters::StatsOf(const Combatant& who) const
{
    return who.IsPartyMember() ? _state.Session->Party.StatsOf(who.Character) : who.Stats.get();
}

// Gives 0 for a fighter without stats. Effects on the party are looked up for members; others are
// reckoned with an empty set.
int Fighters::EffectiveStat(const Combatant& who, ActorAttribute attribute)
{
    ActorStats* stats = StatsOf(who);
    if (!stats)
        return 0;
    const ActorStat health = PoolOf(who).Health; // wounds of the fight count
    const auto effects = who.IsPartyMember() ? _state.Session->Party.PartyEffectsFor(who.Character, attribute, true)
                                             : StatEngine::PartyEffects();
    return StatEngine::Get((*stats)[attribute], attribute, &health, StatReadMode::Effective, effects);
}

// Takes the same path as EffectiveStat, but through the Peek calls, and lets the caller choose the
// mode.
int Fighters::PeekEffectiveStat(const Combatant& who, ActorAttribute attribute, StatReadMode mode) const
{
    ActorStats* stats = StatsOf(who);
    if (!stats)
        return 0;
    const ActorStat health = PoolOf(who).Health; // wounds of the fight count
    const auto effects = who.IsPartyMember() ? _state.Session->Party.PeekPartyEffectsFor(who.Character, attribute, true)
                                             : StatEngine::PartyEffects();
    return StatEngine::Peek((*stats)[attribute], attribute, &health, mode, effects);
}

// Base comes from the fight and Max from the stored stats. Base is held to 0 to 255 but not to
// Max: with health 40 and a maximum of 35 it is 40 here, while WriteBack stores 35. Without stats
// the pool is blank.
auto Fighters::PoolOf(const Combatant& who) const -> Pool
{
    ActorStats* stats = StatsOf(who);
    if (!stats)
        return {};
    return {{.Base = Within(who.Health, 255), .Max = (*stats)[ActorAttribute::Health].Max},
            {.Base = Within(who.Stamina, 255), .Max = (*stats)[ActorAttribute::Stamina].Max}};
}

// The creature and the roster place must be set beforehand, since they decide the kind and whether
// a crossbow is found. An unknown kind returns false and leaves the fighter as he was.
bool Fighters::RollAbilities(Combatant& who)
{
    const bool hasCrossbow = GearOf(who, ObjectType::Crossbow).has_value();
    const auto& kinds = _state.Files->MonsterTemplates;
    const auto kind = kinds.find(MonsterStatRoll::KindOf(who.Creature, hasCrossbow));
    if (kind == kinds.end())
        return false;
    // An existing object is overwritten and not replaced, so whoever shares these stats sees the
    // new values too.
    if (!who.Stats)
        who.Stats = std::make_shared<ActorStats>();
    *who.Stats = MonsterStatRoll::Abilities(kind->second, _state.Rnd);
    // The fighter may still carry numbers copied from the stats before the roll, so they are taken
    // afresh.
    who.Health = (*who.Stats)[ActorAttribute::Health].Base;
    who.Stamina = (*who.Stats)[ActorAttribute::Stamina].Base;
    who.Speed = (*who.Stats)[ActorAttribute::Speed].Base;
    // Draws from the same dice as the abilities above. Changing the order of the two would change
    // the fight that a seed gives.
    who.AiPatterns = MonsterStatRoll::Patterns(kind->second, _state.Rnd);
    return true;
}

// Health and stamina above their maximum are cut off in the stored stats, while the combatant
// keeps his own numbers. Speed isn't stored.
void Fighters::WriteBack(const Combatant& who)
{
    if (ActorStats* stats = StatsOf(who)) {
        ActorStat& health = (*stats)[ActorAttribute::Health];
        ActorStat& stamina = (*stats)[ActorAttribute::Stamina];
        health.Base = Within(who.Health, health.Max);
        stamina.Base = Within(who.Stamina, stamina.Max);
    }
}

// The dead are refused first. Enemies are judged without conditions, as these are looked up for
// members alone.
bool Fighters::CanBeHealed(const Combatant& who) const
{
    const ActorConditions* conditions =
        who.IsPartyMember() ? _state.Session->Party.ConditionsOf(who.Character) : nullptr;
    return !who.IsDead() && SpellCastRoutines::HealApplies(who.PartySlot, conditions);
}

// Returns how much health and stamina rose together: from 20 and 10 to 24 and 11 makes 5. Without
// stats nothing changes and the result is 0.
int Fighters::Recover(Combatant& who, int points, int upToPercent)
{
    if (!StatsOf(who))
        return 0;
    auto [health, stamina] = PoolOf(who);
    // The pool is changed in 256ths of a point, so 3 points become 768. Widening before the
    // multiplication keeps large values from overflowing.
    StatEngine::ModifyHealthPool(health, stamina, std::int64_t{points} * 256, upToPercent);
    const int before = who.Health + who.Stamina;
    // The combatant has to be updated before WriteBack, which reads its numbers from him.
    who.Health = health.Base;
    who.Stamina = stamina.Base;
    WriteBack(who);
    return who.Health + who.Stamina - before;
}

// Replaces the fight's numbers with the stored ones, so wounds that WriteBack hasn't stored yet
// would be lost. Fighters on the party's side who aren't members keep theirs.
void Fighters::ReadMembers()
{
    for (const CombatantPtr& member : _state.Encounter.Party) {
        ActorStats* stats = member->IsPartyMember() ? StatsOf(*member) : nullptr;
        if (!stats)
            continue;
        member->Health = (*stats)[ActorAttribute::Health].Base;
        member->Stamina = (*stats)[ActorAttribute::Stamina].Base;
    }
}

// The ranks stand in the order of AllActorConditions. For somebody who isn't a member the list is
// empty.
std::vector<int> Fighters::ConditionRanksOf(const Combatant& who) const
{
    std::vector<int> ranks;
    if (who.IsPartyMember()) {
        for (const ActorCondition condition : AllActorConditions)
            ranks.push_back(_state.Session->Party.RankOf(who.Character, condition));
    }
    return ranks;
}

SkillUse Fighters::LearningOf(const Combatant& who)
{
    if (!who.IsPartyMember())
        return {};
    // Holds the party by reference and the character by value: it may outlive the combatant, but
    // not the session. The study bonus is looked up at each use, so later changes to it count.
    return [&party = _state.Session->Party, character = who.Character](ActorAttribute attribute) {
        party.ModifyStatOf(character, attribute, 1, StatChangeMode::SkillUse,
                           party.StudyBonusFor(character, attribute));
    };
}

SpellCastContext Fighters::CastingOf(const Combatant& who) const
{
    const GameSession& session = *_state.Session;
    SpellCastContext context{.Chapter = session.Progress.Chapter,
                             .IsUnderground = _state.Board.Grid.Underground(),
                             .GameTimeIn2Seconds = static_cast<int>(session.Progress.GameTimeIn2Seconds),
                             .Inventory = PackOf(who),
                             .HealthStaminaPool = who.Health + who.Stamina,
                             .CombatActorCount = static_cast<int>(_state.Encounter.Party.size())};
    // If neither a member's spells nor an actor slot is found, the context keeps its default
    // spells.
    if (const KnownSpells* known = who.IsPartyMember() ? session.Party.KnownSpellsOf(who.Character) : nullptr)
        context.KnownSpells = *known;
    else if (who.ActorSlot)
        context.KnownSpells = session.Roster.RosterKnownSpellsOf(*who.ActorSlot).value_or(KnownSpells());
    return context;
}

// Goes by the creature's number alone. Members are looked up in the same way, with the number from
// their combat record.
bool Fighters::IsWeakAgainst(const Combatant& who, int spellId) const
{
    return _state.Files->SpellWeakness.Lists(spellId, who.Creature);
}

bool Fighters::Resists(const Combatant& who, int spellId) const
{
    return _state.Files->SpellResistance.Lists(spellId, who.Creature);
}

// Null for an enemy without a roster place, as his goods are filed under the encounter and that
// place.
RuntimeContainerPtr Fighters::PackOf(const Combatant& who) const
{
    const SessionContainers& goods = _state.Session->Containers;
    if (who.IsPartyMember())
        return goods.GetActorInventory(who.Character);
    return who.RosterPlace ? goods.GoodsOfEnemy(_state.EncounterNumber, static_cast<int>(*who.RosterPlace)) : nullptr;
}

std::optional<EquippedGear::Equipped> Fighters::GearOf(const Combatant& who, ObjectType category) const
{
    return EquippedGear::Find(PackOf(who).get(), category, *_state.Session->Containers.ObjectInfo());
}

std::optional<EquippedGear::Equipped> Fighters::WornBy(const Combatant& who, ObjectType category) const
{
    return EquippedGear::FindWorn(PackOf(who).get(), category, *_state.Session->Containers.ObjectInfo());
}

// Goes by category: armor or a sword is enough, and the item's material isn't asked for.
bool Fighters::HasMetalGear(const Combatant& who) const
{
    return GearOf(who, ObjectType::Armor) || GearOf(who, ObjectType::Sword);
}

// Wears down each item in the pack that Wears accepts for the category, not just one. Returns true
// if at least one of them snapped.
bool Fighters::WearOut(const Combatant& who, ObjectType category, int severity)
{
    const RuntimeContainerPtr pack = PackOf(who);
    if (!pack)
        return false;
    bool snapped = false;
    for (const RuntimeItemPtr& item : pack->Items) {
        const ObjectInfo* info = _state.Session->Containers.ObjectInfo()->GetById(item->ObjectId);
        if (!info || !ItemDegradation::Wears(category, *info, item->ItemFlags))
            continue;
        const auto worn = ItemDegradation::Apply(*info, item->Variable, item->ItemFlags, severity, _state.Rnd);
        snapped |= worn.Snapped;
        // An item that came through unchanged is skipped, so the pack reports a change only when
        // there is one. Snapping has been noted above by then.
        if (worn.Condition == item->Variable && worn.Flags == item->ItemFlags)
            continue;
        item->Variable = static_cast<std::uint8_t>(worn.Condition);
        item->ItemFlags = worn.Flags;
        pack->Changed();
    }
    return snapped;
}

int Fighters::QuarrelsOf(const Combatant& who, int kind) const
{
    return Quarrels::Count(PackOf(who).get(), kind);
}

// Enemies go by the letter for their place in the encounter. Somebody on the party's side who
// isn't a member goes by his creature's name.
std::string Fighters::NameOf(const Combatant& who) const
{
    if (const auto enemy = _state.Encounter.IndexOf(who))
        return std::string(1, BoardMarks::LetterFor(*enemy));
    return who.IsPartyMember() ? _state.Session->Party.NameOf(who.Character)
                               : _state.Session->Roster.CreatureNameOf(who.Creature);
}

std::string Fighters::FullNameOf(const Combatant& who) const
{
    if (!_state.Encounter.IndexOf(who))
        return NameOf(who);
    // NameOf gives just the letter here, because the check above has made sure that he is among
    // the enemies.
    return UiTemplates::Format(
        UiTemplates::EnhancedLogFoe,
        {{"creature", _state.Session->Roster.CreatureNameOf(who.Creature)}, {"letter", NameOf(who)}});
}

RosterIdentity Fighters::IdentityOf(const Combatant& who) const
{
    if (const auto enemy = _state.Encounter.IndexOf(who))
        return {static_cast<int>(*enemy), false};
    const auto& party = _state.Encounter.Party;
    const auto place = std::ranges::find(party, &who, &CombatantPtr::get) - party.begin();
    // Members have slots from 1 upwards. Others on their side get the complement of their place,
    // which is below zero and can't clash: place 0 gives -1 and place 2 gives -3.
    return {who.IsPartyMember() ? who.PartySlot : ~static_cast<int>(place), true};
}

} // namespace Quillmere
