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

/// Turns the player's input into orders for one fight, and makes the model that the enhanced display shows.
class EnhancedCombatController {
public:
    /// `hud` must outlive the controller. On a touch screen the first tap only chooses an action.
    EnhancedCombatController(std::shared_ptr<Fight> fight, ICombatHud& hud, bool isTouch);
    EnhancedCombatController(const EnhancedCombatController&) = delete;

    const std::shared_ptr<Fight> Of;

    Signal<> Changed;
    /// Null when the fight is over. `logLines` is how many lines of the log the display has room for.
    std::shared_ptr<const CombatHudModel> Model(int logLines);
    /// How many lines of the log may show. New ones wait until nothing moves on the board. Call this often, or they
    /// come late.
    std::size_t RevealedLines();

    enum class TurnState { TheirTurn, Ready, Forecast, Acting };
    TurnState State() const;
    /// Whether a shot, a spell or an item waits for its target.
    bool Picking() const;

    /// Tells what is under the pointer or the finger.
    void Point(std::optional<BoardCell> cell, std::optional<RosterIdentity> who);
    /// Whether the player points at a foe in the display's list, not on the board.
    bool PointsAtRow() const { return _focus.IsRow; }
    void Primary(bool shift);
    void Middle();
    void Secondary();
    void LongPress();

    void Confirm();
    void Cancel();
    /// Presses the button of a command.
    void Stone(CombatCommand command, bool isKey = false);
    void SwitchTo(ForecastAction action);
    /// `scancode` is that of the old keyboard. False leaves the key to the rest of the game.
    bool Key(int scancode);

private:
    // The member who waits for an order, or null. Ready is also null while the player picks a target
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
    void Aim(EnemyIndex foe);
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
    HeldAction& _held;
    struct Focus {
        std::optional<BoardCell> Cell;
        std::optional<RosterIdentity> Who;
        bool IsRow = false;
    } _focus;

    std::size_t& _linesShown;
    std::optional<double> _linesCameAt;
};

} // namespace Quillmere
