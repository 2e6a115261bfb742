#pragma once

#include "engine/graphics/Texture.hpp"
#include "game/ui/framework/SpriteBackground.hpp"

namespace Quillmere {

class IResourceProviderService;

/// Loads pictures of the old game and keeps them, since the screen is often drawn anew.
class ItemPictures {
public:
    explicit ItemPictures(std::shared_ptr<IResourceProviderService> resources) : _resources(std::move(resources)) {}

    using Picture = std::shared_ptr<const Sprite>;
    using Painter = std::function<void(Ui::Element&, const Sprite&)>;
    /// Null when the game's data lack the picture.
    Picture Load(const std::string& key);
    /// Makes the picture the element's background.
    void Show(Ui::Element& on, const std::string& key, const Painter& paint = SpriteBackground::SetNativeSizeCentered);

private:
    const std::shared_ptr<IResourceProviderService> _resources;
    std::map<std::string, Picture> _kept;
};

} // namespace Quillmere
