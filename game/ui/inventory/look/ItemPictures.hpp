#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "game/ui/framework/SpriteBackground.hpp"

namespace Quillmere {

class IResourceProviderService;

/// Loads old pictures by their keys, and keeps them, so that a screen which is drawn anew has them at once.
class ItemPictures : public OwnsFlows {
public:
    explicit ItemPictures(std::shared_ptr<IResourceProviderService> resources) : _resources(std::move(resources)) {}

    using Picture = std::shared_ptr<const Sprite>;
    using Painter = std::function<void(Ui::Element&, const Sprite&)>;
    /// Null when there is none.
    Task<Picture> LoadAsync(std::string key);
    /// Makes a picture the element's background, at once or when it is loaded.
    void Show(const Ui::ElementPtr& on, std::string key, Painter paint = SpriteBackground::SetNativeSizeCentered);

private:
    Task<> ShowAsync(Ui::ElementPtr on, std::string key, Painter paint);

    const std::shared_ptr<IResourceProviderService> _resources;
    std::map<std::string, Picture> _kept;
};

} // namespace Quillmere
