#pragma once

#include "engine/tasks/Completion.hpp"
#include "game/world/fights/FightAim.hpp"
#include "game/world/fights/FightPlans.hpp"

namespace Quillmere {

struct FightServices;

/// Carries out the player's orders in the members' turns, or lets the members act by themselves.
class FightHand final : public OwnsFlows {
public:
    /// The fight must outlive this object.
    explicit FightHand(Fight& fight);

    Task<> TakeTurnAsync(CombatantPtr member);
    /// The dialogue to show when the party has run away; 0 while it fights.
    int Flight() const { return _flight; }
    /// Closes the menus, and drops the shot, spell or thing that the next click was for.
    void PutAway();

    // Clicks and the pointer
    void Click(CombatantPtr who, bool isPrimary);
    void Click(BoardCell cell);
    void SetCursor(std::optional<BoardCell> cell, bool isByButtons = false) { _aim.SetCursor(cell, isByButtons); }
    void Face(BoardCell cell);

    // For the enhanced display
    Signal<> Asked; // a member waits for an order, perhaps for another one in the same turn
    /// The member who waits for an order. Null while one is carried out.
    CombatantPtr Waiting() const;
    void Command(CombatCommand command);
    void Inspect(CombatantPtr enemy);
    void OpenPack();
    void ShowSheet(); // costs no turn
    bool MembersActAlone() const { return _membersActAlone; }
    void TakeOver() { _membersActAlone = false; }
    void DropAim();
    FightPlans Plans;

    // For the screen
    const FightAim& Aim() const { return _aim; }
    /// The member who waits for an order or carries one out. Null in all other turns.
    CombatantPtr Acting() const;
    /// The member whose portrait and numbers show.
    CombatantPtr Shown() const { return _resolving && _membersActAlone ? _resolving : Acting(); }
    std::shared_ptr<const CombatPanelContent> Panel(CombatantPtr pointedAt) const;

private:
    using Order = std::function<Task<>()>;

    void Connect();
    void LetMembersAct();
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
    std::optional<CombatCommand> _waiting; // obeyed once the members no longer act by themselves
    bool _isObeying = false;
    FightAim _aim{_fight};
    bool _membersActAlone = false;
    int _turn = 0; // counts the members' turns
    int _flight = 0;
    CombatantPtr _resolving; // the last member who acted by himself
};

} // namespace Quillmere
