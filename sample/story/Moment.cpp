/*
 * Turns world positions into cells, picks out the items worth remembering, and moves a moment
 * between rooms and the world. Dropping all other items keeps moments equal when they differ in
 * nothing that matters.
 */
#include "sample/story/Moment.hpp"

#include "game/rules/party/PicklockAttempt.hpp"
#include "game/rules/party/PicklockDrop.hpp"
#include "sample/world/Place.hpp"

namespace Quillmere::Sample {

namespace {

constexpr int LampSalt = 60;

} // namespace

Cell CellAt(std::int64_t x, std::int64_t y)
{
    return {x / Place::CellSize, y / Place::CellSize};
}

int LockOf(int item)
{
    return PicklockAttempt::LockScoreForKeyKind(item - PicklockDrop::KeyObjectIdBase);
}

std::string PlaceName(int zone, Cell cell)
{
    return fmt::format("{}/{},{}:{},{}", zone, cell.first / CellsPerTile, cell.second / CellsPerTile,
                       cell.first % CellsPerTile, cell.second % CellsPerTile);
}

bool Moment::Counts(int item)
{
    return item == LampSalt || item == Rope || LockOf(item) > 0;
}

bool Moment::Take(int item)
{
    // An item already held still returns true, though the set doesn't change.
    if (Counts(item))
        goods.insert(item); // one is enough
    return Counts(item);
}

void Moment::GoInto(int newScene, int newLetter)
{
    scene = newScene;
    letter = newLetter;
}

void Moment::Arrive(const Location& at)
{
    GoInto(0, 0);
    zone = at.ZoneNumber;
    cell = {at.X * CellsPerTile + at.XOffset, at.Y * CellsPerTile + at.YOffset};
}

void Moment::Arrive(const TeleportDestination& flight)
{
    // Zone 255 keeps the party's place. The room comes second, because arriving at a place clears
    // it.
    constexpr int nowhere = 255;
    if (flight.Location.ZoneNumber != nowhere)
        Arrive(flight.Location);
    if (flight.GdsNumber > 0)
        GoInto(flight.GdsNumber, flight.GdsLetter);
}

std::string Moment::Name() const
{
    std::string name = fmt::format("chapter {}, ", chapter);
    // Letter 1 becomes 'A', so scene 3 with letter 2 reads "room 3B". Emptied chests and open
    // doors aren't named, so different moments can share a name.
    name += scene > 0 ? fmt::format("room {}{}", scene, static_cast<char>('@' + letter)) : PlaceName(zone, cell);
    if (!flags.empty())
        name += fmt::format(", flags {}", fmt::join(flags, " "));
    if (!goods.empty())
        name += fmt::format(", goods {}", fmt::join(goods, " "));
    return name;
}

} // namespace Quillmere::Sample
