/*
 * Builds random starting points for play and writes them as saves. The constructor sorts the
 * places of the game's triggers by kind and loads the tables of objects and flights. Make then
 * loads a prepared save, may send it through Wear and Age, puts the party near a random place and
 * writes the result; Crowd may also change a tile of the game on disk. All chance comes from the
 * Random that is passed in, so one more or one fewer draw changes all that follows. TidyUp is due
 * after each Make, since _crowded remembers a single file.
 */
#include "tools/roam/Beginnings.hpp"

#include "engine/base/Files.hpp"
#include "game/combat/rules/CombatPersistence.hpp"
#include "game/core/saves/SaveGameWriter.hpp"
#include "game/core/saves/TestSaves.hpp"
#include "game/core/session/EncounterRoster.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/locations/rules/TeleportMenu.hpp"
#include "game/records/items/ItemIds.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/saves/SaveGameContainerType.hpp"
#include "game/records/state/GameTime.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"
#include "game/resources/world/TriggerSearch.hpp"
#include "game/rules/SpellPaletteEvents.hpp"
#include "game/rules/items/GroundContainerPool.hpp"
#include "game/rules/items/InventoryQuery.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/party/ConditionEngine.hpp"
#include "sample/world/Place.hpp"
#include "sample/writer/Triggers.hpp"
#include "tests/support/SampleGame.hpp"

