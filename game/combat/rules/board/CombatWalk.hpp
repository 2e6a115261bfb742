#pragma once

#include "game/combat/rules/board/CannonLine.hpp"

namespace Quillmere {

struct Combatant;

/// Moves a fighter over the board as in the old game: straight towards the goal, with a side step round obstacles. If
/// the goal is a diamond beside him, he pushes it. Traps and cannons can hit him on each cell.
///
///     CombatWalk walk(board);
///     walk.OnHazard = [&](Combatant& walker, const CombatWalk::Hazard& hazard) { ... };
///     walk.Walk(hero, {3, 4}, hero.Speed);
///
/// The grid's occupied cells change when the walk is over. The walker's Staging.WalkedCells keeps the way, for the
/// screen to show.
class CombatWalk {
public:
    static constexpr int CrystalDamage = 100;
    static constexpr int CrystalGroundSoundId = 69;
    static constexpr int TileTrapSoundId = 29;

    enum class HazardKind { CrystalGround, TileTrap, CannonShot };
    struct Hazard {
        HazardKind Kind{};
        BoardCell Cell;
        int Damage = 0;   // 0 for a cannon's shot, which hits like a spell instead
        BoardCell Source; // the cannon's cell
    };
    struct Shove {
        PushResult Result{};
        int ElementId = 0;
        BoardCell From;
        BoardCell To;
        std::vector<BoardCell> FiredRun;           // the cells of the beam that the diamond set off
        std::vector<CannonLine::Shot> CannonShots; // shots at the cell to which the diamond was pushed
    };
    struct WalkResult {
        bool Arrived = false;
        bool PathClear = false; // nothing blocked the last step
        bool Shoved = false;    // the fighter tried to push something
    };

    explicit CombatWalk(TrapPuzzle& board) : _board(board) {}

    // Called during a walk. All may be empty
    std::function<void(Combatant& walker, const Hazard&)> OnHazard;
    std::function<void(Combatant& walker, const Shove&)> OnShove; // only for the first push of a walk
    CellTest HoldsLiveCombatant;

    WalkResult Walk(Combatant& walker, BoardCell to, int speed);
    /// `path` comes from CombatPaths.
    WalkResult WalkPath(Combatant& walker, std::span<const BoardCell> path);
    /// Walks towards a free cell beside the target. None when every way there is blocked; then the attacker stays.
    std::optional<WalkResult> MeleeApproach(Combatant& attacker, BoardCell target, int speed);

    // Forecasts, without hazards
    struct ProbeResult {
        bool Arrived = false;
        bool PathClear = false; // also true when a diamond has to be pushed
    };
    /// `trace` gets the cells of the way, beginning with `from`.
    static ProbeResult Probe(const CombatGrid& grid, BoardCell from, BoardCell to, int speed,
                             std::vector<BoardCell>* trace = nullptr);
    /// The cell to which MeleeApproach goes.
    static std::optional<BoardCell> ApproachSide(const CombatGrid& grid, BoardCell from, BoardCell target, int speed);
    /// Whether a fighter can get there at all, in any number of turns.
    static bool CellReaches(const CombatGrid& grid, BoardCell from, BoardCell to);

private:
    Shove Push(BoardCell from, BoardStep by);
    void MeetHazards(Combatant& walker) const;
    void Report(Combatant& walker, HazardKind kind, int damage, BoardCell source) const;

    TrapPuzzle& _board;
};

} // namespace Quillmere
