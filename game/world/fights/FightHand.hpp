#pragma once

#include "engine/tasks/Completion.hpp"
#include "game/world/fights/FightAim.hpp"
#include "game/world/fights/FightPlans.hpp"

namespace Quillmere {

struct FightServices;

/// The player's part in a fight. He commands by stones and by clicks at fighters and cells, and is heard when it is the
/// turn of a member. He may also leave the turns to the members.
class FightHand final : public OwnsFlows {
public:
    /// The fight outlives it.
    explicit FightHand(Fight& fight);

    Task<> TakeTurnAsync(CombatantPtr member);
    /// The dialogue with which the party has run away. 0: the party is here.
    int Flight() const { return _flight; }
    /// Closes the menus. Nothing stays armed.
    void PutAway();

    // Clicks and the pointer
    void Click(CombatantPtr who, bool isPrimary);
    void Click(BoardCell cell);
    void SetCursor(std::optional<BoardCell> cell, bool isByButtons = false) { _aim.SetCursor(cell, isByButtons); }
    void Face(BoardCell cell);

    // For displays that first show what an order would do
    Signal<> Asked; // a member waits for an order, perhaps for the next one of his turn
    /// The member who waits for an order. Null while one is carried out.
    CombatantPtr Waiting() const;
    void Command(CombatCommand command);
    void Inspect(CombatantPtr enemy);
    void OpenPack();
    void ShowSheet(); // which costs no turn
    bool LeavesItToThem() const { return _leavesItToThem; }
    void TakeItBack() { _leavesItToThem = false; }
    void DropAim();
    FightPlans Plans;

    // For the screen
    const FightAim& Aim() const { return _aim; }
    /// The member who waits for an order or carries one out. Null in all other turns.
    CombatantPtr Acting() const;
    /// The member whose face and numbers show, also while he acts by himself. May be null.
    CombatantPtr Shown() const { return _resolving && _leavesItToThem ? _resolving : Acting(); }
    std::shared_ptr<const CombatPanelContent> Panel(CombatantPtr pointedAt) const;

private:
    using Order = std::function<Task<>()>;

    void Connect();
    void LeaveItToThem();
    void OpenMenu();
    Task<Order> NextOrderAsync();

    Task<> ObeyAsync(CombatCommand command);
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
    void Disarm();

    struct Target {
        CombatantPtr Who; // null: the ground
        BoardCell Cell;
        bool IsPrimary = true;
    };
    Task<> ClickAsync(Target at);
    // A click, by what is armed
    Task<> Do(Armed::Nothing, Target at);
    Task<> Do(Armed::Look, Target at);
    Task<> Do(Armed::Shot shot, Target at);
    Task<> Do(Armed::Spell spell, Target at);
    Task<> Do(Armed::Thing thing, Target at);

    int PortraitOf(const Combatant& member) const;

    Fight& _fight;
    const std::shared_ptr<const FightServices> _game;
    std::vector<Connection> _heard;
    Completion<Order> _orders;
    std::optional<CombatCommand> _waiting; // for when the members have stopped acting by themselves
    bool _isObeying = false;
    FightAim _aim{_fight};
    bool _leavesItToThem = false;
    int _flight = 0;
    CombatantPtr _resolving; // the member who acts by himself
};

} // namespace Quillmere
