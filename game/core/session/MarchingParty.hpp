#pragma once

#include <cstdint>
#include <vector>

namespace Quillmere {

/// Who is in the party, and who acts. `PartyMembers` changes the list.
struct MarchingParty {
    std::vector<std::uint8_t> ActivePartyIndices; // characters, in party order
    std::vector<std::uint8_t> ActivePartySlots;   // the list as the save had it, for the places behind the party
    int PartyDirtyFlags = 0;                      // what the party is to be told later, see PartyMembers
    int EventActor = -1;                          // the character that the current event is about
};

} // namespace Quillmere
