#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

namespace Quillmere {

class IResourceProviderService;
class ScreenFinder;

/// Finds the pictures on the buttons of an old menu. The menu's file is read at the first call.
class ButtonPictures {
public:
    /// `menu` is the name of the menu's class, such as "CombatMenu".
    ButtonPictures(std::string menu, std::shared_ptr<ScreenFinder> finder,
                   std::shared_ptr<IResourceProviderService> resources)
        : _menu(std::move(menu)), _finder(std::move(finder)), _resources(std::move(resources))
    {
    }

    /// The name of the picture on a button; an id below 0 is a blank button. Empty when the menu lacks the action.
    std::string Of(int actionId);

private:
    const std::string _menu;
    const std::shared_ptr<ScreenFinder> _finder;
    const std::shared_ptr<IResourceProviderService> _resources;
    std::optional<std::map<int, int>> _icons; // icon numbers by action id
};

} // namespace Quillmere
