#pragma once

#include <functional>
#include <memory>
#include <vector>

namespace Quillmere {

/// Tells a flow that what it does is no longer wanted. One made by itself never fires.
class CancelToken {
public:
    CancelToken() = default;

    bool IsCancelled() const { return _state && _state->cancelled; }
    /// Throws Cancelled once it has fired.
    void ThrowIfCancelled() const;
    /// Runs when the token fires; at once when it has fired already.
    void OnCancelled(std::function<void()> run) const;

private:
    friend class CancelSource;
    struct State {
        bool cancelled = false;
        std::vector<std::function<void()>> handlers;
    };

    std::shared_ptr<State> _state;
};

/// Fires its tokens. Waits that were given one throw Cancelled at the next update, never inside `Cancel`.
class CancelSource {
public:
    CancelSource();

    const CancelToken& Token() const { return _token; }
    void Cancel();

private:
    CancelToken _token;
};

} // namespace Quillmere
