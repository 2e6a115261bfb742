/*
 * Wraps std::function so that what is passed in gets checked when compiling.
 * std::function<void(...)> drops any result, so a coroutine's task would vanish unnoticed; the
 * constructor template looks at the answer's type and refuses those that can be awaited.
 */
#pragma once

#include <functional>

namespace Quillmere {

/// A callback without a result. A coroutine doesn't compile here, because nobody would await it.
template <class... A>
class Handler : public std::function<void(A...)> {
    using Function = std::function<void(A...)>;

public:
    Handler() = default;
    // Without this, nullptr would take the template below, where invoke_result_t fails because
    // nullptr can't be called.
    Handler(std::nullptr_t) {}
    template <class F>
        requires(!std::is_base_of_v<Handler, std::remove_cvref_t<F>> && std::is_constructible_v<Function, F>)
    Handler(F&& run) : Function(std::forward<F>(run))
    {
        using Answer = std::invoke_result_t<std::remove_cvref_t<F>&, A...>;
        static_assert(
            !requires(Answer answer) { answer.operator co_await(); } &&
                !requires(Answer answer) { answer.await_ready(); },
            "Nobody would keep a handler that waits, nor hear of its error. Begin the flow inside of it: "
            "Forget([=]() -> Task<> { ... }, _logger).");
    }
};

} // namespace Quillmere
