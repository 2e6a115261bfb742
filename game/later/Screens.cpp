#include "game/later/Later.hpp"
#include "game/ui/framework/IBookSpreadBackdrop.hpp"
#include "game/ui/framework/ICursorManager.hpp"
#include "game/ui/framework/IGameplayInput.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/IPageCurl.hpp"
#include "game/ui/framework/IPointer.hpp"

namespace Quillmere {

void Later::ComposeScreens(Services& services)
{
    Idle<IInputLayerStack>(services);
    Idle<ICursorManager>(services);
    Idle<IPointer>(services);
    Idle<IGameplayInput>(services);
    Idle<IPageCurl>(services);
    Idle<IBookSpreadBackdrop>(services);
}

} // namespace Quillmere
