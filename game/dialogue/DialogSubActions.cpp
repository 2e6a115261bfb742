/*
 * Carries out the special effects of dialogues on the session: money, wagers, repairs, containers,
 * encounters and skills. ApplySubAction picks the effect by type, and most of the longer ones have
 * a method of their own. They receive and return numbers through the story's global values, above
 * all DialogAmount and DialogValue, so an earlier action can set what a later one reads, and texts
 * can show the result. Encounters need a running world; without one, those effects are only logged
 * as not done.
 */
#include "game/dialogue/DialogSubActions.hpp"

#include "engine/base/Random.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/GameState.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/DialogPurse.hpp"
#include "game/dialogue/rules/DialogMoney.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/rules/items/InventoryQuery.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/trade/MoneyFormatter.hpp"
#include "game/world/fights/IEncounters.hpp"

namespace Quillmere {

namespace {

constexpr int Tamlin = 2, Marek = 3;

} // namespace

// A value that was never set counts as 0. BoostEventActorSkill avoids this method because it must
// tell the two apart.
int DialogSubActions::Read(int key)
{
    return _session->Story.GetGlobalValue(key).value_or(0);
}

// Asked for at each use and not kept, since the answer depends on the current zone and is null
// while no world runs.
IEncounters* DialogSubActions::World() const
{
    return _encounters ? _encounters() : nullptr;
}

void DialogSubActions::ApplySubAction(const SubAction& sub)
{
    // The numbers fill Place in the order Zone, X, Y, so trapCache lies in zone 3 at X 1308000 and
    // Y 1002400. Reordering the fields of Place would move all of these.
    constexpr Place stockroom{0, 20, 0}, shopShelf{1, 2, 3};
    constexpr Place firstStore{0, 20, 1}, firstVault{15, 60, 3};
    constexpr Place secondStore{0, 30, 1}, secondVault{15, 64, 3};
    constexpr Place trapCache{3, 1308000, 1002400};
    GameSession& game = *_session;

    using enum SubActionType;
    // Each case returns by itself, so only a type without a case reaches the warning at the end.
    switch (sub.SubActionType) {
    case PayPartyMoney:
        // Widened to 64 bits before the minus, so that even the smallest int can be negated. With
        // 30 groats in the purse and 50 to pay, ChangePartyGold leaves 0.
        return ChangePartyGold(game.Progress, -std::int64_t{Read(GlobalKeys::DialogAmount)});
    case RewardPartyMoney:
        return ChangePartyGold(game.Progress, Read(GlobalKeys::DialogValue));
    case CountArmorState:
        return RepairPartyArmour();
    case CancelCombatEncounter:
        return ReArmEncounter(sub.Field2);
    case CancelCombatEncounter2:
        return ResolveEncounter(sub.Field2);
    // Both types only read the source, which keeps its items. The places are fixed; the fields of
    // the sub-action play no part.
    case MoveContainer:
    case MoveContainerKeepSource:
        return CopyContainer(stockroom, shopShelf);
    case IncrementGlobal30015:
        return _session->Story.SetGlobalValue(GlobalKeys::DialogValue, Read(GlobalKeys::DialogValue) + sub.Field2);
    case GambleRoll:
        return SettleWager(sub);
    case BlessAllPartySwords: {
        const int count = InventoryQuery::BlessEquippedSwords(_session->Containers.ActivePartyPacks(),
                                                              *_session->Containers.ObjectInfo());
        return _logger.LogInformation("Dialog blessed {Count} equipped sword(s) to the third tier.", count);
    }
    case RelocateContainers:
        // The two copies don't depend on each other: if the first is skipped, the second is still
        // tried.
        CopyContainer(firstStore, firstVault);
        return CopyContainer(secondStore, secondVault);
    case CapReward:
        // Raises the fund to at least Field2 and never lowers it: with a Field2 of 80, a fund of
        // 50 becomes 80 and one of 100 stays.
        game.State.EstablishmentFund = std::max<int>(game.State.EstablishmentFund, sub.Field2);
        return;
    case SetTutorialFlag:
        game.State.HotspotPassRequested = true;
        return;
    case ExtinguishTorches:
        _session->Clock.ExpireTimers(TimerType::Light, 0);
        return;
    case EmptyTrapCacheContainer:
        return EmptyContainer(trapCache);
    case BoostPrimarySpeakerAttribute512:
        return BoostEventActorSkill();
    case SyncTamlinMarekSpells:
        return ShareMagiciansSpellbooks();
    }
    _logger.LogWarning("Dialog sub-action {Subtype} is not implemented; the dialog's effect did not happen.",
                       static_cast<int>(sub.SubActionType));
}

void DialogSubActions::SettleWager(const SubAction& sub)
{
    constexpr int rollWindow = 4096;
    GameSession& game = *_session;
    // A reference, so that the change further down reaches the session's state.
    int& fund = game.State.EstablishmentFund;
    StoryValues& story = _session->Story;
    // Each side has its own die, Field2 for the party and Field4 for the house. The party draws
    // first; swapping the lines would change who gets which random number.
    const int party = DialogWager::RollDie(EngineRandom().Next(rollWindow), sub.Field2);
    const int house = DialogWager::RollDie(EngineRandom().Next(rollWindow), sub.Field4);
    // Stored before the wager is settled, so that the rolls are there for the texts after a draw
    // as well. DialogSlotContextFactory::Refresh picks both up.
    story.SetGlobalValue(GlobalKeys::DialogValue, party);
    story.SetGlobalValue(GlobalKeys::DialogNote, house);
    // The fund is kept in crowns, but stake and purse count in groats, so it is converted before
    // the two are compared.
    const int groats = fund * MoneyFormatter::GroatsPerCrown;
    const auto result = DialogWager::Settle(party, house, Read(GlobalKeys::DialogAmount), sub.Field6, groats);
    // A draw leaves DialogSubject as it was, so it doesn't tell a draw from an earlier outcome.
    if (!result.Settled)
        return _logger.LogInformation("Dialog wager drew at {Roll}; nothing moved.", party);
    story.SetGlobalValue(GlobalKeys::DialogSubject, result.Outcome);
    // Only the difference is turned back into crowns and added to the fund.
    fund += MoneyFormatter::Crowns(result.Fund - groats);
    ChangePartyGold(game.Progress, result.GoldDelta);
    _logger.LogInformation("Dialog wager {Party} vs {House}: party {Outcome}, purse {Delta}, fund {Fund}.", party,
                           house, result.Outcome == DialogWager::PartyWins ? "won" : "lost", result.GoldDelta, fund);
}

void DialogSubActions::RepairPartyArmour()
{
    const int count =
        InventoryQuery::RepairArmour(_session->Containers.ActivePartyPacks(), *_session->Containers.ObjectInfo());
    _session->Story.SetGlobalValue(GlobalKeys::DialogValue, count);
    // DialogAmount comes in as the price of one piece and goes out as the price of all: 3 pieces
    // at 20 make 60, and no repair makes 0. It must therefore hold the single price again before
    // another repair.
    _session->Story.SetGlobalValue(GlobalKeys::DialogAmount, count * Read(GlobalKeys::DialogAmount));
    _logger.LogInformation("Dialog repaired {Count} piece(s) of party armour.", count);
}

void DialogSubActions::ReArmEncounter(int encounterNumber)
{
    if (IEncounters* const world = World())
        world->RearmEncounter(encounterNumber);
    else
        _logger.LogWarning("Dialog sub-action re-arms encounter {Encounter}, but no world is running to do it; the "
                           "encounter stays resolved.",
                           encounterNumber);
}

void DialogSubActions::ResolveEncounter(int encounterNumber)
{
    // The encounters are resolved inside the argument of the log call. Taking the log line out
    // would take the effect with it.
    if (IEncounters* const world = World())
        _logger.LogInformation("Dialog resolved {Count} encounter(s) for filter {Filter}.",
                               world->ResolveEncounters(encounterNumber), encounterNumber);
    else
        _logger.LogWarning("Dialog sub-action resolves encounter {Encounter}, but no world is running to settle it; "
                           "nothing was resolved.",
                           encounterNumber);
}

void DialogSubActions::CopyContainer(Place from, Place to)
{
    const SessionContainers& containers = _session->Containers;
    const RuntimeContainerPtr source = containers.GetLiveContainerAt(from.Zone, from.X, from.Y);
    const RuntimeContainerPtr target = containers.GetLiveContainerAt(to.Zone, to.X, to.Y);
    // Source and target must differ, because the target is emptied before the source is read; the
    // same container would lose everything.
    if (!source || !target || source == target) {
        _logger.LogWarning("Dialog container copy skipped: ({FromZone},{FromX},{FromY}) -> ({ToZone},{ToX},{ToY}); "
                           "source {Source}, target {Target}, chapter {Chapter}.",
                           from.Zone, from.X, from.Y, to.Zone, to.X, to.Y, StateOf(from), StateOf(to),
                           _session->Progress.Chapter);
        return;
    }
    target->Items.clear();
    for (const RuntimeItemPtr& item : source->Items) {
        // Checked before each item is added. With 12 items and a capacity of 10, the last two are
        // left out.
        if (std::cmp_greater_equal(target->Items.size(), target->Capacity))
            break; // a save keeps no more
        // Each item is copied as an object of its own, so later changes on one side don't show on
        // the other. The flags are cleared on the copy alone; the source's item stays equipped or
        // lit.
        target->Items.push_back(std::make_shared<RuntimeItem>(*item));
        target->Items.back()->Clear(ItemFlags::Equipped | ItemFlags::Lit);
    }
    // Comes after the loop, when the list of items is complete.
    target->Changed();
    _logger.LogInformation("Dialog copied {Count} item(s) from ({FromZone},{FromX},{FromY}) to ({ToZone},{ToX},{ToY}).",
                           target->Items.size(), from.Zone, from.X, from.Y, to.Zone, to.X, to.Y);
}

void DialogSubActions::EmptyContainer(Place place)
{
    const RuntimeContainerPtr found = _session->Containers.GetLiveContainerAt(place.Zone, place.X, place.Y);
    if (!found) {
        _logger.LogWarning("Dialog container empty skipped: ({Zone},{X},{Y}) is {State} in chapter {Chapter}.",
                           place.Zone, place.X, place.Y, StateOf(place), _session->Progress.Chapter);
        return;
    }
    // Logged before the items are cleared, or the count would be 0.
    _logger.LogInformation("Dialog emptied {Count} item(s) from ({Zone},{X},{Y}).", found->Items.size(), place.Zone,
                           place.X, place.Y);
    found->Items.clear();
    found->Changed();
}

// Explains in the log why a place could not be used. A container that only the second lookup finds
// does exist, but isn't live, and is reported as one of another chapter.
std::string_view DialogSubActions::StateOf(Place place) const
{
    const SessionContainers& containers = _session->Containers;
    if (containers.GetLiveContainerAt(place.Zone, place.X, place.Y))
        return "found";
    return containers.GetRuntimeContainerAt(place.Zone, place.X, place.Y) ? "of another chapter" : "absent";
}

void DialogSubActions::BoostEventActorSkill()
{
    // A point is taken as 256 units here, so two make 512.
    constexpr int twoPoints = 512;
    const int actor = _session->Marching.EventActor;
    // The default is -1 because 0 passes the range check below. A missing value would otherwise
    // boost the first attribute.
    const int attribute = _session->Story.GetGlobalValue(GlobalKeys::DialogValue).value_or(-1);
    // The range must be checked before the cast, as the number comes from a story value and
    // becomes an ActorAttribute unchanged.
    if (!_session->Party.StatsOf(actor) || attribute < 0 || attribute >= ActorAttributeValues::Count) {
        _logger.LogWarning("Dialog skill boost skipped: actor {Actor}, attribute {Attribute} — nothing has selected an "
                           "actor, or the attribute is out of range.",
                           actor, attribute);
        return;
    }
    const auto change = _session->Party.ModifyStatOf(actor, static_cast<ActorAttribute>(attribute), twoPoints,
                                                     StatChangeMode::Absolute);
    _logger.LogInformation("Dialog boosted {Attribute} of character {Actor} to {Value}.", attribute, actor,
                           change.Value);
}

void DialogSubActions::ShareMagiciansSpellbooks()
{
    KnownSpells* const first = _session->Party.KnownSpellsOf(Tamlin);
    KnownSpells* const second = _session->Party.KnownSpellsOf(Marek);
    // Share changes both books through references, and it runs inside the log call, which must
    // stay for the merge to happen. If either character has no spellbook, nothing is changed or
    // logged.
    if (first && second)
        _logger.LogInformation("Dialog merged Tamlin's and Marek's spellbooks; {Count} spell(s) newly known between "
                               "them.",
                               SpellBook::Share(*first, *second));
}

} // namespace Quillmere
