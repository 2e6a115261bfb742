/*
 * Declares the service through which the world reaches its encounters. The inline methods hand
 * their call straight to ZoneMonsters or EncounterFates; the others add checks, story values and
 * flows that last over several frames. LoadZone comes first, because opening a fight reads the
 * files that it loads, and LeaveZone abandons a fight that is still running.
 */
#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "game/combat/fight/FightFiles.hpp"
#include "game/combat/fight/FightState.hpp"
#include "game/world/fights/EncounterFates.hpp"
#include "game/world/fights/FightServices.hpp"
#include "game/world/fights/IEncounters.hpp"

namespace Quillmere {

class IHotspotService;
class PartyMovement;
class RuntimeContainer;
class FightInView;

/// The monsters of the zone: where they are, what the player learns of them from afar, and how a fight begins and ends.
class Encounters final : public IEncounters, public OwnsFlows {
public:
    // Initialisers by name must keep this order of fields, as the language demands.
    struct Needs {
        FightServices Game;
        std::shared_ptr<ZoneMonsters> Monsters;
        std::shared_ptr<FightInView> Fights;
        std::shared_ptr<IResourceProviderService> Resources;
        // A function, so that the service is looked up when needed and not when Encounters is
        // built.
        std::function<IHotspotService&()> Triggers;
        std::function<PartyMovement*()> Party; // gives null without a zone
        // The type is qualified because the field has the same name.
        Quillmere::Dice Dice;
    };
    explicit Encounters(Needs needs) : _needs(std::move(needs)) {}

    void LoadZone(std::shared_ptr<const ZoneTriggers> zone) override;
    void LeaveZone() override;
    bool EnoughGroundToFight(const PlacedTrigger& trigger) override;
    bool StartCombat(const PlacedTrigger& trigger) override;

    PlacedActors PlaceEncounterActors() override { return _needs.Monsters->Place(); }
    void InvalidatePlacement() override { _needs.Monsters->Invalidate(); }
    bool ResyncEncounterChunk() override { return _needs.Monsters->FollowParty(); }
    bool OnStepSizeChanged(int step, int turn) override { return _needs.Monsters->OnStepSizeChanged(step, turn); }

    void HintEncounter(EncounterClick click) override;
    void LootCorpse(EncounterClick click) override;
    bool CampIsWatched() const override { return _needs.Monsters->CanSeeCamp(); }
    void RearmEncounter(int encounter) override { _needs.Game.Fates->Rearm(encounter); }
    int ResolveEncounters(int encounter) override;

private:
    std::optional<PlacedEncounter> EncounterOf(const PlacedTrigger& trigger) const;
    // Empty when no fight can open. Changes the story and rolls dice, so it is no mere query.
    std::optional<FightOpening> OpeningOf(const PlacedEncounter& encounter);
    TrapPuzzle BoardOf(int encounter) const;
    bool PartyHasTheDrop(int encounter);
    Task<> MeetAsync(PlacedEncounter encounter, FightOpening opening);
    Task<bool> FightAsync(PlacedEncounter encounter, FightOpening opening); // true when the party has won
    void Say(int dialog);
    Task<> SearchAsync(std::shared_ptr<RuntimeContainer> body);

    const Needs _needs;
    // Built from _needs, so it must stay declared below it.
    const TriggerFlags _flags{_needs.Game.Session};
    std::shared_ptr<const FightFiles> _files; // null before the first zone
    // Gives the tokens by which a flow notices that its zone was left.
    CancelSource _zone;
};

} // namespace Quillmere
