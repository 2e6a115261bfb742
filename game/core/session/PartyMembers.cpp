/*
 * Keeps the run-time state of the characters and works out the values that the game reads from it.
 * A read takes the stored ability, passes it through the character's modifier slots in order, and
 * lastly through the penalties of his conditions. A change goes to the stored ability and leaves
 * marks in the story flags and in PartyDirtyFlags. Conditions report back through signals, which
 * set such marks too and count anew whether the party is down. Lookups go through Find, so Load
 * must set the count before it sets the party and judges who still stands.
 */
#include "game/core/session/PartyMembers.hpp"

#include "engine/base/Numbers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionValues.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/rules/PartyDownState.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/rules/party/ChangedAttributes.hpp"
#include "game/rules/party/CharacterHeal.hpp"
#include "game/rules/party/ConditionAnnouncements.hpp"
#include "game/rules/party/ConditionEngine.hpp"
#include "game/rules/party/SkillEmphasis.hpp"
#include "game/rules/party/UpkeepEngine.hpp"
#include "game/rules/spells/SpellCasting.hpp"

namespace Quillmere {

using enum ActorAttribute;

// The inventory handler reads the members, so _inventories is declared last: it is made after they
// exist and destroyed before them.
PartyMembers::PartyMembers(SessionValues& game, StoryValues& story, SessionContainers& containers)
    : _game(game), _story(story), _containers(containers),
      _inventories(containers.InventoryChanged.Connect([this](int character) { RecalculateItemModifiers(character); }))
{
    // The handlers hold this and a copy of the number, so the object must stay at its address
    // while they are connected.
    for (int character = 0; auto& member : _members) {
        member.handlers[0] = member.conditions.EventRaised.Connect(
            [this, character](ActorCondition c, bool caught) { RecordConditionEvent(character, c, caught); });
        member.handlers[1] = member.conditions.NearDeathChanged.Connect([this] { RecomputePartyDeathState(); });
        character++;
    }
}

PartyMembers::~PartyMembers() = default;

void PartyMembers::Load(const SaveGameStateData& saved, std::span<const std::byte> body)
{
    _modifiers = ActorStatModifiers::Load(body);
    for (std::size_t i = 0; auto& member : _members) {
        const SaveGameActorData& actor = saved.PartyActors[i];
        member.name = saved.ActorNames[i];
        member.stats = StatEngine::FromSaved(actor);
        member.conditions.Load(saved.PartyConfigurationData.ActorStatusEffects[i]);
        member.spells = {Wrap<std::uint16_t>(actor.KnownSpells1), Wrap<std::uint16_t>(actor.KnownSpells2),
                         Wrap<std::uint16_t>(actor.KnownSpells3)};
        // Somebody near death is left as saved; blank health is filled in only for the others.
        if (member.conditions[ActorCondition::NearDeath] == 0)
            StatEngine::FillBlankHealth(member.stats);
        i++;
    }
    // From here on Find sees the members. SetActiveParty raises a signal whose listeners may read
    // them, and with a count of 0 the death state below would get rank 0 for everybody.
    _count = static_cast<int>(_members.size());
    _game.Marching.PartyDirtyFlags = ConditionCaught; // the save may have news that nobody has been told yet
    const auto& party = saved.PartyConfigurationData;
    SetActiveParty(party.NumberOfActivePartyCharacters, party.ActivePartyCharacters);
    // This tests the state from before the recount. A party already marked as down is only counted
    // again, while one that isn't gets healed if the count finds nobody standing.
    if (_game.Progress.EveryoneIsDown())
        RecomputePartyDeathState(); // may be left from an earlier defeat
    else
        HealIfNobodyStands(); // a talk may have left only the nearly dead, who could still be saved
}

// The members keep their old contents, which Find hides once the count is 0.
// PartyCompositionChanged isn't raised.
void PartyMembers::Clear()
{
    _count = 0;
    _game.Marching.ActivePartyIndices.clear();
}

// A count below 0 gives an empty party, and one past the end takes the whole list. With a count of
// 3 and six places, ActivePartyIndices gets the first three and ActivePartySlots all six. The span
// must not point into either of these two lists, because assign replaces their contents while
// reading it.
void PartyMembers::SetActiveParty(int count, std::span<const std::uint8_t> members)
{
    const auto active = members.first(std::min(static_cast<std::size_t>(std::max(count, 0)), members.size()));
    _game.Marching.ActivePartyIndices.assign(active.begin(), active.end());
    _game.Marching.ActivePartySlots.assign(members.begin(), members.end());
    // Raised last, so that listeners find both lists already changed.
    PartyCompositionChanged.Raise();
}

// Characters that Find doesn't know are left out, so a name's place here can differ from its place
// in the party.
std::vector<std::string> PartyMembers::ActivePartyMemberNames() const
{
    std::vector<std::string> names;
    for (const int character : _game.Marching.ActivePartyIndices) {
        if (const Member* member = Find(character))
            names.push_back(member->name);
    }
    return names;
}

// Null for a number below 0 or from _count on, and so for everybody before the first Load and
// after Clear.
const PartyMembers::Member* PartyMembers::Find(int character) const
{
    return character >= 0 && character < _count ? &_members[character] : nullptr;
}

// The const overload makes the test. Casting const away is allowed, since this one runs only on an
// object that isn't const.
PartyMembers::Member* PartyMembers::Find(int character)
{
    return const_cast<Member*>(std::as_const(*this).Find(character));
}

std::string PartyMembers::NameOf(int character) const
{
    const Member* member = Find(character);
    return member ? member->name : std::string();
}

ActorStats* PartyMembers::StatsOf(int character)
{
    Member* member = Find(character);
    return member ? &member->stats : nullptr;
}

ActorConditions* PartyMembers::ConditionsOf(int character)
{
    Member* member = Find(character);
    return member ? &member->conditions : nullptr;
}

KnownSpells* PartyMembers::KnownSpellsOf(int character)
{
    Member* member = Find(character);
    return member ? &member->spells : nullptr;
}

// Goes by the stored maximum, so neither the current value nor the modifier slots count.
bool PartyMembers::IsCaster(int character) const
{
    const Member* member = Find(character);
    return member && SpellCasting::IsCaster(member->stats[AccuracyCasting].Max);
}

namespace {

/// Null for the sum of health and stamina, which has no record of its own.
template <class Stats>
auto* StatIn(Stats& stats, ActorAttribute attribute)
{
    // A negative number would become a huge one in the cast, so this one test catches both ends.
    return static_cast<std::size_t>(attribute) < stats.All.size() ? &stats[attribute] : nullptr;
}

} // namespace

int PartyMembers::EffectiveStat(int character, ActorAttribute attribute)
{
    // The sum comes from two calls back into this method, for Health and for Stamina, each with
    // its own modifiers and penalties.
    if (attribute == HealthStaminaCombo)
        return EffectivePool(character);
    Member* member = Find(character);
    ActorStat* stat = member ? StatIn(member->stats, attribute) : nullptr;
    return stat ? StatEngine::Get(*stat, attribute, &member->stats[Health], StatReadMode::Effective,
                                  PartyEffectsFor(character, attribute, false))
                : 0;
}

int PartyMembers::PeekEffectiveStat(int character, ActorAttribute attribute) const
{
    const Member* member = Find(character);
    const ActorStat* stat = member ? StatIn(member->stats, attribute) : nullptr;
    return stat ? StatEngine::Peek(*stat, attribute, &member->stats[Health], StatReadMode::Effective,
                                   PeekPartyEffectsFor(character, attribute, false))
                : 0;
}

int PartyMembers::EffectivePool(int character)
{
    return EffectiveStat(character, Health) + EffectiveStat(character, Stamina);
}

// Taken from the stored records alone; modifier slots and conditions aren't applied here.
int PartyMembers::EffectivePoolMax(int character) const
{
    const Member* member = Find(character);
    return member ? StatEngine::HealthPoolMax(member->stats[Health], member->stats[Stamina]) : 0;
}

int PartyMembers::Pool(int character) const
{
    const Member* member = Find(character);
    return member ? StatEngine::HealthPool(member->stats[Health], member->stats[Stamina]) : 0;
}

// One such member is enough. Pool reads the stored values, so asking this frees no expired slots.
bool PartyMembers::NeedsRest(int percent) const
{
    return std::ranges::any_of(_game.Marching.ActivePartyIndices, [&](int character) {
        return RankOf(character, ActorCondition::NearDeath) == 0 &&
               !UpkeepEngine::IsAbovePercent(Pool(character), EffectivePoolMax(character), percent);
    });
}

// The value is worked out before expired slots are emptied. The returned function reads the clock
// when it runs, not when it is made, and it holds this, so it must not outlive the PartyMembers
// object.
StatEngine::PartyEffects PartyMembers::PartyEffectsFor(int character, ActorAttribute attribute, bool inCombat)
{
    return [this, character, attribute, inCombat](int value) {
        value = WithPartyEffects(character, attribute, value, inCombat);
        FreeExpired(character, attribute, inCombat);
        return value;
    };
}

StatEngine::PartyEffects PartyMembers::PeekPartyEffectsFor(int character, ActorAttribute attribute, bool inCombat) const
{
    return [this, character, attribute, inCombat](int value) {
        return WithPartyEffects(character, attribute, value, inCombat);
    };
}

// Each slot works on the result of the one before, so their order can matter. The penalties come
// last and act on the value that the slots have made.
int PartyMembers::WithPartyEffects(int character, ActorAttribute attribute, int value, bool inCombat) const
{
    for (const ActorStatModifiers::Slot& slot : StatModifiersOf(character)) {
        if (ActorStatModifiers::Affects(slot, attribute))
            value = ActorStatModifiers::Apply(slot, value, inCombat, _game.Progress.GameTimeIn2Seconds).Value;
    }
    const Member* member = Find(character);
    return member ? ConditionEngine::ApplyAttributePenalties(value, attribute, member->conditions) : value;
}

void PartyMembers::FreeExpired(int character, ActorAttribute attribute, bool inCombat)
{
    // Apply gets 0 because only its answer about expiry is wanted here. An expired slot that
    // affects other abilities stays until one of those is read.
    for (ActorStatModifiers::Slot& slot : StatModifiersOf(character)) {
        if (ActorStatModifiers::Affects(slot, attribute) &&
            ActorStatModifiers::Apply(slot, 0, inCombat, _game.Progress.GameTimeIn2Seconds).Expired)
            slot = {};
    }
}

// Changes the stored ability, not the effective one. The sum of health and stamina has no record,
// so a change to it does nothing and returns an empty result; HurtActiveParty shows how to take
// from both.
StatEngine::StatChange PartyMembers::ModifyStatOf(int character, ActorAttribute attribute, int delta,
                                                  StatChangeMode mode, int studyBonusPer52)
{
    Member* member = Find(character);
    ActorStat* stat = member ? StatIn(member->stats, attribute) : nullptr;
    if (!stat)
        return {};
    const auto change = StatEngine::Modify(*stat, attribute, delta, mode, studyBonusPer52);
    RecordStatChange(character, attribute, change);
    return change;
}

// There are two separate marks: the flag tells which ability of which character improved, the bit
// only that something rose in the party. PartyUpkeepService looks at the bit first.
void PartyMembers::RecordStatChange(int character, ActorAttribute attribute, const StatEngine::StatChange& change)
{
    if (change.SignalsImprovement)
        _story.SetGlobalFlag(ChangedAttributes::FlagFor(character, static_cast<int>(attribute)), true);
    if (change.Increased)
        _game.Marching.PartyDirtyFlags |= StatisticRose;
}

// Each member learns with his own study bonus, which a plain call of ModifyStatOf would leave at
// 0.
void PartyMembers::BroadcastSkillUse(ActorAttribute attribute, int delta)
{
    for (const int character : _game.Marching.ActivePartyIndices)
        ModifyStatOf(character, attribute, delta, StatChangeMode::SkillUse, StudyBonusFor(character, attribute));
}

int PartyMembers::StudyBonusFor(int character, ActorAttribute attribute)
{
    // A story value that isn't set counts as 0.
    const auto read = [this](int key) { return _story.GetGlobalValue(key).value_or(0); };
    return SkillEmphasis::BonusFor(read, character, attribute, true);
}

// Stealth starts from 30000 and looks for lower values, other abilities from 0 and for higher
// ones. With stealth of 40, 25 and 25, the result is 25 and the first of the two, since an equal
// value doesn't replace the best. When nobody beats the start, Value keeps it and Member stays -1.
PartyMembers::Extreme PartyMembers::PartyExtreme(ActorAttribute attribute)
{
    constexpr int unheard = 30000;
    const bool wantsLowest = attribute == Stealth;
    Extreme best{.Value = wantsLowest ? unheard : 0};
    for (const int character : _game.Marching.ActivePartyIndices) {
        // A character who doesn't exist would read as 0 and so win the search for the lowest
        // stealth.
        if (!Find(character))
            continue;
        const int value = EffectiveStat(character, attribute);
        if (wantsLowest ? value < best.Value : value > best.Value) {
            best = {value, character};
            // Written at each better value, so the last one written is the member returned. If
            // there is none, the story keeps the earlier actor.
            _story.SetDialogTertiaryActorId(character);
        }
    }
    return best;
}

void PartyMembers::HealActiveParty(int amount)
{
    for (const int character : _game.Marching.ActivePartyIndices) {
        Member* member = Find(character);
        // Healing also counts as rest: PartyUpkeepService measures exhaustion from LastRestTicks,
        // so one successful heal starts that time again for the whole party.
        if (member && CharacterHeal::Apply(member->stats, &member->conditions, amount))
            _game.Progress.LastRestTicks = _game.Progress.GameTimeIn2Seconds;
    }
}

// Counts first, because the stored state may still be that of the party before the change. A
// recount after the heal is left to NearDeathChanged.
void PartyMembers::HealIfNobodyStands()
{
    RecomputePartyDeathState();
    if (_game.Progress.EveryoneIsDown())
        HealActiveParty(CharacterHeal::FullHealAmount);
}

// A loss of 512 takes two points from each member.
void PartyMembers::HurtActiveParty(int loss)
{
    bool hasCollapsed = false;
    for (const int character : _game.Marching.ActivePartyIndices) {
        // The |= runs its right side each time, so one collapse doesn't spare the members after
        // it.
        if (Member* const member = Find(character))
            hasCollapsed |= StatEngine::ModifyHealthPool(member->stats[Health], member->stats[Stamina], -loss, 100, 0,
                                                         &member->conditions)
                                .Collapsed;
    }
    if (hasCollapsed)
        RecomputePartyDeathState();
}

void PartyMembers::CureSicknessAcrossParty()
{
    for (const int character : _game.Marching.ActivePartyIndices) {
        if (Member* member = Find(character))
            ConditionEngine::Apply(member->conditions, ActorCondition::Sick, -100);
    }
}

// An unknown character has rank 0, just like one without the condition.
int PartyMembers::RankOf(int character, ActorCondition condition) const
{
    const Member* member = Find(character);
    return member ? member->conditions[condition] : 0;
}

// Takes any list of characters, not just the active party.
bool PartyMembers::AnyoneAfflicted(std::span<const std::uint8_t> members) const
{
    return std::ranges::any_of(members, [&](int character) {
        const Member* member = Find(character);
        return member && member->conditions.IsAfflicted();
    });
}

// Only active members count. A change in somebody outside the party also leads here through
// NearDeathChanged, but adds no rank to the list.
void PartyMembers::RecomputePartyDeathState()
{
    std::vector<int> ranks;
    for (const int character : _game.Marching.ActivePartyIndices)
        ranks.push_back(RankOf(character, ActorCondition::NearDeath));
    _game.Progress.PartyDeathState = static_cast<std::uint8_t>(PartyDownStates::Recompute(ranks));
}

// A cure takes back the flag of this character and condition but leaves the ConditionCaught bit,
// since news of others may still wait under it.
void PartyMembers::RecordConditionEvent(int character, ActorCondition condition, bool caught)
{
    _story.SetGlobalFlag(ConditionAnnouncements::FlagFor(character, condition), caught);
    if (caught)
        _game.Marching.PartyDirtyFlags |= ConditionCaught;
}

// The subspan(0) in the return type gives a span whose length is set at run time, const or not as
// the table is. The empty answer for a bad number needs such a span.
template <class Slots>
static auto SlotsOf(Slots& modifiers, int character) -> decltype(std::span(modifiers).subspan(0))
{
    if (character < 0 || character >= ActorStatModifiers::Characters)
        return {};
    return std::span(modifiers).subspan(static_cast<std::size_t>(ActorStatModifiers::IndexOf(character, 0)),
                                        ActorStatModifiers::SlotsPerCharacter);
}

// The limit is the size of the table, not _count, so the slots can be reached even while no game
// is loaded.
std::span<ActorStatModifiers::Slot> PartyMembers::StatModifiersOf(int character)
{
    return SlotsOf(_modifiers, character);
}

std::span<const ActorStatModifiers::Slot> PartyMembers::StatModifiersOf(int character) const
{
    return SlotsOf(_modifiers, character);
}

// The ability's number picks one bit of StatMask: number 3 gives 1 << 3, which is 8. The value has
// to fit into 16 bits.
bool PartyMembers::AddSpellStatusEffect(int character, ActorAttribute attribute, int value)
{
    const std::int64_t now = _game.Progress.GameTimeIn2Seconds;
    // SpellStatusFlags don't include expiry: the fight's end removes the effect.
    const ActorStatModifiers::Slot effect{
        .Flags = ActorStatModifiers::SpellStatusFlags,
        .StatMask = 1 << static_cast<int>(attribute),
        .Value = Wrap<std::int16_t>(value),
        .AppliedAt = Wrap<std::uint32_t>(now),
        .ExpiresAt = Wrap<std::uint32_t>(2 * now),
    };
    // A character outside the table has an empty span, which offers no slot for the effect.
    return ActorStatModifiers::Add(StatModifiersOf(character), effect, ActorStatModifiers::SpellStatusIsBlocked);
}

// One bit in common is enough, and a mask of 0 matches nothing. Only the flags are cleared, while
// FreeExpired empties the whole slot.
void PartyMembers::ClearStatModifiersWithFlags(int character, int flagsMask)
{
    for (ActorStatModifiers::Slot& slot : StatModifiersOf(character)) {
        if (slot.Flags & flagsMask)
            slot.Flags = 0;
    }
}

// Works from the whole pack each time, so the effect of an item that has left needs no record of
// its own. The signal may come while no game is loaded, and then there is no member to change.
void PartyMembers::RecalculateItemModifiers(int character)
{
    Member* member = Find(character);
    const RuntimeContainerPtr pack = _containers.GetActorInventory(character);
    if (!member || !pack)
        return;
    // One entry for each item in the pack, so two with the same ObjectId are listed twice.
    std::vector<int> carried;
    for (const RuntimeItemPtr& item : pack->Items)
        carried.push_back(item->ObjectId);
    StatEngine::RecalculateItemModifiers(member->stats, carried, *_containers.ObjectInfo());
}

// Covers everybody up to _count, also those outside the party, and is empty while no game is
// loaded. Stats and conditions point into the members while spells are copied, so use the list
// before anything changes.
std::vector<PartyMembers::Edit> PartyMembers::CollectActorEdits() const
{
    std::vector<Edit> edits;
    for (int character = 0; const Member* member = Find(character); character++)
        edits.push_back({character, &member->stats, &member->conditions, member->spells});
    return edits;
}

} // namespace Quillmere
