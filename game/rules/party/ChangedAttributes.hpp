#pragma once

#include "game/rules/party/StatEngine.hpp"

/// Flags of the story that say which abilities have improved since the player last saw the character's sheet.
namespace Quillmere::ChangedAttributes {

inline constexpr int FirstFlag = 6350;
inline constexpr int FlagsPerCharacter = 17;

constexpr int FlagFor(int character, int attributeNumber)
{
    return FirstFlag + character * FlagsPerCharacter + attributeNumber;
}

using WriteGlobal = std::function<void(int key, int value)>;

/// Raises the ability's flag if the sheet should mark the change. `partySlot` is the character's number plus 1.
void Mark(const WriteGlobal& writeFlag, int partySlot, ActorAttribute attribute, const StatEngine::StatChange& change);

} // namespace Quillmere::ChangedAttributes
