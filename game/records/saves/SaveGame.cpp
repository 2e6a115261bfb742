/*
 * Holds the instantiation of TypeOf<SaveGame> that the header declares extern.
 */
#include "game/records/saves/SaveGame.hpp"

#include "game/records/saves/SaveGameZoneContainerData.hpp"

namespace Quillmere {

template const TypeInfo& TypeOf<SaveGame>();

} // namespace Quillmere
