/*
 * Turns the state of a running game into lines of text, so that two states can be compared without
 * knowing their types. AccountOf collects single values first, then a line for each character,
 * filled container, pending timer and set flag; the TextOf overloads build the longer ones.
 * Differences compares whole lines, so it shows just what has been written into them.
 */
#include "tools/roam/Account.hpp"

#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/records/state/GlobalFlagLayout.hpp"
#include "game/rules/items/RuntimeContainer.hpp"

namespace Quillmere::Roam {

// The character has to be one that the party knows, such as an index below Party.Count(), because
// its stats and spells are dereferenced.
static std::string TextOf(PartyMembers& party, int character)
{
    std::string text = fmt::format("{}:", party.NameOf(character));
    const ActorStats& stats = *party.StatsOf(character);
    for (const ActorStat& stat : stats.All)
        text += fmt::format(" {}/{}", stat.Base, stat.Max);
    for (const ActorCondition condition : AllActorConditions)
        text += fmt::format(" {} {}", ToText(condition), party.RankOf(character, condition));
    return text + fmt::format(" spells {}", fmt::join(*party.KnownSpellsOf(character), " "));
}

static std::string TextOf(const RuntimeContainer& goods)
{
    std::vector<std::string> items;
    // Items keep the order of the container, so the same goods in another order give another line.
    for (const RuntimeItemPtr& item : goods.Items)
        items.push_back(fmt::format("{} {} {:x}", item->ObjectId, item->Variable, static_cast<int>(item->ItemFlags)));
    return fmt::format("goods at {}/{},{}: {}", goods.Zone, goods.X, goods.Y, fmt::join(items, ", "));
}

std::vector<std::string> AccountOf(GameSession& game)
{
    std::vector<std::string> lines{
        fmt::format("chapter {}", game.Progress.Chapter),
        fmt::format("purse {}", game.Progress.PartyGold),
        fmt::format("time {}", game.Progress.GameTimeIn2Seconds),
        fmt::format("rested {}", game.Progress.LastRestTicks),
        fmt::format("at {}/{},{} looking {}", game.Place.CurrentZone, game.Place.PositionX, game.Place.PositionY,
                    game.Place.Rotation),
        fmt::format("party {}", fmt::join(game.Marching.ActivePartyIndices, " ")),
    };
    for (int character = 0; character < game.Party.Count(); character++)
        lines.push_back(TextOf(game.Party, character));
    // An emptied container has no line: Differences then shows its old line with "- " and no new
    // one.
    for (const SessionContainers::Saved& saved : game.Containers.All()) {
        if (!saved.Container->Items.empty())
            lines.push_back(TextOf(*saved.Container));
    }
    for (const SaveGameTimerData& timer : game.Clock.PendingTimers())
        lines.push_back(ToText(timer));
    // A flag without a value counts as unset, just as one with 0.
    for (int flag = 1; flag < GlobalFlagLayout::LowLimit; flag++) {
        if (GlobalFlagLayout::IsLowFlag(flag) && game.Story.GetGlobalValue(flag).value_or(0) != 0)
            lines.push_back(fmt::format("flag {}", flag));
    }
    return lines;
}

std::vector<std::string> Differences(const std::vector<std::string>& before, const std::vector<std::string>& after)
{
    std::vector<std::string> lines;
    const auto only = [&](const char* sign, const auto& these, const auto& others) {
        for (const std::string& line : these) {
            // Order and number don't matter: {a, a} and {a} have no difference.
            if (std::ranges::find(others, line) == others.end())
                lines.push_back(sign + line);
        }
    };
    // A changed value shows up in both passes: going from purse 30 to purse 500 gives "- purse 30"
    // and later "+ purse 500".
    only("- ", before, after);
    only("+ ", after, before);
    return lines;
}

} // namespace Quillmere::Roam