namespace Quillmere::Roam {

constexpr int LastChapter = 2, EndOfStory = 9; // the chapters between them hold places that only tests need
constexpr std::uint8_t Spyglass = 7, WoodenChest = 102;

Beginnings::Beginnings()
{
    const auto files = ResourceProviderFactory::CreateResourceProvider(SampleGame());
    ForEachTrigger(*files, [this](const FoundTrigger& placed) {
        using enum TileEventType;
        if (placed.Chapter > EndOfStory)
            return;
        const TileEventTrigger& trigger = placed.Trigger;
        // Kept for Crowd, which draws from all of these, those of the test chapters included.
        _triggers.push_back(trigger);
        // The spot is the middle of the trigger's area, rounded down: cells 2 to 5 give cell 3.
        const Sample::Place place{placed.Zone, placed.TileX, placed.TileY, (trigger.StartX + trigger.EndX) / 2,
                                  (trigger.StartY + trigger.EndY) / 2};
        const Spot spot{placed.Zone, place.X(), place.Y(), placed.Chapter};
        // The chapter is tested first, so a town in chapter 3 goes to OfTests and not to Towns.
        _spots[placed.Chapter > LastChapter ? OfTests
               : trigger.Type == Town       ? Towns
               : trigger.Type == Bkgr       ? Buildings
               : trigger.Type == Comb       ? Fights
                                            : Others]
            .push_back(spot);
    });
    _kinds = files->GetResource<ObjectInfoSet>("OBJINFO.DAT");
    _flights = files->GetResource<TeleportDestinationSet>("TELEPORT.DAT");
    // Id 0 becomes temple 1, which is the number that Wear hands to VisitedFlagFor. Destinations
    // without a positive GdsNumber are left out.
    for (const TeleportDestination& flight : _flights->Destinations) {
        if (flight.Id <= TeleportDestinationSet::LastTempleDestinationId && flight.GdsNumber > 0)
            _temples.push_back(flight.Id + 1);
    }
}

/// Changes money, party, health and packs as after some days on the road.
void Beginnings::Wear(GameSession& session, Random& random) const
{
    for (const int temple : _temples)
        session.Story.SetGlobalFlag(TeleportMenu::VisitedFlagFor(temple), true);
    constexpr int purses[] = {30, 500, 5000, 50'000}, mostMembers = 3, mostSick = 60;
    session.Progress.PartyGold = purses[random.Next(std::size(purses))];
    std::vector<std::uint8_t> party;
    for (int member = 0; member < session.Party.Count(); member++)
        party.push_back(static_cast<std::uint8_t>(member));
    // Shuffles the members, so that the one to three who are asked for below aren't the same
    // people in the same order each time.
    for (std::size_t i = 0; i < party.size(); i++)
        std::swap(party[i], party[random.Next(static_cast<int>(party.size()))]);
    session.Party.SetActiveParty(1 + random.Next(mostMembers), party);

    // Drawn once for the whole party: either all active members are ill or weak, or none is made
    // so here. Which illness, and how bad, is drawn for each of them.
    const bool isIll = random.Next(2) == 0, isWeak = random.Next(4) == 0;
    for (const int member : session.Marching.ActivePartyIndices) {
        ActorStats& stats = *session.Party.StatsOf(member);
        if (isWeak) { // weak enough to lose the next fight
            stats[ActorAttribute::Stamina].Base = 0;
            stats[ActorAttribute::Health].Base = static_cast<std::uint8_t>(1 + random.Next(9));
        }
        // The draw ends at Count - 2, so the condition with the highest number is never picked
        // here. The rank is 0 to 59.
        if (isIll)
            session.Party.ConditionsOf(member)->Set(
                static_cast<ActorCondition>(random.Next(ActorConditions::Count - 1)), random.Next(mostSick));
        const RuntimeContainerPtr pack = session.Containers.GetActorInventory(member);
        // Capacity is tested again for each thing: a pack with one free slot that gets the
        // spyglass has no room left for the chest. A full pack also skips the draw.
        for (const std::uint8_t thing : {Spyglass, WoodenChest}) { // both let the party see the world from above
            if (std::cmp_less(pack->Items.size(), pack->Capacity) && random.Next(2) == 0)
                pack->Items.push_back(std::make_shared<RuntimeItem>(RuntimeItem{.ObjectId = thing}));
        }
        // Only pristine items wear, those just added included if they are pristine. The new value
        // runs from 1 up to PristineCondition itself, so some stay as they were.
        for (const RuntimeItemPtr& item : pack->Items) {
            if (item->Variable == InventoryQuery::PristineCondition)
                item->Variable = static_cast<std::uint8_t>(1 + random.Next(InventoryQuery::PristineCondition));
        }
        // The items were edited directly, so the pack is told once, after the last edit.
        pack->Changed();
    }
    const auto& members = session.Marching.ActivePartyIndices;
    // Needs a second member, so that somebody other than the one near death is left to go on.
    if (members.size() > 1 && random.Next(3) == 0) { // the last fight was too hard for one of them
        ActorStats& stats = *session.Party.StatsOf(members.back());
        ConditionEngine::Apply(*session.Party.ConditionsOf(members.back()), ActorCondition::NearDeath, 100,
                               &stats[ActorAttribute::Health], &stats[ActorAttribute::Stamina]);
    }
}

/// Lets weeks pass, as before an old save from the middle of a game: lamps and spells burn, potions work, and packs are
/// fuller.
void Beginnings::Age(GameSession& session, Random& random) const
{
    constexpr int longest = 80, hour = GameTime::UnitsPerHour;
    StoryProgress& progress = session.Progress;
    // The clock moves first, because the last rest, the ends of the modifiers and the times in
    // LeaveTraces are all reckoned from the new time. The rest then lies less than 20 hours back.
    progress.GameTimeIn2Seconds += random.Next(longest * GameTime::UnitsPerDay);
    progress.LastRestTicks = progress.GameTimeIn2Seconds - random.Next(20 * hour);
    // Gives a duration of up to six hours, not a point in time. The timers take it as it is, while
    // ExpiresAt below has to add the game time.
    const auto soon = [&] { return 1 + random.Next(6 * hour); };
    for (const int light : {0, 1, 2, 3}) {
        if (random.Next(2) == 0)
            session.Clock.ScheduleTimer(TimerType::Light, light, soon());
    }
    // Starts up to Count - 1 timers. The spells are drawn independently, so the same one can come
    // twice.
    for (int i = random.Next(SpellPaletteEvents::Count); i > 0; i--)
        session.Clock.ScheduleTimer(TimerType::Spell, random.Next(SpellPaletteEvents::Count), soon());
    // Goes through all characters, not just the active ones as Wear does.
    for (int member = 0; member < session.Party.Count(); member++) {
        const RuntimeContainerPtr pack = session.Containers.GetActorInventory(member);
        // Each round goes on with a chance of three in four, which adds three items on average
        // unless the pack fills up first.
        while (std::cmp_less(pack->Items.size(), pack->Capacity) && random.Next(4) > 0) {
            const ObjectInfo& kind = _kinds->Items[random.Next(static_cast<int>(_kinds->Items.size()))];
            pack->Items.push_back(std::make_shared<RuntimeItem>(
                RuntimeItem{static_cast<std::uint8_t>(kind.Number), static_cast<std::uint8_t>(1 + random.Next(100))}));
        }
        for (const RuntimeItemPtr& item : pack->Items) {
            if (item->ObjectId == ItemIds::Torch && random.Next(2) == 0)
                item->Set(ItemFlags::Lit);
        }
        pack->Changed();
        // About one slot in six is overwritten, whatever it held. The value lies between -20 and
        // 39, so a modifier can harm as well as help, and it applies to a single stat.
        for (ActorStatModifiers::Slot& slot : session.Party.StatModifiersOf(member)) {
            if (random.Next(6) == 0)
                slot = {.Flags = static_cast<int>(ModifierFlags::Expires) | (1 + random.Next(9)),
                        .StatMask = 1 << random.Next(ActorAttributeValues::Count),
                        .Value = static_cast<std::int16_t>(random.Next(60) - 20),
                        .ExpiresAt = static_cast<std::uint32_t>(progress.GameTimeIn2Seconds + soon())};
        }
    }
    // Comes last, since it dates its traces back from the advanced clock.
    LeaveTraces(session, random);
}

/// Chests have been opened, bags lie beside the road, and foes were wounded or beaten.
void Beginnings::LeaveTraces(GameSession& session, Random& random) const
{
    // Both uses below subtract random.Next(now), which gives times from 1 to now: never in the
    // future, and never 0.
    const int now = static_cast<int>(session.Progress.GameTimeIn2Seconds);
    for (const SessionContainers::Saved& saved : session.Containers.All()) {
        RuntimeContainer& goods = *saved.Container;
        const bool isFree = goods.ContainerType == SaveGameContainerType::Free;
        // Packs stay untouched, and so does about half of everything else.
        if (goods.IsPack() || random.Next(2) == 0)
            continue;
        // A free container moves only if the drawn spot happens to be in its own zone; otherwise
        // it stays where it was. The spot is drawn for containers of other types too, so their
        // type doesn't shift the later draws.
        if (const Spot& spot = _spots[Others][random.Next(static_cast<int>(_spots[Others].size()))];
            isFree && spot.zone == goods.Zone)
            GroundContainerPool::Claim(goods, spot.zone, spot.x, spot.y, now - random.Next(now), false);
        // One item is missing from each container that was picked, whether it moved or not.
        if (!goods.Items.empty())
            goods.RemoveAt(0);
    }
    std::vector<DirtyCombatantEdit> fighters;
    std::vector<DirtyRosterActorEdit> abilities;
    for (int encounter = 0; encounter < EncounterTimes::EntryCount; encounter++) {
        for (const int actor : session.Roster.RosterOf(encounter)) {
            const ActorSlot slot{actor};
            // Negative entries in a roster stand for no actor. Of the others, about one in four is
            // changed.
            if (actor < 0 || random.Next(4) > 0)
                continue;
            // Health and combat record have to agree: the dead get 0 and a record from MarkedDead,
            // the wounded get 1 to 9 and keep their record.
            const bool isDead = random.Next(2) == 0;
            const auto stats = session.Roster.RosterStatsOf(slot);
            (*stats)[ActorAttribute::Health].Base = static_cast<std::uint8_t>(isDead ? 0 : 1 + random.Next(9));
            abilities.push_back({slot, stats});
            const SaveGameCombatData& fighter = *session.Roster.CombatRecordOf(slot);
            fighters.push_back({slot, isDead ? CombatStatePersistence::MarkedDead(fighter) : fighter});
            // Only encounters with at least one changed actor get a time.
            session.FoughtTimes.Stamp(encounter, static_cast<std::uint32_t>(now - random.Next(now)));
        }
    }
    // The edits are collected first and handed over together, after the loops over the roster have
    // ended.
    session.Roster.StageCombatantEdits(fighters);
    session.Roster.StageRosterActorEdits(abilities);
}

/// All places with goods in them, such as chests and graves.
auto Beginnings::GoodsIn(const GameSession& session) const -> std::vector<Spot>
{
    std::vector<Spot> all;
    for (const SessionContainers::Saved& saved : session.Containers.All()) {
        const RuntimeContainer& goods = *saved.Container;
        // A zone counts only if it also has a trigger among Others. Goods in zones without one are
        // no place to begin.
        const bool hasLand = std::ranges::find(_spots[Others], goods.Zone, &Spot::zone) != _spots[Others].end();
        // MinChapter can be 0, but the party begins in this chapter, so it is raised to 1.
        if (hasLand && goods.MinChapter <= LastChapter && !goods.IsPack() && !goods.Items.empty())
            all.push_back({goods.Zone, goods.X, goods.Y, std::max(goods.MinChapter, 1)});
    }
    return all;
}

/// Adds another trigger to the same cell. The changed tile is written as a loose file, which counts more than the
/// game's archive.
std::string Beginnings::Crowd(const Spot& spot, Random& random)
{
    constexpr std::size_t most = 10;
    // The file is named after zone and tile: zone 1 with tile 10, 15 gives T011015.DAT.
    const int tileX = spot.x / Sample::Place::TileSize, tileY = spot.y / Sample::Place::TileSize;
    const std::string name = fmt::format("T{:02}{:02}{:02}.DAT", spot.zone, tileX, tileY);
    const auto files = ResourceProviderFactory::CreateResourceProvider(SampleGame());
    if (!files->CanProvideResource(name))
        return {};
    // A copy, so the new trigger goes into this tile and not into the shared resource. The
    // iterator found below points into the copy as well.
    TileEventTile tile = *files->GetResource<TileEventTile>(name);
    const auto chapter = std::ranges::find(tile.Chapters, spot.chapter, &TileEventChapter::ChapterNumber);
    // An empty result means that nothing was written: the tile has no file, has no such chapter,
    // or is already full. Make's text then mentions no second trigger.
    if (chapter == tile.Chapters.end() || chapter->Triggers.size() == most)
        return {};
    // Taken from anywhere in the game. Only its area changes, while type and entry number stay, so
    // it does here what it does at home.
    TileEventTrigger other = _triggers[random.Next(static_cast<int>(_triggers.size()))];
    const auto cell = [](int place) {
        // The remainder comes first and gives the position inside the tile; the division then
        // makes a cell of it.
        return static_cast<std::uint8_t>(place % Sample::Place::TileSize / Sample::Place::CellSize);
    };
    other.StartX = other.EndX = cell(spot.x);
    other.StartY = other.EndY = cell(spot.y);
    chapter->Triggers.push_back(other);
    // Noted before the write, so that TidyUp also finds a file whose writing broke off halfway.
    _crowded = SampleGame() / name;
    WriteFile(_crowded, Sample::EncodeTileEvents(tile));
    // Starts with a comma because Make appends it right after the chapter's number.
    return fmt::format(", where another {} {} waits", ToText(other.Type), other.EntryNumber);
}

void Beginnings::TidyUp()
{
    // The exchange empties the path, so a second call does nothing.
    if (!_crowded.empty())
        std::filesystem::remove(std::exchange(_crowded, {}));
}

auto Beginnings::Make(Random& random) -> Beginning
{
    // A full turn is 65536, so a quarter is 16384. Side 3 makes 49152, which becomes -16384 in the
    // 16 bits of Rotation: the same direction.
    constexpr int prepared = 8, quarter = 65536 / 4;
    const Path extras = TestSaves::ExtrasOf(SampleGame());
    Stream stream = Stream::Open(extras / "TestSaves" / fmt::format("SAVE{:02}.GAM", 1 + random.Next(prepared)));
    GameSession session;
    session.Initialize(std::make_shared<const SaveGame>(SaveGameExtractor::Extract("", stream)),
                       GameSessionSource::LoadSave);
    // Wear comes before Age, so the items that Age adds keep the condition drawn for them there.
    if (random.Next(3) > 0)
        Wear(session, random);
    if (random.Next(2) == 0)
        Age(session, random);
    // Has to follow Wear and Age, since LeaveTraces moves containers and takes things out of them.
    const auto goods = GoodsIn(session);
    // One more than the enum has lists: 0 to 4 pick from _spots, and 5, which is Kinds, picks the
    // goods. Each has a chance of one in six, and the list that is picked must not be empty.
    const int kind = random.Next(Kinds + 1);
    const auto& alike = kind == Kinds ? goods : _spots[kind];
    const Spot spot = alike[random.Next(static_cast<int>(alike.size()))];
    const int back = (kind == Kinds ? 2 : 4) * Sample::Place::CellSize;
    const int side = random.Next(4); // the party looks north, west, south or east, some steps before the place
    session.Progress.Chapter = spot.chapter;
    SessionPlace& place = session.Place;
    place.CurrentZone = static_cast<std::uint8_t>(spot.zone);
    // Position and rotation go together, so that the party faces the spot. With side 1 it stands
    // to the east, at spot.x + back, and looks west with rotation 16384.
    place.PositionX = spot.x + (side == 1 ? back : side == 3 ? -back : 0);
    place.PositionY = spot.y + (side == 0 ? -back : side == 2 ? back : 0);
    place.Rotation = static_cast<std::int16_t>(side * quarter);
    const Path file = extras / "Roam.GAM";
    WriteFile(file, SaveGameWriter::Write(session, "Roam").Bytes);
    // The save is already written and doesn't depend on this: the second trigger exists only in
    // the tile's file.
    const std::string crowd = random.Next(2) == 0 ? Crowd(spot, random) : "";
    // Names the position of the party, which is two or four cells away from the spot itself.
    return {file, fmt::format("is at {}/{},{} in chapter {}{}, with {} and {} groats", spot.zone, place.PositionX,
                              place.PositionY, spot.chapter, crowd,
                              fmt::join(session.Party.ActivePartyMemberNames(), ", "), session.Progress.PartyGold)};
}

} // namespace Quillmere::Roam
