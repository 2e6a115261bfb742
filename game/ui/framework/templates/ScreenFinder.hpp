#pragma once

#include "game/resources/screens/ScreenFiles.hpp"

namespace Quillmere {

class Assets;

/// Knows which files of the old game belong to a screen.
class ScreenFinder {
public:
    explicit ScreenFinder(std::shared_ptr<const Assets> assets) : _assets(std::move(assets)) {}

    /// `screen` is the name of the screen's class. Throws as long as the old game can't be loaded.
    const ScreenFiles& FilesOf(const std::string& screen);

private:
    const std::shared_ptr<const Assets> _assets;
    std::map<std::string, ScreenFiles> _screens;
};

} // namespace Quillmere
