#pragma once

#include "engine/tasks/Task.hpp"

#include <vector>

namespace Quillmere {

/// Ends when all have ended. The first error in their order goes on; others are reported.
Task<> All(std::vector<Task<>> tasks);

} // namespace Quillmere
