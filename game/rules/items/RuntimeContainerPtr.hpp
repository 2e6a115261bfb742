/*
 * Lets other headers hold a shared pointer to a container without its full definition.
 */
#pragma once

#include <memory>

namespace Quillmere {

class RuntimeContainer;

using RuntimeContainerPtr = std::shared_ptr<RuntimeContainer>;

} // namespace Quillmere
