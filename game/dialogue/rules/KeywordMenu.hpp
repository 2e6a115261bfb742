#pragma once

#include "game/records/Area.hpp"

#include <string>

/// What one can ask about: four columns of words, with the farewell in the last corner. `count` is how many words are
/// offered.
namespace Quillmere::KeywordMenu {

/// The button that ends the asking.
std::string FarewellLabel();

constexpr bool Opens(int count)
{
    return count > 0;
}
int SlotCount(int count);
int FarewellSlot(int count);
/// The rectangle of a word, in canonical units.
Area SlotRect(int slot, int count);

/// The flag that marks a word as asked about.
int AskedFlag(int globalKey);
constexpr bool AlreadyAsked(int askedFlagValue)
{
    return askedFlagValue != 0;
}

} // namespace Quillmere::KeywordMenu
