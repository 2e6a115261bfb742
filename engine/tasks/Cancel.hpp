#pragma once

#include "engine/base/Signal.hpp"

namespace Quillmere {

/// Tells a flow, that is a running Task, that it is no longer wanted. A token without a source never fires.
class CancelToken {
public:
    CancelToken() = default;

    bool IsCancelled() const { return _state && _state->cancelled; }
    /// True for a token that was made in the clean-up of a Finally. Waits in such a clean-up ignore all other tokens.
    bool IsOfCleanUp() const { return _state && _state->isOfCleanUp; }
    void ThrowIfCancelled() const;
    /// Calls a function when the token fires, or at once when it has fired. Ending the connection prevents the call.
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
/// An object that has a source must call `Cancel` where its work ends. Its destructor comes too late, since running
/// flows keep the object in memory.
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
