/*
 * Raises a shared number and lowers it through a callback that co-owns it.
 */
#include "game/core/session/HoldCount.hpp"

namespace Quillmere {

Connection HoldCount::Begin()
{
    ++*_count;
    return GiveBack([count = _count] { --*count; });
}

} // namespace Quillmere
