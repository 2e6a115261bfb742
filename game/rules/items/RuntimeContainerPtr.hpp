#pragma once

#include <memory>

namespace Quillmere {

class RuntimeContainer;

/// For headers that only hand containers on.
using RuntimeContainerPtr = std::shared_ptr<RuntimeContainer>;

} // namespace Quillmere
