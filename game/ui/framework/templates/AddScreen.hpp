#pragma once

#include "engine/services/Services.hpp"
#include "game/ui/framework/templates/OldScreen.hpp"

namespace Quillmere {

/// A screen of type T with an old template. `construct` gives it what it needs, before it is first asked for.
template <class T>
Services::Added<T> AddScreen(Services& services, OldScreen parts,
                             std::function<void(T&, Services&)> construct = Services::HandOver<T>)
{
    return services.Component<T>(
        services.Get<Scene>(),
        [&services, parts = std::move(parts)](SceneObject& screen) {
            parts.AddTo(screen, services);
            screen.Add<T>();
        },
        std::move(construct));
}

} // namespace Quillmere
