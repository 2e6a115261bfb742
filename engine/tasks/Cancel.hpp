#pragma once

#include "engine/base/Signal.hpp"

namespace Quillmere {

/// Tells a flow, that is a running Task, that it is no longer wanted. A token without a source never fires.
class CancelToken {
public:
    CancelToken() = default;

    bool IsCancelled() const { return _state && _state->cancelled; }
    /// True for a token that was made in the clean-up of a Finally, which ignores all other tokens in its waits.
    bool IsOfCleanUp() const { return _state && _state->isOfCleanUp; }
    /// Throws Cancelled once it has fired.
    void ThrowIfCancelled() const;
    /// Calls a function when the token fires, or at once when it has fired. Not any more once the connection has ended.
    Connection OnCancelled(Handler<> run) const;

private:
    friend class CancelSource;
    struct State {
        bool cancelled = false;
        bool isOfCleanUp = false;
        Signal<> fired;
    };

    std::shared_ptr<State> _state;
};

/// Fires its tokens by `Cancel`, at the latest when it is destroyed or assigned anew, so that no flow waits forever.
/// Waits with such a token throw Cancelled at the next update, never inside `Cancel`.
///
/// A member flow keeps its object in memory, and so its source: call `Cancel` where the object's work ends.
class CancelSource {
public:
    CancelSource();
    CancelSource(CancelSource&&) = default;
    CancelSource& operator=(CancelSource&& other);
    ~CancelSource() { Cancel(); }

    const CancelToken& Token() const { return _token; }
    void Cancel();

private:
    CancelToken _token;
};

} // namespace Quillmere
