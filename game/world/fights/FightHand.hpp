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
struct Spell {
    int Id = 0;
    int Power = 0;
    CombatantPtr LooksLike; // whose likeness only needs a place; null for all else
};
struct Thing {
    int ObjectId = 0; // of what one throws, or of what calls helpers who need places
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
    /// Closes the menus. Nothing stays armed.
    void PutAway();

    // Clicks and the pointer
    /// Whom a click there means. May be null.
    Combatant* Under(BoardCell cell) const;
    void Click(CombatantPtr who, bool isPrimary);
    void Click(BoardCell cell);
    /// One that buttons move is shown everywhere, and who is looked at stands there.
    void SetCursor(std::optional<BoardCell> cell, bool isByButtons = false);
    bool TakesCell(BoardCell cell) const;
    void Face(BoardCell cell);

    // By displays that show first what an order would do
    Signal<> Asked; // somebody waits for an order, perhaps for another one
    /// Who waits for an order. Null while one is carried out.
    CombatantPtr Waiting() const;
    void Command(int actionId); // as a stone gives it
    void Inspect(CombatantPtr enemy);
    void OpenPack();
    void ShowSheet(); // which costs no turn
    bool LeavesItToThem() const { return _leavesItToThem; }
    void TakeItBack() { _leavesItToThem = false; }
    /// Whatever waits for its target does so no more.
    void DropAim();

    // What one sees of it
    bool IsArmed() const { return !std::holds_alternative<Armed::Nothing>(_armed); }
    /// What waits for its target. Empty for nothing.
    std::string ArmedName() const;
    /// Of what waits for its target, in percent. None for whom it can't hit.
    std::optional<int> HitChance(const Combatant& enemy) const;
    /// Null when nobody waits for an order, nor acts by himself.
    CombatantPtr Acting() const;
    /// Whose face and numbers show: also while he acts by himself. May be null.
    CombatantPtr Shown() const { return _resolving && _leavesItToThem ? _resolving : Acting(); }
    std::shared_ptr<const CombatPanelContent> Panel(CombatantPtr pointedAt) const;

private:
    using Order = std::function<Task<>()>;

    void Connect();
    void LeaveItToThem();
    Task<> RefuseAutoAsync();
    void OpenMenu();
    Task<Order> NextOrderAsync();

    Task<> ObeyAsync(int actionId);
    Task<> ResolveTurnAsync(CombatantPtr member);
    Task<> ShowSheetAsync();
    Task<> OpenPackAsync();
    Task<> CastAsync(int amplifier);
    Task<> UseAsync(int objectId);
    void Escape();
    Task<> RunAwayAsync();
    Task<> GiveUpAsync();
    void ChooseQuarrel(int kind);
    void PutQuarrelsAway();
    int PreviewedQuarrel(const Combatant& acting, int selected) const;
    using Weapon = std::variant<Armed::Nothing, Armed::Look, Armed::Shot, Armed::Spell, Armed::Thing>;
    void Arm(Weapon armed);
    void Disarm();

    struct Aim {
        CombatantPtr Who; // null: the ground
        BoardCell Cell;
        bool IsPrimary = true;
    };
    Task<> ClickAsync(Aim aim);
    // By what is armed
    Task<> Do(Armed::Nothing, Aim aim);
    Task<> Do(Armed::Look, Aim aim);
    Task<> Do(Armed::Shot shot, Aim aim);
    Task<> Do(Armed::Spell spell, Aim aim);
    Task<> Do(Armed::Thing thing, Aim aim);

    bool HasShotAt(const Combatant& acting, const Combatant& target) const;
    /// Whether a spell can go there, or to him.
    bool Takes(const Armed::Spell& spell, const Combatant& acting, const Combatant* who, BoardCell cell) const;
    int TargetingOf(const Armed::Spell& spell) const;
    bool IsInReach(const Combatant& acting, const Combatant& who) const;
    std::optional<ArenaOverlayKind> RingFor(const Combatant& acting, BoardCell cell) const;
    bool IsLivingEnemy(const Combatant& who) const;
    int PortraitOf(const Combatant& member) const;
    std::vector<FightBoard::Mark> MarkedCells() const;

    const std::shared_ptr<RunningFight> _fight;
    const std::shared_ptr<const FightServices> _game = _fight->Game;
    std::vector<Connection> _heard;
    Completion<Order> _orders;
    int _waiting = 0; // a command for when they have stopped acting by themselves
    bool _isObeying = false;
    Weapon _armed;
    bool _leavesItToThem = false;
    int _flight = 0;
    CombatantPtr _resolving; // who acts by himself
    std::optional<BoardCell> _cursor;
    bool _cursorIsByButtons = false;
};

} // namespace Quillmere
