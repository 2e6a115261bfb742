#pragma once

#include "engine/base/Errors.hpp"
#include "engine/scene/Destroyable.hpp"

namespace Quillmere {

/// A pointer to a scene object, a component or an interface of one. Becomes null when that is destroyed.
template <class T>
class Handle {
public:
    Handle(T* thing = nullptr) : _thing(thing)
    {
        if (!thing)
            return;
        if constexpr (std::is_base_of_v<Destroyable, T>)
            _life = thing->Life();
        else if (auto* const destroyable = dynamic_cast<Destroyable*>(thing))
            _life = destroyable->Life();
        else
            throw Errors::Argument("thing", "No scene destroys this: it would read as there when it has long gone.");
    }

    T* Get() const { return _life.IsCancelled() ? nullptr : _thing; }
    explicit operator bool() const { return Get() != nullptr; }
    T* operator->() const
    {
        T* const thing = Get();
        if (!thing)
            throw Errors::InvalidOperation("What this handle points to is destroyed.");
        return thing;
    }
    T& operator*() const { return *operator->(); }

private:
    T* _thing;
    CancelToken _life;
};

} // namespace Quillmere
