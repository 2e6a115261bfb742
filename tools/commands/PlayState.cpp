/*
 * Tests saving by playing: it starts a new game without a window, lets a week pass, puts an item
 * down, saves, loads and compares. All steps work on the one GameSession of the headless game, and
 * loading replaces its contents. Three states are compared as the bytes of a save: the new game,
 * the file on disk and the session written again after loading. Dialogues that come up on the way
 * are printed by NewsReader, which answers them at once so that nothing waits for a player.
 */
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/saves/SaveDiff.hpp"
#include "game/core/saves/SaveGameDirectoryService.hpp"
#include "game/core/saves/SaveGameService.hpp"
#include "game/core/saves/SaveGameWriter.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/PartyUpkeepService.hpp"
#include "game/core/session/RuleContexts.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/records/dialogue/DialogTextRuns.hpp"
#include "game/records/state/GameTime.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

namespace {

/// Prints the dialogues that tell the party's news.
class NewsReader final : public IDialogPages, public OwnsFlows {
public:
    explicit NewsReader(std::shared_ptr<GameSession> session) : _session(std::move(session)) {}

    Task<int> ShowEntryCore(DialogPage page, CancelToken) override
    {
        fmt::print("    {:02}:00  {}\n", _session->Clock.HourOfDay(), DialogTextRuns::Plain(page.Entry->Text));
        // Takes the last choice of a page, or -1 when there is none, and never waits, so a
        // dialogue runs through without input.
        co_return page.Choices.empty() ? -1 : page.Choices.back().Value;
    }
    Task<bool> AcceptOrCancelAsync(DialogPage, CancelToken) override { co_return false; }

private:
    const std::shared_ptr<GameSession> _session;
};

// Gives one line for the whole party, such as "NAME 30 of 45", followed by each condition whose
// rank isn't zero.
std::string HowTheyFare(GameSession& session)
{
    std::vector<std::string> party;
    for (const int character : session.Marching.ActivePartyIndices) {
        PartyMembers& members = session.Party;
        std::string one = fmt::format("{} {} of {}", members.NameOf(character), members.EffectivePool(character),
                                      members.EffectivePoolMax(character));
        for (const ActorCondition condition : AllActorConditions) {
            if (const int rank = members.RankOf(character, condition))
                one += fmt::format(" {} {}", ToText(condition), rank);
        }
        party.push_back(std::move(one));
    }
    return fmt::format("{}", fmt::join(party, ", "));
}

/// The party walks by day and camps by night.
void TravelADay(GameSession& session, PartyUpkeepService& upkeep, const std::shared_ptr<IDialogManager>& news)
{
    constexpr int hoursOnTheRoad = 14;
    fmt::print("Day {}: {}\n", session.Clock.Day(), HowTheyFare(session));
    for (int hour = 0; hour < GameTime::HoursPerDay; hour++) {
        // Hours 0 to 13 count as walking, without rest, and the remaining hours of the day as
        // camping. The quality must be set before the clock moves, because the hour that then
        // passes is judged by it.
        upkeep.RestQuality = hour < hoursOnTheRoad ? 0 : UpkeepEngine::PartialRestQuality;
        session.Clock.AdvanceHours(1);
        // Announcements are played after every single hour, so that each is printed with the hour
        // in which it came up.
        upkeep.PlayAnnouncementsAsync(news).Result();
    }
    // Marks the night as a rest, so that the next day counts from here.
    session.Progress.LastRestTicks = session.Progress.GameTimeIn2Seconds;
}

/// Puts down the first item that the first member can do without.
void PutSomethingDown(GameSession& session)
{
    SessionContainers& goods = session.Containers;
    const int character = session.Marching.ActivePartyIndices.at(0);
    const RuntimeContainerPtr pack = goods.GetActorInventory(character);
    const GroundDropTarget ground =
        goods.ResolveGroundDropTarget(session.Place.CurrentZone, session.Place.PositionX, session.Place.PositionY);
    // The pack may be missing or empty, and the party may stand where nothing can be dropped. Each
    // case ends the command, since the save would then lack the item on the ground.
    if (!pack || pack->Items.empty() || !ground.Resolved())
        throw Errors::NotFound("Nobody has anything to put down, or there is no place for it.");
    // The last item is taken. Holding it by pointer keeps it alive while it leaves the pack.
    const RuntimeItemPtr item = pack->Items.back();
    fmt::print("{} puts down: {}\n", session.Party.NameOf(character), goods.ObjectInfo()->KindOf(item->ObjectId).Name);
    // Claim gives the container that belongs to the resolved place, and the move goes through the
    // same transfer rules as any other in the session.
    InventoryTransfer::Move(pack, item, goods.Claim(ground), RuleContexts::ForTransfer(session));
}

void PrintAll(std::string_view title, const std::vector<std::string>& lines)
{
    fmt::print("{}:{}\n", title, lines.empty() ? " nothing" : "");
    for (const std::string& line : lines)
        fmt::print("    {}\n", line);
}

} // namespace

