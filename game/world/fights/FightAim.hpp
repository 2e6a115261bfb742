#pragma once

#include "game/world/fights/FightBoard.hpp"

#include <variant>

namespace Quillmere {

struct CombatPanelContent;
class Fight;

/// What the next click of the player is for.
namespace Armed {
struct Nothing {}; // blows and steps
struct Look {};
struct Shot {
    int QuarrelKind = 0;
};
struct Spell {
    int Id = 0;
    int Power = 0;
    CombatantPtr LooksLike; // of a decoy that only needs its place; null for all other spells
};
struct Thing {
    int ObjectId = 0; // something to throw, or a thing whose helpers need places
};
using Any = std::variant<Nothing, Look, Shot, Spell, Thing>;
} // namespace Armed

/// The aim of the member who waits for an order: what is armed, where the player points, and what he sees of both.
class FightAim {
public:
    /// The fight outlives it.
    explicit FightAim(const Fight& fight) : _fight(fight) {}

    void Arm(Armed::Any armed);
    const Armed::Any& What() const { return _armed; }
    /// Null when something else is armed.
    template <class T>
    const T* As() const
    {
        return std::get_if<T>(&_armed);
    }
    bool IsArmed() const { return !As<Armed::Nothing>(); }
    /// Whether helpers whom a thing has called need places.
    bool PlacesHelpers() const;
    /// The name of the spell, or of shooting. Empty for anything else.
    std::string Name() const;

    /// A cursor that buttons move is shown everywhere, and a close look goes to the fighter below it.
    void SetCursor(std::optional<BoardCell> cell, bool isByButtons);
    /// None for a cursor that follows the pointer.
    std::optional<BoardCell> ButtonCursor() const { return _cursorIsByButtons ? _cursor : std::nullopt; }

    /// The fighter whom a click there means. May be null.
    Combatant* Under(BoardCell cell) const;
    bool TakesCell(BoardCell cell) const;
    /// Whether a spell can go to a fighter, or to a cell.
    bool Takes(const Armed::Spell& spell, const Combatant& acting, const Combatant* who, BoardCell cell) const;
    bool IsLivingEnemy(const Combatant& who) const;

    /// The chance of the armed shot or spell, in percent. None for an enemy whom it can't hit.
    std::optional<int> HitChance(const Combatant& enemy) const;
    /// Null while the last order is carried out, and after the end. Empty in a foe's turn.
    std::shared_ptr<const CombatPanelContent> Panel(const Combatant* pointedAt) const;
    std::vector<FightBoard::Mark> MarkedCells() const;

private:
    const Combatant* Acting() const;
    int TargetingOf(const Armed::Spell& spell) const;
    bool HasShotAt(const Combatant& acting, const Combatant& target) const;
    bool IsInReach(const Combatant& acting, const Combatant& who) const;
    int PreviewedQuarrel(const Combatant& acting, int selected) const;
    std::optional<ArenaOverlayKind> RingFor(const Combatant& acting, BoardCell cell) const;

    const Fight& _fight;
    Armed::Any _armed;
    std::optional<BoardCell> _cursor;
    bool _cursorIsByButtons = false;
};

} // namespace Quillmere
