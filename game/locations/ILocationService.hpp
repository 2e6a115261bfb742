#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

class RuntimeContainer;
struct GdsHotspot;
struct GdsScene;

/// The hotspot that the player has used, and the room around it.
class ILocationPlace {
public:
    virtual ~ILocationPlace() = default;

    virtual const GdsScene& Scene() const = 0;
    virtual const GdsHotspot& Hotspot() const = 0;
    /// The hotspot's own action, unless its dialogue has chosen another one.
    virtual int ActionCode() const = 0;
    /// What the room sells or holds, with its prices. Null for none.
    virtual std::shared_ptr<RuntimeContainer> Goods() const = 0;
    /// The same for whoever only asks for prices: they may stand where nothing can be taken. Null for none.
    virtual std::shared_ptr<RuntimeContainer> Prices() const = 0;
    /// Fires when the visit is cut short, such as by a loaded game. Give it to every wait of a service.
    virtual CancelToken Left() const = 0;

    /// Runs a flow that shows other screens over the room. With `redraws` the room's words come back afterwards.
    virtual Task<> RaiseAsync(std::function<Task<>()> screens, bool redraws) = 0;
    /// Shows the room's picture, words and sign again at once, instead of when the service ends.
    virtual Task<> RedrawAsync() = 0;
    /// Clears the room's words and sign from the screen.
    virtual void Cover() = 0;
    /// Sends the party to the room with this letter, where 1 is A; below 1 into the world.
    virtual void Leave(int letter) = 0;
};

/// Answers one kind of hotspot, such as a shop or an inn.
class ILocationService {
public:
    virtual ~ILocationService() = default;

    /// The room takes no clicks until this ends. Then it is drawn anew, unless the party has left.
    virtual Task<> RunAsync(std::shared_ptr<ILocationPlace> place) = 0;
};

} // namespace Quillmere
