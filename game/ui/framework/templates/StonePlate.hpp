#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/ui/Element.hpp"

namespace Quillmere {

class IResourceProviderService;

/// The stone under captions: the middle of the old game's blank button, darker and with less contrast.
class StonePlate {
public:
    explicit StonePlate(std::shared_ptr<IResourceProviderService> resources) : _resources(std::move(resources)) {}

    void Lay(const Ui::ElementPtr& element);

    /// Cuts off the button's edges, and mirrors the rest to both sides so that it can be repeated without seams.
    static Image Cut(const Image& button, int edgeX, int edgeY);

private:
    const std::shared_ptr<IResourceProviderService> _resources;
    TexturePtr _plate;
    Vec2 _size; // in pixels of 1600 x 1200
};

} // namespace Quillmere
