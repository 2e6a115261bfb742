#include "game/combat/fight/FightAftermath.hpp"

#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/fight/FightState.hpp"
#include "game/combat/fight/Fighters.hpp"
#include "game/combat/rules/CombatPersistence.hpp"
#include "game/combat/rules/board/CombatArenaPlacement.hpp"
#include "game/core/session/EncounterRoster.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionPlace.hpp"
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
    GameSession& session = *_state.Session;
    const GameSession& game = session;
    if (!_state.Address.IsKnown() || _state.Files->CellSize < 1)
        return;
    const CombatArenaPlacement arena{game.Place.PositionX, game.Place.PositionY, game.Place.Rotation,
                                     _state.Files->CellSize};
    const auto leavesBody = [](const Combatant& c) { return c.Death == DeathOutcome::LeavesCorpse; };
    for (const CombatantPtr& body : _state.Encounter.Enemies) {
        const int place = body->RosterPlace ? static_cast<int>(*body->RosterPlace) : -1;
        if (!leavesBody(*body) || place < 0 || place >= EncounterActorPersistence::SlotsPerRecord)
            continue;
        body->Cell = CombatEndPersistence::FreeTileFrom(body->Cell, [&](BoardCell cell) {
            return std::ranges::any_of(_state.Encounter.AllCombatants(), [&](const Combatant* other) {
                return other != body.get() && other->Cell == cell && leavesBody(*other);
            });
        });
        // Underground a body lies where its monster stood before the fight. Monsters of an ambush stood nowhere.
        const int kind = game.EncounterActorStates[EncounterActorPersistence::StateIndex(
                                                       _state.Address.RefPair, _state.Address.RecordIndex, place)]
                             .Kind();
        const bool hadPlace = kind == EncounterObjectStates::KindRoaming || kind == EncounterObjectStates::KindStanding;
        const auto [x, y] = arena.CentreOf(body->Cell);
        session.EncounterActorStates.MarkPlaced(
            _state.Address.RefPair, _state.Address.RecordIndex, place,
            static_cast<int>(x - game.Place.WorldX() * WorldPlacement::TileSize),
            static_cast<int>(y - game.Place.WorldY() * WorldPlacement::TileSize),
            static_cast<std::int16_t>(CombatEndPersistence::FacingFor(body->FacingOctant, game.Place.Rotation)),
            _state.Board.Grid.Underground() && hadPlace);
    }
}

void FightAftermath::ReleaseMembers()
{
    int downed = 0;
    for (const CombatantPtr& member : _state.Encounter.Party) {
        if (!member->IsPartyMember())
            continue;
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
    constexpr ItemFlags usedInAnger = Unknown4;
    constexpr ItemFlags ends = usedInAnger | Poisoned | Flaming | IronBlazed | Frosted | Enhanced1 | Enhanced2;
    _state.Session->Party.ClearStatModifiersWithFlags(member.Character, ActorStatModifiers::SpellStatusFlags);
    const RuntimeContainerPtr pack = _fighters.PackOf(member);
    for (const RuntimeItemPtr& item : pack ? pack->Items : std::vector<RuntimeItemPtr>()) {
        if (!item->Has(usedInAnger))
            continue;
        item->Clear(ends);
        pack->Changed();
    }
}

} // namespace Quillmere
