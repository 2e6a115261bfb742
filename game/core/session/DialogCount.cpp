/*
 * Counts running dialogues; each connection lowers the count when it ends.
 */
#include "game/core/session/DialogCount.hpp"

namespace Quillmere {

Connection DialogCount::Begin()
{
    ++*_count;
    // The captured pointer keeps this counter alive even when the DialogCount gets another.
    return GiveBack([count = _count] { --*count; });
}

} // namespace Quillmere
