/*
 * Plays a short stretch of a game from a damaged save and checks that saving is stable. The input
 * is a condensed save, which WholeBody spreads out to full size before it is extracted and loaded.
 * After some hours, story queries, healing and moving of goods, the session is written, loaded
 * again and written once more. Both results must be equal.
 */
#include "game/core/saves/SaveDiff.hpp"
#include "game/core/saves/SaveGameWriter.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/PartyUpkeepService.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/saves/SaveGameZoneContainerData.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/resources/saves/ContainerGeometry.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"
#include "sample/writer/SaveGames.hpp"
#include "tools/fuzz/Fuzz.hpp"

using namespace Quillmere;

namespace Offsets = SaveGameOffsets;

/// Keeps only the blocks of a save that the rules read all the time, so that most random changes matter.
static Data Condensed(std::span<const std::byte> body, int containers)
{
    // Two blocks are kept: everything before the chapter gold amounts, and the start of the zone
    // container section. The parameter containers is a number of bytes, and SmallSave passes 200.
    const auto state = body.first(Offsets::ChapterGoldAmounts);
    const auto goods = body.subspan(ContainerGeometry::ZoneContainerSectionStart, containers);
    Data condensed(state.begin(), state.end());
    condensed.insert(condensed.end(), goods.begin(), goods.end());
    return condensed;
}

static Data WholeBody(std::span<const std::byte> condensed)
{
    // The opposite of Condensed. Bytes that neither block covers keep the value they are created
    // with here.
    Data body(Offsets::BodySize);
    // The input may have any length, so both blocks are clamped. Ten bytes give ten bytes of state
    // and no goods; whatever goes beyond both blocks is ignored.
    const auto state = condensed.first(std::min<std::size_t>(condensed.size(), Offsets::ChapterGoldAmounts));
    const auto rest = condensed.subspan(state.size());
    const auto goods = rest.first(std::min<std::size_t>(rest.size(), Offsets::ZoneContainerDataSize));
    std::ranges::copy(state, body.begin());
    std::ranges::copy(goods, body.begin() + ContainerGeometry::ZoneContainerSectionStart);
    return body;
}

/// Two people with food and torches, and a place for a bag.
static Data SmallSave()
{
    SaveGameData save;
    SaveGameStateData& state = save.StateData;
    state.CurrentZoneNumber = 1;
    state.PartyConfigurationData.NumberOfActivePartyCharacters = 2;
    state.PartyConfigurationData.ActivePartyCharacters = {0, 1, 2};
    // Must agree with the number of timers filled in below.
    state.CurrentTimerAmount = 2;
    state.Timers[0] = {.Type = TimerType::Light, .Time = 900};
    state.Timers[1] = {.Type = TimerType::ClearFlag, .Key = 300, .Time = 3600};
    // Zone 0 holds the packs of the two people, while the ground container further down belongs to
    // zone 1, the current zone.
    SaveGameZoneContainerEntryData packs{.ZoneNumber = 0};
    for (int i = 0; i < 2; i++) {
        state.PartyActors[i].Health = state.PartyActors[i].Stamina = {.Maximum = 50, .Current = 40};
        SaveGameContainerData pack{
            .ContainerType = SaveGameContainerType::Inventory, .NumberOfItems = 2, .Capacity = 4};
        pack.Location.X = i + 1;
        // Two items and two empty slots make up the capacity of 4.
        pack.Items = {{.ObjectId = 72, .Variable = 3}, {.ObjectId = 84, .Variable = 1, .ItemFlags = 1}, {}, {}};
        packs.Containers.push_back(std::move(pack));
    }
    SaveGameZoneContainerEntryData ground{.ZoneNumber = 1};
    ground.Containers.push_back({.Capacity = 2, .Items = std::vector<SaveGameInventoryItemData>(2)});
    save.WorldStateData.ZoneDataEntries[1].ZoneNumber = 1;
    save.ZoneContainerStateData.Zones = {packs, ground};
    return Condensed(Sample::EncodeSaveBody(save), 200);
}

FUZZ(PlayedSave, "played save", {SmallSave()})
{
    const Data body = WholeBody(data);
    Stream stream = Stream::Over(body);
    const auto save = SaveGameExtractor::ExtractShared("STARTUP.GAM", stream);
    const auto session = std::make_shared<GameSession>();
    // Nothing below calls this service, but it is made before the save is loaded and stays alive
    // until the end of the run.
    const auto upkeep = std::make_shared<PartyUpkeepService>(session);
    session->Initialize(save, GameSessionSource::LoadSave);
    session->Clock.AdvanceHours(40);
    for (int check = 1; check <= 13; check++)
        session->Story.GetGlobalValue(GlobalKeys::PartyChecks + check);
    // The same two objects that SmallSave puts into the packs.
    for (const int object : {72, 84})
        session->Story.GetGlobalValue(GlobalKeys::Items + object);
    session->Party.HealActiveParty(50);
    session->Party.PartyExtreme(ActorAttribute::Stealth);
    // A damaged save may leave the first person without a pack, and then there is nothing to stow
    // into.
    if (const RuntimeContainerPtr pack = session->Containers.GetActorInventory(0))
        session->Containers.StowGroundPile(*pack, session->Place.CurrentZone, 400, 400);

    // Loading and saving again must give the same bytes.
    const Data written = SaveGameWriter::Write(*session, "Supper").Bytes;
    Stream again = Stream::Over(written);
    // Loads into the session that was just played, so state that Initialize fails to replace can
    // show up as a difference too.
    session->Initialize(SaveGameExtractor::ExtractShared("", again), GameSessionSource::LoadSave);
    if (const Data second = SaveGameWriter::Write(*session, "Supper").Bytes; second != written) {
        const auto diff = SaveDiff::Compare(written, second);
        // The message lists the differences and is cut to 500 characters.
        throw std::logic_error(fmt::format("{}", fmt::join(diff, "\n")).substr(0, 500));
    }
}
