#pragma once

#include "engine/tasks/Completion.hpp"
#include "game/world/fights/RunningFight.hpp"

#include <variant>

namespace Quillmere {

struct CombatPanelContent;

/// What the next click is for.
namespace Armed {
struct Nothing {}; // blows and steps
struct Look {};
struct Shot {
    int QuarrelKind = 0;
};
} // namespace Armed

/// The player's part in a fight. He commands by stones, clicks at fighters and cells, and is heard when it is the turn
/// of a member. He may also leave it to them.
class FightHand final : public OwnsFlows {
public:
    explicit FightHand(std::shared_ptr<RunningFight> fight);

    Task<> TakeTurnAsync(CombatantPtr member);
    /// The dialogue with which the party has run away. 0: it hasn't.
    int Flight() const { return _flight; }
    /// Its menu has opened.
    bool IsUnderWay() const { return _isUnderWay; }
    /// Closes the menus. Nothing stays armed.
    void PutAway();

    // Clicks and the pointer
    /// Whom a click there means. May be null.
    Combatant* Under(BoardCell cell) const { return _fight->Encounter().LiveCombatantAt(cell); }
    void Click(CombatantPtr who, bool isPrimary);
    void Click(BoardCell cell);
    void SetCursor(std::optional<BoardCell> cell) { _cursor = cell; }
    void Face(BoardCell cell);

    // What one sees of it
    bool IsArmed() const { return !std::holds_alternative<Armed::Nothing>(_armed); }
    /// Null when nobody waits for an order, nor acts by himself.
    CombatantPtr Acting() const;
    std::shared_ptr<const CombatPanelContent> Panel(CombatantPtr pointedAt);

private:
    using Order = std::function<Task<>()>;

    void Connect();
    void Hear(int actionId);
    void LeaveItToThem();
    void TakeItBack() { _leavesItToThem = false; }
    void OpenMenu();

    Task<> ObeyAsync(int actionId);
    Task<> ResolveTurnAsync(CombatantPtr member);
    Task<> ShowSheetAsync();
    Task<> OpenPackAsync();
    Task<> RunAwayAsync();
    Task<> GiveUpAsync();
    void ChooseQuarrel(int kind);
    void PutQuarrelsAway();

    void Act(const CombatantPtr& who, BoardCell cell, bool isPrimary);
    void ActWithBareHands(Combatant& acting, Combatant* who, BoardCell cell, bool isPrimary);
    Task<> ClickAsync(CombatantPtr who, BoardCell cell, bool isPrimary);
    bool HasShotAt(const Combatant& acting, const Combatant& target) const;
    bool IsLivingEnemy(const Combatant& who) const;
    int PortraitOf(const Combatant& member) const;
    std::vector<FightBoard::Mark> MarkedCells() const;

    const std::shared_ptr<RunningFight> _fight;
    const std::shared_ptr<const FightServices> _game = _fight->Game;
    std::vector<Connection> _heard;
    Completion<Order> _orders;
    int _waiting = 0; // a command for when they have stopped acting by themselves
    std::variant<Armed::Nothing, Armed::Look, Armed::Shot> _armed;
    bool _leavesItToThem = false;
    bool _isUnderWay = false;
    int _flight = 0;
    CombatantPtr _resolving; // who acts by himself
    CombatantPtr _pointedAt;
    std::optional<BoardCell> _cursor;
};

} // namespace Quillmere
