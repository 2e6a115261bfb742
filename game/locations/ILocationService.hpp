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
    /// Its own, unless its dialogue has chosen another one.
    virtual int ActionCode() const = 0;
    /// What the room sells or holds, with its prices. It lies at the scene's number and letter. Null for none.
    virtual std::shared_ptr<RuntimeContainer> Goods() const = 0;
    /// Fires when the party is in the room no more, such as by a game that was loaded. For every wait of a service.
    virtual CancelToken Left() const = 0;

    /// Shows other screens over the picture until the flow ends, which pushes them. When the last one closes, the room
    /// is described anew, or else stays without words.
    virtual Task<> RaiseAsync(std::function<Task<>()> screens, bool redraws) = 0;
    /// Picture, words and sign as when one came in. Whoever has done this spares the room its own cut.
    virtual Task<> RedrawAsync() = 0;
    /// Takes away words and sign.
    virtual void Cover() = 0;
    /// To another room; below 1 into the world.
    virtual void Leave(int letter) = 0;
};

/// What waits behind one kind of hotspot. LocationServices.hpp has them all.
class ILocationService {
public:
    virtual ~ILocationService() = default;

    /// The room takes no clicks until it has ended. Then the room is drawn anew, unless somebody has left it.
    virtual Task<> RunAsync(std::shared_ptr<ILocationPlace> place) = 0;
};

} // namespace Quillmere
