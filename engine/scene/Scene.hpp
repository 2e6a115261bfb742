#pragma once

#include "engine/base/Signal.hpp"
#include "engine/scene/Handle.hpp"
#include "engine/scene/SceneObject.hpp"
#include "engine/scene/Template.hpp"

#include <array>

namespace Quillmere {

class FrameLoop;

/// A tree of objects: screens, managers, and the things of a zone.
class Scene {
public:
    /// The loop calls the components' updates in each frame.
    explicit Scene(FrameLoop& loop);
    Scene(const Scene&) = delete;
    Scene& operator=(const Scene&) = delete;
    ~Scene();

    /// An active object without components.
    SceneObject& Create(std::string name, SceneObject* parent = nullptr);
    /// An inactive object. All its components are added first; then OnCreate runs for each, in that order.
    SceneObject& Instantiate(std::string name, const Template& parts, SceneObject* parent = nullptr);

    /// Calls OnDisable and OnDestroy of everything that goes; then all handles to it are null. Does nothing for null
    /// and for what is destroyed already. The memory goes later, so keep a Handle, not a pointer.
    void Destroy(SceneObject* object);
    void Destroy(Component* component);
    /// The loop calls this at the end of each frame.
    void FreeDestroyed();

    /// All components that are a T, in order of creation. `alsoInactive` adds those of inactive objects.
    template <class T>
    std::vector<T*> All(bool alsoInactive = false) const
    {
        std::vector<Component*> components;
        for (const auto& ofClass : _components) {
            if (!ofClass.empty() && As<T>(*ofClass.front()))
                Collect(components, ofClass, alsoInactive);
        }
        std::vector<T*> found(components.size());
        std::ranges::transform(components, found.begin(), [](Component* component) { return As<T>(*component); });
        return found;
    }

private:
    friend class Component;
    friend class SceneObject;
    using Components = std::vector<Component*>; // destroyed ones stay to the end of the frame

    /// The components that override an update function, in order of creation. A frame calls only those in `awake`,
    /// which are active and enabled.
    struct Updated {
        Components all, awake;
        bool hasSwitched = false; // `awake` is out of date
    };

    static void Collect(Components& found, const Components& ofClass, bool alsoInactive);
    void Add(Component& component);
    /// To be called when a component has become active or inactive.
    void Switched(const Component& component);
    static void RunUpdates(Updated& components, void (Component::*update)());

    std::shared_ptr<SceneObject> _root;
    std::vector<Components> _components; // a list for each class, by its number; in order of creation
    Updated _updating, _lateUpdating;
    long _created = 0;
    Components* _ofTemplate = nullptr; // the components that the running template has added
    std::vector<std::shared_ptr<SceneObject>> _destroyedObjects;
    std::vector<std::shared_ptr<Component>> _destroyedComponents;
    std::array<Connection, 3> _phases;
};

} // namespace Quillmere
