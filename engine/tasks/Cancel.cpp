/*
 * A source and all copies of its token share one State, which goes from waiting to cancelled once
 * and never back.
 */
#include "engine/tasks/Cancel.hpp"

#include "engine/base/Errors.hpp"
#include "engine/tasks/Flow.hpp"

namespace Quillmere {

void CancelToken::ThrowIfCancelled() const
{
    if (IsCancelled())
        throw Errors::Cancelled();
}

Connection CancelToken::OnCancelled(Handler<> run) const
{
    if (!_state)
        return {};
    if (!_state->cancelled)
        return _state->fired.Connect(std::move(run));
    run();
    return {};
}

CancelSource::CancelSource()
{
    _token._state = std::make_shared<CancelToken::State>();
    _token._state->isOfCleanUp = Flows::CleansUp();
}

CancelSource& CancelSource::operator=(CancelSource&& other)
{
    if (this != &other) {
        Cancel();
        _token = std::move(other._token);
    }
    return *this;
}

void CancelSource::Cancel()
{
    // The copy keeps the State alive while handlers run. The flag is set before them, so a nested
    // Cancel does nothing.
    const auto state = _token._state; // a handler may end the source
    if (state && !std::exchange(state->cancelled, true))
        state->fired.Raise();
}

} // namespace Quillmere
