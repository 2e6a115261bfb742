#pragma once

#include "engine/scene/Destroyable.hpp"

namespace Quillmere {

class SceneObject;
struct ComponentClass;

/// A part of a scene object: what it looks like, what it does. Override the callbacks you need, and leave them public.
///
/// An error in a callback is reported; the other callbacks and the frame go on. A member function that is a Task goes
/// on when the component is destroyed: ask IsAlive() after each wait.
class Component : public Destroyable {
public:
    /// Throws once the component is destroyed.
    SceneObject& Object() const;
    /// False inside OnDisable, too.
    bool IsActiveAndEnabled() const;
    void SetEnabled(bool enabled);

    /// Called once, also on an inactive object. Components that were added before this one, or with it by the same
    /// template, can be found. Load nothing here.
    virtual void OnCreate() {}
    /// Called each time the component becomes active and enabled.
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    /// Called once, while the component and its object can still be used.
    virtual void OnDestroy() {}
    /// Called once a frame while the component is active and enabled.
    virtual void Update() {}
    /// Called after all updates.
    virtual void LateUpdate() {}

    const ComponentClass& Class() const { return *_class; }

private:
    friend class Scene;
    friend class SceneObject;

    void Create();
    void Switch();
    void Leave();

    SceneObject* _object = nullptr;
    std::shared_ptr<SceneObject> _keptObject; // set at the end: keeps `_object` valid for tasks that still look at it
    const ComponentClass* _class = nullptr;
    long _number = 0;
    bool _isEnabled = true;
    bool _isCreated = false;
    bool _isOn = false;
};

} // namespace Quillmere
