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

/// Lets the player see what an action would do before it is done. It turns the pointer, fingers, keys and what a
/// display tells into orders for one fight, and gives the display its picture.
class EnhancedCombatController {
public:
    /// The display outlives it. With a finger, the first tap chooses and the second one acts.
    EnhancedCombatController(std::shared_ptr<Fight> fight, ICombatHud& hud, bool isTouch);
    EnhancedCombatController(const EnhancedCombatController&) = delete;

    const std::shared_ptr<Fight> Of;

    /// A display may show something else now.
    Signal<> Changed;
    /// Null when the fight is over. What has just happened is told when one has seen it.
    std::shared_ptr<const CombatHudModel> Model(int logLines);
    /// How much of the fight's log that is. A line's time begins when this is first asked.
    std::size_t RevealedLines();

    enum class TurnState { TheirTurn, Ready, Forecast, Acting };
    TurnState State() const;
    /// A shot, a spell or a thing waits for its target: clicks on the board go to it.
    bool Picking() const;
    const HeldAction& Held() const { return _held; }

    // On the board
    /// What lies under the pointer or the finger.
    void Point(std::optional<BoardCell> cell, std::optional<RosterIdentity> who);
    /// A foe is pointed at in the display's list, not on the board.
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
    /// Whether it is one of the fight's keys, by its old scan code. All others belong to somebody else.
    bool Key(int scancode);

private:
    // Null while nobody waits for an order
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
    HeldAction& _held; // of them
    struct Focus {
        std::optional<BoardCell> Cell;
        std::optional<RosterIdentity> Who;
        bool IsRow = false; // of the display's list, not of the board
    } _focus;

    std::size_t _linesShown = 0;
    std::optional<double> _linesCameAt;
};

} // namespace Quillmere
