/*
 * Holds the one explicit instantiation that the header's extern declaration relies on.
 */
#include "game/records/state/Effect.hpp"

namespace Quillmere {

template const TypeInfo& TypeOf<std::shared_ptr<const Effect>>();

} // namespace Quillmere
