#pragma once

#include "game/rules/party/StatEngine.hpp"

/// The story's flags that an ability has changed since its character's sheet was last seen.
namespace Quillmere::ChangedAttributes {

inline constexpr int FirstFlag = 6350;
inline constexpr int FlagsPerCharacter = 17;

constexpr int FlagFor(int character, int attributeNumber)
{
    return FirstFlag + character * FlagsPerCharacter + attributeNumber;
}

using WriteGlobal = std::function<void(int key, int value)>;

/// Raises the flag when the sheet should mark the change. Party slots count from 1; 0 is for strangers to the party.
void Mark(const WriteGlobal& writeFlag, int partySlot, ActorAttribute attribute, const StatEngine::StatChange& change);

} // namespace Quillmere::ChangedAttributes
