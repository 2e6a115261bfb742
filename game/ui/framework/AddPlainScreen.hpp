#pragma once

#include "engine/services/Services.hpp"
#include "engine/ui/Panel.hpp"
#include "game/ui/framework/ScreenDocument.hpp"

namespace Quillmere {

/// Registers a screen that has no template of the old game. `construct` hands it the services that it needs.
template <class T>
Services::Added<T> AddPlainScreen(Services& services,
                                  std::function<void(T&, Services&)> construct = Services::HandOver<T>,
                                  float fadeSeconds = ScreenDocument::UsualFade)
{
    return services.Component<T>(
        services.Get<Scene>(),
        [&services, fadeSeconds](SceneObject& screen) {
            screen.Add<ScreenDocument>(services.Get<Ui::Panel>(), 0, fadeSeconds);
            screen.Add<T>();
        },
        [construct = std::move(construct)](T& screen, Services& s) {
            if constexpr (requires { screen.TakeTools(s); })
                screen.TakeTools(s);
            construct(screen, s);
        });
}

} // namespace Quillmere
