#include "game/ui/inventory/trade/WorkErrand.hpp"

#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/inventory/PackView.hpp"

namespace Quillmere {

bool WorkErrand::ClickItem(PackView& pack, const RuntimeItemPtr& item)
{
    if (!pack.Shown()->IsPack())
        return false;
    Forget(DealAsync(pack, [this, &pack, item] { return WorkAsync(pack, item); }));
    return true;
}

} // namespace Quillmere
