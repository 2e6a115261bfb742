/*
 * Answers clicks on chests and other searchable things: it speaks the fitting dialogue, deals with
 * a lock, trap or riddle, and opens the goods in the pack view. AnswerAsync looks up the profile
 * for the kind and sends things with a lock to OpenChestAsync, the others to SearchAsync. Goods
 * pass through Reveal before they are shown, which sets the story's flag and may expose the stash.
 * The record is gone once the party leaves the zone, so Left() is checked after the lock, puzzle
 * and pack views, before the record is read again.
 */
#include "game/world/triggers/objects/ContainerHandler.hpp"

#include "engine/tasks/Finally.hpp"
#include "game/combat/staging/IArena.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/locations/IPuzzleService.hpp"
#include "game/records/dialogue/SharedDialogs.hpp"
#include "game/records/saves/SaveGameContainerEncounterData.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/rules/Chests.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/party/KeyLocks.hpp"
#include "game/rules/spells/FieldSpells.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/world/play/IWorldRuntime.hpp"

namespace Quillmere {

// Numbers of dialogues
constexpr int OpensChest = 194, OpenChest = 195, ShutChest = 91, RiddleChest = 92;

/// The story's flag that is set when the chest opens; 0 for none.
static int OpenEventOf(const ClickedObject& chest)
{
    return chest.Story() ? chest.Story()->GlobalDataKey2 : 0;
}

// A kind without a row in the profile table gets no answer, not even the click sound.
Task<> ContainerHandler::AnswerAsync(ClickedObject object, bool isPrimary)
{
    const auto* const row = InteractionProfileTable::Find(object.Kind);
    if (!row)
        co_return;
    PlayClick();
    if (row->Profile.HasLock)
        co_await OpenChestAsync(object, row->Profile, isPrimary);
    else
        co_await SearchAsync(object, row->Profile, isPrimary);
}

Task<> ContainerHandler::SearchAsync(ClickedObject object, InteractionProfile profile, bool isPrimary)
{
    const RuntimeContainerPtr goods = GoodsOf(object);
    // The live container comes before the record, since its type and dialogue may differ from what
    // the save's record says. The record serves only where this chapter has no container.
    const int dialog =
        goods ? InteractionDialogResolver::Resolve(profile, goods->ContainerType, goods->DialogId, isPrimary)
              : InteractionDialogResolver::Resolve(profile, object.Record, isPrimary);
    co_await Say(dialog);
    // The words have been said already, so ShowGoodsAsync is told not to speak the object's
    // message afterwards.
    if (isPrimary && profile.OpensLoot)
        co_await ShowGoodsAsync(object, Exposed::Yes, false);
}

Task<> ContainerHandler::OpenChestAsync(ClickedObject chest, InteractionProfile profile, bool isPrimary)
{
    const RuntimeContainerPtr goods = GoodsOf(chest);
    const auto& kinds = profile.ActionableContainerTypes;
    // A record without a container type matches no entry of the list, so such a chest is not for
    // use.
    const bool isForUse = chest.Record && std::ranges::find(kinds, chest.ContainerType()) != kinds.end();
    const bool isOpen = goods && goods->Unlocked;
    // A chest that was unlocked earlier stays usable even if its type is not in the profile's
    // list.
    if (!isForUse && !isOpen) {
        co_await Say(SharedDialogs::NothingThere);
        co_return;
    }
    // Unlocked on the live container outranks the record, which still describes the lock. Without
    // this a picked chest would ask for its lock again.
    const ChestLockState lock = isOpen ? ChestLockState::Open : ChestLock::Resolve(chest.Lock());
    if (!isPrimary) {
        co_await Say(lock == ChestLockState::Open     ? OpenChest
                     : lock == ChestLockState::Puzzle ? RiddleChest
                                                      : ShutChest);
        co_return;
    }
    switch (lock) {
    case ChestLockState::Open:
        co_await Say(OpensChest);
        co_await ShowGoodsAsync(chest, Exposed::Yes);
        break;
    case ChestLockState::Locked:
        co_await PickLockAsync(chest);
        break;
    case ChestLockState::Trapped:
        co_await OpenTrappedAsync(chest);
        break;
    case ChestLockState::Puzzle:
        co_await SolvePuzzleAsync(chest);
        break;
    }
}

// The lock view gets the container through Opened, so the flag is set and the chest marked
// unlocked only when that callback runs. The callback keeps its own copy of the clicked object.
// Goods are not exposed to thieves here, and the message follows once the view reports success.
Task<> ContainerHandler::PickLockAsync(ClickedObject chest)
{
    const bool isOpen = co_await _others.Packs->OpenLockAsync({
        .Difficulty = chest.LockValue(),
        .Context = LockPicking::LockContext::Container,
        .Opened =
            [this, chest] {
                const RuntimeContainerPtr goods = Reveal(chest, Exposed::No);
                if (goods)
                    goods->Unlocked = true;
                return ContainerVisit{.Container = goods, .Kind = chest.Kind};
            },
    });
    Left().ThrowIfCancelled();
    if (isOpen)
        co_await Say(chest.Message());
}

// A null darkness ends the attempt with the chest unchanged. Otherwise the chest is unlocked, and
// either the chapter ends or the goods are shown. The message is spoken only if one of the two
// applied.
Task<> ContainerHandler::SolvePuzzleAsync(ClickedObject chest)
{
    const bool isTheEnd = OpenEventOf(chest) == GlobalKeys::EndsTheChapter;
    const DarknessPtr dark = co_await _others.Puzzles->RunAsync(chest.Lock()->PuzzleChest);
    if (!dark)
        co_return;
    Left().ThrowIfCancelled();
    const RuntimeContainerPtr goods = GoodsOf(chest);
    if (goods)
        goods->Unlocked = true;
    // The last chest opens no goods. Reveal, which would set its flag, is skipped on this path, so
    // the flag is set here.
    if (isTheEnd)
        _session->Story.SetGlobalFlag(GlobalKeys::EndsTheChapter, true);
    else if (Reveal(chest, Exposed::Yes))
        co_await _others.Packs->OpenContainerAsync(
            {.Container = goods, .Kind = chest.Kind, .Shown = [dark] { return dark->LiftAsync(); }});
    // The pack view lifts the darkness through Shown, but the paths that open no view would leave
    // the screen dark without this call.
    co_await dark->LiftAsync();
    Left().ThrowIfCancelled();
    if (goods || isTheEnd)
        co_await Say(chest.Message());
}

// Two prompts are possible. A detected trap leads to an attempt at disarming or to nothing;
// otherwise the player is asked whether to open the chest, and a yes springs the trap if there is
// damage left in it.
Task<> ContainerHandler::OpenTrappedAsync(ClickedObject chest)
{
    const RuntimeContainerPtr goods = GoodsOf(chest);
    // A disarmed trap counts as damage 0, whatever the record says: with 40 in the record, the
    // chest then opens below because 0 < 1.
    const int damage = goods && goods->TrapDisarmed ? 0 : chest.Lock()->TrapDamage;
    _session->Marching.EventActor = _session->Party.PartyExtreme(ActorAttribute::LockPicking).Member; // who tries it
    const bool showsTraps =
        _session->Clock.HasTimer(TimerType::Spell, FieldSpells::EventIdOf(FieldSpells::ScentOfDrennic));
    _session->Story.SetGlobalValue(GlobalKeys::DialogSubject, 0);
    if (ChestTrap::Detected(showsTraps, damage)) {
        if (co_await Ask(ChestTrap::DetectedPromptDialog))
            co_await DisarmAsync(chest, goods);
        co_return;
    }
    if (!co_await Ask(ChestTrap::OpenPromptFor(damage)))
        co_return;
    if (damage < 1)
        co_await ShowGoodsAsync(chest, Exposed::No);
    else
        co_await SpringTrapAsync(chest, goods, damage);
}

// The member best at picking locks tries it against the lock value. Failure springs the trap with
// the record's full damage and earns no skill; success spends the trap, trains that member and
// opens the chest.
Task<> ContainerHandler::DisarmAsync(ClickedObject chest, RuntimeContainerPtr goods)
{
    const auto expert = _session->Party.PartyExtreme(ActorAttribute::LockPicking);
    if (!ChestTrap::DisarmSucceeds(expert.Value, chest.LockValue())) {
        co_await SpringTrapAsync(chest, goods, chest.Lock()->TrapDamage);
        co_return;
    }
    co_await Say(ChestTrap::DisarmedDialog);
    if (goods)
        goods->SpendTrap();
    // A negative member number means that nobody was found, so there is no one to train.
    if (expert.Member >= 0)
        _session->Party.ModifyStatOf(expert.Member, ActorAttribute::LockPicking, ChestTrap::DisarmSkillAward,
                                     StatChangeMode::SkillUse,
                                     _session->Party.StudyBonusFor(expert.Member, ActorAttribute::LockPicking));
    co_await ShowGoodsAsync(chest, Exposed::No);
}

// The explosion does not open the chest: nothing is revealed and the story's flag stays unset.
Task<> ContainerHandler::SpringTrapAsync(ClickedObject chest, RuntimeContainerPtr goods, int damage)
{
    _sounds->Cue(ChestTrap::ExplosionCue);
    // Spent before the first wait, so the trap does not stay armed if the party leaves during the
    // explosion or the dialogue.
    if (goods)
        goods->SpendTrap();
    co_await Finally([&] { return _others.Arena->PlayChestExplosionAsync(chest.X, chest.Y); },
                     [&] { _sounds->StopCue(ChestTrap::ExplosionCue); });
    co_await Say(ChestTrap::DetonationDialog);
    _session->Party.HurtActiveParty(static_cast<int>(-ChestTrap::DamageDelta(damage)));
}

// Without a container nothing is changed, not even the story's flag. Callers can therefore take
// null to mean that the chest did not open.
RuntimeContainerPtr ContainerHandler::Reveal(const ClickedObject& object, Exposed exposed)
{
    const RuntimeContainerPtr goods = GoodsOf(object);
    if (!goods)
        return nullptr;
    if (const int event = OpenEventOf(object))
        _session->Story.SetGlobalFlag(event, true);
    if (exposed == Exposed::Yes)
        _others.World().ExposeStash(*goods);
    return goods;
}

Task<> ContainerHandler::ShowGoodsAsync(ClickedObject object, Exposed exposed, bool thenSpeaks)
{
    const RuntimeContainerPtr goods = Reveal(object, exposed);
    if (!goods)
        co_return;
    co_await _others.Packs->OpenContainerAsync({.Container = goods, .Kind = object.Kind});
    Left().ThrowIfCancelled();
    if (thenSpeaks)
        co_await Say(object.Message());
}

} // namespace Quillmere
