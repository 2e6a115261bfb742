#pragma once

#include "engine/tasks/Task.hpp"

#include <vector>

namespace Quillmere {

/// Ends when all tasks have ended. Throws the first error in the list's order; others are reported.
Task<> All(std::vector<Task<>> tasks);

} // namespace Quillmere
