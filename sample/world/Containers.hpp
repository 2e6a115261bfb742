#pragma once

#include "game/records/saves/SaveGameContainerData.hpp"
#include "sample/writer/Sources.hpp"

namespace Quillmere::Sample {

// Flags of items in a container
inline constexpr std::uint16_t CanBeMended = 0x20; // the item was damaged by a blow
inline constexpr std::uint16_t Worn = 0x40;        // the item's owner wears or holds it
inline constexpr std::uint16_t Poisoned = 0x80;    // the blade poisons whom it wounds

/// What an empty slot still holds: only a container's number of items says that it is empty.
inline constexpr SaveGameInventoryItemData TakenLongAgo{.ObjectId = 60, .Variable = 1, .ItemFlags = Worn};

/// The number of an item by its name. `where` names the line in errors.
int ItemNumber(const Sources& sources, std::string_view name, std::string_view where);

/// Reads what a block says of the goods inside a thing, its lock and its texts:
///
///     is Chest 8                  what kind of container, and how many slots; else it holds nothing
///     holds rope 1, torch 3       goods and their condition or number; "cleaver 90 worn" is in its owner's hand,
///                                 and "cleaver 90 worn poisoned" poisons whom it wounds
///     lock Difficulty 50          any field of the lock; likewise dialog and shop
///     temple 1                    it is a temple, which
///     heals 100                   asks so many percent of the usual price of a cure,
///     blesses 1 20 2              in a tier, for so many percent of a thing's price, and crowns,
///     flies 10 2                  and takes this fare, and this one for the way
///     says 100151 | The mill.     its words, and their number
///     scene 4 1                   it leads to the scene 4A
///     trigger 30,20               it sets off what lies under this cell of its tile
///     needs 310                   it moves only when this flag is set
///     state 1                     the door that it is
///     tempts thieves              who comes back after days may find it empty
///     chapters 1 3                when it is there; else always
///     appears 34                  no thing of the land holds it: it brings this shape along
///
/// None for a block without any of these lines. The caller sets the place.
std::optional<SaveGameContainerData> ContainerOf(const Sources& sources, const Block& block);

/// Adds the goods of a line such as "lamp salt 1, torch 3": names of one or more words, and a number behind each.
void PutIn(const Sources& sources, SaveGameContainerData& container, const Field& line);

/// True for things that are there in every game, whatever its save says.
bool IsFixed(const Block& block);

} // namespace Quillmere::Sample
