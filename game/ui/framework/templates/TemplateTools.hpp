/*
 * Bundles the services that template code needs, so they travel as one value. Copies share the
 * same services, and std::shared_ptr members need only the forward declarations of their types.
 */
#pragma once

#include <memory>

namespace Quillmere {

class GameFontText;
class ICursorManager;
class IMenuSoundService;
class IResourceProviderService;
class ScreenNavigator;
class Services;
class StonePlate;
class TouchInputState;

struct TemplateTools {
    std::shared_ptr<IResourceProviderService> Resources;
    std::shared_ptr<GameFontText> Text;
    std::shared_ptr<StonePlate> Plate;
    std::shared_ptr<ICursorManager> Cursor;
    std::shared_ptr<IMenuSoundService> Sound;
    std::shared_ptr<TouchInputState> Touch;
    std::shared_ptr<ScreenNavigator> Screens;

    static TemplateTools Of(Services& services);
};

} // namespace Quillmere
