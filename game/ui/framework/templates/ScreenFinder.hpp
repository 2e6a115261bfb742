#pragma once

#include "game/resources/screens/ScreenFiles.hpp"

namespace Quillmere {

/// Which files of the player's copy belong to a screen. It looks when it is first asked.
class ScreenFinder {
public:
    /// By the name of the screen's class. Throws when the old game can't be read.
    const ScreenFiles& FilesOf(const std::string& screen);

private:
    std::map<std::string, ScreenFiles> _screens;
};

} // namespace Quillmere
