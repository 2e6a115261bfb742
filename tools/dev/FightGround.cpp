/*
 * Starts an encounter or a trap by its number, straight from the game's files, without walking the
 * party there. The constructor begins a game in Session. Open then looks for the encounter's tile,
 * sets the party down on it and builds the fight, and Close stores the result and puts the party
 * back. Only one earlier place is remembered, so each Open needs its Close before the next one.
 * The session is shared by the fights, so what one of them changes in it, the next one finds.
 */
#include "tools/dev/FightGround.hpp"

#include "game/assets/AddressableResourceProviderService.hpp"
#include "game/combat/fight/FightFiles.hpp"
#include "game/core/saves/GameStateLoader.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/dialogue/DialogManager.hpp"
#include "game/records/rules/FightTables.hpp"
#include "game/records/world/ZoneFiles.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/world/fights/PlacedEncounter.hpp"

namespace Quillmere::Tools {

namespace {

std::optional<PlacedEncounter> FindIn(const ZoneTriggers& zone, GridPlace place, int encounter)
{
    const auto here = PlacedEncounter::On(zone, zone.On(place));
    const auto found = std::ranges::find(here, encounter, &PlacedEncounter::Number);
    // A copy, since the list ends with this function.
    return found == here.end() ? std::nullopt : std::optional(*found);
}

} // namespace

FightGround::FightGround(const Path& gameFolder, const Path& save)
    : Session(std::make_shared<GameSession>()), _folder(gameFolder), _assets(gameFolder),
      _resources(std::make_shared<AddressableResourceProviderService>(_assets))
{
    const auto loader = std::make_shared<GameStateLoader>(
        _resources, Session, std::make_shared<DialogManager>(Session, _resources, nullptr));
    if (!(save.empty() ? loader->LoadNewGame() : loader->LoadFromFile(save.string())))
        throw Errors::NotFound(fmt::format("No game begins in {}.", gameFolder.string()));
    _files = FightFiles::Load(*_resources);
}

FightOpening FightGround::Find(int encounter)
{
    FightOpening opening{.Encounter = encounter};
    std::map<int, std::vector<std::string>> tiles; // by zone
    for (const auto& [name, location] : ResourceProviderFactory::CreateResourceProvider(_folder)->GetDictionary()) {
        // A tile is named after its zone, X and Y with two digits each: T031218.DAT is zone 3, X
        // 12, Y 18. The first seven characters, without the ending, are kept as the tile's name.
        if (name.size() == 11 && name.starts_with("T") && name.ends_with(".DAT") && std::isdigit(name[1]))
            tiles[std::stoi(name.substr(1, 2))].push_back(name.substr(0, 7));
    }
    for (const auto& [zone, names] : tiles) {
        const auto triggers = ZoneTriggers::Load(*_resources, zone, names, std::max(Session->Progress.Chapter, 1));
        for (const std::string& name : names) {
            const GridPlace place{std::stoi(name.substr(3, 2)), std::stoi(name.substr(5, 2))};
            const auto found = FindIn(*triggers, place, encounter);
            if (!found)
                continue;
            opening.Address = found->Address;
            GameSession& session = *Session;
            session.Place.CurrentZone = static_cast<std::uint8_t>(zone);
            session.Place.PositionX = static_cast<int>(WorldPlacement::CentreOf(place.X, found->Trigger->StartX));
            session.Place.PositionY = static_cast<int>(WorldPlacement::CentreOf(place.Y, found->Trigger->StartY));
            const auto definition = _assets.Get<ZoneDefinition>(fmt::format("Z{:02}DEF.DAT", zone));
            opening.Board = TrapPuzzle(definition->IsUnderground());
            return opening;
        }
    }
    // Not on any tile: the opening has just its number, and the party stays where it is.
    return opening;
}

std::shared_ptr<CombatRuntime> FightGround::Open(int encounter, std::uint64_t seed)
{
    // Has to come before Find, which overwrites the party's place.
    _before = Session->Place;
    FightOpening opening = Find(encounter);
    opening.Seed = seed;
    const auto trap = _assets.Get<TrapData>("TRAPS.DAT")->ElementsFor(encounter);
    // The trap's board replaces the one from Find but takes over whether the zone is underground,
    // so Find has to run first.
    if (!trap.empty())
        opening.Board = TrapPuzzle(trap, opening.Board.Grid.Underground(),
                                   static_cast<int>(Session->Marching.ActivePartyIndices.size()));
    return std::make_shared<CombatRuntime>(Session, std::make_shared<IFightHost>(), _files, opening);
}

void FightGround::Close(CombatRuntime& fight)
{
    fight.Aftermath.Store();
    fight.Leave();
    GameSession& session = *Session;
    // Just the three values that Find sets are put back.
    session.Place.CurrentZone = _before.CurrentZone;
    session.Place.PositionX = _before.PositionX;
    session.Place.PositionY = _before.PositionY;
}

} // namespace Quillmere::Tools
