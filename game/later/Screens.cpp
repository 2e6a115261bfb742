/*
 * Registers the page curl and the book spread's backdrop through Idle, naming only their
 * interfaces.
 */
#include "game/later/Later.hpp"
#include "game/ui/framework/IBookSpreadBackdrop.hpp"
#include "game/ui/framework/IPageCurl.hpp"

namespace Quillmere {

void Later::ComposeScreens(Services& services)
{
    Idle<IPageCurl>(services);
    Idle<IBookSpreadBackdrop>(services);
}

} // namespace Quillmere
