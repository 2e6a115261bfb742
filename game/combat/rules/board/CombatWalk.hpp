#pragma once

#include "game/combat/rules/board/CannonLine.hpp"

namespace Quillmere {

struct Combatant;

/// A fighter walks over the board, step by step like in the old game: straight to the goal, and round what stands in
/// the way only by a side step. A fighter who starts next to a diamond pushes it. Each cell may hurt, and kill.
///
///     CombatWalk walk(board);
///     walk.OnHazard = [&](Combatant& walker, const CombatWalk::Hazard& hazard) { ... };
///     walk.Walk(hero, {3, 4}, hero.Speed);
///
/// The marks on the grid follow when the walk is over. The walker keeps his way for the drawing.
class CombatWalk {
public:
    static constexpr int CrystalDamage = 100;
    static constexpr int CrystalGroundSoundId = 69;
    static constexpr int TileTrapSoundId = 29;

    enum class HazardKind { CrystalGround, TileTrap, CannonShot };
    struct Hazard {
        HazardKind Kind{};
        BoardCell Cell;
        int Damage = 0;   // 0 for a cannon's shot, which hits like a spell
        BoardCell Source; // the cannon
    };
    struct Shove {
        PushResult Result{};
        int ElementId = 0;
        BoardCell From;
        BoardCell To;
        std::vector<BoardCell> FiredRun;           // the beam that was set off
        std::vector<CannonLine::Shot> CannonShots; // of cannons into whose line it came
    };
    struct WalkResult {
        bool Arrived = false;
        bool PathClear = false; // nothing barred the last step
        bool Shoved = false;    // tried to push something
    };

    explicit CombatWalk(TrapPuzzle& board) : _board(board) {}

    // Called in the middle of a walk. All may be absent
    std::function<void(Combatant& walker, const Hazard&)> OnHazard;
    std::function<void(Combatant& walker, const Shove&)> OnShove; // only for the first of a walk
    CellTest HoldsLiveCombatant;

    WalkResult Walk(Combatant& walker, BoardCell to, int speed);
    /// Along a way from CombatPaths.
    WalkResult WalkPath(Combatant& walker, std::span<const BoardCell> path);
    /// Walks to a cell beside the target. None when the attacker can reach none; then he stays.
    std::optional<WalkResult> MeleeApproach(Combatant& attacker, BoardCell target, int speed);

    // What would happen, without hazards
    struct ProbeResult {
        bool Arrived = false;
        bool PathClear = false; // a diamond that can be pushed bars no way
    };
    /// `trace` gets all cells, from the first one on.
    static ProbeResult Probe(const CombatGrid& grid, BoardCell from, BoardCell to, int speed,
                             std::vector<BoardCell>* trace = nullptr);
    /// The cell to which MeleeApproach goes.
    static std::optional<BoardCell> ApproachSide(const CombatGrid& grid, BoardCell from, BoardCell target, int speed);
    /// Whether there is a way, however many turns it takes. For laying out boards.
    static bool CellReaches(const CombatGrid& grid, BoardCell from, BoardCell to);

private:
    Shove Push(BoardCell from, BoardStep by);
    void MeetHazards(Combatant& walker) const;
    void Report(Combatant& walker, HazardKind kind, int damage, BoardCell source) const;

    TrapPuzzle& _board;
};

} // namespace Quillmere
