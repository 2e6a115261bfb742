#pragma once

#include "engine/scene/Component.hpp"
#include "game/ui/framework/IScreenPart.hpp"

namespace Quillmere {

class EnhancedArt;
class IBookSpreadBackdrop;
class IResourceProviderService;

/// Puts its old picture behind a whole screen with a template. Such a screen is a page of the book that turns, or lies
/// on marble in the enhanced presentation.
class BackgroundImageLoader final : public Component, public IScreenPart {
public:
    /// The class of a document that shows marble beside the old screen.
    static constexpr std::string_view MarbleBeside = "enhanced-beside";

    BackgroundImageLoader(std::shared_ptr<IResourceProviderService> resources,
                          std::shared_ptr<IBookSpreadBackdrop> book, std::shared_ptr<EnhancedArt> art)
        : _resources(std::move(resources)), _book(std::move(book)), _art(std::move(art))
    {
    }

    void OnEnable() override { _shown = ShowAsync(); }
    Task<> WhenBuilt() override { return _shown; }

private:
    Task<> ShowAsync();

    const std::shared_ptr<IResourceProviderService> _resources;
    const std::shared_ptr<IBookSpreadBackdrop> _book;
    const std::shared_ptr<EnhancedArt> _art; // null: no marble
    Task<> _shown;
};

} // namespace Quillmere
