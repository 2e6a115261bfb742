#pragma once

#include "engine/base/Random.hpp"
#include "game/combat/fight/FightState.hpp"
#include "game/combat/rules/shots/ThrownRockFlight.hpp"
#include "game/combat/staging/BoardFigures.hpp"
#include "game/combat/staging/Telling.hpp"

#include <set>

namespace Quillmere {

class ITravelScreen;

/// Shows what the fighters have done, one thing after another.
class BoardDeeds final : public Component {
public:
    BoardDeeds(std::shared_ptr<const FightBoard> board, std::shared_ptr<ITravelScreen> screen,
               Handle<WorldCamera> viewer)
        : _board(std::move(board)), _screen(std::move(screen)), _viewer(std::move(viewer))
    {
    }

    /// Shows the attacks of all fighters who needn't walk first.
    void Act();
    /// Shows everything that waits in the fighters' Staging. They must have finished walking.
    void Show();
    /// Shows what has happened to a fighter in a place of his way. Ends when he can walk on.
    Task<> MeetAsync(CombatantPtr who, CombatantStaging::Stop met);
    /// Turns the caster to his foe and shows him raising his hands. Ends when they are up.
    Task<> PoseAsync(CombatantPtr caster, CombatantPtr foe);

    /// The angle by which a fleeing fighter strays from the straight way; 65536 is a full turn.
    static int Deflection(const Dice& rnd);

private:
    struct Deed {
        std::optional<CreatureAnimationKind> Blow;
        int Runs = 1;
        std::vector<int> Cues; // heard when the arm is down, and a missile leaves
        int Flight = 0;        // the missile's picture; 0: nothing flies
        ThrownRockFlight::Start Arc;
        std::optional<Vec2> MissEnd;
        CombatantPtr Target;
    };
    Deed Take(Combatant& who) const;
    Task<> ActAsync(CombatantPtr who, Deed deed);
    Task<> StrikeAsync(CombatantPtr who, Deed deed);
    Task<> ShootAsync(CombatantPtr who, Deed deed);
    Task<> FlyAsync(CellFlight flight);
    Task<> LandAsync(std::vector<CombatantPtr> struck);
    void Arrive(const CombatantPtr& at);
    void Land(Combatant& who);
    void ShowNumber(Combatant& who);
    Task<> FallAsync(CombatantPtr who, int rung);
    Task<> RunOffAsync(CombatantPtr who);
    bool IsSeen(Vec3 place) const;

    BoardFigures& Figures() const { return *Object().Find<BoardFigures>(); }
    Telling& Order() const { return *Object().Find<Telling>(); }

    const std::shared_ptr<const FightBoard> _board;
    const std::shared_ptr<ITravelScreen> _screen;
    const Handle<WorldCamera> _viewer;
    std::set<const Combatant*> _awaited; // fighters whom a missile will reach
    double _numberEnds = 0;              // when the latest number has gone, in seconds
};

} // namespace Quillmere
