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
            const int units = kind.Has(ObjectFlags::Stackable) ? item->Variable : 1;
            count.units[item->ObjectId] += units;
            if (!isCarried)
                continue;
            count.carried += units;
            count.blessed += TempleBlessing::IsBlessed(item->ItemFlags);
            if (kind.Has(ObjectFlags::Degradable))
                count.wear += InventoryQuery::PristineCondition - item->Variable;
        }
    }
    return count;
}

auto Ledger::Look(bool isOnlyPacking) -> Entry
{
    Entry entry;
    if (!_game.IsActive())
        return entry;
    const Count now = Now(entry.faults);
    const Count last = std::exchange(_last, now);
    if (std::exchange(_isOther, false))
        return entry;
    const int gold = now.gold - last.gold;
    if (now.gold < 0)
        entry.faults.push_back(fmt::format("a purse of {} groats", now.gold));
    if (now.time < last.time)
        entry.faults.push_back(fmt::format("time goes back from {} to {}", last.time, now.time));
    if (gold < 0)
        entry.deals.push_back(now.blessed > last.blessed   ? "pays for a blessing"
                              : now.carried > last.carried ? "buys something"
                              : now.wear < last.wear       ? "pays for a repair"
                                                           : "pays");
    if (gold > 0)
        entry.deals.push_back(now.carried < last.carried ? "sells something" : "gets money");
    if (now.rest != last.rest)
        entry.deals.push_back("has rested");
    if (isOnlyPacking && gold == 0 && now.time == last.time) {
        for (const auto& [object, units] : now.units) {
            const auto before = last.units.find(object);
            const int were = before == last.units.end() ? 0 : before->second;
            if (units > were)
                entry.faults.push_back(fmt::format("{} of object {} have become {}", were, object, units));
        }
    }
    return entry;
}

} // namespace Quillmere::Roam
