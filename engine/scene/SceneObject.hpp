#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/scene/ComponentClass.hpp"
#include "engine/tasks/Parameters.hpp"

#include <concepts>
#include <memory>
#include <string>
#include <vector>

namespace Quillmere {

class Scene;

/// A node of a scene's tree, with a position, a rotation and a scale. Its components give it looks and behaviour.
class SceneObject final : public Destroyable {
public:
    SceneObject(Scene& scene, std::string name) : name(std::move(name)), _scene(&scene) {}

    std::string name;
    int layer = 0;

    Scene& In() const { return *_scene; }
    /// Null for an object at the top.
    SceneObject* Parent() const { return _parent && _parent->_parent ? _parent : nullptr; }
    /// A copy of the list, without destroyed children.
    std::vector<std::shared_ptr<SceneObject>> Children() const;

    /// Calls OnEnable or OnDisable of all components that this switches, in this object and below.
    void SetActive(bool active);
    bool IsActiveSelf() const { return _isActiveSelf; }
    bool IsActive() const;

    /// These count in the parent's space. A mirrored object has a negative scale.
    Vec3 Position() const { return _position; }
    Quaternion Rotation() const { return _rotation; }
    Vec3 Scale() const { return _scale; }
    void SetPosition(Vec3 position);
    void SetRotation(const Quaternion& rotation);
    void SetScale(Vec3 scale);

    /// Leads from the object's own space to the world's.
    const Affine& World() const;
    void SetWorldPosition(Vec3 position);
    /// Which way the forward and up axes point in the world.
    Quaternion WorldRotation() const;
    void SetWorldRotation(const Quaternion& rotation);

    /// Makes a component and calls its OnCreate: at once or, inside a Template, when the Template has ended.
    template <std::derived_from<Component> T, class... A>
    T& Add(A&&... arguments)
    {
        static_assert(Flows::Keepable<T>, "A component has one base that OwnsFlows: Component.");
        auto component = std::make_shared<T>(std::forward<A>(arguments)...);
        T& added = *component;
        Attach(std::move(component), ClassOf<T>());
        return added;
    }

    /// The first component that is a T: a component or an interface. Null when there is none.
    template <class T>
    T* Find() const
    {
        for (const auto& component : _components) {
            if (T* const found = component->IsAlive() ? As<T>(*component) : nullptr)
                return found;
        }
        return nullptr;
    }
    /// Looks in this object, then in its parents, the nearest first.
    template <class T>
    T* FindInParents() const
    {
        for (const SceneObject* object = this; object; object = object->_parent) {
            if (T* const found = object->Find<T>())
                return found;
        }
        return nullptr;
    }
    /// Looks in this object and all below it, depth first. `alsoInactive` includes inactive branches.
    template <class T>
    std::vector<T*> FindAll(bool alsoInactive = false) const
    {
        std::vector<T*> found;
        if (alsoInactive || IsActive())
            Collect(found, alsoInactive);
        return found;
    }

private:
    friend class Scene;
    friend class Component;

    void Attach(std::shared_ptr<Component> component, const ComponentClass& kind);
    void CheckThatItStays() const;
    void Gather(std::vector<SceneObject*>& branch);
    void Switch();
    void Moved();
    /// Leads from the parent's space to the world's.
    const Affine& Around() const;

    template <class T>
    void Collect(std::vector<T*>& found, bool alsoInactive) const
    {
        for (const auto& component : _components) {
            if (T* const part = component->IsAlive() ? As<T>(*component) : nullptr)
                found.push_back(part);
        }
        for (const auto& child : _children) {
            if (child->IsAlive() && (alsoInactive || child->_isActiveSelf))
                child->Collect(found, alsoInactive);
        }
    }

    Scene* _scene;
    SceneObject* _parent = nullptr;                      // null for the scene's root, and for destroyed objects
    std::vector<std::shared_ptr<Component>> _components; // destroyed ones stay to the end of the frame
    std::vector<std::shared_ptr<SceneObject>> _children; // destroyed ones stay, too
    bool _hasDestroyedChildren = false;
    bool _isActiveSelf = true;

    Vec3 _position;
    Quaternion _rotation;
    Vec3 _scale{1, 1, 1};
    mutable Affine _world;
    mutable bool _worldIsOld = true;
};

} // namespace Quillmere
