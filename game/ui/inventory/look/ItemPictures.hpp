#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "game/ui/framework/SpriteBackground.hpp"

namespace Quillmere {

class IResourceProviderService;

/// Loads pictures of the old game and keeps them, so that a redrawn screen has them at once.
class ItemPictures : public OwnsFlows {
public:
    explicit ItemPictures(std::shared_ptr<IResourceProviderService> resources) : _resources(std::move(resources)) {}

    using Picture = std::shared_ptr<const Sprite>;
    using Painter = std::function<void(Ui::Element&, const Sprite&)>;
    /// Null when the game's data lack the picture.
    Task<Picture> LoadAsync(std::string key);
    /// Makes the picture the element's background, as soon as it is loaded.
    void Show(const Ui::ElementPtr& on, std::string key, Painter paint = SpriteBackground::SetNativeSizeCentered);

private:
    Task<> ShowAsync(Ui::ElementPtr on, std::string key, Painter paint);

    const std::shared_ptr<IResourceProviderService> _resources;
    std::map<std::string, Picture> _kept;
};

} // namespace Quillmere
