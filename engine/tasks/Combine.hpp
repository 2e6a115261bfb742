#pragma once

#include "engine/tasks/Task.hpp"

#include <vector>

namespace Quillmere {

/// Ends when all have ended. The first error in their order goes on; others are reported.
Task<> All(std::vector<Task<>> tasks);

/// Tells which one ended first, at the next update; the lowest when several did. Its error or cancellation goes on.
/// The others run on.
Task<int> FirstOf(std::vector<Task<>> tasks);

} // namespace Quillmere
