#include "game/ui/framework/templates/ScreenFinder.hpp"

#include "engine/base/Errors.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/resources/ResourceProviderFactory.hpp"

namespace Quillmere {

const ScreenFiles& ScreenFinder::FilesOf(const std::string& screen)
{
    if (_screens.empty())
        _screens = FindScreenFiles(*ResourceProviderFactory::CreateResourceProvider(OrvResourceSettings::GamePath()));
    const auto found = _screens.find(screen);
    if (found == _screens.end())
        throw Errors::NotFound(fmt::format("data/screens.json has no screen \"{}\".", screen));
    return found->second;
}

} // namespace Quillmere
