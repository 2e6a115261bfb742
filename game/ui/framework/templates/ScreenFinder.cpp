/*
 * Looks up a screen's files in a list that is read from the game's provider at the first call and
 * then kept.
 */
#include "game/ui/framework/templates/ScreenFinder.hpp"

#include "engine/assets/Assets.hpp"
#include "engine/base/Errors.hpp"
#include "game/assets/OrvResourceProvider.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

const ScreenFiles& ScreenFinder::FilesOf(const std::string& screen)
{
    for (const auto& provider : _assets->providers) {
        const auto* const game = dynamic_cast<const OrvResourceProvider*>(provider.get());
        // Once the list has entries, it isn't filled again, so references returned earlier stay
        // valid. While it is empty, each call tries anew.
        if (!game || !_screens.empty())
            continue;
        _screens = FindScreenFiles(game->Files());
        for (const std::string& line : DescribeScreenFiles(_screens, game->Files()))
            Logger::For<ScreenFinder>().LogInformation("{Files}", line);
    }
    const auto found = _screens.find(screen);
    if (found == _screens.end())
        throw Errors::NotFound(fmt::format("data/screens.json has no screen \"{}\".", screen));
    return found->second;
}

} // namespace Quillmere
