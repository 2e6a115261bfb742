#pragma once

#include "game/combat/rules/board/CombatArenaPlacement.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/world/fights/PlacedEncounter.hpp"

namespace Quillmere {

class IArena;
class IPreferencesService;
class WorldRuntime;
struct FightFiles;

/// Finds the ground for a fight: where the party stands, whether there is room, and which cells are closed.
class FightGround {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IPreferencesService> Preferences;
        std::shared_ptr<IArena> Arena;
        std::function<WorldRuntime&()> World;
    };
    explicit FightGround(Needs needs) : _needs(std::move(needs)) {}

    /// Turns or moves the party to where the fight will be. False, and nothing changes, when there is no room.
    bool TakePlaceFor(const PlacedTrigger& trigger, const ZoneTriggers::Encounter& encounter, const FightFiles& files);
    /// A test for whether a cell lies on open land. Empty without a zone.
    CellTest OpenGround(const FightFiles& files) const;
    /// Closes the cells on which nobody can stand, except in dungeons. Not for the boards of traps.
    void LayOut(CombatGrid& grid, const FightFiles& files) const;

    // These three also advance the clock for the step that led to the fight
    /// Moves the party away from the encounter, to the side from which it came.
    void Flee(const PlacedTrigger& trigger, const ZoneTriggers::Encounter& encounter);
    /// When there is no fight after all: puts the party back where it was before a trap moved it.
    void TakeBack();
    /// Leaves the party where it has fought.
    void Stay();

private:
    struct Pose {
        std::int32_t X = 0, Y = 0;
        std::int16_t Rotation = 0;
        bool FollowsRoad = false; // ends where there is none
    };
    Pose LandingAt(const LandingPosition& landing, const TileTriggers& tile) const;
    Pose Now() const;
    void MoveTo(Pose pose) const;
    bool HasRoom(const FightFiles& files) const;
    CombatArenaPlacement Placement(const FightFiles& files) const;

    const Needs _needs;
    std::optional<Pose> _sprungFrom; // where the party was before a trap moved it
};

} // namespace Quillmere
