#pragma once

#include "engine/scene/Component.hpp"
#include "game/ui/framework/IScreenPart.hpp"

namespace Quillmere {

class IBookSpreadBackdrop;
class IResourceProviderService;
class ScreenFinder;

/// Puts a picture of the old game behind a whole screen. Such a screen is a page of the book that turns.
class BackgroundImageLoader final : public Component, public IScreenPart {
public:
    BackgroundImageLoader(std::string screen, std::shared_ptr<ScreenFinder> finder,
                          std::shared_ptr<IResourceProviderService> resources,
                          std::shared_ptr<IBookSpreadBackdrop> book);

    void OnEnable() override { _shown = ShowAsync(); }
    Task<> WhenBuilt() override { return _shown; }

private:
    Task<> ShowAsync();

    const std::string _screen;
    const std::shared_ptr<ScreenFinder> _finder;
    const std::shared_ptr<IResourceProviderService> _resources;
    const std::shared_ptr<IBookSpreadBackdrop> _book;
    Task<> _shown;
};

} // namespace Quillmere
