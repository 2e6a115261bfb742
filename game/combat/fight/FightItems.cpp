/*
 * Carries out the use of an item in a fight: it finds the item's rule, checks the user and the
 * aim, applies the effect and then takes one item from the pack. Summoning goes its own way
 * through Call, which remembers in _called how many creatures still wait for a cell. A call that
 * returns Refused spends nothing.
 */
#include "game/combat/fight/FightItems.hpp"

#include "game/combat/fight/FightCasts.hpp"
#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/fight/FightHarm.hpp"
#include "game/combat/fight/FightHelpers.hpp"
#include "game/combat/fight/FightState.hpp"
#include "game/combat/fight/Fighters.hpp"
#include "game/combat/rules/CombatItemUse.hpp"
#include "game/combat/rules/board/CombatPlacement.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/log/Logger.hpp"
#include "game/rules/items/InventoryConsume.hpp"
#include "game/rules/items/RuntimeContainer.hpp"

namespace Quillmere {

auto FightItems::Use(Combatant& user, int objectId, const AimedAt& aim) -> Outcome
{
    const CombatItemUse* const use = CombatItemUse::For(objectId);
    if (!use)
        return Outcome::Refused;
    // Summoning skips the checks below, since it aims at a cell instead of a target and may span
    // several calls. Call does its own checks.
    if (use->Effect == CombatItemUse::Effect::Summon)
        return Call(user, *use, aim);
    // The cases below dereference aim.Target without a test. They rely on Takes having found it
    // non-null, which holds only for items whose Targeting isn't None.
    if (!CanUse(user, *use) || (use->Targeting != CombatItemUse::Targeting::None && !Takes(user, *use, aim.Target)))
        return Outcome::Refused;

    Sound(*use);
    switch (use->Effect) {
    case CombatItemUse::Effect::CastSpell:
        if (!CastSpell(user, *use, *aim.Target))
            return Outcome::Refused;
        break;
    case CombatItemUse::Effect::SlayTarget:
        _harm.Kill(*aim.Target, CombatEncounter::Fall::Shown);
        break;
    case CombatItemUse::Effect::RouteOne:
        aim.Target->Set(CombatantFlags::Fleeing);
        break;
    case CombatItemUse::Effect::RouteTeam:
        // With no living enemy left to rout, the use is refused and the item stays in the pack.
        if (!RouteAll(user))
            return Outcome::Refused;
        break;
    case CombatItemUse::Effect::AmplifiedCast:
        _casts.Amplify(user);
        break;
    case CombatItemUse::Effect::Summon:
        break;
    }
    Spend(user, objectId);
    // GoesOn keeps FightOrders::Use from ending the turn after an amplifier.
    return use->Effect == CombatItemUse::Effect::AmplifiedCast ? Outcome::GoesOn : Outcome::Done;
}

bool FightItems::CanUse(const Combatant& user, const CombatItemUse& use) const
{
    const bool underground = _state.Board.Grid.Underground();
    const int chapter = _state.Session->Progress.Chapter;
    if (!use.Works(underground, chapter)) {
        Sound(use);
        Logger::For<FightItems>().LogDebug("Combat item {0} is refused here (underground {1}, chapter {2}).",
                                           use.ObjectId, underground, chapter);
        return false;
    }
    // Carrying the object isn't enough: with its equipped flag and charges, CombatItemPick::Of
    // must come out at this very use. A user without a pack fails.
    const RuntimeContainerPtr pack = _fighters.PackOf(user);
    return pack && std::ranges::any_of(pack->Items, [&](const RuntimeItemPtr& item) {
               const ObjectInfo* info = _state.Session->Containers.ObjectInfo()->GetById(item->ObjectId);
               const CombatItemPick::Picked picked{.ObjectType = info ? info->ObjectType : Quillmere::ObjectType{},
                                                   .ObjectId = item->ObjectId,
                                                   .IsEquipped = item->Has(ItemFlags::Equipped),
                                                   .Charges = item->Variable};
               return CombatItemPick::Of(picked, underground, chapter).ObjectId == use.ObjectId;
           });
}

bool FightItems::Takes(const Combatant& user, const CombatItemUse& use, const Combatant* target) const
{
    // IndexOf finds enemies only, so a member of the party is never accepted.
    return target && !target->IsDead() && _state.Encounter.IndexOf(*target) && use.Reaches(user.Cell, target->Cell);
}

bool FightItems::CastSpell(Combatant& user, const CombatItemUse& use, Combatant& target)
{
    // An unknown spell is refused before the roll, so it uses up no random number.
    if (!_state.Files->Spells.Find(use.SpellId))
        return false;
    // With a BackfirePercent of 20, a roll of 19 turns the spell on the user and a roll of 20
    // doesn't. At 0 there is no roll.
    const bool backfires = use.BackfirePercent > 0 && _state.Rnd(100) < use.BackfirePercent;
    _casts.Resolve(
        {.SpellId = use.SpellId, .Power = use.Power, .Caster = &user, .Target = backfires ? &user : &target});
    return true;
}

auto FightItems::Call(Combatant& user, const CombatItemUse& use, const AimedAt& aim) -> Outcome
{
    // A bad cell is refused before anything changes, so creatures already called go on waiting for
    // a better one.
    if (aim.Cell && !CombatPlacement::AcceptsSummon(_state.Board.Grid, *aim.Cell))
        return Outcome::Refused;
    // The call holds only for the same user, item and round. While it holds, CanUse isn't asked
    // again, because the first creature has used up the item and the pack may hold no other.
    const bool areCalled = _called.left > 0 && _called.by == &user && _called.objectId == use.ObjectId &&
                           _called.round == _state.Log.Round;
    if (!areCalled) {
        if (!CanUse(user, use))
            return Outcome::Refused;
        Sound(use);
        _called = {&user, use.ObjectId, _state.Log.Round, use.Count};
        Logger::For<FightItems>().LogDebug("Summon armed: {0} x creature {1}; waiting for a tile.", use.Count,
                                           use.Creature);
    }
    if (!aim.Cell)
        return Outcome::GoesOn;
    if (!_helpers.Call(use.Creature, *aim.Cell))
        return Outcome::Done;
    // Only the first creature finds left still equal to Count, so one item pays for all. With a
    // Count of 3, the first placing spends the item and leaves 2, the second leaves 1, and the
    // third leaves 0 and returns Done.
    if (_called.left == use.Count)
        Spend(user, use.ObjectId);
    return --_called.left > 0 ? Outcome::GoesOn : Outcome::Done;
}

bool FightItems::RouteAll(const Combatant& user)
{
    bool anybody = false;
    for (const CombatantPtr& enemy : _state.Encounter.OpponentsOf(user)) {
        if (enemy->IsDead())
            continue;
        enemy->Set(CombatantFlags::Fleeing);
        anybody = true;
    }
    return anybody;
}

void FightItems::Sound(const CombatItemUse& use) const
{
    _state.ShowEffect({.Sound = use.SoundId}, nullptr, nullptr);
}

void FightItems::Spend(const Combatant& user, int objectId)
{
    InventoryConsume::TryConsumeOne(*_fighters.PackOf(user), objectId, *_state.Session->Containers.ObjectInfo());
}

} // namespace Quillmere
