#pragma once

#include "engine/graphics/Texture.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "engine/ui/Element.hpp"

namespace Quillmere {

class IResourceProviderService;

/// The stone under captions, from the player's own copy: the middle of the blank button, calmer and darker.
class StonePlate final : public OwnsFlows {
public:
    explicit StonePlate(std::shared_ptr<IResourceProviderService> resources) : _resources(std::move(resources)) {}

    void Lay(const Ui::ElementPtr& under) { Forget(LayAsync(under)); }

    /// Cuts the edges off a button and lays it out four times, mirrored, so that it can be repeated.
    static Image Cut(const Image& button, int edgeX, int edgeY);

private:
    Task<> LayAsync(Ui::ElementPtr under);

    const std::shared_ptr<IResourceProviderService> _resources;
    TexturePtr _plate;
    Vec2 _size; // canonical
};

} // namespace Quillmere
