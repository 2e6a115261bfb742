/*
 * Takes a census of purse, clock, rest and goods, and judges how it differs from the census
 * before. Look gets the new count from Now, swaps it into _last, and sorts the differences into
 * deals and faults by what the player was doing. Faults that a single census shows, such as an
 * overfull container, come from Now; those that need two come from Look. Once a game is loaded or
 * Forget is called, the next Look only takes stock.
 */
#include "tools/roam/Ledger.hpp"

#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/trade/TempleBlessing.hpp"

#include <set>

namespace Quillmere::Roam {

Ledger::Ledger(GameSession& game) : _game(game), _loaded(game.Loaded.Connect([this] { Forget(); })) {}

auto Ledger::Now(std::vector<std::string>& faults) const -> Count
{
    Count count{.gold = _game.Progress.PartyGold,
                .time = _game.Progress.GameTimeIn2Seconds,
                .rest = _game.Progress.LastRestTicks};
    const ObjectInfoSet& kinds = *_game.Containers.ObjectInfo();
    const auto packs = _game.Containers.ActivePartyPacks();
    std::set<const RuntimeItem*> seen;
    for (const SessionContainers::Saved& saved : _game.Containers.All()) {
        const RuntimeContainer& goods = *saved.Container;
        const bool isCarried = std::ranges::find(packs, saved.Container) != packs.end();
        if (std::cmp_greater(goods.Items.size(), goods.Capacity))
            faults.push_back(fmt::format("{} things lie at {}/{},{}, where {} fit", goods.Items.size(), goods.Zone,
                                         goods.X, goods.Y, goods.Capacity));
        for (const RuntimeItemPtr& item : goods.Items) {
            if (!seen.insert(item.get()).second)
                faults.push_back(fmt::format("object {} lies in two places", item->ObjectId));
            const ObjectInfo& kind = kinds.KindOf(item->ObjectId);
            // Divisible things count by their Variable, so a pile of 12 is 12 units. For others
            // Variable may hold a condition, and counting it would make wear look like lost goods.
            const int units = kind.IsDivisible() ? item->Variable : 1;
            count.units[item->ObjectId] += units;
            if (!isCarried)
                continue;
            count.carried[item->ObjectId] += units;
            count.blessed += TempleBlessing::IsBlessed(item->ItemFlags);
            count.worn += kind.Has(ObjectFlags::Degradable) && item->Variable < InventoryQuery::PristineCondition;
        }
    }
    return count;
}

/// How many more or fewer there are now, by kind. Unchanged kinds are left out.
static std::map<int, int> Differences(const std::map<int, int>& before, std::map<int, int> now)
{
    // A kind that is gone now starts from 0 here: {72: 3} before and {5: 1} now give {72: -3, 5:
    // +1}.
    for (const auto& [object, units] : before)
        now[object] -= units;
    std::erase_if(now, [](const auto& entry) { return entry.second == 0; });
    return now;
}

static bool Any(const std::map<int, int>& differences, bool more)
{
    // An entry of 0 would pass as "fewer", so this relies on Differences to leave such entries
    // out.
    return std::ranges::any_of(differences, [=](const auto& entry) { return (entry.second > 0) == more; });
}

auto Ledger::Look(Doing doing) -> Entry
{
    Entry entry;
    if (!_game.IsActive())
        return entry;
    const Count now = Now(entry.faults);
    const Count last = std::exchange(_last, now);
    // The new count is already kept, and faults within it are still told; only the comparison is
    // skipped.
    if (std::exchange(_isOther, false))
        return entry;
    const int gold = now.gold - last.gold;
    if (now.gold < 0)
        entry.faults.push_back(fmt::format("a purse of {} groats", now.gold));
    if (now.time < last.time)
        entry.faults.push_back(fmt::format("time goes back from {} to {}", last.time, now.time));
    const std::map<int, int> packs = Differences(last.carried, now.carried);
    if (gold != 0)
        entry.deals.push_back(DealOf(last, now, packs));
    if (now.rest != last.rest)
        entry.deals.push_back("has rested");
    if (doing == Anything || now.time != last.time) // time has passed: rations may have been eaten
        return entry;
    if (gold == 0 && doing == Packing) {
        // Compares the whole world and not the packs, so that a thing moved from a pack into a
        // chest cancels out.
        for (const auto& [object, units] : Differences(last.units, now.units)) {
            if (units > 0)
                entry.faults.push_back(fmt::format("{} more of object {} than there were", units, object));
        }
    }
    const bool gives = Any(packs, false);
    // For -30 groats, one kind gained is a purchase; two kinds, or any kind lost, is a fault.
    // Since a deal needs gold to change, deals has a first entry below.
    const bool isDeal = gold < 0 || (gold > 0 && gives);
    if (isDeal && (packs.size() > 1 || (gold < 0 && gives))) {
        std::string fault = fmt::format("{}, {:+} groats:", entry.deals.front(), gold);
        for (const auto& [object, units] : packs)
            fault += fmt::format(" {:+} of object {}", units, object);
        entry.faults.push_back(std::move(fault));
    }
    return entry;
}

std::string Ledger::DealOf(const Count& last, const Count& now, const std::map<int, int>& packs)
{
    // Look calls this only when gold has changed, so whatever is not a gain was spent.
    if (now.gold > last.gold)
        return Any(packs, false) ? "sells something" : "gets money"; // from a chest, for instance
    return Any(packs, true)              ? "buys something"
           : now.blessed != last.blessed ? "pays for a blessing"
           : now.worn < last.worn        ? "pays for a repair"
                                         : "pays";
}

} // namespace Quillmere::Roam
