#pragma once

#include "engine/services/Services.hpp"
#include "game/ui/framework/templates/OldScreen.hpp"

namespace Quillmere {

/// Registers a screen that a template of the old game describes. `construct` fills it when it is first asked for.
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
