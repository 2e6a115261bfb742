/*
 * Keeps the tree's activity and its places in space. Activity is worked out by walking up the
 * parents, and a change is passed down by Switch to each component below. World transforms are
 * cached: a move marks the branch as old, and World computes again when asked.
 */
#include "engine/scene/SceneObject.hpp"

#include "engine/base/Errors.hpp"
#include "engine/scene/Scene.hpp"

namespace Quillmere {

void SceneObject::CheckThatItStays() const
{
    // Destroy marks only the top of a branch as leaving, so the parents must be asked as well.
    for (const SceneObject* object = this; object; object = object->_parent) {
        if (!object->Stays())
            throw Errors::InvalidOperation(fmt::format("The object \"{}\" is destroyed.", object->name));
    }
}

void SceneObject::Attach(std::shared_ptr<Component> component, const ComponentClass& kind)
{
    CheckThatItStays();
    Component& added = *component;
    // Both are set before Scene::Add, which reads the class and may run OnCreate at once.
    added._object = this;
    added._class = &kind;
    _components.push_back(std::move(component));
    _scene->Add(added);
}

std::vector<std::shared_ptr<SceneObject>> SceneObject::Children() const
{
    // The copy shares ownership, so a caller may destroy children while walking through it.
    auto children = _children;
    std::erase_if(children, [](const auto& child) { return !child->IsAlive(); });
    return children;
}

void SceneObject::SetActive(bool active)
{
    // An object that is leaving can't be activated again. Below an inactive parent the flag
    // changes, but no component switches.
    if (Stays() && std::exchange(_isActiveSelf, active) != active)
        Switch();
}

bool SceneObject::IsActive() const
{
    const SceneObject* object = this;
    while (object && object->_isActiveSelf)
        object = object->_parent;
    // The walk passes the root only when no object on the way is inactive.
    return !object && IsAlive(); // a destroyed one has lost its parent
}

void SceneObject::Gather(std::vector<SceneObject*>& branch)
{
    branch.push_back(this);
    for (const auto& child : _children) {
        if (child->IsAlive())
            child->Gather(branch);
    }
}

void SceneObject::Switch()
{
    std::vector<SceneObject*> branch; // callbacks may change the tree, but they free nothing
    Gather(branch);
    for (const SceneObject* object : branch) {
        for (std::size_t i = 0; i < object->_components.size(); ++i) // callbacks may add some
            object->_components[i]->Switch();
    }
}

void SceneObject::SetPosition(Vec3 position)
{
    _position = position;
    Moved();
}

void SceneObject::SetRotation(const Quaternion& rotation)
{
    _rotation = rotation;
    Moved();
}

void SceneObject::SetScale(Vec3 scale)
{
    _scale = scale;
    Moved();
}

// If `_world` is old already, so it is in all objects below.
void SceneObject::Moved()
{
    if (std::exchange(_worldIsOld, true))
        return;
    for (const auto& child : _children)
        child->Moved();
}

const Affine& SceneObject::World() const
{
    // Around brings the parents up to date first, so an object with a current `_world` has no old
    // parent. Moved relies on this when it stops early.
    if (std::exchange(_worldIsOld, false))
        _world = Around() * Affine::Of(_position, _rotation, _scale);
    return _world;
}

const Affine& SceneObject::Around() const
{
    static constexpr Affine nothing;
    return _parent ? _parent->World() : nothing;
}

void SceneObject::SetWorldPosition(Vec3 position)
{
    // The difference comes first: far from the origin it is exact.
    SetPosition(Around().Inverse().Direction(position - Around().place));
}

static Quaternion TurnThrough(const Affine& space, const Quaternion& rotation)
{
    // Carries only the forward and up axes across, so the result is a pure rotation even in a
    // scaled space. For an unrotated child, a parent scale of {-1, 1, 1} changes neither axis.
    return Quaternion::Looking(space.Direction(rotation * Vec3{0, 0, 1}), space.Direction(rotation * Vec3{0, 1, 0}));
}

Quaternion SceneObject::WorldRotation() const
{
    // The parent's space is used, not World(), so the object's own scale, which may be negative,
    // has no part in it.
    return TurnThrough(Around(), _rotation);
}

void SceneObject::SetWorldRotation(const Quaternion& rotation)
{
    SetRotation(TurnThrough(Around().Inverse(), rotation));
}

} // namespace Quillmere
