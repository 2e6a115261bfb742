#pragma once

#include "engine/base/Handler.hpp"
#include "engine/base/Log.hpp"

#include <memory>
#include <vector>

namespace Quillmere {

/// Keeps a handler connected. Destroying or replacing the connection ends that at once, also in the middle of `Raise`.
/// GiveBack makes one for other things that were taken.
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

/// For what is taken and has to be given back: runs once, when the connection ends. The caller may be gone by then, so
/// the function holds what it needs.
Connection GiveBack(Handler<> run);

/// The listeners of a signal, whatever arguments it has.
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
    /// The list as it is now, for handlers may connect and end others meanwhile. Null before the first.
    std::shared_ptr<const List> Now() const;

private:
    std::shared_ptr<Listeners> _listeners;
};

/// Calls its handlers in order of connection. One connected during `Raise` is called from the next time on. An error in
/// one is reported, and stops no other.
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
