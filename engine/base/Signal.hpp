#pragma once

#include "engine/base/Handler.hpp"
#include "engine/base/Log.hpp"

#include <memory>
#include <vector>

namespace Quillmere {

/// Keeps a handler connected to a signal. Destroying or replacing it ends that at once, also during `Raise`.
class [[nodiscard]] Connection {
public:
    class Link {
    public:
        virtual ~Link() = default;
        virtual void End() = 0;
    };

    Connection() = default;
    explicit Connection(std::shared_ptr<Link> link) : _link(std::move(link)) {}
    Connection(Connection&&) = default;
    Connection& operator=(Connection&& other) noexcept
    {
        if (this != &other) {
            End();
            _link = std::move(other._link);
        }
        return *this;
    }
    ~Connection() { End(); }

    void End()
    {
        if (const auto link = std::exchange(_link, nullptr))
            link->End();
    }

private:
    std::shared_ptr<Link> _link;
};

/// A connection that calls a function when it ends, to give back something that was taken. The caller may be gone by
/// then, so the function must own what it needs.
Connection GiveBack(Handler<> run);

/// The part of a signal that doesn't depend on its arguments.
class SignalBase {
protected:
    struct Listeners;
    struct Listener : Connection::Link {
        void End() override;

        std::weak_ptr<Listeners> owner;
        bool alive = true;
    };
    using List = std::vector<std::shared_ptr<Listener>>;

    Connection Add(std::shared_ptr<Listener> listener);
    /// A snapshot of the handlers. Null until the first one connects.
    std::shared_ptr<const List> Now() const;

private:
    std::shared_ptr<Listeners> _listeners;
};

/// Calls its handlers in order of connection. A handler connected during `Raise` is first called by the next one. An
/// error in a handler is reported and doesn't stop the others.
template <class... A>
class Signal : SignalBase {
    struct Handled final : Listener {
        explicit Handled(Handler<A...> run) : run(std::move(run)) {}

        Handler<A...> run;
    };

public:
    Signal() = default;
    Signal(const Signal&) = delete;
    Signal& operator=(const Signal&) = delete;

    Connection Connect(Handler<A...> run) { return Add(std::make_shared<Handled>(std::move(run))); }

    void Raise(A... arguments) const
    {
        const auto list = Now();
        for (std::size_t i = 0; list && i < list->size(); ++i) {
            if (const auto& listener = static_cast<const Handled&>(*(*list)[i]); listener.alive)
                ReportErrors([&] { listener.run(arguments...); });
        }
    }
};

} // namespace Quillmere
