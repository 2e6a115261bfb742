#pragma once

#include <boost/describe/class.hpp>

namespace Quillmere {

/// Who a fighter is, for code that doesn't know the fight.
struct RosterIdentity {
    int Slot = 0; // a member's slot, from 1; an enemy's place in the fight; below 0 for conjured creatures of the party
    bool IsParty = false;

    bool operator==(const RosterIdentity&) const = default;
};
BOOST_DESCRIBE_STRUCT(RosterIdentity, (), (Slot, IsParty))

} // namespace Quillmere
