#pragma once

#include "engine/graphics/Texture.hpp"
#include "game/ui/framework/SpriteBackground.hpp"

namespace Quillmere {

class IResourceProviderService;

/// Loads pictures of the old game and keeps them, so that a redrawn screen has them at once.
class ItemPictures {
public:
    explicit ItemPictures(std::shared_ptr<IResourceProviderService> resources) : _resources(std::move(resources)) {}

    using Picture = std::shared_ptr<const Sprite>;
    using Painter = std::function<void(Ui::Element&, const Sprite&)>;
    /// Null when the game's data lack the picture.
    Picture Load(std::string key);
    /// Makes the picture the element's background.
    void Show(const Ui::ElementPtr& on, std::string key, Painter paint = SpriteBackground::SetNativeSizeCentered);

private:
    const std::shared_ptr<IResourceProviderService> _resources;
    std::map<std::string, Picture> _kept;
};

} // namespace Quillmere
