/*
 * Writes the outcome of a fight to the session in two steps. Store stages the enemies' records and
 * abilities, places their bodies in the zone and stamps the time of the encounter. ReleaseMembers
 * puts fallen party members back on their feet and takes the fight's effects off them and their
 * items. Store has to come first, because it does nothing once HasEnded is set, and
 * CombatRuntime::Leave sets that before it calls ReleaseMembers.
 */
#include "game/combat/fight/FightAftermath.hpp"

#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/fight/FightState.hpp"
#include "game/combat/fight/Fighters.hpp"
#include "game/combat/rules/CombatPersistence.hpp"
#include "game/core/session/EncounterRoster.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/log/Logger.hpp"
#include "game/rules/items/RuntimeContainer.hpp"

namespace Quillmere {

void FightAftermath::Store()
{
    if (_state.HasEnded) // the session may have another game now
        return;
    GameSession& session = *_state.Session;
    std::vector<DirtyCombatantEdit> fighters;
    std::vector<DirtyRosterActorEdit> abilities;
    for (const CombatantPtr& enemy : _state.Encounter.Enemies) {
        // An enemy without a slot has no place in the roster, so nothing of him is staged. One
        // with a slot but no combat record still has his abilities stored.
        if (!enemy->ActorSlot)
            continue;
        if (const SaveGameCombatData* record = session.Roster.CombatRecordOf(*enemy->ActorSlot))
            fighters.push_back({*enemy->ActorSlot, CombatStatePersistence::WithLiveState(*record, *enemy)});
        abilities.push_back({*enemy->ActorSlot, enemy->Stats});
    }
    session.Roster.StageCombatantEdits(fighters);
    session.Roster.StageRosterActorEdits(abilities);
    StoreBodies();
    session.FoughtTimes.Stamp(_state.EncounterNumber, static_cast<std::uint32_t>(session.Progress.GameTimeIn2Seconds));
}

void FightAftermath::StoreBodies()
{
    const CombatArenaPlacement arena = _state.Placement();
    if (arena.CellSize < 1)
        return;
    EncounterObjectStates& states = _state.Session->EncounterActorStates;
    const CellTest isOpen = _state.Host->OpenGround();
    for (const CombatantPtr& body : _state.Encounter.Enemies) {
        const auto index = _state.StateIndexOf(*body);
        // An enemy with DeathOrder 0 was down before this fight, and keeps the place that is
        // stored for him.
        const bool fellBefore = body->Staging.DeathOrder == 0;
        if (!index || !body->LeavesBody() || fellBefore)
            continue;
        // The test is true for a cell that is taken: closed ground, or another body. The new cell
        // is stored at once, so later bodies see it. If two bodies share a cell, the first has to
        // move, and the second then no longer finds it there.
        body->Cell = CombatEndPersistence::FreeTileFrom(body->Cell, [&](BoardCell cell) {
            const auto liesThere = [&](const Combatant* other) {
                return other != body.get() && other->Cell == cell && other->LeavesBody();
            };
            return (isOpen && !isOpen(cell)) || std::ranges::any_of(_state.Encounter.AllCombatants(), liesThere);
        });
        // Underground a body lies where its monster stood before the fight. Monsters of an ambush stood nowhere.
        EncounterObjectStates::Entry entry = states[*index];
        // With a place from before, only KindState changes underground, and the old offsets and
        // facing stay. Elsewhere the entry is built from the cell's centre, relative to the zone
        // address's corner: a centre at x 64800 with the corner at 64000 gives an offset of 800.
        const bool hadPlace =
            entry.Kind() == EncounterObjectStates::KindRoaming || entry.Kind() == EncounterObjectStates::KindBody;
        if (!_state.Board.Grid.Underground() || !hadPlace) {
            const auto [x, y] = arena.CentreOf(body->Cell);
            entry = {.WorldXOffset = static_cast<std::int32_t>(x - _state.Address.CornerX),
                     .WorldYOffset = static_cast<std::int32_t>(y - _state.Address.CornerY),
                     .Facing =
                         static_cast<std::int16_t>(CombatEndPersistence::FacingFor(body->FacingOctant, arena.Heading))};
        }
        entry.KindState = EncounterObjectStates::StateOf(EncounterObjectStates::KindBody);
        states.Write(*index, entry);
    }
}

void FightAftermath::ReleaseMembers()
{
    int downed = 0;
    for (const CombatantPtr& member : _state.Encounter.Party) {
        // The party's side can also hold fighters who aren't members, and these have nothing to be
        // stored here.
        if (!member->IsPartyMember())
            continue;
        // Health, stamina and the Dead flag are set before WriteBack, or the session would get the
        // member as dead.
        if (member->IsDead() || member->Health < 1) {
            member->Health = 1;
            member->Stamina = 0;
            member->Clear(CombatantFlags::Dead);
            downed++;
        }
        _fighters.WriteBack(*member);
        EndSpellsOn(*member);
    }
    Logger::For<FightAftermath>().LogInformation("Combat left: {Downed} party member(s) walked out downed.", downed);
}

void FightAftermath::EndSpellsOn(const Combatant& member)
{
    using enum ItemFlags;
    // This flag marks the items to be cleaned. An item that is Poisoned but lacks it keeps its
    // poison.
    constexpr ItemFlags usedInAnger = Unknown4;
    constexpr ItemFlags ends = usedInAnger | Poisoned | Flaming | IronBlazed | Frosted | Enhanced1 | Enhanced2;
    _state.Session->Party.ClearStatModifiersWithFlags(member.Character, ActorStatModifiers::SpellStatusFlags);
    const RuntimeContainerPtr pack = _fighters.PackOf(member);
    // The conditional yields a copy of the list of pointers, so Changed can't disturb the loop,
    // while the items themselves are still the pack's own. A null pack gives an empty list.
    for (const RuntimeItemPtr& item : pack ? pack->Items : std::vector<RuntimeItemPtr>()) {
        if (!item->Has(usedInAnger))
            continue;
        item->Clear(ends);
        pack->Changed();
    }
}

} // namespace Quillmere
