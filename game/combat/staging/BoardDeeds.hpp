#pragma once

#include "engine/base/Random.hpp"
#include "game/combat/fight/FightState.hpp"
#include "game/combat/rules/shots/ThrownRockFlight.hpp"
#include "game/combat/staging/BoardFigures.hpp"
#include "game/combat/staging/Telling.hpp"

#include <set>

namespace Quillmere {

class ITravelScreen;

/// Lets one see and hear what has been done on a board, each thing in its turn: blows and what flies, what comes down
/// with it, the numbers, the falls, and who runs away.
///
/// Whatever lacks its pictures is over at once; the sounds, the numbers and the falls come all the same.
class BoardDeeds final : public Component {
public:
    BoardDeeds(std::shared_ptr<const FightBoard> board, std::shared_ptr<ITravelScreen> screen,
               Handle<WorldCamera> viewer)
        : _board(std::move(board)), _screen(std::move(screen)), _viewer(std::move(viewer))
    {
    }

    /// All who stand where they act from strike, shoot or cast.
    void Act();
    /// All that the fighters have left to be shown. Everybody is in his place.
    void Show();
    /// The caster turns to his foe and raises his hands for a spell. Ends when they are up.
    Task<> PoseAsync(CombatantPtr caster, CombatantPtr foe);

    /// By how much a fighter who runs away misses the straight way; 65536 is a full turn. Draws two rolls.
    static int Deflection(const Dice& rnd);

private:
    /// What a fighter does.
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
    std::set<const Combatant*> _awaited; // something is on its way to them
};

} // namespace Quillmere
