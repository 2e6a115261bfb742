#include "game/combat/rules/board/TrapPuzzle.hpp"
#include "game/resources/world/TriggerSearch.hpp"
#include "sample/writer/Check.hpp"

#include <set>

namespace Quillmere::Sample {

namespace {

/// Where a person stands on the board, and how the board looks by then.
struct Position {
    BoardCell cell;
    TrapPuzzle puzzle;
};

/// Whether a person can get out without stepping into a crystal's beam, pushing diamonds where it helps.
bool CanGetOut(const TrapPuzzle& puzzle, BoardCell start)
{
    std::vector<Position> positions{{start, puzzle}};
    std::set<std::vector<std::pair<int, int>>> seen; // places of the person and all diamonds
    for (std::size_t i = 0; i < positions.size(); i++) {
        const Position now = positions[i];
        if (now.cell.Row >= now.puzzle.ExitRow().value_or(CombatGrid::Height))
            return true;
        for (const BoardStep step : {BoardStep{1, 0}, {-1, 0}, {0, 1}, {0, -1}}) {
            Position next = now;
            next.cell = now.cell + step;
            if (next.puzzle.Grid.TerrainAt(next.cell) == CombatTerrain::Pushable)
                next.puzzle.TryPush(next.cell, step);
            if (next.puzzle.Grid.IsBlocked(next.cell) || next.puzzle.Grid.IsCrystal(next.cell))
                continue;
            std::vector<std::pair<int, int>> places{{next.cell.Column, next.cell.Row}};
            for (const TrapGridElement& element : next.puzzle.Elements)
                places.emplace_back(element.Cell.Column, element.Cell.Row);
            if (seen.insert(places).second)
                positions.push_back(std::move(next));
        }
    }
    return false;
}

} // namespace

// A trap isn't won before the first step, and can be
CHECKS(Traps)
{
    const auto traps = folder.files->GetResource<TrapData>("TRAPS.DAT");
    std::map<std::uint32_t, bool> underground;
    ForEachTrigger(*folder.files, [&](const FoundTrigger& placed) {
        if (placed.Trigger.Type == TileEventType::Trap)
            underground[placed.Trigger.EntryNumber] = placed.Zone == 2;
    });
    for (const auto& [number, isBelow] : underground) {
        if (traps->Encounters.at(number).Elements.empty())
            continue; // only somebody who lies in wait
        const TrapPuzzle puzzle(traps->Encounters.at(number).Elements, isBelow);
        for (const auto& start : puzzle.PartyStarts) {
            if (!start)
                found.faults.push_back(fmt::format("TRAPS.DAT: trap {} has no place for somebody", number));
            else if (start->Row >= puzzle.ExitRow().value_or(0))
                found.faults.push_back(fmt::format("TRAPS.DAT: trap {} is won at once", number));
            else if (!CanGetOut(puzzle, *start))
                found.faults.push_back(fmt::format("TRAPS.DAT: nobody gets out of trap {}", number));
        }
    }
}

} // namespace Quillmere::Sample
