#pragma once

#include "engine/base/Handler.hpp"
#include "engine/base/Log.hpp"

#include <memory>
#include <vector>

namespace Quillmere {

/// Keeps a handler connected, or something else that was taken; when it goes away that ends at once, also in the middle
/// of `Raise`. Assigning a new connection ends the old one.
class [[nodiscard]] Connection {
public:
    /// What a connection ends.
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

/// For what is taken and has to be given back: runs when the connection ends, once. The function may outlive whoever
/// gives the connection, so it holds what it needs.
inline Connection GiveBack(Handler<> run)
{
    struct Taken final : Connection::Link {
        explicit Taken(Handler<> run) : run(std::move(run)) {}
        void End() override { ReportErrors(run); }

        Handler<> run;
    };
    return Connection(std::make_shared<Taken>(std::move(run)));
}

/// Calls its handlers in order of connection. One connected during `Raise` is called from the next time on. An error in
/// one is reported, and stops no other.
template <class... A>
class Signal {
public:
    Signal() = default;
    Signal(const Signal&) = delete;
    Signal& operator=(const Signal&) = delete;

    Connection Connect(Handler<A...> run)
    {
        if (!_listeners)
            _listeners = std::make_shared<Listeners>();
        auto listener = std::make_shared<Listener>();
        listener->run = std::move(run);
        listener->owner = _listeners;
        _listeners->ToChange().push_back(listener);
        return Connection(std::move(listener));
    }

    void Raise(A... arguments) const
    {
        if (!_listeners)
            return;
        const std::shared_ptr<const List> list = _listeners->list; // handlers may connect and end others meanwhile
        for (const auto& listener : *list) {
            if (listener->alive)
                ReportErrors([&] { listener->run(arguments...); });
        }
    }

private:
    struct Listener;
    using List = std::vector<std::shared_ptr<Listener>>;
    struct Listeners {
        std::shared_ptr<List> list = std::make_shared<List>();

        /// While handlers are being called, they walk the list as it was.
        List& ToChange()
        {
            if (list.use_count() > 1)
                list = std::make_shared<List>(*list);
            return *list;
        }
    };
    struct Listener final : Connection::Link {
        void End() override
        {
            alive = false;
            if (const auto listeners = owner.lock())
                std::erase_if(listeners->ToChange(), [this](const auto& other) { return other.get() == this; });
        }

        Handler<A...> run;
        std::weak_ptr<Listeners> owner;
        bool alive = true;
    };

    std::shared_ptr<Listeners> _listeners; // none before the first
};

} // namespace Quillmere
