/*
 * Builds the parameter structs through which the item and spell rules read and change the running
 * game. Numbers such as chapter, zone and time are taken once, when the context is built, while
 * the callbacks capture the session or its clock by reference and look things up when a rule calls
 * them. A context built before a change can therefore mix old numbers with new callback results.
 */
#include "game/core/session/RuleContexts.hpp"

#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"

namespace Quillmere {

/// The member of the party who owns the pack; -1 for any other container.
static int OwnerOf(const GameSession& session, const RuntimeContainer& pack)
{
    // The search compares addresses of containers, so a copy of a pack has no owner, and neither
    // has the pack of someone who left the party.
    const auto& party = session.Marching.ActivePartyIndices;
    const auto owner = std::ranges::find(
        party, &pack, [&](int character) { return session.Containers.GetActorInventory(character).get(); });
    return owner != party.end() ? *owner : -1;
}

TransferContext RuleContexts::ForTransfer(GameSession& session)
{
    // Both callbacks find the owner anew on each call. For a chest or a bag they pass -1 on to the
    // party.
    return {
        .Objects = *session.Containers.ObjectInfo(),
        .PartyGold = session.Progress.PartyGold,
        .SharedKeys = session.Containers.SharedKeysInventory().get(),
        .IsCaster = [&session](const RuntimeContainer& pack) { return session.Party.IsCaster(OwnerOf(session, pack)); },
        .ConditionsOf =
            [&session](const RuntimeContainer& pack) { return session.Party.ConditionsOf(OwnerOf(session, pack)); },
    };
}

std::optional<ItemUseContext> RuleContexts::ForItemUse(GameSession& session, int character)
{
    // Stats decide whether the character is known. The dereferences below rely on conditions and
    // spells existing for anyone who has stats.
    ActorStats* const stats = session.Party.StatsOf(character);
    if (!stats)
        return {};
    // The light callbacks capture this reference. The clock belongs to the session, so it outlasts
    // this function.
    GameClock& clock = session.Clock;
    // Slots count from 1, so character 0 gets slot 1. A flag without a value reads as 0.
    return ItemUseContext{
        .PartySlot = character + 1,
        .Stats = *stats,
        .Conditions = *session.Party.ConditionsOf(character),
        .KnownSpells = *session.Party.KnownSpellsOf(character),
        .StatModifiers = session.Party.StatModifiersOf(character),
        .EffectiveStat = [&session, character](
                             ActorAttribute attribute) { return session.Party.EffectiveStat(character, attribute); },
        .GameTime = static_cast<std::uint32_t>(session.Progress.GameTimeIn2Seconds),
        .Chapter = session.Progress.Chapter,
        .Zone = session.Place.CurrentZone,
        .IsUnderground = session.Place.CurrentZoneUnderground,
        .Random = EngineRandom().AsDice(),
        .ReadFlag = [&session](int key) { return session.Story.GetGlobalValue(key).value_or(0); },
        .WriteFlag = [&session](int key, int value) { session.Story.SetGlobalValue(key, value); },
        .IsPartyMember =
            [&session](int other) {
                return std::ranges::find(session.Marching.ActivePartyIndices, other) !=
                       session.Marching.ActivePartyIndices.end();
            },
        .SpellsOfCharacter = [&session](int other) { return session.Party.KnownSpellsOf(other); },
        .ItemLightBurning = [&clock] { return clock.HasTimer(TimerType::Light, 0); },
        .LightItem = [&clock](int ticks) { clock.ScheduleTimer(TimerType::Light, 0, ticks, TimerFlag::Overwrite); },
        .ExtinguishItemLight = [&clock] { clock.ExpireTimers(TimerType::Light, 0); },
    };
}

SpellCastContext RuleContexts::ForCasting(GameSession& session, int character)
{
    // A character without a spell record gets an empty set, so unlike ForItemUse this returns a
    // context in any case.
    const KnownSpells* const spells = session.Party.KnownSpellsOf(character);
    return {
        .Chapter = session.Progress.Chapter,
        .IsUnderground = session.Place.CurrentZoneUnderground,
        .GameTimeIn2Seconds = static_cast<int>(session.Progress.GameTimeIn2Seconds),
        .KnownSpells = spells ? *spells : KnownSpells(),
        .Inventory = session.Containers.GetActorInventory(character),
        .HealthStaminaPool = session.Party.Pool(character),
    };
}

} // namespace Quillmere
