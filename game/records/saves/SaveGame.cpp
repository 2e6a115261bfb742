#include "game/records/saves/SaveGame.hpp"

namespace Quillmere {

template const TypeInfo& TypeOf<SaveGame>();

} // namespace Quillmere
