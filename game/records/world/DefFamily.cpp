/*
 * Picks the landing place for the side the party came from. Combat and trap entries share one
 * template, because their types are unrelated but name these four fields alike. The reference
 * points into the entry and lives no longer than it.
 */
#include "game/records/world/DefFamily.hpp"

namespace Quillmere {

template <class Entry>
static const LandingPosition& PositionFor(const Entry& entry, Landing landing)
{
    switch (landing) {
    case Landing::Direction2:
        return entry.LandingDir2;
    case Landing::Direction4:
        return entry.LandingDir4;
    case Landing::Direction8:
        return entry.LandingDir8;
    // Direction1 ends here, as does a value outside the enum.
    default:
        return entry.LandingDir1;
    }
}

const LandingPosition& DefCombEntry::LandingFor(Landing landing) const
{
    return PositionFor(*this, landing);
}

const LandingPosition& DefTrapEntry::LandingFor(Landing landing) const
{
    return PositionFor(*this, landing);
}

} // namespace Quillmere
