#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

namespace Quillmere {

class Assets;
class ScreenFinder;

/// Finds the pictures on the buttons of an old menu. The menu's file is read at the first call.
class StonePictures {
public:
    /// `menu` is the name of the menu's class, such as "CombatMenu".
    StonePictures(std::string menu, std::shared_ptr<ScreenFinder> finder, std::shared_ptr<const Assets> files)
        : _menu(std::move(menu)), _finder(std::move(finder)), _files(std::move(files))
    {
    }

    /// The name of the picture on a button; an id below 0 is a blank button. Empty when the menu lacks the action.
    std::string Of(int actionId);

private:
    const std::string _menu;
    const std::shared_ptr<ScreenFinder> _finder;
    const std::shared_ptr<const Assets> _files;
    std::optional<std::map<int, int>> _icons; // icon numbers by action id
};

} // namespace Quillmere
