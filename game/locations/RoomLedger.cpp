/*
 * Keeps the shop side of one room's goods: prices, kinds of repair and the money for musicians.
 * LendFund copies that money into the session's state, where dialogues can change it, and
 * TakeFundBack must follow to bring it home. Writing goes through the live container's shop data,
 * and Changed is called only when a value really differs.
 */
#include "game/locations/RoomLedger.hpp"

#include "game/core/session/GameSession.hpp"
#include "game/core/session/GameState.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/log/Logger.hpp"
#include "game/records/saves/SaveGameContainerData.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/rules/items/RuntimeContainer.hpp"

namespace Quillmere {

static constexpr int Towns = 15;

std::shared_ptr<RuntimeContainer> RoomLedger::Goods() const
{
    return _session->Containers.GetLiveContainerAt(Towns, _room.Number, _room.Letter);
}

std::shared_ptr<RuntimeContainer> RoomLedger::Prices() const
{
    if (auto goods = Goods(); goods && goods->Shop)
        return goods;
    // Goods without shop data end up here too, not only a room without goods.
    const SaveGameContainerData* const record = _session->FixedRecordAt(Towns, _room.Number, _room.Letter);
    return record && record->ShopData ? RuntimeContainer::FromSnapshot(*record) : nullptr;
}

void RoomLedger::RestockFund() const
{
    const auto goods = Goods();
    if (!goods || !goods->Shop)
        return;
    // The shop data is replaced as a whole and compared with what it was, so a restock that alters
    // nothing doesn't mark the goods as changed.
    const auto restocked = goods->Shop->WithBardingFundRestockedFor(_session->Progress.Chapter);
    if (std::exchange(*goods->Shop, restocked) != restocked)
        goods->Changed();
}

void RoomLedger::TellWhatIsMended() const
{
    const auto prices = Prices();
    _session->Story.SetGlobalValue(GlobalKeys::DialogNote, prices ? prices->Shop->RepairCategories : 0);
}

void RoomLedger::LendFund() const
{
    const auto goods = Goods();
    _session->State.EstablishmentFund = goods && goods->Shop ? goods->Shop->BardingReward : 0;
}

void RoomLedger::TakeFundBack() const
{
    // The lent amount is set to 0 even when no shop can take it back. Dialogues may have left a
    // number out of range: -5 comes back as 0.
    const int fund =
        std::clamp(std::exchange(_session->State.EstablishmentFund, 0), 0, GdsSceneRules::MaxBardingReward);
    const auto goods = Goods();
    if (!goods || !goods->Shop || goods->Shop->BardingReward == fund)
        return;
    *goods->Shop = goods->Shop->WithBardingReward(fund);
    goods->Changed();
    Logger::For<RoomLedger>().LogInformation("Location {Scene}: dialog left the house fund at {Value}.",
                                             GdsSceneRules::ResourceName(_room), fund);
}

} // namespace Quillmere
