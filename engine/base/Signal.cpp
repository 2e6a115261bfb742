/*
 * Keeps the handlers of a signal in a list that is copied before a change whenever a snapshot of
 * it is held, so handlers can come and go while the signal calls them. A listener knows its
 * signal's list only weakly, so its connection may outlive the signal.
 */
#include "engine/base/Signal.hpp"

namespace Quillmere {

Connection GiveBack(Handler<> run)
{
    struct Taken final : Connection::Link {
        explicit Taken(Handler<> run) : run(std::move(run)) {}
        void End() override { ReportErrors(run); }

        Handler<> run;
    };
    return Connection(std::make_shared<Taken>(std::move(run)));
}

struct SignalBase::Listeners {
    std::shared_ptr<List> list = std::make_shared<List>();

    /// A copy when handlers are being called: `Raise` walks the old list.
    List& ToChange()
    {
        if (list.use_count() > 1)
            list = std::make_shared<List>(*list);
        return *list;
    }
};

void SignalBase::Listener::End()
{
    // A running Raise may still hold this listener in its older list and skips it by this flag.
    alive = false;
    if (const auto listeners = owner.lock())
        std::erase_if(listeners->ToChange(), [this](const auto& other) { return other.get() == this; });
}

Connection SignalBase::Add(std::shared_ptr<Listener> listener)
{
    if (!_listeners)
        _listeners = std::make_shared<Listeners>();
    listener->owner = _listeners;
    _listeners->ToChange().push_back(listener);
    return Connection(std::move(listener));
}

std::shared_ptr<const SignalBase::List> SignalBase::Now() const
{
    return _listeners ? _listeners->list : nullptr;
}

} // namespace Quillmere
