#include "game/records/locations/GdsSceneRules.hpp"

#include "engine/base/Numbers.hpp"

namespace Quillmere {

int GdsSceneRules::RestockedBardingFund(int baseUnit, int chapter)
{
    const std::int64_t fund = TruncDiv((std::int64_t{chapter} + 19) * baseUnit, 20);
    return static_cast<int>(std::min<std::int64_t>(fund, MaxBardingReward));
}

} // namespace Quillmere
