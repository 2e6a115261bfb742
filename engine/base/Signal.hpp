#pragma once

#include <functional>
#include <memory>
#include <vector>

namespace Quillmere {

/// Keeps a handler connected; when it goes away the handler ends at once, also in the middle of `Raise`.
/// Assigning a new connection ends the old one.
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
inline Connection GiveBack(std::function<void()> run)
{
    struct Taken final : Connection::Link {
        explicit Taken(std::function<void()> run) : run(std::move(run)) {}
        void End() override { run(); }

        std::function<void()> run;
    };
    return Connection(std::make_shared<Taken>(std::move(run)));
}

/// Calls its handlers in order of connection. One connected during `Raise` is called from the next time on.
template <class... A>
class Signal {
public:
    Signal() = default;
    Signal(const Signal&) = delete;
    Signal& operator=(const Signal&) = delete;

    Connection Connect(std::function<void(A...)> run)
    {
        auto handler = std::make_shared<Handler>();
        handler->run = std::move(run);
        handler->owner = _handlers;
        _handlers->ToChange().push_back(handler);
        return Connection(std::move(handler));
    }

    void Raise(A... arguments) const
    {
        const std::shared_ptr<const List> list = _handlers->list; // handlers may connect and end others meanwhile
        for (const auto& handler : *list) {
            if (handler->alive)
                handler->run(arguments...);
        }
    }

private:
    struct Handler;
    using List = std::vector<std::shared_ptr<Handler>>;
    struct Handlers {
        std::shared_ptr<List> list = std::make_shared<List>();

        /// While handlers are being called, they walk the list as it was.
        List& ToChange()
        {
            if (list.use_count() > 1)
                list = std::make_shared<List>(*list);
            return *list;
        }
    };
    struct Handler final : Connection::Link {
        void End() override
        {
            alive = false;
            if (const auto handlers = owner.lock())
                std::erase_if(handlers->ToChange(), [this](const auto& other) { return other.get() == this; });
        }

        std::function<void(A...)> run;
        std::weak_ptr<Handlers> owner;
        bool alive = true;
    };

    std::shared_ptr<Handlers> _handlers = std::make_shared<Handlers>();
};

} // namespace Quillmere
