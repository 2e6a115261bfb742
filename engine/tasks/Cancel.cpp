#include "engine/tasks/Cancel.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Log.hpp"

namespace Quillmere {

void CancelToken::ThrowIfCancelled() const
{
    if (IsCancelled())
        throw Errors::Cancelled();
}

void CancelToken::OnCancelled(std::function<void()> run) const
{
    if (IsCancelled())
        run();
    else if (_state)
        _state->handlers.push_back(std::move(run));
}

CancelSource::CancelSource()
{
    _token._state = std::make_shared<CancelToken::State>();
}

void CancelSource::Cancel()
{
    const auto state = _token._state; // a handler may end the source
    state->cancelled = true;
    for (const auto& run : std::exchange(state->handlers, {}))
        ReportErrors(run);
}

} // namespace Quillmere
