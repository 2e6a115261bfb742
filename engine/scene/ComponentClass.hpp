#pragma once

#include "engine/scene/Component.hpp"

#include <vector>

namespace Quillmere {

/// A class of components, and which updates it overrides.
struct ComponentClass {
    std::size_t number; // counted from 0
    bool updates, lateUpdates;
};

std::size_t NextComponentClass();

template <class C>
const ComponentClass& ClassOf()
{
    // A function that C doesn't override is still the base's.
    using Inherited = void (Component::*)();
    static const ComponentClass known{
        .number = NextComponentClass(),
        .updates = !std::is_same_v<decltype(&C::Update), Inherited>,
        .lateUpdates = !std::is_same_v<decltype(&C::LateUpdate), Inherited>,
    };
    return known;
}

/// The component as a T, which may be an interface. Null when it isn't one.
template <class T>
T* As(Component& component)
{
    enum : char { Unknown, Yes, No };
    static std::vector<char> answers;
    const std::size_t number = component.Class().number;
    if (number >= answers.size())
        answers.resize(number + 1, Unknown);
    if (answers[number] == Unknown)
        answers[number] = dynamic_cast<T*>(&component) ? Yes : No;
    if (answers[number] == No)
        return nullptr;
    if constexpr (std::is_base_of_v<Component, T>)
        return static_cast<T*>(&component);
    else
        return dynamic_cast<T*>(&component);
}

} // namespace Quillmere
