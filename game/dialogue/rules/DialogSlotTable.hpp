#pragma once

#include <array>
#include <string>

namespace Quillmere {

/// Whom a dialogue speaks of: its texts call them "@0" to "@5", and its actions mean them by a number, the operand.
struct DialogSlotTable {
    static constexpr int SlotCount = 6;
    // What a slot holds when it is no character
    static constexpr int CreatureActor = 254;
    static constexpr int NoActor = 255;
    // What an operand can mean in place of a character
    static constexpr int PartyWide = -1;
    static constexpr int Unresolved = -2;
    static constexpr int FirstSpeakerOperand = 2; // the first slot

    std::array<std::string, SlotCount> Names;
    std::array<int, SlotCount> Kinds{NoActor, NoActor, NoActor, NoActor, NoActor, NoActor}; // a character's number
    std::array<std::string, SlotCount> Nouns; // where a language keeps the noun's forms: "mnames:12"

    bool IsTakenBelow(int slot, int actorId) const;
    /// A character's number, PartyWide or Unresolved.
    int ResolveActorOperand(int operand) const;

    bool operator==(const DialogSlotTable&) const = default;
};

} // namespace Quillmere
