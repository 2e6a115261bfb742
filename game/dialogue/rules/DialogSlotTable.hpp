#pragma once

#include <array>
#include <set>
#include <string>

namespace Quillmere {

/// The names that replace "@0" to "@5" in a dialogue's texts. The dialogue's actions refer to the same people by
/// numbers, their operands.
struct DialogSlotTable {
    static constexpr int SlotCount = 6;
    // Values in Kinds that are no character
    static constexpr int CreatureActor = 254;
    static constexpr int NoActor = 255;
    // Results of ResolveActorOperand that are no character
    static constexpr int PartyWide = -1;
    static constexpr int Unresolved = -2;
    static constexpr int FirstSpeakerOperand = 2; // this operand means slot 0

    std::array<std::string, SlotCount> Names;
    std::array<int, SlotCount> Kinds{NoActor, NoActor, NoActor, NoActor, NoActor, NoActor}; // character numbers
    std::array<std::string, SlotCount> Nouns; // key of the noun's forms in a translation: "mnames:12"
    std::set<int> Chosen;                     // slots that an entry or the player has filled

    bool IsTakenBelow(int slot, int actorId) const;
    /// Takes all slots in which the other table has somebody chosen.
    void TakePeople(const DialogSlotTable& other);
    /// Returns a character's number, PartyWide or Unresolved.
    int ResolveActorOperand(int operand) const;

    bool operator==(const DialogSlotTable&) const = default;
};

} // namespace Quillmere
