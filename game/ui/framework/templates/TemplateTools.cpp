#include "game/ui/framework/templates/TemplateTools.hpp"

#include "engine/services/Services.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/ui/framework/ICursorManager.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/TouchInputState.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/templates/StonePlate.hpp"

namespace Quillmere {

TemplateTools TemplateTools::Of(Services& services)
{
    return services.Fill<TemplateTools>();
}

} // namespace Quillmere
