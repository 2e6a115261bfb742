/*
 * Brings extra combatants onto the party's side while a fight runs. Call and PlaceDecoy check for
 * room first and build a fresh combatant, and both end in Join, which alone lists it in the party
 * and marks its cell. A refusal returns null before Join, so a half-made helper is never listed.
 */
#include "game/combat/fight/FightHelpers.hpp"

#include "game/combat/fight/FightState.hpp"
#include "game/combat/fight/Fighters.hpp"
#include "game/log/Logger.hpp"
#include "game/rules/spells/SpellCasting.hpp"

namespace Quillmere {

bool FightHelpers::HasRoom() const
{
    return _state.Encounter.Party.size() < SpellCasting::CombatActorSlots;
}

Combatant* FightHelpers::Call(int creature, BoardCell cell)
{
    constexpr int noRoomDialog = 145;
    if (!HasRoom()) {
        Logger::For<FightHelpers>().LogInformation("Summon refused: the fight already holds {Count} actors.",
                                                   _state.Encounter.Party.size());
        _state.Host->ShowDialog(noRoomDialog);
        return nullptr;
    }
    const auto helper = std::make_shared<Combatant>();
    helper->Creature = creature;
    helper->Flags = CombatantFlags::AiSummon;
    if (!Fighters(_state).RollAbilities(*helper)) {
        Logger::For<FightHelpers>().LogWarning(
            "Summon of creature {Creature} has no MONSTXX template ({Template}); nothing spawned.", creature, creature);
        return nullptr;
    }
    return Join(helper, cell);
}

Combatant* FightHelpers::PlaceDecoy(const Combatant& of, int rounds, BoardCell cell)
{
    ActiveSpellEffectPool& effects = _state.Encounter.Effects;
    // The decoy needs a free effect slot as well as room, because the spell registered on it is
    // what ends it.
    if (!HasRoom() || effects.InUse() == ActiveSpellEffectPool::Capacity)
        return nullptr;
    const auto decoy = std::make_shared<Combatant>();
    decoy->Creature = of.Creature;
    decoy->Health = decoy->Stamina = 1;
    effects.Register(*decoy, SpellIds::VeilOfMurk, 0, rounds); // the spell keeps the decoy from acting, and ends it
    return Join(decoy, cell);
}

Combatant* FightHelpers::Join(const CombatantPtr& helper, BoardCell cell)
{
    constexpr int arrivalCue = 58;
    helper->Cell = cell;
    helper->FacingOctant = CombatEncounter::PartyDeployFacing;
    _state.Encounter.Party.push_back(helper);
    _state.Board.Grid.SetOccupied(cell, true);
    _state.ShowEffect({.Sound = arrivalCue}, nullptr, helper.get());
    // The party list shares ownership of the helper, so the plain pointer stays good for as long
    // as he is listed there.
    return helper.get();
}

} // namespace Quillmere
