#pragma once

#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/Task.hpp"

namespace Quillmere {

class RuntimeContainer;
struct GdsHotspot;
struct GdsScene;

/// A hotspot that was used, and the room around it.
class ILocationPlace {
public:
    virtual ~ILocationPlace() = default;

    virtual const GdsScene& Scene() const = 0;
    virtual const GdsHotspot& Hotspot() const = 0;
    /// The hotspot's own action, unless its dialogue has chosen another one.
    virtual int ActionCode() const = 0;
    /// What the room sells or holds, with its prices. Null for none.
    virtual std::shared_ptr<RuntimeContainer> Goods() const = 0;
    /// Fires when the party isn't in the room any more, such as after a load. Give it to every wait of a service.
    virtual CancelToken Left() const = 0;

    /// Shows other screens over the picture: the flow pushes them, and ends when they have closed. `redraws`: the room
    /// is described anew afterwards; else it stays without words.
    virtual Task<> RaiseAsync(std::function<Task<>()> screens, bool redraws) = 0;
    /// Describes the room anew, with picture and sign. The room itself then doesn't do so after the service.
    virtual Task<> RedrawAsync() = 0;
    /// Takes away words and sign.
    virtual void Cover() = 0;
    /// Leads to another room; below 1 into the world.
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
