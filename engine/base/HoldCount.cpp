/*
 * Each connection shares ownership of the counter, so it may outlive its HoldCount; after a new
 * one is assigned, older connections lower only the old counter.
 */
#include "engine/base/HoldCount.hpp"

namespace Quillmere {

Connection HoldCount::Begin()
{
    ++*_count;
    return GiveBack([count = _count] { --*count; });
}

} // namespace Quillmere
