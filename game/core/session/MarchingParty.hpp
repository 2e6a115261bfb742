#pragma once

#include <cstdint>
#include <vector>

namespace Quillmere {

/// Who is in the party, and which character dialogues are about. `PartyMembers` changes the list.
struct MarchingParty {
    std::vector<std::uint8_t> ActivePartyIndices; // character numbers, in party order
    std::vector<std::uint8_t> ActivePartySlots;   // the party's characters as saves store them, with unused places
    int PartyDirtyFlags = 0;                      // what the player must still be told, as bits from PartyMembers
    int EventActor = -1;                          // the character that the current dialogue is about
};

} // namespace Quillmere
