#pragma once

#include "game/records/saves/SaveGameContainerShopData.hpp"
#include "game/ui/inventory/trade/WorkErrand.hpp"

namespace Quillmere {

/// A temple blesses the party's swords and armour for money.
class BlessingErrand final : public WorkErrand {
public:
    BlessingErrand(RuntimeContainerPtr pack, const SaveGameContainerShopData& temple)
        : WorkErrand(std::move(pack)), _temple(temple)
    {
    }

protected:
    Task<> WorkAsync(PackView& pack, RuntimeItemPtr item) override;

private:
    const SaveGameContainerShopData _temple;
};

} // namespace Quillmere
