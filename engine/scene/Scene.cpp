/*
 * Owns the tree of objects and drives the lives of its components. New components are listed by
 * class and by the updates they override, then created at once or when the outermost template has
 * ended. Destruction has two stages: Destroy runs the callbacks and cancels the handles, and
 * FreeDestroyed later drops the lists' pointers and the memory. Raw pointers in the lists and in
 * running loops rely on that delay.
 */
#include "engine/scene/Scene.hpp"

#include "engine/base/Log.hpp"
#include "engine/tasks/FrameLoop.hpp"

namespace Quillmere {

Scene::Scene(FrameLoop& loop)
    : _root(std::make_shared<SceneObject>(*this, "")),
      _phases{loop.Each(FramePhase::Update, [this] { RunUpdates(_updating, &Component::Update); }),
              loop.Each(FramePhase::LateUpdate, [this] { RunUpdates(_lateUpdating, &Component::LateUpdate); }),
              loop.Each(FramePhase::EndOfFrame, [this] { FreeDestroyed(); })}
{
}

Scene::~Scene()
{
    Destroy(_root.get());
    FreeDestroyed();
}

SceneObject& Scene::Create(std::string name, SceneObject* parent)
{
    SceneObject& under = parent ? *parent : *_root;
    under.CheckThatItStays();
    const auto object = std::make_shared<SceneObject>(*this, std::move(name));
    object->_parent = &under;
    under._children.push_back(object);
    return *object;
}

SceneObject& Scene::Instantiate(std::string name, const Template& parts, SceneObject* parent)
{
    SceneObject& object = Create(std::move(name), parent);
    // Keeps OnEnable from running until the caller activates the object.
    object._isActiveSelf = false;
    Components added;
    const bool isWithinAnother = _ofTemplate != nullptr; // then OnCreate waits for the end of the outer template
    if (!isWithinAnother)
        _ofTemplate = &added;
    try {
        parts(object);
    } catch (...) {
        if (!isWithinAnother)
            _ofTemplate = nullptr;
        Destroy(&object);
        throw;
    }
    if (isWithinAnother)
        return object;
    // Cleared before the loop, so that what an OnCreate adds is created at once and `added`
    // doesn't grow while it is walked.
    _ofTemplate = nullptr;
    for (Component* const component : added) {
        // An earlier OnCreate may have destroyed this one, or an outer template may have caught
        // the error of an inner one.
        if (component->IsAlive())
            component->Create();
    }
    return object;
}

void Scene::Destroy(SceneObject* object)
{
    if (!object || !object->Stays())
        return;
    object->_isLeaving = true;
    // With the top inactive, IsActive is false for the whole branch, so Switch calls OnDisable
    // everywhere before the first OnDestroy.
    object->_isActiveSelf = false;
    object->Switch();

    std::vector<SceneObject*> branch;
    object->Gather(branch);
    for (const SceneObject* part : branch) {
        for (const auto& component : part->_components)
            component->Leave();
    }
    // A second pass, so that each OnDestroy above still finds the other parts of the branch alive.
    for (SceneObject* const part : branch) {
        for (const auto& component : part->_components)
            component->End();
        part->End();
        _destroyedObjects.push_back(std::static_pointer_cast<SceneObject>(part->shared_from_this()));
    }
    if (object->_parent)
        object->_parent->_hasDestroyedChildren = true;
}

void Scene::Destroy(Component* component)
{
    if (!component || !component->Stays())
        return;
    component->Leave();
    component->End();
    _destroyedComponents.push_back(std::static_pointer_cast<Component>(component->shared_from_this()));
}

void Scene::Add(Component& component)
{
    const ComponentClass& kind = component.Class();
    component._number = ++_created;
    // Class numbers are shared by all scenes, so there may be gaps: number 5 in a list of 3 makes
    // it 6 long, with 3 and 4 empty.
    if (kind.number >= _components.size())
        _components.resize(kind.number + 1);
    _components[kind.number].push_back(&component);
    if (kind.updates)
        _updating.all.push_back(&component);
    if (kind.lateUpdates)
        _lateUpdating.all.push_back(&component);

    if (_ofTemplate)
        _ofTemplate->push_back(&component);
    else
        component.Create();
}

void Scene::Collect(Components& found, const Components& ofClass, bool alsoInactive)
{
    const bool isFirst = found.empty();
    std::ranges::copy_if(ofClass, std::back_inserter(found), [&](const Component* component) {
        return component->IsAlive() && (alsoInactive || component->_object->IsActive());
    });
    // Each class is in order already, but two together are not: 1, 4 followed by 2 must become 1,
    // 2, 4.
    if (!isFirst)
        std::ranges::sort(found, {}, &Component::_number);
}

void Scene::Switched(const Component& component)
{
    _updating.hasSwitched |= component.Class().updates;
    _lateUpdating.hasSwitched |= component.Class().lateUpdates;
}

void Scene::RunUpdates(Updated& components, void (Component::*update)())
{
    if (std::exchange(components.hasSwitched, false)) {
        components.awake.clear();
        std::ranges::copy_if(components.all, std::back_inserter(components.awake), &Component::_isOn);
    }
    for (Component* const component : components.awake) { // components that wake meanwhile wait for the next frame
        // An update earlier in this loop may have switched it off or destroyed it.
        if (component->_isOn)
            ReportErrors([&] { (component->*update)(); });
    }
}

void Scene::FreeDestroyed()
{
    if (_destroyedObjects.empty() && _destroyedComponents.empty())
        return;
    const auto isDestroyed = [](const auto& thing) { return !thing->IsAlive(); };
    for (Components& ofClass : _components)
        std::erase_if(ofClass, isDestroyed);
    // `awake` needs no cleaning: a destroyed component in it was switched off first, which set
    // `hasSwitched`, so the list is rebuilt before it is read again.
    std::erase_if(_updating.all, isDestroyed);
    std::erase_if(_lateUpdating.all, isDestroyed);

    const auto components = std::exchange(_destroyedComponents, {});
    const auto objects = std::exchange(_destroyedObjects, {});
    for (const auto& component : components) {
        component->_keptObject = std::static_pointer_cast<SceneObject>(component->_object->shared_from_this());
        std::erase_if(component->_object->_components, isDestroyed);
    }
    for (const auto& object : objects) {
        for (const auto& component : object->_components)
            component->_keptObject = object;
        // Ownership turns round here: the components now hold the object, so it must let go of
        // them, or they would keep each other forever.
        object->_components.clear();
        SceneObject* const parent = std::exchange(object->_parent, nullptr);
        // The first destroyed child clears the flag and removes its destroyed siblings too, so 100
        // of them cost one pass. `objects` still holds them meanwhile.
        if (parent && std::exchange(parent->_hasDestroyedChildren, false))
            std::erase_if(parent->_children, isDestroyed);
    }
}

} // namespace Quillmere
