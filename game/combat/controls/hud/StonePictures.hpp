#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

namespace Quillmere {

class Assets;
class ScreenFinder;

/// The pictures of an old menu's stones. They are read when first asked for.
class StonePictures {
public:
    /// By the name of the menu's class.
    StonePictures(std::string menu, std::shared_ptr<ScreenFinder> finder, std::shared_ptr<const Assets> files)
        : _menu(std::move(menu)), _finder(std::move(finder)), _files(std::move(files))
    {
    }

    /// Below 0: that of a stone without a sign. Empty when there is none.
    std::string Of(int actionId);

private:
    const std::string _menu;
    const std::shared_ptr<ScreenFinder> _finder;
    const std::shared_ptr<const Assets> _files;
    std::optional<std::map<int, int>> _icons; // by action
};

} // namespace Quillmere
