/*
 * Turns the state of a component into callbacks. Create, SetEnabled, Leave and the object's own
 * Switch all end in Switch, which compares the wanted state with `_isOn` and calls OnEnable or
 * OnDisable only when they differ.
 */
#include "engine/scene/Component.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Log.hpp"
#include "engine/scene/Scene.hpp"

namespace Quillmere {

SceneObject& Component::Object() const
{
    if (!_object)
        throw Errors::InvalidOperation("A component has no object before OnCreate.");
    if (!IsAlive())
        throw Errors::InvalidOperation("The component is destroyed.");
    return *_object;
}

bool Component::IsActiveAndEnabled() const
{
    return _isOn && _object->IsActive();
}

void Component::SetEnabled(bool enabled)
{
    _isEnabled = enabled;
    Switch();
}

void Component::Create()
{
    // Set first, so that an object destroyed inside OnCreate still gets its OnDestroy.
    _isCreated = true;
    ReportErrors([this] { OnCreate(); });
    Switch();
}

void Component::Switch()
{
    const bool on = _isCreated && !_isLeaving && _isEnabled && _object->IsActive();
    if (on == _isOn)
        return;
    // Changes before the callback, so a nested Switch sees the new state and doesn't repeat it.
    _isOn = on;
    _object->In().Switched(*this);
    ReportErrors([&] { on ? OnEnable() : OnDisable(); });
}

void Component::Leave()
{
    _isLeaving = true;
    Switch();
    if (std::exchange(_isCreated, false)) // a callback may have destroyed the object meanwhile
        ReportErrors([this] { OnDestroy(); });
}

} // namespace Quillmere
