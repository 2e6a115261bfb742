#pragma once

#include "engine/scene/Component.hpp"
#include "game/ui/framework/IScreenPart.hpp"

namespace Quillmere {

class IBookSpreadBackdrop;
class IResourceProviderService;

/// Shows the old game's background picture of a screen. In the enhanced look an open book lies around it.
class BackgroundImageLoader final : public Component, public IScreenPart {
public:
    BackgroundImageLoader(std::shared_ptr<IResourceProviderService> resources,
                          std::shared_ptr<IBookSpreadBackdrop> book)
        : _resources(std::move(resources)), _book(std::move(book))
    {
    }

    void Build() override;

private:
    const std::shared_ptr<IResourceProviderService> _resources;
    const std::shared_ptr<IBookSpreadBackdrop> _book;
};

} // namespace Quillmere
