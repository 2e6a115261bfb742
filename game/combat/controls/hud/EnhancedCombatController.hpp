#pragma once

#include "engine/base/Signal.hpp"
#include "game/combat/controls/hud/HoldRules.hpp"
#include "game/records/fights/EnhancedCombatLayout.hpp"
#include "game/records/fights/RosterIdentity.hpp"

namespace Quillmere {

class Fight;
class FightHand;
class ICombatHud;
struct Combatant;
struct CombatHudModel;

/// Shows the player what an action would do before it is done. Turns the pointer, fingers, keys and the presses that a
/// display tells of into orders for one fight, and gives the display its model.
class EnhancedCombatController {
public:
    /// The display outlives the controller. With fingers the first tap chooses and the second one acts.
    EnhancedCombatController(std::shared_ptr<Fight> fight, ICombatHud& hud, bool isTouch);
    EnhancedCombatController(const EnhancedCombatController&) = delete;

    const std::shared_ptr<Fight> Of;

    /// The model may have changed.
    Signal<> Changed;
    /// Null when the fight is over. The log tells of things once the player has seen them.
    std::shared_ptr<const CombatHudModel> Model(int logLines);
    /// How many lines of the log the player may read. The time of a line begins when this is first asked.
    std::size_t RevealedLines();

    enum class TurnState { TheirTurn, Ready, Forecast, Acting };
    TurnState State() const;
    /// A shot, a spell or a thing waits for its target: clicks on the board go to it.
    bool Picking() const;
    const HeldAction& Held() const { return _held; }

    // On the board
    /// The cell and the fighter under the pointer or the finger.
    void Point(std::optional<BoardCell> cell, std::optional<RosterIdentity> who);
    /// The player points at a foe in the display's list, not on the board.
    bool PointsAtRow() const { return _focus.IsRow; }
    void Primary(bool shift);
    void Middle();
    void Secondary();
    void LongPress();

    // Elsewhere
    void Confirm();
    void Cancel();
    void Stone(CombatCommand command, bool isKey = false);
    void SwitchTo(ForecastAction action);
    /// Takes a key, by its old scan code. False for a key that isn't the fight's.
    bool Key(int scancode);

private:
    // Null while no member waits for an order
    const Combatant* Acting() const;
    const Combatant* Ready() const;
    std::optional<EnemyIndex> LivingFoe() const;
    HoldRules::Moment Now() const;
    std::optional<CombatForecast> ForecastOf(const Combatant& acting, ForecastAction action) const;
    std::optional<CombatForecast> Current() const;

    void Set(const HeldAction& held);
    void Hold(HoldRules::Next next);
    void Act();
    void Do(const HeldAction& order);
    void Begin();
    std::optional<EnemyIndex> StruckLast(const Combatant& acting) const;
    void AnswerPick();
    void ShootOrCast(const Combatant& acting);
    void Describe(CombatCommand command) const;
    void PointAtFoe(std::optional<EnemyIndex> foe);
    void ShowSheet();

    FightHand& _hand;
    const Fight& _fight;
    const bool _isTouch;
    const EnhancedCombatLayout _layout;
    std::vector<Connection> _heard;

    FightPlans& _plans;
    HeldAction& _held; // of the plans
    struct Focus {
        std::optional<BoardCell> Cell;
        std::optional<RosterIdentity> Who;
        bool IsRow = false; // in the display's list, not on the board
    } _focus;

    std::size_t _linesShown = 0;
    std::optional<double> _linesCameAt;
};

} // namespace Quillmere
