/*
 * Searches all moments that can follow from a saved game, then finds those from which the end is
 * out of reach. DeadEnds takes one moment at a time and hands it to Visit in a room or to Walk in
 * the world. Their helpers put each outcome into the shared set _next, which DeadEnds empties
 * before each moment and reads after it. On the way, _met, _touched and _talk gather what the
 * party has come to. Unseen reports the rest, so it has to run after DeadEnds.
 */
#include "sample/story/Walker.hpp"

#include "game/dialogue/rules/DialogBranchWalker.hpp"
#include "game/dialogue/rules/DialogFile.hpp"
#include "game/records/ChapterData.hpp"
#include "game/records/FixedObjectAccess.hpp"
#include "game/records/FixedObjectSet.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/saves/SaveGameZoneContainerData.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/records/world/DefFamily.hpp"
#include "game/resources/world/TriggerSearch.hpp"
#include "game/rules/party/PicklockAttempt.hpp"
#include "game/rules/party/PicklockDrop.hpp"

namespace Quillmere::Sample {

namespace {

// A moment counts as the end once its chapter is above this, that is, at 10.
constexpr int LastChapter = 9;
constexpr int LastPlayed = 2; // after this chapter only the last one follows
constexpr int TownZone = 15;  // the zone in which saves keep the goods of rooms
// A door's variant is added to this: variant 12 is open if flag 7012 is set.
constexpr int DoorFlags = 7000;

bool IsThere(const SaveGameContainerData& thing, int chapter)
{
    return chapter >= thing.Location.MinChapter && chapter <= thing.Location.MaxChapter;
}

/// Takes all goods of a shop, a chest or a pack. False when none of them opens a way.
bool TakeAll(const SaveGameContainerData& thing, Moment& now)
{
    // `|=` calls Take for every item, where `||` would stop taking after the first that matters.
    bool matters = false;
    for (const auto& item : std::span(thing.Items).first(thing.NumberOfItems))
        matters |= now.Take(item.ObjectId);
    return matters;
}

/// The cell x, y of the tile on which `cell` lies.
Cell OnTileOf(Cell cell, int x, int y)
{
    // Subtracting the remainder gives the tile's corner, from which x and y are counted.
    return {cell.first - cell.first % CellsPerTile + x, cell.second - cell.second % CellsPerTile + y};
}

/// The entry of a definition file, or an empty one.
template <class Entry>
Entry RecordOf(const IResourceProvider& files, const TileEventTrigger& trigger)
{
    const auto definitions = files.GetResource<DefFamilyFile<Entry>>(Entry::Kind.File);
    // Entry numbers count from 0, so one equal to the number of records is already past the end.
    const bool isThere = trigger.EntryNumber < definitions->Records.size();
    return isThere ? definitions->Records[trigger.EntryNumber].Payload : Entry();
}

/// Who travels in a chapter, by the dialogue that sets it up.
std::set<int> PartyOf(int chapter, const IResourceProvider& files)
{
    constexpr int setUp = 2000023;
    const DialogFile talks(files.GetResource<Dialog>("DIAL_Z20.DDX"));
    std::set<int> party;
    // Runs the dialogue's actions with every key but the chapter at 0. Each change of party
    // replaces the one before, so the last one counts.
    DialogBranchWalker::ExecuteActions(
        talks, talks.ById(setUp), [&](int key) { return key == GlobalKeys::Chapter ? chapter : 0; },
        [&](const DialogEntry& entry) {
            for (const DialogActionPtr& action : entry.Actions)
                if (const auto* named = dynamic_cast<const ChangePartyAction*>(action.get()))
                    party = {named->Member1, named->Member2, named->Member3};
        });
    return party;
}

} // namespace

Walker::Walker(const IResourceProvider& files)
    : _files(files), _talk(files), _country(files),
      _things(files.GetResource<FixedObjectSet>("OBJFIXED.DAT")->Containers)
{
    // _touched holds pointers into _things, so nothing may be added to or removed from it after
    // this constructor.
    const auto save = files.GetResource<SaveGame>("STARTUP.GAM");
    for (const auto& zone : save->Data.value().ZoneContainerStateData.Zones)
        _things.insert(_things.end(), zone.Containers.begin(), zone.Containers.end());
}

// Defined here because the header only declares SaveGameContainerData, and destroying _things
// needs the whole type.
Walker::~Walker() = default;

std::vector<Moment> Walker::DeadEnds(const SaveGameData& start)
{
    // Moments are played in the order in which they are found, and the list grows while the loop
    // runs.
    std::vector<Moment> moments{Begin(start)};
    std::map<Moment, std::set<Moment>> before{{moments.front(), {}}}; // the moments that lead to each moment
    std::vector<Moment> good;                                         // moments from which the end can be reached
    for (std::size_t i = 0; i < moments.size(); i++) {
        // A copy, because push_back below can move the list while the moment is still in use.
        const Moment now = moments[i];
        if (now.chapter > LastChapter) {
            good.push_back(now);
            continue;
        }
        _next.clear();
        now.scene > 0 ? Visit(now) : Walk(now);
        for (const Moment& next : _next) {
            // `before` also tells which moments are known. The way from `now` is noted even to a
            // known moment, or the search backwards would miss it.
            const auto [known, isNew] = before.try_emplace(next);
            known->second.insert(now);
            if (isNew)
                moments.push_back(next);
        }
    }
    // Goes backwards from the ends: if A leads to B and B to an end, B is added first and then A.
    // If no end was reached, nothing is found and all moments are returned.
    std::set<Moment> found(good.begin(), good.end());
    for (std::size_t i = 0; i < good.size(); i++)
        for (const Moment& earlier : before[Moment(good[i])])
            if (found.insert(earlier).second)
                good.push_back(earlier);
    // The rest keep their order, so the first one returned was also found first.
    std::erase_if(moments, [&](const Moment& moment) { return found.contains(moment); });
    return moments;
}

Moment Walker::Begin(const SaveGameData& save) const
{
    const SaveGameStateData& state = save.StateData;
    Moment now{.chapter = state.ChapterNumber,
               .zone = state.CurrentZoneNumber,
               .cell = CellAt(state.PositionX, state.PositionY)};
    // A flag that the save doesn't have counts as not set.
    const auto isSet = [&](int flag) { return state.TryGetGlobalValue(flag).value_or(0) != 0; };
    for (int flag = FirstStoryFlag; flag <= LastStoryFlag; flag++)
        if (isSet(flag))
            now.flags.insert(flag);
    // Only shared keys and the packs of those who travel in this chapter count. A pack without an
    // owner is looked up as -1.
    const std::set<int> party = PartyOf(now.chapter, _files);
    for (const auto& zone : save.ZoneContainerStateData.Zones)
        for (const SaveGameContainerData& pack : zone.Containers)
            if (pack.ContainerType == SaveGameContainerType::SharedKeys ||
                party.contains(pack.OwnerCharacterIndex().value_or(-1)))
                TakeAll(pack, now);
    for (const SaveGameContainerData& thing : _things)
        if (const auto door = FixedObjectAccess::DoorVariant(&thing); door && isSet(DoorFlags + *door))
            now.open.insert(CellAt(thing.Location.X, thing.Location.Y));
    return now;
}

void Walker::Visit(const Moment& now)
{
    // Scene 3 with letter 1 is read from GDS3A.DAT. Without such a file, the party goes straight
    // back to the world.
    const std::string name = fmt::format("GDS{}{}.DAT", now.scene, static_cast<char>('@' + now.letter));
    if (!_files.CanProvideResource(name))
        return Leave(now, 0);
    const auto room = _files.GetResource<GdsScene>(name);
    // The outcomes of this talk are dropped: the ways on start from `now`, by leaving or by a
    // hotspot.
    _talk.Hold(room->SceneDialogId, now, [](const Moment&, bool) {});
    Leave(now, room->NextSceneLetter);
    for (const GdsHotspot& spot : room->Hotspots)
        if (std::ranges::count(spot.HiddenInChapters, now.chapter) == 0 &&
            Holds(spot.VisibilityGate.get(), now) != false)
            Use(spot, now);
}

/// Goes into another room, or with 0 out of the town.
void Walker::Leave(Moment now, int letter)
{
    // Scene and letter become 0 together, which stands for the world. The cell was kept all along,
    // so the party comes out where it went in.
    now.GoInto(letter > 0 ? now.scene : 0, std::max(letter, 0));
    _next.insert(now);
}

void Walker::Use(const GdsHotspot& spot, const Moment& now)
{
    constexpr int toRoom = 4, goods = 5, endsChapter = 15;
    _talk.Hold(spot.ExamineDialogId, now, [](const Moment&, bool) {});
    // The action follows each outcome of the talk, so it builds on what that outcome changed.
    _talk.Hold(spot.ActionDialogId, now, [&](Moment next, bool) {
        if (spot.ActionCode == toRoom)
            return Leave(next, spot.NextSceneLetter);
        if (spot.ActionCode == endsChapter)
            return EndChapter(next);
        // Shelves of a room lie in zone 15, with the scene as X and the letter as Y. They aren't
        // marked as emptied, so a rope that was used up can be had here again.
        if (spot.ActionCode == goods)
            for (const SaveGameContainerData& shelf : _things)
                if (const auto& at = shelf.Location; at.Zone == TownZone && at.X == now.scene && at.Y == now.letter)
                    TakeAll(shelf, next);
        _next.insert(next);
    });
}

void Walker::EndChapter(Moment now)
{
    now.chapter++;
    // Past the last chapter no start is read, and the moment goes on as an end. Otherwise the new
    // number picks the file: after chapter 1 comes CHAP2.DAT.
    if (now.chapter <= LastChapter) {
        now.Arrive(_files.GetResource<ChapterStartData>(fmt::format("CHAP{}.DAT", now.chapter))->StartLocation);
        now.goods.erase(Rope); // the rope may stay in the pack of a member who leaves
    }
    _next.insert(now);
}

void Walker::Walk(const Moment& now)
{
    const Country::Region& region = _country.RegionOf(now);
    // Moves to the lowest cell of the region and does nothing else, as that moment gets its own
    // turn. With (4, 7) as the lowest, arrivals at (5, 7) and (6, 7) both lead there, and the
    // region is played once instead of once a cell.
    if (const Cell first = *region.cells.begin(); now.cell != first) { // a region counts as a single place
        Moment there = now;
        there.cell = first;
        _next.insert(there);
        return;
    }
    // Crossing uses up the rope, so each crossing needs another one.
    if (now.goods.contains(Rope))
        for (const auto& [cell, pit] : region.pits)
            if (const auto across = _country.AcrossPit(now.zone, cell, pit)) {
                Moment over = now;
                over.cell = *across;
                over.goods.erase(Rope);
                _next.insert(over);
            }
    // Each trigger and thing starts from the same `now`. Chains of them arise when the moments
    // they lead to are played in turn.
    for (const auto& [trigger, cell] : region.met)
        Fire(*trigger, cell, now);
    for (const SaveGameContainerData& thing : _things)
        if (const Cell cell = CellAt(thing.Location.X, thing.Location.Y);
            thing.Location.Zone == now.zone && region.Reaches(cell) && IsThere(thing, now.chapter))
            Touch(thing, cell, now);
}

void Walker::Fire(const TileEventTrigger& trigger, Cell cell, const Moment& now)
{
    // Noted by type and entry number, before the type is looked at, so types without a case below
    // count as met too.
    _met.emplace(trigger.Type, trigger.EntryNumber);
    switch (trigger.Type) {
    case TileEventType::Town:
        return Enter(RecordOf<DefTownEntry>(_files, trigger), cell, now);
    case TileEventType::Bkgr:
        return Enter(RecordOf<DefBkgrEntry>(_files, trigger), cell, now);
    case TileEventType::Dial:
        return Hear(RecordOf<DefDialEntry>(_files, trigger).DialogId, now);
    case TileEventType::Bloc:
        return Hear(RecordOf<DefBlocEntry>(_files, trigger).DialogId, now);
    case TileEventType::Comb:
        return Flee(RecordOf<DefCombEntry>(_files, trigger), cell, now);
    // Besides the four landings of Flee, a trap has a primary one, which gives a moment of its
    // own.
    case TileEventType::Trap: {
        const auto trap = RecordOf<DefTrapEntry>(_files, trigger);
        Stand(trap.LandingPrimary, cell, now);
        return Flee(trap, cell, now);
    }
    case TileEventType::Zone: {
        const auto crossing = RecordOf<DefZoneEntry>(_files, trigger);
        Hear(crossing.DialogId1, now);
        Hear(crossing.DialogId2, now);
        // The crossing starts from `now`, apart from the outcomes of the two talks, which are
        // moments on this side.
        Moment next = now;
        next.Arrive(crossing.Location);
        _next.insert(next);
        return;
    }
    default:
        return;
    }
}

void Walker::Hear(std::uint32_t dialog, const Moment& now)
{
    // The answer makes no difference here; only what the talk changed in the moment goes on.
    _talk.Hold(static_cast<int>(dialog), now, [&](const Moment& next, bool) { _next.insert(next); });
}

void Walker::Enter(const DefBkgrEntry& house, Cell cell, const Moment& now)
{
    // With no, the party stays outside but keeps what the talk changed. With yes, it enters the
    // room with letter 1, which is 'A'.
    _talk.Hold(static_cast<int>(house.DialogId), now, [&](Moment next, bool yes) {
        // The low byte is x and the high byte is y: 0x0E0C puts the party on cell (12, 14) of the
        // trigger's tile.
        if (yes && house.DoApproachWalk != 0)
            next.cell = OnTileOf(cell, house.ApproachTileOffset & 0xFF, house.ApproachTileOffset >> 8);
        if (yes)
            next.GoInto(house.GdsSceneNumber, 1);
        _next.insert(next);
    });
}

// Gives the moments after a fight: those from its two talks, in which the party stays in place,
// and one for each of the four landings, whatever side the party came from.
template <class Fight>
void Walker::Flee(const Fight& fight, Cell cell, const Moment& now)
{
    Hear(fight.DialogId1, now);
    Hear(fight.DialogId2, now);
    for (const auto* place : {&fight.LandingDir1, &fight.LandingDir2, &fight.LandingDir4, &fight.LandingDir8})
        Stand(*place, cell, now);
}

void Walker::Stand(const LandingPosition& place, Cell cell, Moment now)
{
    // Fine positions are measured within the tile, so dividing by the cell size gives the cell on
    // it.
    now.cell = OnTileOf(cell, place.FineX / Place::CellSize, place.FineY / Place::CellSize);
    _next.insert(now);
}

void Walker::Touch(const SaveGameContainerData& thing, Cell cell, const Moment& now)
{
    if (now.open.contains(cell)) { // a door, which can be shut from both sides
        Moment shut = now;
        shut.open.erase(cell);
        // The shut door's cell can't be stood in, and its two sides may now be apart, so each gets
        // a moment. A door at (20, 5) leaves the party at (19, 5) or (21, 5).
        for (const int side : {-1, 1}) {
            shut.cell = {cell.first + side, cell.second};
            _next.insert(shut);
        }
        return;
    }
    // 0 stands for no lock. A key fits only if its number equals the lock's, and it is kept after
    // opening.
    const int lock = thing.LockData ? thing.LockData->Difficulty : 0;
    const auto fits = [&](int item) { return LockOf(item) == lock; };
    if (lock > 0)
        BreakKeys(lock, now);
    if (lock == 0 || std::ranges::any_of(now.goods, fits))
        Open(thing, cell, now);
}

/// Loses keys that don't fit a lock, as can happen.
void Walker::BreakKeys(int lock, const Moment& now)
{
    constexpr int leastSkill = 5;
    for (const int item : now.goods) {
        // Passes over items that are no keys, the key that fits, and keys whose threshold at this
        // skill is below 0. Each other key is lost in a moment of its own, so losing two takes two
        // turns.
        if (LockOf(item) == 0 || LockOf(item) == lock ||
            PicklockAttempt::KeyBreakThreshold(item - PicklockDrop::KeyObjectIdBase, leastSkill) < 0)
            continue;
        Moment broken = now;
        broken.goods.erase(item);
        _next.insert(broken);
    }
}

void Walker::Open(const SaveGameContainerData& thing, Cell cell, Moment now)
{
    // Noted only on opening, so a locked thing for which no key ever turns up is reported by
    // Unseen.
    _touched.insert(&thing);
    // With a door nothing is taken or said. The next turn finds a wider region, because the set of
    // open doors has changed.
    if (_country.IsDoor(now.zone, cell)) {
        now.open.insert(cell);
        _next.insert(now);
        return;
    }
    // A hotspot sets off the triggers on its cell of the thing's tile. They start from the moment
    // before the goods are taken.
    if (const auto& story = thing.EncounterData; story && story->HasHotspotSet()) {
        const Cell under = OnTileOf(cell, story->HotspotX, story->HotspotY);
        for (const TileEventTrigger* trigger : _country.TriggersAt(now.chapter, now.zone, under))
            Fire(*trigger, under, now);
    }
    // Marked only if something in it opens a way, so that other chests don't multiply the moments.
    // The mark also keeps a rope that was used up from being taken from the same chest twice.
    if (!now.emptied.contains(cell) && TakeAll(thing, now))
        now.emptied.insert(cell);
    // Comes after the taking, so every outcome of the talk already has the goods.
    _talk.Hold(thing.DialogData ? static_cast<int>(thing.DialogData->DialogId) : 0, now, [&](Moment next, bool yes) {
        if (yes && thing.EncounterData && thing.EncounterData->GdsNumber > 0)
            next.GoInto(thing.EncounterData->GdsNumber, thing.EncounterData->GdsLetter);
        _next.insert(next);
    });
}

std::vector<std::string> Walker::Unseen() const
{
    std::vector<std::string> unseen = _talk.Unheard();
    // Left out are things in other zones, things that first appear after chapter 2, and containers
    // of the type Free.
    for (const SaveGameContainerData& thing : _things)
        if (const auto& at = thing.Location; (at.Zone == 1 || at.Zone == 2) && at.MinChapter <= LastPlayed &&
                                             thing.ContainerType != SaveGameContainerType::Free &&
                                             !_touched.contains(&thing))
            unseen.push_back(fmt::format("the thing at {}", PlaceName(at.Zone, CellAt(at.X, at.Y))));
    // An entry met in one place counts as met wherever it is placed. One never met is listed for
    // each place.
    ForEachTrigger(_files, [&](const FoundTrigger& placed) {
        const auto& [type, number] = std::pair(placed.Trigger.Type, placed.Trigger.EntryNumber);
        if (placed.Chapter <= LastPlayed && !_met.contains({type, number}))
            unseen.push_back(fmt::format("{} {} in {}", ToText(type), number, placed.File));
    });
    return unseen;
}

} // namespace Quillmere::Sample
