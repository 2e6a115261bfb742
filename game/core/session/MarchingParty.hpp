#pragma once

#include <cstdint>
#include <vector>

namespace Quillmere {

/// Who is in the party, and who of them acts. `PartyMembers` changes the list.
struct MarchingParty {
    std::vector<std::uint8_t> ActivePartyIndices; // characters, in party order
    std::vector<std::uint8_t> ActivePartySlots;   // the save's list; only those past the party count, and are old
    int PartyDirtyFlags = 0;                      // what the party hasn't heard of yet, see PartyMembers
    int EventActor = -1;                          // the character that the current event is about
};

} // namespace Quillmere
