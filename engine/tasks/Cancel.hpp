#pragma once

#include "engine/base/Signal.hpp"

namespace Quillmere {

/// Tells a flow that what it does is no longer wanted. A token without a source never fires.
class CancelToken {
public:
    CancelToken() = default;

    bool IsCancelled() const { return _state && _state->cancelled; }
    /// Made within a clean-up, which ignores all other tokens in its waits.
    bool IsOfCleanUp() const { return _state && _state->isOfCleanUp; }
    /// Throws Cancelled once it has fired.
    void ThrowIfCancelled() const;
    /// Runs when the token fires; at once when it has fired already; never after the connection has gone.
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

/// Fires its tokens, at the latest when it goes away or is assigned anew: nobody waits for an end that never comes.
/// Waits with such a token throw Cancelled at the next update, never inside `Cancel`.
///
/// Member flows keep their object, and so its source: cancel it where the object ends.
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
