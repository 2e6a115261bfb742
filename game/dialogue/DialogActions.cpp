/*
 * Turns the actions of dialogue entries into changes of the session: story values, timers, party,
 * packs, money and conditions. ApplyEntry is the way in for a whole entry; it names the people,
 * goes through the actions in order and hands those other than sounds and return values to Apply,
 * which finds the Do overload for the kind. Most overloads use Resolve to turn an operand into
 * party members and then work on each of them. The slot table and context belong to the play and
 * are changed in place, so later actions and pages see what earlier ones named.
 */
#include "game/dialogue/DialogActions.hpp"

#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/PendingTeleport.hpp"
#include "game/core/session/RuleContexts.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/DialogPurse.hpp"
#include "game/dialogue/DialogSlotContextFactory.hpp"
#include "game/dialogue/rules/DialogAmounts.hpp"
#include "game/dialogue/rules/DialogMoney.hpp"
#include "game/dialogue/rules/DialogSlotPopulator.hpp"
#include "game/records/items/ItemIds.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/rules/Conditions.hpp"
#include "game/rules/items/InventoryConsume.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/party/CharacterHeal.hpp"
#include "game/rules/party/ConditionEngine.hpp"

namespace Quillmere {

namespace {

// The bound for a gift's amount, which GiveTo stores in a byte.
constexpr int MostUnits = 255;

template <class A>
const A* As(const DialogActionBase& action)
{
    return dynamic_cast<const A*>(&action);
}

// A plain range test, which holds only as long as the attributes from Health to Stealth are
// numbered without gaps.
bool Exists(ActorAttribute attribute)
{
    return attribute >= ActorAttribute::Health && attribute <= ActorAttribute::Stealth;
}

} // namespace

std::optional<int> DialogActions::ApplyEntry(const DialogEntry& entry, const DialogPlay& play)
{
    // Stays empty if no action sets it. If several do, the last one counts.
    std::optional<int> answer;
    _music->PlayEntryAudio(entry, PlayAudioTiming::BeforeActions);
    DialogSlotContextFactory::Refresh(*play.Context, *_session);
    // The slot actions are tried on a copy first. Of that pass the play's own table takes over
    // only what TakePeople picks, and the rest waits until the loop reaches its action.
    DialogSlotTable named = *play.Slots;
    DialogSlotPopulator::ApplyEntryActions(named, entry, *play.Context);
    play.Slots->TakePeople(named); // an entry may give something and only then say to whom
    for (const DialogActionPtr& action : entry.Actions) {
        if (!action)
            continue;
        // The pass above has already drawn for this slot. A second draw could name somebody else
        // than the one who was given something a moment ago. Only when the person no longer fits,
        // perhaps because an action in between changed the party, is the slot drawn again.
        if (const auto* fills = As<SetTextVariableAction>(*action);
            fills && DialogSlotPopulator::IsDrawn(fills->Source) &&
            DialogSlotPopulator::StillFits(*play.Slots, fills->Slot, *play.Context))
            continue; // nobody is drawn twice
        // Audio with another timing falls through to Apply, which has no case for it and does
        // nothing. The PlayEntryAudio calls before and after the loop ask for those timings.
        if (const auto* audio = As<PlayAudioAction>(*action); audio && audio->Timing == PlayAudioTiming::WithActions)
            _music->PlayDialogAudio(audio->AudioId);
        else if (const auto* value = As<SetReturnValueAction>(*action))
            answer = value->Value;
        else
            Apply(*action, play);
    }
    DialogSlotPopulator::NameAmountOfGift(*play.Slots, entry);
    // Only a silent entry has its closing audio played here. For an entry with text, this method
    // leaves it out.
    if (entry.Text.empty())
        _music->PlayEntryAudio(entry, PlayAudioTiming::AfterActions);
    return answer;
}

bool DialogActions::Apply(const DialogActionBase& action, const DialogPlay& play)
{
    // The type of the cast pointer picks the Do overload at compile time. The result tells whether
    // the kind matched, not whether anything changed: a heal that finds no member still counts as
    // handled.
    const auto did = [&]<class A>(const A* known) {
        if (known)
            Do(*known, play);
        return known != nullptr;
    };
    // The chain stops at the first kind that matches, so at most one overload runs. A new kind of
    // action needs a Do overload and a link in this chain, or else Apply returns false for it.
    return did(As<SetTextVariableAction>(action)) || did(As<GlobalEffectAction>(action)) ||
           did(As<SetTimerAction>(action)) || did(As<HealAction>(action)) || did(As<LearnSpellAction>(action)) ||
           did(As<GiveItemAction>(action)) || did(As<TeleportAction>(action)) ||
           did(As<ApplyConditionAction>(action)) || did(As<GetPartyAttributeAction>(action)) ||
           did(As<UseItemAction>(action)) || did(As<RemoveItemAction>(action)) ||
           did(As<ChangeAttributeAction>(action)) || did(As<ChangePartyAction>(action)) || did(As<SubAction>(action));
}

void DialogActions::RenewTimedFlags(const DialogEntry& entry)
{
    for (const DialogActionPtr& action : entry.Actions) {
        const auto* sets = As<GlobalEffectAction>(*action);
        const auto* flag = sets ? dynamic_cast<const SetFlagEffect*>(sets->Effect.get()) : nullptr;
        // Flags without a duration are left alone, since no timer can have cleared them. An empty
        // play is enough here, because the overload for global effects doesn't use it.
        if (flag && flag->ForTicks)
            Do(*sets, {});
    }
}

void DialogActions::Do(const SetTextVariableAction& action, const DialogPlay& play)
{
    DialogSlotContextFactory::Refresh(*play.Context, *_session);
    DialogSlotPopulator::Assign(*play.Slots, action.Slot, action.Source, action.Aux, *play.Context);
}

void DialogActions::Do(const GlobalEffectAction& action, const DialogPlay&)
{
    // Conditions::Apply works out what the effect means, and the two callbacks carry it out: one
    // writes a story value, the other schedules a ClearFlag timer under the flag's own number.
    // This keeps the rules free of the session.
    const bool isApplied = Conditions::Apply(
        action.Effect.get(), [&](int key, int value) { _session->Story.SetGlobalValue(key, value); },
        [&](int flag, std::uint32_t ticks) {
            _session->Clock.ScheduleTimer(TimerType::ClearFlag, flag, ticks, TimerFlag::Overwrite);
        });
    const auto* bits = dynamic_cast<const SetFlagBitsEffect*>(action.Effect.get());
    if (bits && !isApplied)
        _logger.LogWarning("Dialog effect SetFlagBits(group {Group}, {Count} bits) is not applied — the group's key "
                           "arithmetic is unconfirmed. It does not occur in shipped data, so this is an override or a "
                           "decoder change.",
                           bits->Group, bits->Bits.size());
}

void DialogActions::Do(const SetTimerAction& action, const DialogPlay&)
{
    const auto* flag = dynamic_cast<const SetFlagEffect*>(action.OnExpiry.get());
    // The flag of the expiry effect goes before the timer's own target: flag 12 with target 40
    // gives key 12. Without a flag the target is the key, and without either it is 0.
    const int key = flag ? flag->Flag : action.TimerTarget.value_or(0);
    if (!_session->Clock.ScheduleTimer(action.Type, key, action.Time, action.Flag))
        _logger.LogWarning("Timer pool full; dropped {TimerType} timer for key {Key} ({Ticks} ticks).", action.Type,
                           key, action.Time);
}

// Whoever this returns for a single operand has stats, so callers can dereference StatsOf without
// asking again. An operand that names nobody in the party gives an empty list, which callers log.
// For the whole party it returns a copy, so that a caller's loop doesn't run over the session's
// live list.
std::vector<int> DialogActions::Resolve(int operand, const DialogPlay& play) const
{
    const int character = play.Slots->ResolveActorOperand(operand);
    const auto& party = _session->Marching.ActivePartyIndices;
    if (character == DialogSlotTable::PartyWide)
        return {party.begin(), party.end()};
    return _session->Party.StatsOf(character) ? std::vector{character} : std::vector<int>();
}

void DialogActions::Do(const HealAction& action, const DialogPlay& play)
{
    const auto members = Resolve(action.Target, play);
    if (members.empty())
        _logger.LogWarning("Dialog Heal not applied: operand {Target} resolved to no party member.", action.Target);
    for (const int member : members) {
        // A heal that CharacterHeal reports as done also counts as a rest, so the time of the last
        // rest moves to now.
        if (CharacterHeal::Apply(*_session->Party.StatsOf(member), _session->Party.ConditionsOf(member), action.Amount))
            _session->Progress.LastRestTicks = _session->Progress.GameTimeIn2Seconds;
    }
}

void DialogActions::Do(const LearnSpellAction& action, const DialogPlay& play)
{
    // Both ends are valid: 0 and MaxSpellId pass. The test comes first so that no spell book is
    // touched with a number outside its range.
    if (action.SpellId < 0 || action.SpellId > SpellBook::MaxSpellId) {
        _logger.LogWarning("Dialog LearnSpell not applied: there is no spell {SpellId}.", action.SpellId);
        return;
    }
    auto members = Resolve(action.Actor, play);
    // A lesson for the whole party is meant for its casters only. The others are taken out before
    // the test for an empty list, so a party without casters ends in the warning.
    if (play.Slots->ResolveActorOperand(action.Actor) == DialogSlotTable::PartyWide)
        std::erase_if(members, [this](int member) { return !_session->Party.IsCaster(member); });
    if (members.empty())
        _logger.LogWarning("Dialog LearnSpell not applied: operand {Actor} resolved to no party member (spell "
                           "{SpellId}).",
                           action.Actor, action.SpellId);
    for (const int member : members) {
        if (SpellBook::Learn(*_session->Party.KnownSpellsOf(member), action.SpellId))
            _logger.LogInformation("Dialog taught spell {SpellId} to member {Member}.", action.SpellId, member);
    }
}

void DialogActions::Do(const GiveItemAction& action, const DialogPlay& play)
{
    // Only the low seven bits of the actor operand name the receiver, so 0x82 is resolved as 2.
    constexpr int operandBits = 0x7F;
    // Money goes to the party's purse and never becomes an item, so it needs neither a receiver
    // nor a known object and is settled before both tests.
    if (DialogMoneyGrant::IsMoney(action.ObjectId))
        return ChangePartyGold(_session->Progress, DialogMoneyGrant::GroatsFor(action.ObjectId, action.Amount));
    if (!_session->Containers.ObjectInfo()->GetById(action.ObjectId)) {
        _logger.LogWarning("Dialog GiveItem not applied: there is no object {ObjectId}.", action.ObjectId);
        return;
    }
    const auto members = Resolve(action.Actor & operandBits, play);
    if (members.empty())
        _logger.LogWarning("Dialog GiveItem not applied: operand {Actor} resolved to no party member (object "
                           "{ObjectId}).",
                           action.Actor, action.ObjectId);
    for (const int member : members) {
        // The price is shared by whole division among all members, and each pays only after the
        // item has found a place. A cost of 100 for three members takes 33 from the purse per
        // successful gift, so 99 at most.
        if (GiveTo(member, action))
            ChangePartyGold(_session->Progress, -std::int64_t(action.Cost / std::ssize(members)));
    }
}

// Lists who may take the item: the character's own pack, then the other active packs, and the
// ground pile last. A character without an inventory gets nothing, even if others would have room.
bool DialogActions::GiveTo(int character, const GiveItemAction& action)
{
    SessionContainers& containers = _session->Containers;
    std::vector<RuntimeContainerPtr> receivers{containers.GetActorInventory(character)};
    if (!receivers.front())
        return false;
    for (const RuntimeContainerPtr& pack : containers.ActivePartyPacks()) {
        // The character's own pack is usually among the active ones too and must not be listed
        // twice.
        if (pack != receivers.front())
            receivers.push_back(pack);
    }
    receivers.push_back(containers.GroundPile());
    const auto item = std::make_shared<RuntimeItem>();
    item->ObjectId = static_cast<std::uint8_t>(action.ObjectId);
    // Clamped before the cast, which would wrap otherwise: 300 would turn into 44, but now becomes
    // 255. A negative amount becomes 0.
    item->Variable = static_cast<std::uint8_t>(std::clamp(action.Amount, 0, MostUnits));
    return InventoryAcquire::TryGive(item, receivers, RuleContexts::ForTransfer(*_session));
}

void DialogActions::Do(const TeleportAction& action, const DialogPlay&)
{
    const auto table = _resources->GetTeleportDestinations();
    // An unloaded table and a missing row both give null and end in the same warning. The journey
    // is only queued here; this action doesn't move anybody itself.
    if (const TeleportDestination* destination = table ? table->ById(action.DestinationId) : nullptr)
        _session->Teleport.Queue(*destination);
    else
        _logger.LogWarning("Dialog teleport to destination {DestinationId} ignored: the table is unloaded or has no "
                           "such row.",
                           action.DestinationId);
}

void DialogActions::Do(const ApplyConditionAction& action, const DialogPlay& play)
{
    // Rolled once, so that all members concerned get the same amount. The roll comes before the
    // tests, so it takes place even if the action is then refused.
    const int amount = DialogAmounts::RollBand(action.MinimumAmount, action.MaximumAmount, EngineRandom().AsDice());
    const auto members = Resolve(action.Target, play);
    // The number comes from data and is used below to look up a condition, so it must be one of
    // the known ones.
    if (std::ranges::find(AllActorConditions, action.Condition) == std::end(AllActorConditions)) {
        _logger.LogWarning("Dialog ApplyCondition not applied: there is no condition {Condition}.",
                           static_cast<int>(action.Condition));
        return;
    }
    if (members.empty())
        _logger.LogWarning("Dialog ApplyCondition not applied: operand {Target} resolved to no party member "
                           "({Condition}).",
                           action.Target, action.Condition);
    for (const int member : members) {
        ActorConditions& conditions = *_session->Party.ConditionsOf(member);
        ActorStats& stats = *_session->Party.StatsOf(member);
        // Being near death also concerns health and stamina, so the engine gets pointers to both.
        // For other conditions the amount is added to the present value: 25 and a roll of 10 call
        // Set with 35.
        if (action.Condition == ActorCondition::NearDeath)
            ConditionEngine::Apply(conditions, action.Condition, amount, &stats[ActorAttribute::Health],
                                   &stats[ActorAttribute::Stamina]);
        else
            conditions.Set(action.Condition, conditions[action.Condition] + amount); // the dialogue tells of it
    }
}

void DialogActions::Do(const GetPartyAttributeAction& action, const DialogPlay& play)
{
    // Asks the slot table directly instead of Resolve, because the whole party has to give one
    // number here, not a list of members.
    const int member = play.Slots->ResolveActorOperand(action.Target);
    if (member == DialogSlotTable::Unresolved) {
        _logger.LogWarning("Dialog GetPartyAttribute not applied: operand {Target} resolved to no party member "
                           "({Attribute}).",
                           action.Target, action.Attribute);
        return;
    }
    PartyMembers& party = _session->Party;
    // The answer is left in a story value, where the conditions of later branches can read it. For
    // the whole party it is the value that PartyExtreme finds, for one member the effective one.
    _session->Story.SetGlobalValue(GlobalKeys::Attribute, member == DialogSlotTable::PartyWide
                                                              ? party.PartyExtreme(action.Attribute).Value
                                                              : party.EffectiveStat(member, action.Attribute));
}

void DialogActions::Do(const UseItemAction& action, const DialogPlay&)
{
    GameSession& game = *_session;
    for (int unit = 0; unit < action.Amount; unit++) {
        const auto& party = game.Marching.ActivePartyIndices;
        // Set anew for each unit, before the search. If nobody has the object any more, the first
        // member therefore stays the event's actor, or -1 if the party is empty. With an amount of
        // 3 and only two units left, the third round ends that way.
        game.Marching.EventActor = party.empty() ? -1 : party.front();
        // The predicate itself consumes the unit, so the search stops at the first member whose
        // pack could supply it. That member becomes the actor below.
        const auto user = std::ranges::find_if(party, [&](int member) {
            const RuntimeContainerPtr pack = _session->Containers.GetActorInventory(member);
            return pack && InventoryConsume::TryConsumeOne(*pack, action.ObjectId, *_session->Containers.ObjectInfo());
        });
        if (user == party.end())
            return;
        game.Marching.EventActor = *user;
    }
}

void DialogActions::Do(const RemoveItemAction& action, const DialogPlay&)
{
    if (DialogMoneyGrant::IsMoney(action.ObjectId))
        return ChangePartyGold(_session->Progress, -DialogMoneyGrant::GroatsFor(action.ObjectId, action.Amount));
    auto searched = _session->Containers.ActivePartyPacks();
    if (const RuntimeContainerPtr keys = _session->Containers.SharedKeysInventory())
        searched.push_back(keys);
    // Packs are searched in order and the shared keys last. The first container with a match loses
    // one pile and the search ends, so a second pile elsewhere stays where it is.
    for (const RuntimeContainerPtr& container : searched) {
        const auto& items = container->Items;
        const auto item = std::ranges::find_if(items, [&](const RuntimeItemPtr& one) {
            // Notes share one object id and are told apart by their Variable. If the party has
            // notes 3 and 7, an amount of 7 takes the second and leaves the first.
            return one->ObjectId == action.ObjectId &&
                   (action.ObjectId != ItemIds::Note || one->Variable == action.Amount);
        });
        if (item == items.end())
            continue;
        // The whole pile goes: in old talks, the amount means something only for money and notes.
        container->RemoveAt(static_cast<std::size_t>(item - items.begin()));
        _logger.LogInformation("Dialog took object {ObjectId} back.", action.ObjectId);
        return;
    }
    _logger.LogInformation("Dialog asked for object {ObjectId} back and nobody had one.", action.ObjectId);
}

void DialogActions::Do(const ChangeAttributeAction& action, const DialogPlay& play)
{
    const int amount = DialogAmounts::RollBand(action.MinimumAmount, action.MaximumAmount, EngineRandom().AsDice());
    const auto members = Resolve(action.Target, play);
    // The pool stands for health and stamina together. It skips the range test for single
    // attributes and goes to ChangePool, where the action's Type plays no part.
    const bool isPool = action.Attribute == ActorAttribute::HealthStaminaCombo;
    if (!isPool && !Exists(action.Attribute)) {
        _logger.LogWarning("Dialog ChangeAttribute not applied: there is no attribute {Attribute}.",
                           static_cast<int>(action.Attribute));
        return;
    }
    if (members.empty())
        _logger.LogWarning("Dialog ChangeAttribute not applied: operand {Target} resolved to no party member "
                           "({Attribute}).",
                           action.Target, action.Attribute);
    for (const int member : members) {
        if (isPool)
            ChangePool(member, amount);
        else
            _session->Party.ModifyStatOf(member, action.Attribute, amount, static_cast<StatChangeMode>(action.Type));
    }
}

void DialogActions::ChangePool(int character, int amount)
{
    constexpr int fullPercent = 100;
    ActorStats& stats = *_session->Party.StatsOf(character);
    const auto change = StatEngine::ModifyHealthPool(stats[ActorAttribute::Health], stats[ActorAttribute::Stamina],
                                                     amount, fullPercent, 0, _session->Party.ConditionsOf(character));
    // The death state of the party is worked out again only if this change made the member
    // collapse.
    if (change.Collapsed)
        _session->Party.RecomputePartyDeathState();
}

void DialogActions::Do(const ChangePartyAction& action, const DialogPlay& play)
{
    const std::array named{static_cast<std::uint8_t>(action.Member1), static_cast<std::uint8_t>(action.Member2),
                           static_cast<std::uint8_t>(action.Member3)};
    // No more than the three named places can be looked at: a size of 5 checks three, and a
    // negative one checks none and is refused below.
    const auto count = static_cast<std::size_t>(std::clamp<int>(action.PartySize, 0, named.size()));
    const auto members = std::span(named).first(count);
    // Only the places that the size covers are checked, so the unused ones may hold any number.
    // One unknown member refuses the whole change, and the old party stays.
    if (members.empty() ||
        std::ranges::any_of(members, [&](int member) { return member >= _session->Party.Count(); })) {
        _logger.LogWarning("Dialog ChangeParty not applied: {Count} of {Members} is no party.", action.PartySize,
                           named);
        return;
    }
    _session->Party.SetActiveParty(action.PartySize, named);
    _session->Party.HealIfNobodyStands();
    // These steps need this order. The context must first learn of the new party, because
    // ReplaceThoseWhoLeft uses it to find out whose slots have to be filled again.
    DialogSlotContextFactory::Refresh(*play.Context, *_session);
    // Ends the stand-by speaker that RunChapterSetup gives its play until the party is chosen. It
    // is 0 if the story holds none.
    play.Context->ChapterSpeakerId = _session->Story.GetGlobalValue(GlobalKeys::ChapterSpeaker).value_or(0);
    DialogSlotPopulator::ReplaceThoseWhoLeft(*play.Slots, *play.Context);
}

void DialogActions::Do(const SubAction& action, const DialogPlay&)
{
    _subActions.ApplySubAction(action);
}

} // namespace Quillmere
