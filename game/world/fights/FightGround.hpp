#pragma once

#include "game/combat/rules/board/CombatArenaPlacement.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/world/fights/PlacedEncounter.hpp"

namespace Quillmere {

class IArena;
class IPreferencesService;
class WorldRuntime;
struct FightFiles;

/// Where the party stands for a fight, whether there is room, and what the board is like.
class FightGround {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<IPreferencesService> Preferences;
        std::shared_ptr<IArena> Arena;
        std::function<WorldRuntime&()> World;
    };
    explicit FightGround(Needs needs) : _needs(std::move(needs)) {}

    /// Turns or moves the party to where the fight will be. Without room nothing changes, and the result is false.
    bool TakePlaceFor(const PlacedTrigger& trigger, const ZoneTriggers::Encounter& encounter, const FightFiles& files);
    /// Closes the cells on which nobody can stand. The boards of dungeons and traps stay as they are.
    void LayOut(CombatGrid& grid, const FightFiles& files) const;
    // Each of these also ends the step that led into the fight
    /// Leads the party away, to the side from which it came.
    void Flee(const PlacedTrigger& trigger, const ZoneTriggers::Encounter& encounter);
    /// Puts the party back where it was before a trap threw it elsewhere: there is no fight.
    void TakeBack();
    /// Leaves the party where it has fought, unless the land refuses its step.
    void Stay();

private:
    struct Pose {
        std::int32_t X = 0, Y = 0;
        std::int16_t Rotation = 0;
    };
    static Pose LandingAt(const LandingPosition& landing, const TileTriggers& tile);
    Pose Now() const;
    void MoveTo(Pose pose) const;
    bool HasRoom(const FightFiles& files) const;
    CellTest OpenGround(const FightFiles& files) const;
    CombatArenaPlacement Placement(const FightFiles& files) const;

    const Needs _needs;
    std::optional<Pose> _sprungFrom; // where the party was before a trap threw it elsewhere
};

} // namespace Quillmere
