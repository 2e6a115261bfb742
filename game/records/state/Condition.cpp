/*
 * Instantiates the type description of ConditionPtr that the header declares extern.
 */
#include "game/records/state/Condition.hpp"

namespace Quillmere {

template const TypeInfo& TypeOf<std::shared_ptr<const Condition>>();

} // namespace Quillmere
