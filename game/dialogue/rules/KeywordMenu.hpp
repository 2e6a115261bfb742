#pragma once

#include "game/records/Area.hpp"

#include <string>

/// The menu of topics to ask about. `count` is the number of topics; the farewell has the last place.
namespace Quillmere::KeywordMenu {

std::string FarewellLabel();

constexpr bool Opens(int count)
{
    return count > 0;
}
int SlotCount(int count);
int FarewellSlot(int count);
/// Where a topic's button stands on a screen of 1600 x 1200 pixels.
Area SlotRect(int slot, int count);

/// The story flag that is set once the party has asked about a topic.
int AskedFlag(int globalKey);
constexpr bool AlreadyAsked(int askedFlagValue)
{
    return askedFlagValue != 0;
}

} // namespace Quillmere::KeywordMenu