COMMAND(PlayState, "play-state", "FOLDER",
        "travels for a week, saves and loads; ends with 1 if the loaded game is different")
{
    constexpr int days = 7; // then the food is gone, and a party that lies down can't be saved
    constexpr const char* name = "A week";
    // The most that is read back from the slot: 1 << 20 is 1,048,576 bytes.
    constexpr std::uint64_t largest = 1 << 20;
    if (arguments.size() != 1)
        throw Tools::WrongUse();
    // Warnings and errors go to stderr, which keeps them apart from the report on stdout.
    SetLogSink([](LogLevel level, std::string_view, std::string_view message, const std::exception_ptr&) {
        if (level >= LogLevel::Warning)
            fmt::print(stderr, "{}\n", message);
    });
    // The reader takes the place of the pages that would show dialogues on the screen, and shares
    // the game's session to know the hour.
    HeadlessGame game([](Services& s) { s.Put<IDialogPages>(std::make_shared<NewsReader>(s.Share<GameSession>())); },
                      1600, 1200, arguments[0]);
    GameSession& session = game.services.Get<GameSession>();
    PartyUpkeepService& upkeep = game.services.Get<PartyUpkeepService>();
    IGameStateLoader& loader = game.services.Get<IGameStateLoader>();
    if (!loader.LoadNewGame())
        return 1;

    const auto news = game.services.Share<IDialogManager>();
    // Written before the first day passes. All saves here get the same name, so the name can't
    // appear as a difference.
    const Data first = SaveGameWriter::Write(session, name).Bytes;
    for (int day = 0; day < days; day++)
        TravelADay(session, upkeep, news);
    fmt::print("At last: {}\n", HowTheyFare(session));
    // Comes before saving, so that an item lying on the ground is among the things that have to
    // survive.
    PutSomethingDown(session);

    auto& saves = game.services.Get<SaveGameDirectoryService>();
    const std::string directory = saves.EnsureDefaultDirectory();
    if (!game.Finish(game.services.Get<SaveGameService>().SaveAsync(directory, 1, name)))
        return 1;
    // Slot 1 has just been saved, so it has a path.
    const Path slot = *saves.SlotFullPath(directory, 1);
    // Read before loading, so that the comparison uses the bytes as they were saved.
    const Data last = ReadFile(slot, largest);
    if (!loader.LoadFromFile(slot.string()))
        return 1;
    PrintAll("What has changed since the first day", SaveDiff::Compare(first, last));
    // The session now holds what was loaded. Writing it again must give the same contents as the
    // file, and each difference is something that saving or loading lost or altered.
    const auto lost = SaveDiff::Compare(last, SaveGameWriter::Write(session, name).Bytes);
    PrintAll("What has changed by saving and loading", lost);
    return lost.empty() ? 0 : 1;
}
