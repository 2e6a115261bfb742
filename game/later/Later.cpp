/*
 * Starts the registration of the party screens and logs notices of features still to come.
 */
#include "game/later/Later.hpp"

#include "game/log/Logger.hpp"

namespace Quillmere {

void ComposeLater(Services& services)
{
    Later::ComposePartyScreens(services);
}

void Later::StillToCome(std::string_view what)
{
    Logger("Later").LogInformation("{What} is still to come.", what);
}

} // namespace Quillmere
