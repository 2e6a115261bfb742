#pragma once

#include "engine/base/Random.hpp"
#include "game/combat/fight/FightState.hpp"
#include "game/combat/rules/shots/ThrownRockFlight.hpp"
#include "game/combat/staging/BoardFigures.hpp"
#include "game/combat/staging/Telling.hpp"

#include <set>

namespace Quillmere {

class ITravelScreen;

/// Shows what the fighters have done, each thing in its turn: blows and what flies, what comes down with it, the
/// numbers, the falls, and who runs away.
///
/// A thing without pictures is over at once; its sounds, numbers and falls come all the same.
class BoardDeeds final : public Component {
public:
    BoardDeeds(std::shared_ptr<const FightBoard> board, std::shared_ptr<ITravelScreen> screen,
               Handle<WorldCamera> viewer)
        : _board(std::move(board)), _screen(std::move(screen)), _viewer(std::move(viewer))
    {
    }

    /// Shows blows, shots and casts of all fighters who stand where they act from.
    void Act();
    /// Shows all that the fighters have left to be shown. They are in their places.
    void Show();
    /// Turns the caster to his foe and lets him raise his hands for a spell. Ends when they are up.
    Task<> PoseAsync(CombatantPtr caster, CombatantPtr foe);

    /// By how much a fighter who runs away misses the straight way; 65536 is a full turn. Draws two rolls.
    static int Deflection(const Dice& rnd);

private:
    struct Deed {
        std::optional<CreatureAnimationKind> Blow;
        int Runs = 1;
        std::optional<int> Cue;
        int Flight = 0; // an effect; 0: nothing flies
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
    std::set<const Combatant*> _awaited; // fighters to whom something flies
};

} // namespace Quillmere
