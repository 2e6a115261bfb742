#pragma once

#include "game/records/saves/SaveGameContainerShopData.hpp"
#include "game/ui/inventory/trade/WorkErrand.hpp"

namespace Quillmere {

class PartyUpkeepService;

/// A mender repairs items for money. This takes hours, which pass when the party leaves.
class MendingErrand final : public WorkErrand {
public:
    MendingErrand(std::shared_ptr<GameSession> session, std::shared_ptr<PartyUpkeepService> upkeep,
                  RuntimeContainerPtr pack, const SaveGameContainerShopData& mender);

    Task<> LeaveAsync(PackView& pack) override;
    void End() override;

protected:
    Task<> WorkAsync(PackView& pack, RuntimeItemPtr item) override;

private:
    const std::shared_ptr<GameSession> _session;
    const std::shared_ptr<PartyUpkeepService> _upkeep;
    const SaveGameContainerShopData _mender;
    int _timeBits = 0; // the hours that the work takes, see ShopRepair::TimeBitFor
    Connection _otherGame;
};

} // namespace Quillmere
