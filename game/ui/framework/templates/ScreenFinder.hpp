#pragma once

#include "game/resources/screens/ScreenFiles.hpp"

namespace Quillmere {

class Assets;

/// Which files of the player's copy belong to a screen. Looked for at the first call.
class ScreenFinder {
public:
    explicit ScreenFinder(std::shared_ptr<const Assets> assets) : _assets(std::move(assets)) {}

    /// Finds them by the name of the screen's class. Throws as long as the old game isn't loadable.
    const ScreenFiles& FilesOf(const std::string& screen);

private:
    const std::shared_ptr<const Assets> _assets;
    std::map<std::string, ScreenFiles> _screens;
};

} // namespace Quillmere
