#pragma once

#include "game/combat/board/FightBoard.hpp"

#include <variant>

namespace Quillmere {

struct CombatPanelContent;
class Fight;

/// What the next click of the player is for.
namespace Armed {
struct Nothing {}; // a click strikes or walks
struct Look {};
struct Shot {
    int QuarrelKind = 0;
};
struct Spell {
    int Id = 0;
    int Power = 0;
    CombatantPtr LooksLike; // whom a decoy copies, once chosen; null for all other spells
};
struct Thing {
    int ObjectId = 0; // something to throw, or a thing that has called helpers
};
using Any = std::variant<Nothing, Look, Shot, Spell, Thing>;
} // namespace Armed

/// What the player has armed, where the player points, and what the screen shows of both.
class FightAim {
public:
    /// The fight must outlive this object.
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
    /// Whether the player chooses cells for the helpers whom a thing has called.
    bool PlacesHelpers() const;
    /// The name of the armed spell or thing, or the word for shooting. Empty for anything else.
    std::string Name() const;
    /// Whether the next click is for a free cell, not for a fighter.
    bool SeeksGround() const;
    /// What using it at the cell is called. Empty when nothing is armed.
    std::string ActionAt(BoardCell cell) const;

    /// `isByButtons`: touch buttons move the cursor. It then shows even where a click would do nothing.
    void SetCursor(std::optional<BoardCell> cell, bool isByButtons);
    /// None for a cursor that follows the pointer.
    std::optional<BoardCell> ButtonCursor() const { return _cursorIsByButtons ? _cursor : std::nullopt; }

    /// The fighter whom a click on the cell means: a fallen one for spells that seek bodies. May be null.
    Combatant* Under(BoardCell cell) const;
    bool TakesCell(BoardCell cell) const;
    /// Whether the spell can be cast at the fighter or, for spells that need no target, at the cell.
    bool Takes(const Armed::Spell& spell, const Combatant& acting, const Combatant* who, BoardCell cell) const;
    bool IsLivingEnemy(const Combatant& who) const;

    /// The chance of the armed shot or spell, in percent. None for an enemy whom it can't hit.
    std::optional<int> HitChance(const Combatant& enemy) const;
    /// The fight's panel. Null while the last order is carried out, and after the end; empty in an enemy's turn.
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
