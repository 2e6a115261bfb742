#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Task.hpp"

#include <vector>

namespace Quillmere {

/// Ends when all have ended. The first error in their order goes on; others are reported.
Task<> All(std::vector<Task<>> tasks);

/// Begins all of them and tells which one ended first, at the next update; the lowest when several did. Its error or
/// cancellation goes on.
///
///     const int first = co_await FirstOf({
///         [&](CancelToken token) -> Task<> { picked = co_await _choice.Ask(token); },
///         [&](CancelToken token) { return Delay(10, Clock::Real, token); },
///     });
///
/// Then the token of the others fires, and it ends when they have ended: so each hands its token to whatever it waits
/// for. Their errors are reported. `token` cancels all.
Task<int> FirstOf(std::vector<std::function<Task<>(CancelToken)>> flows, CancelToken token = {});

} // namespace Quillmere
