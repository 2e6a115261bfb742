#pragma once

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
    virtual std::shared_ptr<RuntimeContainer> Goods() const = 0; // with the place's record; null for none
    virtual Task<> RaiseAsync(std::function<Task<>()> screen, bool redraws) = 0; // over the picture
    virtual Task<> RedrawAsync() = 0;
    virtual void Cover() = 0;           // takes away words and sign
    virtual void Leave(int letter) = 0; // to another room; below 1 into the world
};
class ILocationService {
public:
    virtual ~ILocationService() = default;

    virtual Task<> RunAsync(std::shared_ptr<ILocationPlace> place) = 0;
};

} // namespace Quillmere
