#pragma once

#include "engine/base/Geometry.hpp"
#include "game/combat/rules/board/CombatArenaPlacement.hpp"
#include "game/combat/rules/board/TrapPuzzle.hpp"
#include "game/combat/view/BoardMarks.hpp"
#include "game/records/fights/RosterIdentity.hpp"

namespace Quillmere {

class CombatRuntime;
class TurnMarks;
struct Combatant;
using CombatantPtr = std::shared_ptr<Combatant>;

/// What is drawn of a fight. Points are in world units; 65536 is a full turn.
class FightBoard {
public:
    using Point = CombatArenaPlacement::Point;

    explicit FightBoard(std::shared_ptr<CombatRuntime> fight);

    const std::shared_ptr<CombatRuntime> Fight;
    const std::shared_ptr<TurnMarks> Marks; // shown in the enhanced look only
    /// Whether the current turn is played in the enhanced look. Never changes during a turn.
    bool IsEnhanced = false;

    // Cells
    CombatArenaPlacement Placement() const;
    Vec3 PlaceOf(BoardCell cell) const; // the cell's centre, in scene units
    Vec3 PlaceAt(Vec2 cells) const;     // a place measured in cells: (0.5, 0.5) is the centre of the first
    std::optional<BoardCell> CellAt(Vec3 place) const;

    // What stands on the cells
    struct Fighter {
        CombatantPtr Who;
        RosterIdentity Identity;
        int Creature = 0; // the kind of creature whose pictures are drawn
        Point Place;
        std::uint16_t Facing = 0;
        bool IsDown = false;

        bool operator==(const Fighter&) const = default;
    };
    /// In the fight's order, without those who can't be drawn or have left no body.
    std::vector<Fighter> Fighters() const;
    CombatantPtr Find(RosterIdentity identity) const; // may be null
    std::uint16_t FacingOf(int octant) const;

    struct Prop {
        int ElementId = 0;
        BoardCell Cell;
        Point Place;
        std::uint16_t Facing = 0; // for cannons, where they aim

        bool operator==(const Prop&) const = default;
    };
    /// The obstacles that rise when a trap begins. While they rise, the grid doesn't have their terrain yet, so
    /// `terrainAt` must give it.
    std::vector<Prop> Props(const std::function<CombatTerrain(BoardCell)>& terrainAt = {}) const;

    struct Effect {
        int Shape = 0; // number of the model in COMBAT.TBL
        Point Place;

        bool operator==(const Effect&) const = default;
    };
    /// Walls and traps that spells have left.
    std::vector<Effect> Effects() const;
    /// The beam through a cell of a trap, from crystal to crystal. The cell itself is always included.
    std::vector<Point> CrystalRunThrough(BoardCell cell) const;

    // What is drawn over the ground
    struct Line {
        ArenaOverlayKind Kind{};
        Point From, To;

        bool operator==(const Line&) const = default;
    };
    /// The edges of the board, and the beams between crystals.
    std::vector<Line> Outline() const;
    /// The palette entry for the edges of the board. None when the zone has no such colour.
    std::optional<int> OutlinePen() const;
    /// Rings round the acting fighter's cell, and round the cell at which the player points.
    std::vector<Line> Rings() const;

    struct Mark {
        ArenaOverlayKind Kind{};
        BoardCell Cell;

        bool operator==(const Mark&) const = default;
    };
    std::function<std::vector<Mark>()> RingedCells; // may be empty
};

} // namespace Quillmere
